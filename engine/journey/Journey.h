#pragma once

#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>

#include "base/Vector.h"

class ManualTime;
class Object;
class Runtime;

// A way through the running program in plain words, one step on each line:
//
//   wait 0.5            seconds pass, in frames of 1/60 s; they stand still while anything is under way
//   click Retry         the element of that name, or the one that shows this text
//   click 300 200       a point of the picture, in pixels from its upper left corner
//   press, release      the same in two steps
//   move 300 200        the pointer; while it is pressed this drags
//   wheel -3            notches, positive = up
//   type noa.linden     writes what follows
//   key Tab             a key by its name; Shift+Tab, Control+A
//   link ADDRESS        the player follows it into the running game
//   size 1920 1440      of the picture
//   picture shot.png    writes what the player sees
//   # …                 a remark
//
// The picture tool plays journeys, and so do the tests that go through the whole game, but without `picture`, which
// needs a way to draw.
class Journey {
 public:
  // Moves `time` on itself, so that the same steps always show the same. Without `time` the program's own clock runs.
  explicit Journey(Runtime& runtime, std::shared_ptr<ManualTime> time = nullptr);

  void Do(std::string_view step);  // throws `JourneyError`
  void DoAll(std::string_view steps);
  void Wait(double seconds);
  void Frame(double seconds = 1.0 / 60);
  static Vector2 CentreOf(const Object& object);  // on the screen

 private:
  struct Step;
  Vector2 PlaceOf(const std::string& target) const;
  Object* FindTarget(const std::string& target) const;
  void WritePicture(const std::string& file);
  static const Step* FindStep(std::string_view name);

  Runtime& runtime;
  std::shared_ptr<ManualTime> time;
};

// A step that can't be done; the text names it and the reason.
class JourneyError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};
