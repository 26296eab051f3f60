#pragma once

#include "engine/scene/Component.h"
#include "engine/templates/Field.h"

// Marks on buttons that a key presses from anywhere.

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
