#pragma once

#include <vector>

class ArrowGroup;
class HitTest;
class Object;
class Runtime;

// The control that a click on the object would operate, or none. The backdrop of a popup doesn't count, although a
// click on it closes the popup.
Object* ControlAt(Object* hit);

// The controls that the keys can operate now: those of the topmost layer that the pointer could click, too.
class Reach {
 public:
  explicit Reach(Runtime& runtime);

  // The controls in drawing order, and within a scroll view in reading order. An arrow group counts as one control,
  // unless it is `open`.
  std::vector<Object*> Controls(const ArrowGroup* open = nullptr);
  // The only button whose style `takes-return`, or the only button of a popup; else none.
  Object* MainButton();
  // Whether the keys can operate the control now. An input blocker keeps them off, too.
  bool Contains(Object* control);
  // Whether the pointer can reach some point of the control, if need be after scrolling.
  bool CanBePointedAt(const Object& control);

 private:
  Runtime& runtime;
  HitTest& hits;
};
