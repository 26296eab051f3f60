#pragma once

#include "engine/ui/Layout.h"

// Makes its object as large as what it holds: the children of a layout group on it, or the graphic on it.
class SizeFitter : public Layout {
 public:
  void SetFitsWidth(bool value) { Set(fitsWidth, value); }
  void SetFitsHeight(bool value) { Set(fitsHeight, value); }

  void OnChildrenChanged() override { MarkChanged(); }

 protected:
  void Arrange() override;

 private:
  bool fitsWidth = false;
  bool fitsHeight = true;
};
