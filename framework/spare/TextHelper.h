#pragma once

#include <string>
#include <utility>

#include "engine/render/Label.h"

namespace Qel::UI {

// For labels that a template may leave out.
class TextHelper {
 public:
  static void SetOptional(Label* label, std::string text) {
    if (label) label->SetText(std::move(text));
  }
  static void ClearOptional(Label* label) { SetOptional(label, ""); }
};

}  // namespace Qel::UI
