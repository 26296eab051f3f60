#pragma once

#include "engine/scene/Component.h"

// For what comes up by itself. A press that follows at once was meant for what was there before, so from the
// moment when its object is switched on it keeps them off for a while, without reacting.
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
