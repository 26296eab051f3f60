#pragma once

#include "engine/templates/Field.h"

// The parts of a busy spinner. They follow real time, so they keep moving when the game's time stands still, and all
// spinners move alike.

// One full turn clockwise every two seconds.
class ContinousRotation : public Component {
 public:
  void Update() override;
};

// A swelling runs along the eight pieces one and a half times, then they rest until two seconds are over.
class PopKringlerPieces : public Component {
 public:
  Fields<Transform> Pieces{this, "Pieces"};

  void Start() override;
  void Update() override;

 private:
  float initScale = 1;
};
