/*
 * Checks entering and leaving rooms on three levels: a room by itself, the guard that switches
 * between rooms, and the walker that deals with requests overtaking each other. TestApi writes
 * down what would be sent, and a test plays the server by passing answers to Receive. Callbacks
 * add to the outcomes and are tied to the screen lifetime, so that ending it silences them. The
 * last test covers an API that is limited to one scope.
 */
#include <gmock/gmock.h>

#include <set>

#include "base/Log.h"
#include "engine/inject/Injector.h"
#include "framework/remote/ScopedRealtimeApi.h"
#include "framework/remote/rooms/RoomWalker.h"

using namespace Qel::Remote;
using namespace Qel::Remote::Rooms;
using testing::ElementsAre;

namespace {

// Keeps requests as text instead of sending them. With leavesAtOnce set, the answer to Leave
// arrives inside the call itself, before Leave has returned.
struct TestApi : IRealtimeApi {
  bool Ready() const override { return true; }
  bool Connected() const override { return true; }
  void Init(const Smartfox::ConnectConfig&) override {}
  void Connect() override {}
  void Send(const std::string& message, const ApiObject& data) override {
    sent.push_back(message + ToText(data));
  }
  void Join(const std::string& room) override { sent.push_back("join " + room); }
  void Leave(const std::string& room) override {
    sent.push_back("leave " + room);
    if (leavesAtOnce) Receive(Message::Room::Leave, {{"name", room}});
  }
  bool leavesAtOnce = false;
  std::vector<std::string> Sent() { return std::exchange(sent, {}); }
  std::vector<std::string> sent;
};

// Holders are kept as a set of addresses, so one that delays twice counts once, and an empty set
// means that nobody blocks input.
struct TestSuspender : Qel::Suspending::ISuspender {
  bool IsSilent() const override { return false; }
  void Delay(const void* delayer, bool) override { holders.insert(delayer); }
  void Finish(const void* delayer) override { holders.erase(delayer); }
  std::set<const void*> holders;
};

class RoomsTest : public testing::Test {
 protected:
  Injector injector;
  std::shared_ptr<TestApi> api = std::make_shared<TestApi>();
  std::shared_ptr<TestSuspender> suspender = std::make_shared<TestSuspender>();
  std::shared_ptr<IDoorGuard> guard;
  std::shared_ptr<IRoomWalker> walker;
  std::shared_ptr<NamedRoom> lobby = std::make_shared<NamedRoom>("lobby"),
                             cup = std::make_shared<NamedRoom>("cup");
  std::vector<std::string> outcomes;
  Lifetime screen;

  RoomsTest() {
    // These two are bound as existing objects, so that the tests can look into the same ones that
    // the injector gives out. The guard and the walker are singletons for the same reason.
    injector.Bind<IRealtimeApi>().To(api);
    injector.Bind<Qel::Suspending::ISuspender>().To(suspender);
    injector.Bind<IDoorGuard>().To<DoorGuard>().AsSingleton();
    injector.Bind<IRoomWalker>().To<RoomWalker>().AsSingleton();
    guard = injector.Get<IDoorGuard>();
    walker = injector.Get<IRoomWalker>();
  }

