#pragma once

#include <vector>

#include "base/Vector.h"
#include "engine/scene/Component.h"
#include "engine/templates/Field.h"
#include "engine/ui/Keys.h"

// Where an arrow points, to the right and upwards; nowhere for any other key.
Vector2 DirectionOf(Key key);

// The one that an arrow leads to, as the eye sees it, or none.
Object* NextTowards(const Object& from, Key arrow, const std::vector<Object*>& all);

// The buttons below it share one turn of the Tab key, and the arrow keys go from one to the next. For a choice among
// many, which nobody wants to tab through.
class ArrowGroup : public Component {
 public:
  Field<bool> Presses{this, "Presses", false};  // the button that an arrow leads to, without waiting for Return
  Ref<Object> current;                          // where the Tab key enters: the one selected last

  bool Follow(const Object& from, Key key);  // false for a key that is no arrow
};

// Escape presses the button on its object, while that is in reach; and so does Return, when it is the only one.
class EscapeKey : public Component {
 public:
  // With the Tab key, wherever it stands, and for Escape: it closes the whole, so whatever is open within goes first.
  Field<bool> ComesLast{this, "ComesLast", false};
};

// The same for the arrow keys, between neighbours.
class LeftKey : public Component {};
class RightKey : public Component {};

// Escape's second choice: the way back from the whole page, when nothing on it wants to be closed first.
class BackKey : public Component {};
