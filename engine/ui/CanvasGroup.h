#pragma once

#include "engine/scene/Component.h"

// Fades, locks or opens to the pointer everything at and below its object, without touching a colour.
class CanvasGroup : public Component {
 public:
  float Alpha() const { return alpha; }
  void SetAlpha(float value);  // multiplies the alpha of everything below
  bool interactable() const { return usable; }
  void SetInteractable(bool value);  // off: no control below reacts
  bool BlocksHits() const { return blocksHits; }
  void SetBlocksHits(bool value);  // off: pointers pass through everything below

  void OnEnable() override;
  void OnDisable() override;

 private:
  float alpha = 1;
  bool usable = true;
  bool blocksHits = true;
};
