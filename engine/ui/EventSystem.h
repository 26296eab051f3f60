#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Vector.h"
#include "base/signals/Signal.h"
#include "engine/ui/Keys.h"
#include "engine/ui/PointerEvent.h"

class ArrowGroup;
class DrawOrder;
class Runtime;

enum class Cursor { Arrow, Hand, Text };

// A control that the keys can return to, even if its screen is built anew meanwhile. Then it is found by
// the sibling indices of the objects from it up to the screen.
struct FocusPlace {
  Ref<Object> control;
  std::string screen{};
  std::vector<int> siblingIndices{};

  void Trace(const std::string& leftScreen);  // before it goes
  Object* Find() const;                       // or none
};

// Brings pointer and keys to the objects of the scene. The window, the picture tool and tests all enter here,
// and each event is hit-tested against the scene as it is at that moment.
//
// A full-screen element that catches hits thus blocks all input below it from the moment when it is active. It
// also ends a press that began before.
//
// A press, of the pointer or by a key, counts only for what the player could see when he made up his mind: whatever has
// just come into the picture takes none. So the second half of a double click doesn't hit what the first has opened,
// nor a late click what has come up by itself.
class EventSystem {
 public:
  static constexpr int UsualDragThreshold = 10;
  static constexpr double UsualReactionTime = 0.5;

  explicit EventSystem(Runtime& runtime);

  // Points are in pixels from the lower left corner.
  void PointerMoved(Vector2 position);
  void PointerPressed(Vector2 position);
  void PointerReleased(Vector2 position);
  void PointerLeft();           // it is no longer above the window
  void Wheel(Vector2 notches);  // positive = up and right
  void KeyPressed(const KeyEvent& key);
  void SpaceReleased();                 // presses what Return would press, unless it belongs to a text
  void Text(std::string_view written);  // by the keyboard, UTF-8

  // Raised when a press has ended, after everyone concerned has got their events.
  Signal<> Released;
  Signal<> TabPressed;  // at once, so that what is typed next goes to the next field

  Vector2 PointerPosition() const { return pointer.position; }  // with or without a press
  std::optional<Vector2> Touch() const;                         // the pointer while it is pressed
  bool IsPressCutShort() const { return isCutShort; }  // during `OnPointerUp`: something has covered it
  bool WentDown(Key key) const;                        // in this frame
  bool IsShiftHeld() const { return shift; }           // as of the last key

  // The object that gets the keyboard; an input starts to be edited.
  Object* Selected() const { return selected.Get(); }
  void Select(Object* object);  // none: by keys, it returns to where they were
  bool IsSelectedByPointer() const { return selectedByPointer; }  // then controls don't show the focus
  Ref<Object> firstSelected;                                      // where the Tab key begins

  int dragThreshold = UsualDragThreshold;   // pixels that turn a press into a drag
  double reactionTime = UsualReactionTime;  // seconds from seeing a thing to a press that is meant for it

  // What the pointer meets at a point of the screen, or none.
  Object* HitAt(Vector2 position);
  Cursor WantedCursor() const;  // by what it is above
  // Whether something else covers the whole screen above it, or it isn't drawn. The input blocker doesn't count.
  bool IsBehindDialog(const Object& object);

  // The controls of the topmost layer, which take the keyboard and can be clicked. They are in drawing order, and
  // within a scroll view in reading order. An arrow group counts as one, unless it is the open one.
  std::vector<Object*> ControlsInReach(const ArrowGroup* open = nullptr);
  bool HasKeyboard();                // whether the selected one is among them
  void PressByKey(Object* control);  // as Return does; none does nothing
  // Selects by keyboard: scrolls the object into view, and ends the hover state of what lies under the pointer.
  void Focus(Object& control);
  // Which of these controls, at least one, a key selects while none of them is: the one where the keys have left this
  // layer, or else the first.
  Object& Enter(const std::vector<Object*>& controls);
  void BeginAnew();  // the next key begins at the first control, wherever the focus was

  // Where the keys have left each layer, from the lowest on. When such a control comes into reach again, because a popup
  // has closed or the player is back on its screen, it gets the focus.
  using Trail = std::vector<FocusPlace>;
  void TraceTrail(const std::string& screen);    // before its controls are built anew
  Trail LeaveScreen(const std::string& screen);  // the next one begins anew
  void ReturnToScreen(const Trail& left) { trail.insert(trail.begin(), left.begin(), left.end()); }

 private:
  struct Hit {
    Object* object = nullptr;
    Camera* camera = nullptr;
  };
  Hit FindHit(Vector2 position);
  void Hover(const Hit& hit);
  void Follow(Vector2 position);  // moves the pointer, and does whatever follows from what is under it now
  void EndPress();
  bool IsCovered(const Object& object, Vector2 position, bool onlyByFullScreen);
  bool CanBePointedAt(const Object& control);
  double SecondsSince(double time) const;
  bool IsInReach(Object* control);
  void MarkTrail(Object& control);
  Object* WayBack();  // where the focus returns to, or none
  bool IsNew(const Object* object) const;
  bool Accepts(Object* target);  // whether a press of it counts; if so, it is remembered
  std::size_t TopLayer();

  Runtime& runtime;
  DrawOrder& order;
  PointerEvent pointer;
  bool isInside = false;  // above the window
  std::uint64_t hitVersion = 0;

  std::vector<Ref<Object>> hovered;  // the hit object and all above it

  bool isHeld = false;      // the button or finger is down
  bool isPressing = false;  // the press still counts
  bool isDragging = false;
  bool isCutShort = false;
  Ref<Object> clicking;  // whose click it would be
  Ref<Object> dragging;  // whose drag it would be, or is

  struct Press {
    Ref<Object> control;
    double time = 0;
    bool wasCovered = false;  // since then
  };
  Press latest;

  Ref<Object> selected;
  bool selectedByPointer = false;
  Trail trail;
  std::vector<Key> keysDown;
  bool shift = false;
  bool hasTypedSpace = false;  // the Space bar, still down, has written a blank
};
