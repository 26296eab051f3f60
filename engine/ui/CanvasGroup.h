#pragma once

#include "engine/scene/Component.h"

// Fades, locks or opens to the pointer everything at and below its object, without touching a colour.
class CanvasGroup : public Component {
 public:
  float Alpha() const { return alpha; }
  void SetAlpha(float value);  // multiplies the alpha of everything below
  bool Interactable() const { return interactable; }
  void SetInteractable(bool value);  // off: no control below reacts
  void SetBlocksHits(bool value);    // off: pointers pass through everything below

  // Together with the groups above.
  float TotalAlpha() const;
  bool AllBlockHits() const;

  void OnEnable() override;
  void OnDisable() override;

 private:
  friend class DrawOrder;
  void TellControls();

  // Set by the drawing order: the next group above this one, and the range of this group's graphics.
  CanvasGroup* above = nullptr;
  int firstIndex = 0, endIndex = 0;
  float alpha = 1;
  bool interactable = true;
  bool blocksHits = true;
};
