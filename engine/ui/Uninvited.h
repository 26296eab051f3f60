#pragma once

#include "engine/scene/Component.h"

// For elements that appear by themselves. A press right after that was meant for what was there before, so they ignore
// presses for a moment after they are switched on.
class Uninvited : public Component {
 public:
  static constexpr double Seconds = 0.8;

  // The same for an object that stays, but from now on stands for something else.
  static void Renew(Object& object);
  bool IsTooNew() const;
  static bool Guards(const Object* object);  // one that is too new, at or above it
  void OnEnable() override;

 private:
  double since = 0;
};
