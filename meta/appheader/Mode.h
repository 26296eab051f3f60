#pragma once

#include <string_view>

namespace AppHeader {

// How much of the header a screen has.
enum class Mode {
  Default,        // all of it
  Main,           // without a way back
  NoInteraction,  // visible, but only the way back can be pressed
  BackOnly,       // the way back alone
  Disabled,       // out of sight
};

Mode ModeOf(std::string_view section);

}  // namespace AppHeader
