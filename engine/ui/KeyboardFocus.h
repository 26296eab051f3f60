#pragma once

#include <vector>

#include "engine/scene/Ref.h"

class FocusMemory;
class Object;
class Reach;
class Runtime;

// Which control gets the keyboard.
class KeyboardFocus {
 public:
  explicit KeyboardFocus(Runtime& runtime);

  Object* Selected() const { return selected.Get(); }
  // An input starts to be edited. Null deselects; a player who uses the keys gets the focus back in the next frame,
  // unless `Forget` is called.
  void Select(Object* object);
  bool HasKeyboard();  // whether the selected control can be operated now
  bool IsSelectedByPointer() const { return selectedByPointer; }  // then controls don't show the focus

  // Selects by keyboard: scrolls the object into view, and ends the hover state of what lies under the pointer.
  void GoTo(Object& control);
  // Like `GoTo`, for a move that the player hasn't asked for. A press right afterwards was meant for what had the focus
  // before, and does nothing.
  void PassTo(Object& control);
  // An arrow or Tab goes on from the price just paid, although that no longer shows the focus. If it leads nowhere, a
  // press right afterwards doesn't buy the same again.
  void ResumeFromPrice();
  void Forget();  // in all layers, so that the next key selects the first control
  // Like `Forget`, when it's the player's turn on this page. A dialog that he uses above it keeps the focus until it has
  // closed.
  void CallTo(const Object& page);

  // The control that a key selects while none of `controls` has the focus: the one that had it last in this layer, else
  // `firstSelected`, else the first that doesn't lead back. `controls` must not be empty.
  Object& Enter(const std::vector<Object*>& controls, bool isBackwards);
  // Where the Tab key begins. The focus moves there even if that control can't be used until later, unless the player
  // has moved it.
  Ref<Object> firstSelected;

  // The player has pressed this control with the pointer; null = no control. Any other control loses the focus.
  void LeaveToPointer(const Object* pressed);
  void ReturnToKeys() { selectedByPointer = false; }

 private:
  void Update();        // gives the keys a control as soon as there is one
  void Begin();         // gives the focus to what has opened while the player uses the keys
  Object* Beginning();  // where the focus begins, or none
  Object& First(const std::vector<Object*>& controls);

  Runtime& runtime;
  Reach& reach;
  FocusMemory& memory;
  Ref<Object> selected;
  bool begins = false;            // the focus has begun where it is, and hasn't moved since
  bool selectedByPointer = true;  // until the player uses the first key
};
