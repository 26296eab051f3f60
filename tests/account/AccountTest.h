#pragma once

#include <gmock/gmock.h>

#include "account/controllers/RememberMeController.h"
#include "account/controllers/SessionController.h"
#include "account/controllers/StrategyController.h"
#include "backend/GameServer.h"
#include "core/controllers/BootConfigController.h"
#include "engine/device/Machine.h"
#include "engine/inject/Context.h"
#include "engine/journey/Journey.h"
#include "engine/render/Label.h"
#include "framework/sections/ISwitcher.h"
#include "shell/RegisterTypes.h"
#include "tests/support/EngineTest.h"

// The scene "Start", played through against the local server. A sign-in ends in the scene "Download", which waits there
// for its manifest.
class AccountTest : public EngineTest {
 protected:
  static constexpr const char* SettingsFile = "settings.json";
  Backend::GameServer server{runtime, {.settings = data / SettingsFile}};
  Journey journey{runtime, time};

  AccountTest() : EngineTest({.settings = SettingsFile}) {
    RegisterAllTypes();
    runtime.System<Machine>().debugBuild = true;  // with all log lines
    server.interventions.Next("/assets/manifest.json", {.delay = Backend::Intervention::UntilReleased}, 10);
    Start();
    Get<Core::Controllers::IBootConfigController>()->Load();
    Advance(0.2);
  }

  // As if the program had started again, with what it has stored.
  void Start() {
    if (Context::Current()) Session().Clear();
    Load("Start");
  }
  void Load(const std::string& name) {
    scene.Load(name);
    Advance(2);
  }
  void StartToLink() {
    Get<Account::Controllers::IStrategyController>()->StartConnect();
    Load("Start");
  }
  void Click(const std::string& target) {
    journey.Do("click " + target);
    Advance(1.5);
  }
  // Fills in what an account is asked at its first sign-in.
  void CompleteNewAccount() {
    EXPECT_FALSE(IsIn());
    for (const char* target : {"LegalAgeBox", "ClubBox", "Norrhamn IF", "Submit", "Accept"}) Click(target);
  }

  template <class T>
  std::shared_ptr<T> Get(BindingName name = {}) {
    return Context::Current()->injector.Get<T>(name);
  }
  Account::Models::Session& Session() { return Get<Account::Controllers::ISessionController>()->Current(); }
  std::string Token() {
    return Get<Account::Controllers::IRememberMeController>()->Remember().access_token();
  }
  std::string Screen() { return Get<Qel::Sections::ISwitcher>()->Current()->Name; }

  // Whether the sign-in has succeeded and led to the scene "Download".
  bool IsIn() { return scene.Name() == "Download" && Session().IsLoggedIn(); }
  std::string Popup() {
    const Object* message = scene.Find("Message");
    return message ? message->Get<Label>()->Text() : "";
  }
};
