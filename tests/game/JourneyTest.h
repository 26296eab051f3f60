#pragma once

#include <gmock/gmock.h>

#include <algorithm>
#include <deque>
#include <filesystem>
#include <functional>
#include <iostream>
#include <list>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "account/controllers/SessionController.h"
#include "backend/GameServer.h"
#include "base/Clock.h"
#include "base/Log.h"
#include "engine/device/Machine.h"
#include "engine/inject/Context.h"
#include "engine/journey/Journey.h"
#include "engine/render/Label.h"
#include "engine/render/Screen.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "framework/i18n/IBabel.h"
#include "framework/sections/ISwitcher.h"
#include "framework/suspending/BlockPopupView.h"
#include "shell/RegisterTypes.h"
#include "tests/game/Person.h"

// The whole game from its first scene on, without a window, against the local server:
//
//   Start({{"boot", {.cut = true}}});    // the program starts, and the server hangs up instead of answering "boot"
//   EXPECT_EQ(Place(), "Main, CommunicationError");
//   Do("click Retry");
//   Start();                             // program and server end and start again, with all that they have stored
//
// An error line or a missing text makes a test fail, and so does a step after which input stays blocked.
class JourneyTest : public testing::Test {
 public:
  static inline void (*beforeFirstScene)(Runtime&) = nullptr;  // the benchmark opens its screen here

 protected:
  static constexpr const char *Home = "Dashboard, World.Home", *StartScreen = "Start, QelStart";

  struct Program {
    Program(RuntimeOptions options, std::chrono::system_clock::time_point calendar, std::uint32_t seed,
            bool eventful)
        : time(std::make_shared<ManualTime>(calendar)),
          runtime([&] {
            options.time = time;
            return options;
          }()),
          server(runtime,
                 {(options.data / "server").string(), options.settings.string(), seed, "", eventful}),
          journey(runtime, time) {}
    std::shared_ptr<ManualTime> time;
    Runtime runtime;
    Backend::GameServer server;
    Journey journey;
    std::list<Person> people;
  };
  using Answers = std::vector<std::pair<const char*, Backend::Intervention>>;

  JourneyTest() {
    RegisterAllTypes();
    std::string name = std::filesystem::temp_directory_path() / "brivantor-journey-XXXXXX";
    if (!mkdtemp(name.data())) throw std::runtime_error("no folder for the test's data");
    data = name;
    std::filesystem::create_directory(data / "server");
  }
  ~JourneyTest() override {
    program.reset();
    std::filesystem::remove_all(data);
    Log::SetSink(std::move(formerSink));
    for (const std::string& error : errors) ADD_FAILURE() << "unexpected error line: " << error;
    if (!HasFailure()) return;
    for (const std::string& line : latest) std::cerr << line << "\n";
  }

  void Start(const Answers& answers = {}) {
    if (program) calendar = program->time->Wall();
    program.reset();
    RuntimeOptions options;
    options.data = data;
    options.settings = data / "settings.json";
    program = std::make_unique<Program>(std::move(options), calendar, seed++, eventful);
    for (const auto& [name, answer] : answers) Server().interventions.Next(name, answer);
    program->runtime.System<Machine>().language = SystemLanguage::English;
    if (beforeFirstScene) beforeFirstScene(program->runtime);
    program->runtime.System<Scene>().Load("First");
    Do("wait 3");
  }

  // Steps of a journey. Each has come to its end when input has been free for a second.
  template <class... Steps>
  void Do(const Steps&... steps) {
    (DoStep(steps), ...);
  }
  // Doesn't wait for input to be free for a second, as `Do` does: for gestures, and while input is blocked.
  template <class... Steps>
  void Step(const Steps&... steps) {
    (program->journey.Do(steps), ...);
  }
  // Lets frames pass until the condition holds; false when the time is up.
  [[nodiscard]] bool Until(const std::function<bool()>& holds, double seconds = 40) {
    for (int left = static_cast<int>(seconds * 60); !holds(); --left) {
      if (left == 0) return false;
      program->journey.Frame();
    }
    return true;
  }
  // False if there is no such button, or it lies below something else.
  bool Presses(const std::string& button) try {
    Do("click " + button);
    return true;
  } catch (const JourneyError&) {
    return false;
  }
  // Clicks one of several objects of the same name.
  void ClickOn(const Object& object) { Do("click " + PointOf(object)); }
  void ClickOn(const Component& element) { ClickOn(element.GetObject()); }
  // In the coordinates of a journey's steps, which begin at the top of the screen.
  static std::string PointOf(Vector2 point) {
    return std::to_string(point.x) + " " +
           std::to_string(Runtime::Current().System<Screen>().Height() - point.y);
  }
  static std::string PointOf(const Object& object, Vector2 beside = {}) {
    return PointOf(Journey::CentreOf(object) + beside);
  }

