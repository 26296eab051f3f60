/*
 * Resolves the tint, treating a plain white own colour as unset.
 */
#include "engine/render/Backdrop.h"

#include "engine/render/Theme.h"
#include "engine/runtime/Runtime.h"

Color Backdrop::Tint() const {
  const Color own = GetColor();
  return own == Color::White ? Runtime::Current().System<Theme>().backdrop : own;
}
