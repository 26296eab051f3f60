#pragma once

#include <cstdint>
#include <span>

#include "base/Vector.h"
#include "engine/scene/Ref.h"
#include "engine/ui/DrawOrder.h"

class Camera;
class Object;
class Runtime;

// What lies above what on the screen. Points are in pixels from the lower left corner, and each question is answered
// for the scene as it is at that moment.
class HitTest {
 public:
  explicit HitTest(Runtime& runtime);

  struct Hit {
    Object* object = nullptr;
    Camera* camera = nullptr;  // that sees it; none for a canvas without a camera
  };
  Hit At(Vector2 point);  // what the pointer meets there

  // Whether something that catches hits lies in front of the object at this point.
  bool IsCovered(const Object& object, Vector2 point) { return IsCovered(object, point, false); }
  // The same, but only elements that fill the screen count, such as a popup's backdrop.
  bool IsCoveredByScreen(const Object& object, Vector2 point) { return IsCovered(object, point, true); }
  // Whether something else covers the whole screen in front of the object, or the object isn't drawn. The input blocker
  // doesn't count.
  bool IsBehindDialog(const Object& object);

  // The topmost layer begins, in drawing order, at the last element that catches hits all over the screen.
  std::span<const DrawOrder::Entry> TopLayer();
  // What fills the screen behind the controls of the topmost layer, by which the layer is known: an element, or a root of
  // the scene. The input blocker doesn't count.
  Object* Ground();

 private:
  bool IsCovered(const Object& object, Vector2 point, bool onlyByScreen);
  bool FillsScreen(const DrawOrder::Entry& entry) const;

  Runtime& runtime;
  DrawOrder& order;
  Ref<Object> ground;
  std::uint64_t groundVersion = 0;  // of the hits for which `ground` was found
};
