#pragma once

#include <map>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "base/Vector.h"
#include "engine/scene/Ref.h"

class HitTest;
class Object;
class PressGuard;
class Reach;
class Runtime;

// Which control gets the keyboard.
//   - What opens over the page gets the focus: where a feature leads it, else the main button, else the first control.
//   - When that closes, or the player is back on a screen, the focus returns to where it was.
//   - If its control has gone, the nearest one gets it. One that only can't be used for a while keeps it.
//   - By itself it never comes to a price, nor begins on a button whose style says `takes-focus="no"`.
//   - A press that is under way when it moves by itself does nothing.
class KeyboardFocus {
 public:
  explicit KeyboardFocus(Runtime& runtime);

  // For features: the player goes on here. The focus moves there as soon as the control can be used, unless he has moved
  // it before. Whoever uses the pointer finds it there with his first Tab.
  void Lead(Object& control);

  Object* Selected() const { return selected.Get(); }
  bool HasKeyboard() const;  // whether the selected control can be operated now
  bool IsSelectedByPointer() const { return selectedByPointer; }  // then controls don't show the focus

  // For what handles pointer and keys.

  // The player moves the focus by keys: scrolls the control into view, and ends the hover state of what lies under the
  // pointer.
  void GoTo(Object& control);
  void Select(Object* object);  // the pointer has pressed it, or an input starts to be edited
  Object* Origin() const;       // where an arrow begins, or none
  // Where a key begins while none of `controls` has the focus. There must be some.
  Object& Entrance(const std::vector<Object*>& controls) const;
  void LeaveToPointer(const Object* pressed);  // a control, or none; any other loses the focus
  void ReturnToKeys() { selectedByPointer = false; }

  using Visit = std::pair<std::string, int>;     // the screen's name, and its depth in the history
  void EnterScreen(Visit entered, bool isBack);  // `isBack`: the focus returns to where it was
  void LeaveScreen();

 private:
  // The page and what lies over it each have a ground, see `HitTest::Ground`.
  struct Layer {
    Ref<Object> ground;
    Ref<Object> control;           // which had the focus last
    std::optional<Vector2> point;  // where that was on the screen
    bool isOpening = false;        // the focus has come here by itself, and may still go on to a better place
  };
  using Points = std::map<std::string, std::optional<Vector2>>;  // of layers, by the names of their grounds

  void Update();
  const Layer* KnownLayer() const;  // the topmost, or none if it has just opened
  Layer& TopLayer();
  Object* Beginning(const Layer& top) const;  // or none
  void Note(Object& control);                 // the player moves the focus there
  void PassTo(Object& control);               // it moves there by itself
  void Show(Object& control);
  void Set(Object* object);

  Runtime& runtime;
  HitTest& hits;
  Reach& reach;
  PressGuard& guard;
  std::vector<Layer> layers;  // the lowest first
  Ref<Object> selected;
  Ref<Object> wanted;             // see `Lead`
  bool selectedByPointer = true;  // until the player uses the first key

  Visit visit;
  std::map<Visit, Points> leftScreens;
  Points back;  // of the screen to which he has returned, without the layers that have opened since
};
