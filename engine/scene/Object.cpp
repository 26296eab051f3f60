/*
 * Keeps the object tree consistent: parent links, sibling order, activity, and the messages that
 * tell components of such changes. Siblings are the parent's children or the scene's roots, so
 * roots are moved and reordered by the same code. Changes of activity are handed to the scene,
 * which walks the subtree; destruction is only queued there. Moving or reordering raises the
 * scene's `treeVersion`.
 */
#include "engine/scene/Object.h"

#include <algorithm>

#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"

Object::Object(Scene& scene, std::string name) : name(std::move(name)), transform(*this), scene(scene) {}

Object::~Object() {
  // Children are owned through plain pointers, so one that is deleted on its own must leave this
  // list first.
  for (Object* child : children) delete child;
}

void Object::SetActive(bool active) {
  activeSelf = active;
  FollowActivity();
}

void Object::FollowActivity() {
  const bool active = activeSelf && (!parent || parent->activeInHierarchy);
  // Nothing happens if the effective state stays the same, for example when an object is switched
  // on below an inactive parent.
  if (active == activeInHierarchy || destroyed) return;
  if (active) {
    scene.Activate({this});
  } else {
    scene.Deactivate(*this);
  }
}

std::vector<Object*>& Object::Siblings() const { return parent ? parent->children : scene.roots; }

void Object::SetParent(Object* target, bool keepWorldPlacement) {
  if (target == parent) return;
  if (target && target->IsBelow(*this)) throw InvalidOperationError("An object can't lie below itself.");
  if (destroyed || (target && target->destroyed))
    throw DestroyedObjectError("The object has been destroyed.");
  // Read while the old parent still applies; the values are written back below if the world
  // placement is to be kept.
  const Matrix place = transform.LocalToWorld();
  const Quaternion rotation = transform.Rotation();
  const Vector3 scale = transform.Scale();

  std::erase(Siblings(), this);
  if (parent) parent->Tell(Class::SeesChildren);
  parent = target;
  // A move to another parent ends the protection from scene loads, so `KeepAcrossScenes` sets the
  // flag only after calling this.
  kept = false;
  Siblings().push_back(this);
  ++scene.treeVersion;
  transform.Touch(Transform::All);
  if (keepWorldPlacement) {
    transform.SetPosition(place.Point({}));
    transform.SetRotation(rotation);
    transform.SetScale(scale);
  }
  if (parent) parent->Tell(Class::SeesChildren);
  FollowActivity();
}

int Object::SiblingIndex() const {
  const auto& siblings = Siblings();
  return static_cast<int>(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void Object::SetSiblingIndex(int index) {
  auto& siblings = Siblings();
  const auto from = siblings.begin() + SiblingIndex();
  const auto to = siblings.begin() + std::clamp(index, 0, static_cast<int>(siblings.size()) - 1);
  if (from == to) return;
  if (from < to) {
    // Moving index 1 to 3 in A B C D gives A C D B: the siblings between close the gap and keep
    // their order.
    std::rotate(from, from + 1, to + 1);
  } else {
    std::rotate(to, from, from + 1);
  }
  ++scene.treeVersion;
  if (parent) parent->Tell(Class::SeesChildren);
}

Object* Object::Find(std::string_view path) const {
  // Names may hold slashes themselves, so each child is compared with the whole beginning.
  for (Object* child : children) {
    if (!path.starts_with(child->name)) continue;
    if (path.size() == child->name.size()) return child;
    if (path[child->name.size()] != '/') continue;
    // A miss below this child doesn't end the search. With children "a" and "a/b", the path
    // "a/b/c" is first tried as "b/c" below "a", then as "c" below "a/b".
    if (Object* found = child->Find(path.substr(child->name.size() + 1))) return found;
  }
  return nullptr;
}

bool Object::IsBelow(const Object& other) const {
  const Object* above = this;
  while (above && above != &other) above = above->parent;
  return above;
}

Component& Object::Attach(const Class& type) {
  Component& component = *components.emplace_back(type.Make());
  component.object = this;
  component.type = &type;
  listens |= type.Callbacks();
  return component;
}

Component* Object::Add(const Class& type) {
  if (destroyed) throw DestroyedObjectError("The object has been destroyed.");
  Component* const added = &Attach(type);
  // By index: components may add others while they wake.
  for (std::size_t i = 0; i < components.size() && !added->awake; ++i) components[i]->WakeNow();
  Guarded([added] { added->OnAdded(); });
  added->Follow();
  return added;
}

void Object::Tell(std::uint16_t callbacks) {
  if (!(listens & callbacks)) return;
  for (const auto& component : components) {
    if (!component->awake) continue;
    const auto wanted = component->type->Callbacks() & callbacks;
    if (wanted & Class::SeesMoves) component->OnMoved();
    if (wanted & Class::SeesSizes) component->OnResized();
    if (wanted & Class::SeesChildren) component->OnChildrenChanged();
  }
}

void Object::Destroy() {
  if (dying || destroyed) return;
  dying = true;
  scene.dying.push_back(this);
}

bool Object::IsDying() const {
  const Object* above = this;
  while (above && !above->dying && !above->destroyed) above = above->parent;
  return above;
}

void Object::KeepAcrossScenes() {
  SetParent(nullptr);
  kept = true;
}
