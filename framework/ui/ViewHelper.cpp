/*
 * Gathers helpers for finding, creating, placing and destroying scene objects, and for judging the
 * device and its cameras. They keep no state of their own, apart from the kind of device, which
 * the runtime holds.
 */
#include "framework/ui/ViewHelper.h"

#include <cmath>

#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "engine/templates/Template.h"

namespace Qel::UI {

namespace {

// Cached, because resizing the window doesn't change the kind of device.
struct DeviceKind {
  explicit DeviceKind(Runtime&)
      : isTablet(ViewHelper::ScreenDiagonalInInches() >= ViewHelper::TabletScreenDiagonalThresholdInches) {}
  const bool isTablet;
};

// The layer is reduced to 0 to 31 so that the shift stays within a mask of 32 bits: layer 33 tests
// bit 1.
bool Sees(const Camera& camera, int layer) { return camera.cullingMask >> (layer & 31) & 1; }

}  // namespace

Object* ViewHelper::Find(const Object* object, std::string_view path) {
  return object ? object->Find(path) : nullptr;
}

void ViewHelper::Destroy(Object* object) {
  if (object) object->Destroy();
}

void ViewHelper::Destroy(Component* component) {
  if (component) component->Destroy();
}

void ViewHelper::EmptyTransform(Transform& transform) {
  ForEachChildTransform(transform, [](Transform& child) {
    // Switched off first, so that a child is out of play even while its destruction is still to
    // take effect.
    child.GetObject().SetActive(false);
    child.GetObject().Destroy();
  });
}

// Puts the child at its parent's origin, unturned and at full size, whatever its placement was.
// Without a parent or a child nothing happens.
void ViewHelper::MakeChild(Object* parent, Object* child) {
  if (!parent || !child) return;
  child->SetParent(parent);
  child->transform.SetLocalPosition({});
  child->transform.SetLocalRotation({});
  child->transform.SetLocalScale({1, 1, 1});
  child->layer = parent->layer;
}

// Copied directly below its parent, so that components which measure their surroundings in `Wake` find the right ones.
Object& ViewHelper::AddChild(Object* parent, const std::shared_ptr<Template>& source) {
  Object& copy = Template::Copy(source, parent);
  // The copy is below its parent already; this call replaces the template's placement and takes
  // over the layer. Without a parent the template's placement stays.
  MakeChild(parent, &copy);
  return copy;
}

Object& ViewHelper::AddChild(Transform* parent, const std::shared_ptr<Template>& source) {
  Object& copy = Template::Copy(source, parent ? &parent->GetObject() : nullptr);
  // Unlike the overload for objects, this one leaves the template's position, rotation and scale
  // alone, so the type of the parent argument decides where the copy lands.
  if (parent) copy.layer = parent->GetObject().layer;
  return copy;
}

// Copies local values, so the two coincide in the world only if their parents' placements do.
void ViewHelper::CopyTransformValues(const Transform& from, Transform& to) {
  to.SetLocalPosition(from.LocalPosition());
  to.SetLocalScale(from.LocalScale());
  to.SetLocalRotation(from.LocalRotation());
}

Camera* ViewHelper::FindCameraForLayer(int layer) {
  Camera* const main = Camera::Main();
  // The main camera is preferred when several see the layer; after it the first enabled one found
  // is taken.
  if (main && Sees(*main, layer)) return main;
  for (Camera* camera : Scene::Current().FindAll<Camera>()) {
    if (camera->Enabled() && Sees(*camera, layer)) return camera;
  }
  return nullptr;
}

bool ViewHelper::IsTablet() { return Runtime::Current().System<DeviceKind>().isTablet; }

// With an unknown density the size is infinite, and counts as a tablet's.
float ViewHelper::ScreenDiagonalInInches() {
  const Screen& screen = Runtime::Current().System<Screen>();
  // For example, 2400 by 1800 pixels have a diagonal of 3000, which at 300 dots per inch is 10
  // inches.
  return std::hypot(static_cast<float>(screen.Width()), static_cast<float>(screen.Height())) /
         screen.DotsPerInch();
}

}  // namespace Qel::UI
