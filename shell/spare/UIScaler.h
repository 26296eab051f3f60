/*
 * Makes a canvas's content larger by shrinking its design size, and can restore the size found in
 * Wake.
 */
#pragma once

#include "engine/ui/Canvas.h"
#include "framework/ui/ViewHelper.h"

// Draws everything on its canvas larger on phones.
class UIScaler : public Component {
 public:
  // A design width of 1920 becomes 1600, so each unit covers 1.2 times as much of the screen.
  static constexpr float ScaleFactor = 1.2f;

  void Wake() override {
    canvas = Get<Canvas>();
    initialResolution = canvas->DesignSize();
  }
  void Start() override {
    if (!Qel::UI::ViewHelper::IsTablet()) ScaleUp();
  }

  void ScaleUp() { canvas->SetDesignSize(initialResolution / ScaleFactor); }
  bool IsScaledUp() const { return canvas->DesignSize() != initialResolution; }
  void Reset() { canvas->SetDesignSize(initialResolution); }

 private:
  Ref<Canvas> canvas;
  Vector2 initialResolution;
};
