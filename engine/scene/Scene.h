#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Object.h"

class Runtime;

// The change to another scene. It can be awaited.
class SceneLoad {
 public:
  // True from the moment in which the new scene's objects have woken; also when there is no such scene.
  bool IsDone() const { return *done; }

 private:
  friend class Scene;
  std::shared_ptr<bool> done = std::make_shared<bool>(false);
};

// All live objects. A scene file (`resources/Scenes/<name>.xml`) names the roots of one screenful; loading
// the next one replaces them, except for objects that are kept.
class Scene {
 public:
  explicit Scene(Runtime& runtime);
  ~Scene();
  static Scene& Current();  // the runtime's

  Object& Create(std::string name, Object* parent = nullptr);
  const std::vector<Object*>& Roots() const { return roots; }

  // The first active object in the order of the tree; names are compared whole.
  Object* Find(std::string_view name) const;
  Object* FindWithTag(std::string_view tag) const;
  // Components on active objects, by class, base class or interface.
  template <class T>
  T* FindFirst() const;
  template <class T>
  std::vector<T*> FindAll() const;

  // At the end of the frame every object that isn't kept is destroyed with all its callbacks, then `lifetime`
  // of the old scene ends, and only then the new scene's objects wake, its first root first. An unknown name
  // logs an error, changes nothing and still counts as done.
  SceneLoad Load(std::string name);
  const std::string& Name() const { return name; }
  // Ends with the loaded scene: for what belongs to the scene as a whole, above all its context.
  Lifetime& SceneLifetime() { return *lifetime; }

  // Grows whenever an object comes, goes, or changes its activity, parent or sibling index, and whenever a component is
  // switched on or off. Code that keeps an order of its own, for drawing or hit tests, compares it.
  std::uint64_t TreeVersion() const { return treeVersion; }

  // Destroys everything with all its callbacks, kept objects too: the end of the program.
  void Clear();

  Runtime& runtime;

 private:
  friend class Component;
  friend class Object;
  friend class TemplateCopy;

  // Components that the frame visits. A component that is switched off leaves a list when the list is next walked.
  enum List : std::uint8_t { Starting, Updating, UpdatingLate, UpdatingFixed, ListCount };
  void Enlist(Component& component);
  void StartNew();
  template <class Call>
  void Walk(List list, const Call& call);

  // Makes these objects and all that is active below them live: everything knows that it is active before the
  // first component wakes, and everything is awake before the first one is enabled.
  void Activate(const std::vector<Object*>& tops);
  void Deactivate(Object& top);
  void TreeChanged(const std::vector<Object*>& objects);           // whose activity has changed
  void Adopt(const std::vector<Object*>& copies, Object* parent);  // adds and activates finished copies

  void DestroyDying();
  void DestroyTree(Object& object);
  void MarkGone(Object& object);
  void ChangeScene();
  void DestroyRoots(bool keptToo);

  std::vector<Object*> roots;
  std::vector<Component*> lists[ListCount];
  std::vector<Object*> dying;
  std::vector<Component*> dyingComponents;
  std::string name;
  std::unique_ptr<Lifetime> lifetime;
  std::uint64_t treeVersion = 0;

  struct Change;
  std::vector<Change> changes;
};

template <class T>
T* Scene::FindFirst() const {
  for (const Object* root : roots) {
    if (T* found = root->GetInChildren<T>()) return found;
  }
  return nullptr;
}

template <class T>
std::vector<T*> Scene::FindAll() const {
  std::vector<T*> all;
  for (const Object* root : roots) {
    for (T* found : root->GetAllInChildren<T>()) all.push_back(found);
  }
  return all;
}
