#pragma once

#include <gtest/gtest.h>

#include <chrono>
#include <cmath>
#include <concepts>
#include <filesystem>
#include <memory>
#include <string>
#include <thread>
#include <vector>

#include "base/Json.h"
#include "base/Log.h"
#include "engine/RegisterTypes.h"
#include "engine/device/Machine.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"

// Shows a value in a failed comparison. Its `ToString` would show 5 and "5" alike, and hide tokens.
// For nothing but a `Value`, because much else would convert to one.
void PrintTo(const std::same_as<Value> auto& value, std::ostream* out) { *out << Json::Write(value); }

// A running program without a window, whose time the test steps by hand:
//
//   using ButtonTest = EngineTest;
//   TEST_F(ButtonTest, ClicksOnce) {
//     Object& button = scene.Create("Button");
//     Advance(2.5);                           // in frames of about 1/60 s
//     EXPECT_TRUE(TakeLog("no such sprite"));
//   }
//
// Time stands still while anything is under way. Each test has an empty folder of its own for data. An error
// line makes the test fail, unless it takes the line with `TakeLog`.
class EngineTest : public testing::Test {
 private:
  struct Folder {
    std::filesystem::path path;
    Folder() {
      std::string name = std::filesystem::temp_directory_path() / "brivantor-test-XXXXXX";
      if (!mkdtemp(name.data())) throw std::runtime_error("no folder for the test's data");
      path = name;
    }
    ~Folder() { std::filesystem::remove_all(path); }
  };
  Folder folder;
  std::vector<std::string> log, errors;
  Log::Sink formerSink = Log::SetSink([this](Log::Level level, std::string_view line) {
    if (level >= Log::Level::Error) errors.emplace_back(line);
    log.emplace_back(line);
  });

 public:
  const std::filesystem::path& data = folder.path;
  const std::shared_ptr<ManualTime> time = std::make_shared<ManualTime>();

 private:
  std::unique_ptr<Runtime> owned;

 public:
  Runtime& runtime;
  Scene& scene;

  explicit EngineTest(RuntimeOptions options = {})
      : owned(Start(std::move(options))), runtime(*owned), scene(runtime.System<Scene>()) {}

  ~EngineTest() override {
    owned.reset();
    Log::SetSink(std::move(formerSink));
    for (const std::string& error : errors) ADD_FAILURE() << "unexpected error line: " << error;
  }

  void Frames(int count = 1) {
    for (int i = 0; i < count; ++i) Frame(1.0 / 60);
  }

  void Advance(double seconds) {
    const int count = std::max(1, static_cast<int>(std::ceil(seconds * 60 - 1e-6)));
    for (int i = 0; i < count; ++i) Frame(seconds / count);
  }

  void Frame(double duration) {
    const auto patience = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    while (runtime.IsBusy()) {
      ASSERT_LT(std::chrono::steady_clock::now(), patience) << "something doesn't end";
      std::this_thread::sleep_for(std::chrono::microseconds(50));
    }
    time->Pass(duration);
    runtime.Frame();
  }

  // Whether a line with this part has been logged since the last call that found one. Such errors count as expected.
  bool TakeLog(std::string_view part) {
    const auto holds = [part](const std::string& line) { return line.find(part) != line.npos; };
    std::erase_if(errors, holds);
    return std::erase_if(log, holds) > 0;
  }

 private:
  std::unique_ptr<Runtime> Start(RuntimeOptions options) {
    RegisterEngineTypes();
    options.time = time;
    options.data = data;
    if (!options.settings.empty()) options.settings = data / options.settings;
    auto started = std::make_unique<Runtime>(std::move(options));
    started->System<Machine>().language = SystemLanguage::English;
    return started;
  }
};
