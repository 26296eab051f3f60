#pragma once

#include <memory>

#include "core/models/AppSettings.h"
#include "framework/i18n/Babel.h"

class Context;

// What every scene's context gets, after it has bound the head of its start sequence.
class GlobalBindings {
 public:
  static void Perform(Context& context);
  static void NameTypes();  // of the modules that every scene has

  // The process has one of each.
  static std::shared_ptr<Qel::I18n::Babel> Babel();
  static std::shared_ptr<Core::Models::AppSettings> AppSettings();
};
