#pragma once

#include <limits>

#include "base/Vector.h"
#include "engine/ui/Layout.h"

// Makes its object as large as what it holds: the children of a layout group on it, or the graphic on it.
class SizeFitter : public Layout {
 public:
  void SetFitsWidth(bool value) { Set(fitsWidth, value); }
  void SetFitsHeight(bool value) { Set(fitsHeight, value); }
  void SetMost(Vector2 value) { Set(most, value); }  // for what scrolls beyond it

  void OnChildrenChanged() override { MarkChanged(); }

 protected:
  void Arrange() override;

 private:
  bool fitsWidth = false;
  bool fitsHeight = true;
  Vector2 most{std::numeric_limits<float>::infinity(), std::numeric_limits<float>::infinity()};
};
