#pragma once

#include "engine/scene/Ref.h"

class Object;
class Reach;
class Runtime;

// Decides which presses count, of the pointer and by a key: only those for what the player could see when he made up
// his mind. Whatever has just come into view takes no press, nor does a control that has just taken another one's place
// under the pointer. So the second half of a double click doesn't hit what the first has opened or uncovered, nor a
// late click what has come up by itself.
class PressGuard {
 public:
  static constexpr double UsualReactionTime = 0.5;

  explicit PressGuard(Runtime& runtime);

  // Whether a press of the control counts; if so, the press is remembered. `isSamePlace`: the pointer presses where it
  // last pressed a control.
  bool Accepts(Object& control, bool isSamePlace = false);
  // A press meets no control, but perhaps another object. Returns whether it still takes the focus away. It uncovers
  // nothing, and so delays the next press only if the player presses on without a pause, or twice where a control was.
  bool AcceptsMiss(const Object* hit, bool isSamePlace);
  // Whether the object came into view too recently for the player to have aimed at it.
  bool IsNew(const Object* object) const;
  // The focus has moved to this control by itself: a press right afterwards was meant for what had the focus before.
  void RefuseNext(Object& control);
  bool RefusesNext() const { return latest.isExpected && SecondsSince(latest.time) < reactionTime; }
  void Forget() { latest = {}; }  // so that the next press of the same object counts, however soon it comes

  double reactionTime = UsualReactionTime;  // seconds from seeing a thing to a press that is meant for it

 private:
  double SecondsSince(double time) const;

  struct Press {
    Ref<Object> control;
    double time = 0;          // of the press, or of the last one that followed it in haste
    bool wasCovered = false;  // by something else, since the press
    bool isExpected = false;  // not a press: see `RefuseNext`
  };
  Runtime& runtime;
  Reach& reach;
  Press latest;
  double latestMiss = 0;
};
