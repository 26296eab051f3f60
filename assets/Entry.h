/*
 * Opens the asset explorer for administrators, under the section name that `Bindings::Perform`
 * maps.
 */
#pragma once

#include "assets/IEntry.h"
#include "core/controllers/IUserController.h"
#include "engine/inject/Injected.h"
#include "framework/sections/ISwitcher.h"

namespace Assets {

class Entry : public Injectable, public IEntry {
 public:
  void EnterAssetsExplorer() override {
    // `Me()` is dereferenced at once, so the user must be known by then.
    if (UserController->Me()->admin()) Switcher->To("Explorer");
  }

 private:
  Injected<Qel::Sections::ISwitcher> Switcher{this};
  Injected<Core::Controllers::IUserController> UserController{this};
};

}  // namespace Assets
