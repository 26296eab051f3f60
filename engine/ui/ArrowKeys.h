#pragma once

#include <cstdint>
#include <vector>

#include "base/Vector.h"
#include "engine/scene/Component.h"
#include "engine/templates/Field.h"
#include "engine/ui/Keys.h"

// The direction in which an arrow key points, to the right and upwards; (0, 0) for any other key.
Vector2 DirectionOf(Key key);

// How far aside a control may lie: in the same row or column, at most as far aside as ahead, or anywhere ahead. `Any`
// also leads from a large button to a small one on it.
enum class Aside : std::uint8_t { None, Some, Any };

// The control that an arrow leads to by its position on the screen, or none.
Object* NextTowards(const Object& from, Key arrow, const std::vector<Object*>& all,
                    Aside limit = Aside::Some);

// The buttons below its object are one stop of the Tab key, and the arrow keys move between them. Up and Down also lead
// out of the group. For choices with many options.
class ArrowGroup : public Component {
 public:
  Field<bool> Presses{this, "Presses", false};  // an arrow key also presses the button that it leads to
  Ref<Object> current;                          // where the Tab key enters: the button selected last

  bool Follow(const Object& from, Key key);  // false for a key that it leaves to others
};
