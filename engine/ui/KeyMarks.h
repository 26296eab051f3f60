#pragma once

#include "engine/scene/Component.h"
#include "engine/templates/Field.h"
#include "engine/ui/Keys.h"

// Marks on buttons that a key presses from anywhere.

// Escape presses the button on its object while that can be clicked. So does Return if it is the only button.
class EscapeKey : public Component {
 public:
  // Last in Tab order. Escape reaches it last too, so that an open popup closes before the screen does.
  Field<bool> ComesLast{this, "ComesLast", false};
};

// The same for the left and right arrow keys, which turn pages.
class LeftKey : public Component {};
class RightKey : public Component {};

bool IsPageButton(const Object* control);
// Whether the control is a button that turns pages, or stands beside one. The way out of a popup doesn't count.
bool TurnsPages(const Object& control);

// A button that spends coins without asking. The focus never comes to it by itself, and `PressGuard` waits longer.
class SpendsCoins : public Component {};

// What lies below it is for the pointer only: the keys pass it by.
class PointerOnly : public Component {};

// Takes the focus where a button is missing for now, and does nothing: an arrow that is pressed by habit mustn't lead
// to the button beyond.
class MissingButton : public Component, public IKeyboard {
 public:
  void OnKey(const KeyEvent&) override {}
};

// Escape presses this way back from a page only if nothing on the page can be closed.
class BackKey : public Component {
 public:
  // The first Escape only puts the focus there, because the way back drops the player's changes.
  Field<bool> Warns{this, "Warns", false};
};
