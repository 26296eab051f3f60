#pragma once

#include <memory>
#include <string_view>

#include "engine/scene/Object.h"

class Camera;
class Template;

namespace Qel::UI {

// Finds, creates and removes objects. Null arguments are no error: the result is null, or nothing is done.
class ViewHelper {
 public:
  static constexpr float TabletScreenDiagonalThresholdInches = 7;

  static Object* Find(const Object* object, std::string_view path);  // child names joined by "/"
  template <class M>
  static M* AddComponent(Object& object) {
    return object.Add<M>();
  }
  template <class M>
  static M* GetComponentInParents(const Object* object) {  // on itself or the nearest one above
    return object ? object->GetInParents<M>() : nullptr;
  }

  static void Destroy(Object* object);
  static void Destroy(Component* component);

  // From the last child to the first, so the action may take away the one that it gets.
  template <class Action>
  static void ForEachChildTransform(const Transform& transform, Action&& action) {
    const auto& children = transform.GetObject().Children();
    for (std::size_t left = children.size(); left > 0; --left) {
      if (left <= children.size()) action(children[left - 1]->transform);
    }
  }
  // Takes all children away. They vanish at once.
  static void EmptyTransform(Transform& transform);

  // Puts the child below its parent, on the parent's layer and place.
  static void MakeChild(Object* parent, Object* child);
  // A copy of the template as `MakeChild` places it.
  static Object& AddChild(Object* parent, const std::shared_ptr<Template>& source);
  // A copy that keeps the template's own placement, with the parent's layer.
  static Object& AddChild(Transform* parent, const std::shared_ptr<Template>& source);

  static void CopyTransformValues(const Transform& from, Transform& to);

  // The main camera if it sees the layer, else the first that does.
  static Camera* FindCameraForLayer(int layer);

  // Decided once, at the first call.
  static bool IsTablet();
  static float ScreenDiagonalInInches();
};

}  // namespace Qel::UI