  Backend::GameServer& Server() { return program->server; }
  Backend::Player Me() { return {Server(), Uid()}; }  // to give possessions: `Me().Grant({.coins = 500})`
  // A second person: a new guest who is connected and ready, until the next `Start`.
  Person& NewPerson() {
    Person& person = program->people.emplace_back(program->runtime, Server().players.Create(),
                                                  [this] { program->journey.Frame(); });
    person.Connect();
    person.Heard();
    return person;
  }
  // Before the first `Start` or later: "2026-03-16 00:00". The calendar goes on over a restart.
  void SetCalendar(const char* localTime) {
    calendar = LocalTime(localTime);
    if (program) SetWall(*program->time, calendar);
  }
  // Signs in at the identity service.
  void EnterAccount(const std::string& name) {
    Do("click Account", "key Control+A", "type " + name, "click Password", "type kick-off", "click Confirm");
  }
  // Fills in what an account is asked at its first sign-in.
  void CompleteNewAccount() {
    Do("click LegalAgeBox", "click ClubBox", "click Norrhamn IF", "click Submit", "click Accept");
  }

  template <class T>
  T* Find() {
    return program->runtime.System<Scene>().FindFirst<T>();
  }
  template <class T>
  std::vector<T*> All() {
    return program->runtime.System<Scene>().FindAll<T>();
  }
  bool Sees(const std::string& name) { return program->runtime.System<Scene>().Find(name) != nullptr; }
  template <class T>
  std::shared_ptr<T> Get() {
    return Context::Current()->injector.Get<T>();
  }

  // Where the player is: the scene and its screen.
  std::string Place() {
    const std::string& scene = program->runtime.System<Scene>().Name();
    const auto screen = Context::Current() ? Get<Qel::Sections::ISwitcher>()->Current() : nullptr;
    return screen ? scene + ", " + screen->Name : scene;
  }
  // Whether the player can read the text of this key, or these words of the server.
  bool Shows(const std::string& words) {
    const auto& babel = *Get<Qel::I18n::IBabel>();
    const std::string text = babel.Has(words) ? babel.Get(words) : words;
    const auto labels = program->runtime.System<Scene>().FindAll<Label>();
    return std::ranges::any_of(labels, [&](const Label* label) { return label->Text() == text; });
  }
  std::string Uid() { return Get<Account::Controllers::ISessionController>()->Current().SmartfoxUser.uid(); }

  bool HasErrorLines() const { return !errors.empty(); }

  std::uint32_t seed = 1;  // of the server's random numbers at the next `Start`
  bool eventful = false;   // the server's option at the next `Start`
  std::filesystem::path data;
  std::unique_ptr<Program> program;

 private:
  void DoStep(const std::string& step) {
    program->journey.Do(step);
    constexpr int Calm = 60, Patience = 40 * 60;  // frames
    int calm = 0;
    for (int frame = 0; calm < Calm && frame < Patience; ++frame) {
      program->journey.Frame();
      calm = Find<Qel::Suspending::BlockPopupView>() ? 0 : calm + 1;
    }
    EXPECT_EQ(calm, Calm) << "input stays blocked after: " << step;
  }

  std::chrono::system_clock::time_point calendar = LocalTime(AWednesdayMorning);
  std::vector<std::string> errors;
  std::deque<std::string> latest;  // lines of the log
  Log::Sink formerSink = Log::SetSink([this](Log::Level level, std::string_view line) {
    const auto tells = [line](std::string_view what) { return line.find(what) != line.npos; };
    // A cancelled purchase is an error to the store, but the player's own doing.
    if ((level >= Log::Level::Error && !tells("store_sheet.cancelled")) || tells("Missing key: "))
      errors.emplace_back(line);
    latest.emplace_back(line);
    if (latest.size() > 60) latest.pop_front();
  });
};
