/*
 * Loads the first scene with hardly any resources in place and checks, by clicking through it,
 * that the program can still be left.
 */
#include "engine/journey/Journey.h"
#include "shell/RegisterTypes.h"
#include "tests/support/EngineTest.h"

namespace {

namespace fs = std::filesystem;

// The first scene, and next to nothing of the resources that it looks for.
RuntimeOptions Incomplete() {
  RuntimeOptions options;
  // The process id keeps test programs that run side by side out of each other's directory.
  options.resources = fs::temp_directory_path() / ("brivantor-incomplete-" + std::to_string(getpid()));
  fs::create_directories(options.resources);
  for (const char* part : {"Scenes", "theme.xml"})
    fs::copy(fs::path("resources") / part, options.resources / part, fs::copy_options::recursive);
  return options;
}

class FirstSceneTest : public EngineTest {
 protected:
  FirstSceneTest() : EngineTest(Incomplete()) { RegisterAllTypes(); }
  // A directory left behind would make fs::copy fail on the existing file if the process id came
  // up again.
  ~FirstSceneTest() override { fs::remove_all(runtime.options.resources); }
};

}  // namespace

TEST_F(FirstSceneTest, WhoCantGrantAccessCanStillLeave) {
  scene.Load("First");
  Advance(1);
  Journey journey(runtime, time);
  journey.DoAll("click GRANT ACCESS\nwait 2\nclick LEAVE");
  EXPECT_TRUE(runtime.HasQuit());
}
