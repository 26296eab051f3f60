#include <thread>

#include "engine/device/Credentials.h"
#include "engine/device/Files.h"
#include "tests/game/JourneyTest.h"

namespace {

// The key ring answers on a thread of its own, in real time.
class DeskTest : public JourneyTest {
 protected:
  DeskTest() {
    beforeFirstScene = [](Runtime& runtime) {
      runtime.System<Credentials>().keyRing = KeyRing{[] { return entry; },
                                                      [](const std::string& text) {
                                                        entry.text = text;
                                                        return true;
                                                      }};
    };
  }
  // Without this a later start would run with the key ring of this fixture.
  ~DeskTest() override { beforeFirstScene = nullptr; }

  // Sleeps a millisecond and runs a frame up to 3000 times, so it gives up after three seconds at
  // the earliest. The condition is checked once more after the last frame.
  bool Soon(const std::function<bool()>& happened) {
    for (int tries = 0; tries < 3000 && !happened(); ++tries) {
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      program->journey.Frame();
    }
    return happened();
  }
  bool IsAsked() {
    return Soon([&] { return program->runtime.System<Scene>().Find("DeskFirst") != nullptr; });
  }
  bool Reaches(const char* place) {
    return Soon([&] { return Place() == place; });
  }

  static inline KeyRing::Entry entry;
};

}  // namespace

TEST_F(DeskTest, WhoPlaysOnWithoutHisKeyRingChoosesBetweenHisGuestsLater) {
  entry = {KeyRing::Entry::Open, "{}"};
  Start();
  ASSERT_TRUE(Reaches(StartScreen));
  Do("wait 1", "click Guest");
  const std::string earlier = Uid();
  // The guest has to be stored before the ring is locked, or there would be no earlier one to find
  // again.
  ASSERT_TRUE(
      Soon([&] { return program->runtime.System<Credentials>().Open() == Credentials::Opening::Done; }));

  entry.state = KeyRing::Entry::Locked;
  Start();
  ASSERT_TRUE(IsAsked());
  Do("click Play without it");
  ASSERT_TRUE(Reaches(StartScreen));
  Do("wait 1", "click Guest");
  EXPECT_NE(Uid(), earlier);

  // The ring opens again after a second guest was made without it, so two are known now and the
  // player has to choose.
  entry.state = KeyRing::Entry::Open;
  Start();
  ASSERT_TRUE(IsAsked());
  Do("click Keep earlier one");
  ASSERT_TRUE(Reaches(Home));
  EXPECT_EQ(Uid(), earlier);
}

TEST_F(DeskTest, NoGuestIsMadeWhoCouldNotComeBack) {
  entry = {};
  Start();
  ASSERT_TRUE(Reaches(StartScreen));
  const std::string file = program->runtime.System<Folders>().Persistent() + "/credentials.json";
  // A folder in the place of the file makes writing fail, and a guest who can't be saved isn't let
  // in.
  Files::CreateFolder(file);
  Do("wait 1", "click Guest", "wait 3");
  EXPECT_EQ(Place(), StartScreen);

  Files::DeleteFolder(file);
  // With the folder gone the file appears after Ok, before Guest is clicked again.
  Do("click Ok", "wait 3");
  EXPECT_TRUE(Files::Exists(file));
  Do("click Guest");
  EXPECT_TRUE(Reaches(Home));
}

TEST_F(DeskTest, ADamagedSignInIsPutAsideAndThePlayerIsTold) {
  entry = {};
  // The text breaks off in the middle of a value, as after a write that was cut short.
  const std::string file = data / "credentials.json", damaged = R"({"device.unique_identifier": "4f)";
  Files::Write(file, damaged);
  // An older damaged file is there already. It must survive, so the new one gets a further "~" on
  // its name.
  Files::Write(file + ".damaged", "of another day");
  Start();
  ASSERT_TRUE(IsAsked());
  Do("click Carry on");
  ASSERT_TRUE(Reaches(StartScreen));
  Do("wait 1", "click Guest");
  EXPECT_EQ(Files::Read(file + ".damaged~"), damaged);
  EXPECT_EQ(Files::Read(file + ".damaged"), "of another day");
}
