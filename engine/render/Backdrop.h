#pragma once

#include "engine/ui/Graphic.h"

// Darkens everything that is drawn before it, in the theme's colour for that or in its own, and catches all hits: it
// stands behind popups. It isn't a layer of its own, which would cost as much as all others together; the pictures
// below are drawn darker instead.
class Backdrop : public Graphic {
 public:
  Color Tint() const;
};