  RoomCallback Note(std::string outcome) {
    return {screen, [this, outcome] { outcomes.push_back(outcome); }};
  }
  void Enter(const std::shared_ptr<IRoom>& room) { guard->Enter(room, Note("in"), Note("failed")); }
  void Walk(const std::shared_ptr<NamedRoom>& room) {
    walker->Enter(room, Note("in " + room->Name), Note("failed " + room->Name));
  }
  void Answer(const char* message, const std::string& room) { api->Receive(message, {{"name", room}}); }
};

TEST_F(RoomsTest, TheGuardLeavesOneRoomAndEntersTheNext) {
  Enter(lobby);
  Answer(Message::Room::Join, "lobby");
  // Entering the room one is already in succeeds at once and sends no second join.
  Enter(lobby);
  EXPECT_THAT(api->Sent(), ElementsAre("join lobby"));

  Enter(cup);
  // Picks whichever room the guard does not name as its current one, so the request asks for a
  // change in the middle of a switch, which is refused.
  EXPECT_THROW(Enter(lobby == guard->Current() ? cup : lobby), DoorGuard::NotAllowedWhileSwitchingException);
  // The join for the cup goes out only after the server has confirmed that the lobby was left.
  Answer(Message::Room::Leave, "lobby");
  EXPECT_THAT(api->Sent(), ElementsAre("leave lobby", "join cup"));
  Answer(Message::Room::Join, "cup");
  EXPECT_EQ(guard->Current(), cup);
  EXPECT_FALSE(lobby->IsIn());

  // A NullRoom stands for being nowhere: the cup is left, no join is sent, and entering still
  // counts as a success, the fourth "in".
  Enter(std::make_shared<NullRoom>());
  Answer(Message::Room::Leave, "cup");
  EXPECT_THAT(outcomes, ElementsAre("in", "in", "in", "in"));
  EXPECT_THAT(api->Sent(), ElementsAre("leave cup"));
}

TEST_F(RoomsTest, ARefusalOrTheWrongRoomLeavesTheGuardOutside) {
  Enter(lobby);
  api->Receive(Message::Room::JoinError, {{"error", "full"}});
  Enter(lobby);
  // An answer for another room than the one asked for counts as a failure, and the guard ends up
  // outside, not in the cup.
  Answer(Message::Room::Join, "cup");
  EXPECT_THAT(outcomes, ElementsAre("failed", "failed"));
  EXPECT_TRUE(std::dynamic_pointer_cast<NullRoom>(guard->Current()));
}

TEST_F(RoomsTest, TheServerPutsSomebodyOut) {
  Enter(lobby);
  Answer(Message::Room::Join, "lobby");
  // A leave for a room that the guard is not in changes nothing.
  Answer(Message::Room::Leave, "another");
  EXPECT_EQ(guard->Current(), lobby);
  Answer(Message::Room::Leave, "lobby");
  EXPECT_FALSE(lobby->IsIn());
  // Throws away the messages so far, so that the check below sees only the new join.
  api->Sent();
  Enter(lobby);
  EXPECT_THAT(api->Sent(), ElementsAre("join lobby"));
}

TEST_F(RoomsTest, OfSeveralWalksTheNewestCounts) {
  auto market = std::make_shared<NamedRoom>("market");
  // Only the first walk starts. The lobby is still joined and then left again, because its request
  // was under way, while the cup is overtaken before its turn and is never asked for. Neither of
  // the two overtaken walks reports anything.
  Walk(lobby);
  Walk(cup);
  Walk(market);
  Answer(Message::Room::Join, "lobby");
  EXPECT_FALSE(suspender->holders.empty());
  Answer(Message::Room::Leave, "lobby");
  EXPECT_THAT(api->Sent(), ElementsAre("join lobby", "leave lobby", "join market"));
  Answer(Message::Room::Join, "market");
  EXPECT_THAT(outcomes, ElementsAre("in market"));
  EXPECT_TRUE(suspender->holders.empty());

  Walk(cup);
  // With the screen gone the failure is told to nobody, but the walker still has to let go of the
  // suspender, or input would stay blocked.
  screen.End();
  Answer(Message::Room::Leave, "market");
  api->Receive(Message::Room::JoinError, {{"error", "full"}});
  EXPECT_THAT(outcomes, ElementsAre("in market"));
  EXPECT_TRUE(suspender->holders.empty());
}

// The sanitizers see it when the room is read after that.
TEST_F(RoomsTest, ARoomMayEndInTheCallbackOfItsLeaving) {
  // No guard is involved here, so the room gets its API by hand.
  lobby->Api = api;
  lobby->Enter(Note("in"), Note("failed"));
  Answer(Message::Room::Join, "lobby");
  api->leavesAtOnce = true;
  const auto sink = Log::SetSink([](auto...) {});
  // The answer comes inside Leave, so the callback drops the fixture's pointer to the room while
  // the room's own method is still running. The exception that follows must not reach the caller
  // or turn the leaving into a failure.
  lobby->Leave({screen,
                [this] {
                  lobby.reset();
                  outcomes.push_back("out");
                  throw std::runtime_error("after leaving");
                }},
               Note("failed"));
  Log::SetSink(sink);
  EXPECT_THAT(outcomes, ElementsAre("in", "out"));
}

TEST(ScopedRealtimeApi, SendsAndHearsOnlyItsScope) {
  auto api = std::make_shared<TestApi>();
  ScopedRealtimeApi match("match_7", api);
  std::vector<std::string> heard;
  Lifetime lifetime;
  match.dispatcher.AddSubscriber(lifetime, "Phase",
                                 [&](const ServerEvent& event) { heard.push_back(ToText(event.o)); });

  match.Send("Ready");
  // A scope given by the caller is kept; the API adds its own only when there is none.
  match.Send("Ready", {{"scope", "match_8"}});
  EXPECT_THAT(api->Sent(), ElementsAre("Ready<ApiObject scope:match_7>", "Ready<ApiObject scope:match_8>"));

  // Only an event with exactly this scope as text gets through. Another scope, a null, a number
  // and a missing scope are all ignored, and after Disable so is the right one.
  for (Value scope : {Value("match_7"), Value("match_8"), Value(), Value(7)})
    api->Receive("Phase", {{"scope", scope}});
  api->Receive("Phase", {});
  match.Disable();
  api->Receive("Phase", {{"scope", "match_7"}});
  EXPECT_THAT(heard, ElementsAre("<ApiObject scope:match_7>"));
}

}  // namespace
