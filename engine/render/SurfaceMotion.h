#pragma once

#include <vector>

#include "base/Vector.h"
#include "engine/animation/Ease.h"
#include "engine/templates/Values.h"

class Surface;
class SurfaceMotions;

// How a surface appears when it becomes active.
enum class Entrance {
  None,
  Slide,  // along the slope, alternately from above and below
  Drop,   // like a card that is dropped on the table
  Turn,   // like the card that a referee holds up
};
constexpr auto NamesOf(Entrance) {
  return NamedValues<Entrance>({{"none", Entrance::None},
                                {"slide", Entrance::Slide},
                                {"drop", Entrance::Drop},
                                {"turn", Entrance::Turn}});
}

// The animations that a surface plays by itself: its entrance, presses, stripes and shine. They change only how it is
// drawn, never its transform, so they can't get in the way of the app's tweens.
class SurfaceMotion {
 public:
  explicit SurfaceMotion(Surface& surface) : surface(surface) {}
  ~SurfaceMotion() { End(); }

  void Begin(Entrance entrance);  // when the surface becomes active
  void Follow();                  // moves to the current look
  void End();

  Vector2 Shift() const { return shiftFrom + (shiftTo - shiftFrom) * shiftProgress; }
  // 1 when the entrance starts, 0 when it is over.
  float RemainingEntrance() const { return remainingEntrance; }
  float Stripes() const { return stripes; }  // progress from one stripe to the next, 0 to 1
  float Shine() const { return shine; }      // progress of the light that crosses the foil, 0 to 1

 private:
  friend class SurfaceMotions;
  struct Track {
    float* value;
    float from, to, seconds;
    Ease ease;
    float passed;  // negative during the delay
    bool repeats;
  };
  void Animate(float& value, float from, float to, float seconds, Ease ease, float delay = 0,
               bool repeats = false);
  bool Step(float seconds);  // returns whether something still moves
  void Show() const;

  Surface& surface;
  SurfaceMotions* motions = nullptr;  // set while `SurfaceMotions` calls `Step`
  std::vector<Track> tracks;
  Vector2 shiftFrom, shiftTo, comesFrom;
  float shiftProgress = 1, remainingEntrance = 0, stripes = 0, shine = 1;
  float grows = 0, turns = 0;  // added scale and rotation at the start of the entrance
};
