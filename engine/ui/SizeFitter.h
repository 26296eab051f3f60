#pragma once

#include "engine/ui/Layout.h"

// Makes its object as large as what it holds: the children of a layout group on it, or the graphic on it.
class SizeFitter : public Layout {
 public:
  bool FitsWidth() const { return fitsWidth; }
  void SetFitsWidth(bool value);
  bool FitsHeight() const { return fitsHeight; }
  void SetFitsHeight(bool value);

  void OnChildrenChanged() override { MarkChanged(); }

 protected:
  void Arrange() override;

 private:
  bool fitsWidth = false;
  bool fitsHeight = true;
};
