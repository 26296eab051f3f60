#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Class.h"
#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"

// A node of the scene: a name, a place, children and components. The scene owns it; keep a `Ref<Object>`.
class Object final : public SceneThing {
 public:
  std::string name;
  std::string tag;
  int layer = 0;  // 0 to 31; changing it leaves the children's alone
  Transform transform;

  // Activity: its own flag, and whether all its ancestors are active too.
  bool ActiveSelf() const { return activeSelf; }
  bool ActiveInHierarchy() const { return activeInHierarchy; }
  void SetActive(bool active);

  // The tree.
  Object* Parent() const { return parent; }
  const std::vector<Object*>& Children() const { return children; }
  void SetParent(Object* parent, bool keepWorldPlacement = false);
  void SetSiblingIndex(int index);
  Object* Find(std::string_view path) const;  // by child names joined by "/", inactive ones included

  // Components, several of one class allowed; found by class, base class or interface.
  template <class T>
  T* Add() { return static_cast<T*>(Add(Class::Of<T>())); }
  Component* Add(const Class& type);
  template <class T>
  T* Get() const;
  template <class T>
  T* GetInParents() const;  // on itself or the nearest ancestor that has one
  template <class T>
  T* GetInChildren(bool inactiveToo = false) const;  // on itself or below, depth first
  template <class T>
  std::vector<T*> GetAllInChildren(bool inactiveToo = false) const;
  const std::vector<std::unique_ptr<Component>>& Components() const { return components; }

  // Deferred to the end of the frame; a second call is harmless.
  void Destroy();
  bool IsDying() const { return dying; }
  void KeepAcrossScenes();  // makes it a root that survives scene loads

  class Scene& GetScene() const { return *scene; }

 private:
  friend class Scene;
  friend class Transform;
  explicit Object(class Scene& scene) : transform(*this), scene(&scene) {}

  class Scene* scene;
  Object* parent = nullptr;
  std::vector<Object*> children;
  std::vector<std::unique_ptr<Component>> components;
  bool activeSelf = true;
  bool activeInHierarchy = true;
  bool dying = false;
};
