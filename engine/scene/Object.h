#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Class.h"
#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"

class Scene;

// A node of the scene: a name, a place, children and components. The scene owns it; keep a `Ref<Object>`.
class Object final : public SceneThing {
 public:
  std::string name;
  std::string tag;
  int layer = 0;  // 0 to 31; changing it leaves the children's alone
  Transform transform;

  // Activity: its own flag, and whether all its ancestors are active too. All `OnEnable` and `OnDisable` that
  // follow from a change run inside the call.
  bool ActiveSelf() const { return activeSelf; }
  bool ActiveInHierarchy() const { return activeInHierarchy; }
  void SetActive(bool active);

  // The tree. Without a parent it is a root of the scene.
  Object* Parent() const { return parent; }
  const std::vector<Object*>& Children() const { return children; }
  void SetParent(Object* parent, bool keepWorldPlacement = false);
  int SiblingIndex() const;
  void SetSiblingIndex(int index);
  Object* Find(std::string_view path) const;  // by child names joined by "/", inactive ones included
  bool IsBelow(const Object& other) const;    // true for the object itself, too

  // Components, several of one class allowed; found by class, base class or interface.
  template <class T>
  T* Add() {
    return static_cast<T*>(Add(Class::Of<T>()));
  }
  Component* Add(const Class& type);
  template <class T>
  T* Get() const;
  template <class T>
  std::vector<T*> GetAll() const;
  template <class T>
  T* GetInParents() const;  // on itself or the nearest ancestor that has one, inactive ones included
  template <class T>
  T* GetInChildren(bool inactiveToo = false) const;  // on itself or below, depth first
  template <class T>
  std::vector<T*> GetAllInChildren(bool inactiveToo = false) const;
  const std::vector<std::unique_ptr<Component>>& Components() const { return components; }

  // Destroys this object and everything below it at the end of the frame; a second call is harmless. Until then it is
  // alive: switch it off to make it vanish at once.
  void Destroy();
  bool IsDying() const;     // it or an ancestor will be destroyed in this frame
  void KeepAcrossScenes();  // makes it a root that survives scene loads
  bool IsKept() const { return kept; }

  Scene& GetScene() const { return scene; }

  ~Object() override;

 private:
  friend class Component;
  friend class Scene;
  friend class Transform;
  friend class TemplateCopy;
  Object(Scene& scene, std::string name);

  template <class T, class Call>
  bool Visit(bool inactiveToo, const Call& visit) const;
  std::vector<Object*>& Siblings() const;
  Component& Attach(const Class& type);  // without waking it
  void FollowActivity();                 // (de)activates it, as its own flag and its parent say
  void Tell(std::uint16_t callbacks);    // calls them on the components that override them

  Scene& scene;
  Object* parent = nullptr;
  std::vector<Object*> children;
  std::vector<std::unique_ptr<Component>> components;
  std::uint16_t listens = 0;  // what its components want to be told of: `Class::Sees…`
  bool activeSelf = true;
  bool activeInHierarchy = true;
  bool dying = false;
  bool destroyed = false;
  bool kept = false;
  bool hasRoutines = false;
};

template <class T>
T* Object::Get() const {
  for (const auto& component : components) {
    if (auto* found = dynamic_cast<T*>(component.get())) return found;
  }
  return nullptr;
}

template <class T>
std::vector<T*> Object::GetAll() const {
  std::vector<T*> all;
  for (const auto& component : components) {
    if (auto* found = dynamic_cast<T*>(component.get())) all.push_back(found);
  }
  return all;
}

template <class T>
T* Object::GetInParents() const {
  for (const Object* object = this; object; object = object->parent) {
    if (T* found = object->Get<T>()) return found;
  }
  return nullptr;
}

// Depth first, until `visit` answers true.
template <class T, class Call>
bool Object::Visit(bool inactiveToo, const Call& visit) const {
  if (!inactiveToo && !activeInHierarchy) return false;
  for (const auto& component : components) {
    if (auto* found = dynamic_cast<T*>(component.get()); found && visit(found)) return true;
  }
  for (const Object* child : children) {
    if (child->Visit<T>(inactiveToo, visit)) return true;
  }
  return false;
}

template <class T>
T* Object::GetInChildren(bool inactiveToo) const {
  T* first = nullptr;
  Visit<T>(inactiveToo, [&](T* found) { return first = found; });
  return first;
}

template <class T>
std::vector<T*> Object::GetAllInChildren(bool inactiveToo) const {
  std::vector<T*> all;
  Visit<T>(inactiveToo, [&](T* found) {
    all.push_back(found);
    return false;
  });
  return all;
}

template <class T>
T* Component::Get() const {
  return object->Get<T>();
}
template <class T>
T* Component::GetInParents() const {
  return object->GetInParents<T>();
}
template <class T>
T* Component::GetInChildren(bool inactiveToo) const {
  return object->GetInChildren<T>(inactiveToo);
}
inline Transform& Component::GetTransform() const { return object->transform; }
