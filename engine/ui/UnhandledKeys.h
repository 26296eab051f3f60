#pragma once

#include <span>

#include "base/Vector.h"
#include "engine/ui/DrawOrder.h"
#include "engine/ui/Keys.h"

class Keyboard;
class KeyboardFocus;
class Object;
class Reach;
class Runtime;
class ScrollView;

// Handles keys that the selected control doesn't use. They act on the topmost layer:
//   Return             presses its main button, the one whose style `takes-return`
//   Escape             presses the way out, the backdrop, or the way back
//   arrows             turn a page, go to the next control, or scroll where none is near
//   Page Up, Page Down turn a page, or scroll
//   Home, End          scroll to the ends
class UnhandledKeys {
 public:
  UnhandledKeys(Runtime& runtime, bool wasFocusSeen);
  void Take(Key key);

 private:
  Object* MainButton() const;
  Object* WayOut() const;
  bool TurnPage(Key key) const;
  void GoTo(Key arrow) const;
  ScrollView* FindScroll(Vector2 way) const;

  Keyboard& keyboard;
  KeyboardFocus& focus;
  Reach& reach;
  std::span<const DrawOrder::Entry> layer;
  bool wasFocusSeen;  // before this key
};
