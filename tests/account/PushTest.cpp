/*
 * Plays journeys on a simulated phone to check how the push token gets from the device to the
 * server and that trouble with it doesn't stop the player. OnThePhone replaces an operation of the
 * native bridge, Answer sends a token as the phone would, and Kept reads what the server has
 * stored.
 */
#include "account/push/PushService.h"
#include "tests/game/JourneyTest.h"

using Push::Services::AndroidPushManager;

// Every step of a journey also checks that the player isn't locked out.
class PushTest : public JourneyTest {
 protected:
  PushTest() { Start(); }
  NativeBridge& Bridge() { return program->runtime.System<NativeBridge>(); }
  // Replaces one operation for later calls; the caller gets an empty value back.
  void OnThePhone(const char* operation, std::function<void()> instead) {
    Bridge().Class(AndroidPushManager::BridgeClass).operations[operation] =
        [instead](const NativeArguments&) {
          instead();
          return NativeValue();
        };
  }
  void Answer(const char* token) {
    Bridge().Send(AndroidPushManager::Name, "OnRegistered", token);
    Do("wait 0");
  }
  Value Kept() { return Me().Fact("push_token"); }
};

TEST_F(PushTest, TheTokenStaysWithTheDeviceAndARefusedUploadIsIgnored) {
  Do("click Guest");
  const Value token = Kept();
  ASSERT_FALSE(token.IsNull());

  // With another token on the server, the upload at the next start can be seen.
  Me().SetFact("push_token", "older");
  Start();
  EXPECT_EQ(Kept(), token);
  Start({{"push/register_device_token", {.error = "Conflict"}}});
  EXPECT_EQ(Place(), Home);
  EXPECT_FALSE(Shows("gen.ok"));
}

TEST_F(PushTest, ALateTokenIsUploadedOnceAndReachesNoLog) {
  // The phone takes the request but stays silent until Answer is called.
  OnThePhone("Register", [] {});
  Do("click Guest");
  EXPECT_EQ(Place(), Home);
  EXPECT_TRUE(Kept().IsNull());

  std::string log;
  Qel::Logging::Logger::LogLevel = Qel::Logging::Level::LOG;
  Log::Sink former = Log::SetSink([&](Log::Level, std::string_view line) { log += line; });
  Answer("late-4711");
  // Nobody waits for a second token, so the server must keep the first.
  Answer("unasked");
  // The sink writes to a local string and has to be gone before that is.
  Log::SetSink(std::move(former));
  EXPECT_EQ(Kept(), Value("late-4711"));
  EXPECT_THAT(log, testing::HasSubstr("OnRegistered"));
  EXPECT_THAT(log, testing::Not(testing::HasSubstr("late-4711")));
}

TEST_F(PushTest, AFailingPhoneKeepsNobodyFromHome) {
  int failures = 0;
  for (const char* operation : {"Register", "ClearAllNotifications"}) {
    OnThePhone(operation, [&] {
      ++failures;
      throw std::runtime_error("no service");
    });
  }
  program->runtime.System<Scene>().Load("Start");
  Do("wait 2", "click Guest");
  // Each operation has thrown once, so neither was skipped.
  EXPECT_EQ(failures, 2);
  EXPECT_EQ(Place(), Home);
  EXPECT_TRUE(Kept().IsNull());
}
