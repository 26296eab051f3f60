/*
 * Keeps the canvas's design size in Wake and divides it on phones in Start, so Wake must come
 * first.
 */
#include "shell/spare/UIScaler.h"

#include "framework/ui/ViewHelper.h"

void UIScaler::Wake() {
  canvas = Get<Canvas>();
  initialResolution = canvas->DesignSize();
}

void UIScaler::Start() {
  if (!Qel::UI::ViewHelper::IsTablet()) ScaleUp();
}

void UIScaler::ScaleUp() { canvas->SetDesignSize(initialResolution / ScaleFactor); }
bool UIScaler::IsScaledUp() const { return canvas->DesignSize() != initialResolution; }
void UIScaler::Reset() { canvas->SetDesignSize(initialResolution); }
