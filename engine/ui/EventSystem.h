#pragma once

#include <optional>
#include <string_view>

#include "base/Vector.h"
#include "engine/ui/Keys.h"
#include "engine/ui/PointerEvent.h"

class Runtime;
class Selectable;

// Brings pointer and keys to the objects of the scene. The window, the picture tool and tests all enter here,
// and each event is hit-tested against the scene as it is at that moment.
class EventSystem {
 public:
  explicit EventSystem(Runtime& runtime);
  ~EventSystem();

  // Points are in pixels from the lower left corner.
  void PointerMoved(Vector2 position);
  void PointerPressed(Vector2 position);
  void PointerReleased(Vector2 position);
  void PointerLeft();           // it is no longer above the window
  void Wheel(Vector2 notches);  // positive = up and right
  void KeyPressed(const KeyEvent& key);
  void Text(std::string_view text);  // what the keyboard has written, UTF-8

  Vector2 PointerPosition() const;       // also without a press
  std::optional<Vector2> Touch() const;  // the pointer while it is pressed
  bool WentDown(Key key) const;          // in this frame
  bool IsShiftHeld() const;

  // What gets the keyboard. Selecting an input starts editing.
  Object* Selected() const;
  void Select(Object* object);  // none takes the selection away
  Object* LastSelected() const;
  Ref<Object> firstSelected;  // where the Tab key begins; a scene sets it

  int dragThreshold = 10;  // pixels that the pointer has to move before a press becomes a drag
};
