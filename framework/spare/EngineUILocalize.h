#pragma once

#include "engine/render/Label.h"
#include "framework/i18n/behaviours/AbstractLocalize.h"

namespace Qel::I18n::Behaviours {

// Puts texts into labels that show tags as text.
class EngineUILocalize : public AbstractLocalize {
  void Fill(const std::string& text) override {
    if (auto* label = Get<PlainLabel>()) label->SetText(text);
  }
};

}  // namespace Qel::I18n::Behaviours
