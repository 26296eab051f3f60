#pragma once

#include "account/controllers/StrategyController.h"
#include "core/services/LevelLoader.h"
#include "framework/sections/viewbased/SectionMediator.h"

// Where a guest begins to link an account. There is nothing to see: it takes him to the sign-in.
namespace Account::Views {

class StartConnectView : public Qel::Sections::ViewBased::SectionView {};

class StartConnectMediator : public Qel::Sections::ViewBased::SectionMediator {
  void Prepare() override {
    StrategyController->StartConnect();
    LevelLoader->LoadSignin();
  }
  Injected<Controllers::IStrategyController> StrategyController{this};
  Injected<Core::Services::ILevelLoader> LevelLoader{this};
};

}  // namespace Account::Views
