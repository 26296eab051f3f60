#pragma once

#include <vector>

#include "base/Vector.h"
#include "engine/animation/Ease.h"
#include "engine/templates/Values.h"

class Surface;
class SurfaceMotions;

// How a surface comes in when it becomes active.
enum class Entrance {
  None,
  Slide,  // along the slope, in turns from above and below
  Drop,   // as a card that falls onto the table
  Turn,   // as the card that a referee holds up
};
constexpr auto NamesOf(Entrance) {
  return NamedValues<Entrance>({{"none", Entrance::None},
                                {"slide", Entrance::Slide},
                                {"drop", Entrance::Drop},
                                {"turn", Entrance::Turn}});
}

// What moves about a surface by itself. It only changes how the surface is drawn, never where it stands, and the app's
// tweens have nothing to do with it.
class SurfaceMotion {
 public:
  explicit SurfaceMotion(Surface& surface) : surface(surface) {}
  ~SurfaceMotion() { End(); }

  void Begin(Entrance entrance);  // when the surface becomes active
  void Follow();                  // when its look has changed
  void End();

  Vector2 Shift() const { return shiftFrom + (shiftTo - shiftFrom) * given; }
  float Away() const { return away; }        // how much of the entrance lies ahead, 1 to 0
  float Stripes() const { return stripes; }  // how far they have run towards the next one, 0 to 1
  float Shine() const { return shine; }      // how far a light has crossed the foil, 0 to 1

 private:
  friend class SurfaceMotions;
  struct Way {
    float* value;
    float from, to, seconds;
    Ease ease;
    float passed;  // negative while it waits
    bool repeats;
  };
  void Go(float& value, float from, float to, float seconds, Ease ease, float delay = 0,
          bool repeats = false);
  bool Step(float seconds);  // whether it goes on
  void Show() const;

  Surface& surface;
  SurfaceMotions* motions = nullptr;  // while it is among those that run
  std::vector<Way> ways;
  Vector2 shiftFrom, shiftTo, comesFrom;
  float given = 1, away = 0, stripes = 0, shine = 1;
  float grows = 0, turns = 0;  // at the beginning of the entrance
};
