#pragma once

#include <cstdint>
#include <vector>

#include "base/Vector.h"
#include "engine/scene/Component.h"
#include "engine/templates/Field.h"
#include "engine/ui/Keys.h"

// The direction in which an arrow key points, to the right and upwards; (0, 0) for any other key.
Vector2 DirectionOf(Key key);

// The control's place in pixels, without what reaches beyond the edges, or the middle would lie elsewhere than the player
// sees it.
Rect PlaceOnScreen(const Object& control);

// Where arrows follow a plan of their own, a component above the controls knows their neighbours.
class INeighbours {
 public:
  virtual ~INeighbours() = default;
  virtual Object* NextTo(const Object& control, Key arrow,
                         const std::vector<Object*>& all) const = 0;  // or none
};

// How far aside a control may lie: in the same row or column, at most as far aside as ahead, or anywhere ahead. `Any`
// also leads from a large button to a small one on it.
enum class Aside : std::uint8_t { None, Some, Any };

// The control that an arrow leads to, or none. Left and Right stay in the row of a list.
Object* NextTowards(const Object& from, Key arrow, const std::vector<Object*>& all,
                    Aside limit = Aside::Some);

// The buttons below its object are one stop of the Tab key, and the arrow keys move between them. At an end they
// lead out of the group. For choices with many options.
class ArrowGroup : public Component {
 public:
  Field<bool> Presses{this, "Presses", false};  // an arrow key also presses the button that it leads to
  Ref<Object> current;                          // where the Tab key enters: the button selected last

  bool Follow(const Object& from, Key key);  // false for a key that it leaves to others
};
