#pragma once

#include <cstdint>
#include <map>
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

// A control that had the keyboard focus. If its screen is rebuilt, the control in the same position takes its place:
// `Trace` notes the sibling indices of the objects from the control up to the screen, and `Find` follows them.
struct FocusedControl {
  Ref<Object> control;
  std::vector<int> siblingIndices{};

  void Trace(const std::string& screen);          // call it before the control is destroyed
  Object* Find(const std::string& screen) const;  // or none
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
  void PointerLeft();           // the pointer has left the window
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
  // Null deselects. A player who uses the keys gets the focus back in the next frame, unless `ForgetFocus` is called.
  void Select(Object* object);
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
  // Like `Focus`, for a move that the player hasn't asked for. A press right afterwards was meant for what had the focus
  // before, and does nothing.
  void MoveFocus(Object& control);
  // The control that a key selects while none of these has the focus: the one that had it last in this layer, then
  // `firstSelected`, then the first that doesn't lead back. There has to be at least one.
  Object& Enter(const std::vector<Object*>& controls);
  void ForgetFocus();  // forgets the focus of all layers, so that the next key selects the first control

  using Visit = std::pair<std::string, int>;     // the screen's name, and its depth in the history
  void EnterScreen(Visit entered, bool isBack);  // by the way back, the focus is where it was
  void LeaveScreen();
  void BeforeRebuild();  // call it before the screen rebuilds its controls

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
  void Remember(Object& control);
  Object* LastReachable();  // where the focus returns to, or none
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
  Ref<Object> clicking;  // gets the click if the release is over it, too
  Ref<Object> dragging;  // gets the drag once the pointer has moved far enough

  struct Press {
    Ref<Object> control;
    double time = 0;
    bool wasCovered = false;  // by something else, since the press
    bool isExpected = false;  // not a press, but the focus has moved here, and a late one may follow
  };
  Press latest;

  Ref<Object> selected;
  bool selectedByPointer = false;
  // The control that had the focus last in each layer, the lowest layer first. When it can be used again, because a
  // popup has closed or the player is back on its screen, it gets the focus back.
  std::vector<FocusedControl> history;
  std::map<Visit, std::vector<FocusedControl>> leftScreens;  // their histories
  Visit visit;
  std::vector<Key> keysDown;
  bool shift = false;
  bool hasTypedSpace = false;  // the Space bar, still down, has written a blank
};
