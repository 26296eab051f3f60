#pragma once

#include "engine/ui/Graphic.h"

// Darkens everything that is drawn before it, in its own colour or else the theme's, and catches all hits. It lies
// behind popups. It isn't drawn as a layer of its own, which would cost as much as everything else together; instead
// the graphics below it are drawn with a tint.
class Backdrop : public Graphic {
 public:
  Color Tint() const;
};
