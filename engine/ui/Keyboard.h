#pragma once

#include <string_view>
#include <vector>

#include "base/signals/Signal.h"
#include "engine/scene/Ref.h"
#include "engine/ui/Keys.h"

class HitTest;
class KeyboardFocus;
class Object;
class PressGuard;
class Reach;
class Runtime;

// Brings keys and text to the control that has the keyboard focus. The window, the picture tool and tests all enter
// here.
class Keyboard {
 public:
  explicit Keyboard(Runtime& runtime);

  void Press(const KeyEvent& key);
  // Presses only what has the focus, unlike Return: the blank may belong to a text that no field takes.
  void ReleaseSpace();
  void Write(std::string_view written);  // UTF-8

  Signal<> TabPressed;  // raised at once, so that what is typed next goes to the next field

  bool WentDown(Key key) const;               // in this frame
  bool IsShiftHeld() const { return shift; }  // as of the last key

  void Click(Object* control);  // as Return does; does nothing for null

 private:
  // Whether keys go to the selected input although it is covered, as long as no dialog covers it.
  bool TypesAhead();

  Runtime& runtime;
  HitTest& hits;
  Reach& reach;
  PressGuard& guard;
  KeyboardFocus& focus;
  std::vector<Key> keysDown;
  bool shift = false;
  bool hasTypedSpace = false;  // the Space bar, still down, has written a blank
};
