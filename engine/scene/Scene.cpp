/*
 * Owns the object tree and drives its components through the steps of the runtime's frame. An
 * enabled component is enlisted by `Component::Follow`, waits in `Starting` until `StartNew` has
 * called `Start`, and then joins the lists that `Walk` visits. Activity changes collect the
 * affected subtree first, set its flags, and only then make the enabling or disabling callbacks.
 * Destruction is queued and carried out in the Destruction step, where loaded scenes are swapped
 * in right after it.
 */
#include "engine/scene/Scene.h"

#include <algorithm>
#include <utility>

#include "base/Log.h"
#include "engine/resources/Resources.h"
#include "engine/runtime/Routines.h"
#include "engine/runtime/Runtime.h"
#include "engine/templates/Template.h"

// Queued only once loading has ended; an empty `content` then means that the load failed.
struct Scene::Change {
  std::string name;
  std::shared_ptr<Template> content;  // none while it loads
  SceneLoad load;
};

namespace {

// Indexed by `List`: a class belongs in a list if it has any of the bits. The first entry includes
// the update bits because a component without its own `Start` must still pass through `Starting`
// to reach the other lists.
constexpr std::uint16_t ListCallbacks[] = {
    Class::Starts | Class::Updates | Class::UpdatesLate | Class::UpdatesFixed,
    Class::Updates,
    Class::UpdatesLate,
    Class::UpdatesFixed,
};

// Depth first. An inactive object is passed over together with everything below it.
Object* FindActive(const std::vector<Object*>& objects, const auto& fits) {
  for (Object* object : objects) {
    if (!object->ActiveInHierarchy()) continue;
    if (fits(*object)) return object;
    if (Object* found = FindActive(object->Children(), fits)) return found;
  }
  return nullptr;
}

}  // namespace

Scene::Scene(Runtime& runtime) : runtime(runtime), lifetime(std::make_unique<Lifetime>()) {
  // These are tied to the runtime's lifetime, because the scene's own `lifetime` is replaced at
  // every scene change.
  runtime.On(FrameStep::Fixed, runtime.lifetime,
             [this] { Walk(UpdatingFixed, [](Component& c) { c.FixedUpdate(); }); });
  runtime.On(FrameStep::Start, runtime.lifetime, [this] { StartNew(); });
  runtime.On(FrameStep::Update, runtime.lifetime,
             [this] { Walk(Updating, [](Component& c) { c.Update(); }); });
  runtime.On(FrameStep::LateUpdate, runtime.lifetime,
             [this] { Walk(UpdatingLate, [](Component& c) { c.LateUpdate(); }); });
  runtime.On(FrameStep::Destruction, runtime.lifetime, [this] {
    DestroyDying();
    ChangeScene();
  });
  runtime.OnPause(runtime.lifetime, [this](bool paused) {
    for (Component* component : FindAll<Component>()) {
      if (component->GetClass().Has(Class::Pauses)) Guarded([&] { component->OnPause(paused); });
    }
  });
  runtime.lifetime.OnEnd([this] { Clear(); });
}

Scene::~Scene() { Clear(); }

Scene& Scene::Current() { return Runtime::Current().System<Scene>(); }

Object& Scene::Create(std::string name, Object* parent) {
  if (parent && parent->destroyed) throw DestroyedObjectError("The object has been destroyed.");
  auto* object = new Object(*this, std::move(name));
  object->parent = parent;
  // Set directly, without `Activate`: a new object has no components or children yet that would
  // need callbacks.
  object->activeInHierarchy = !parent || parent->activeInHierarchy;
  object->Siblings().push_back(object);
  ++treeVersion;
  if (parent) parent->Tell(Class::SeesChildren);
  return *object;
}

Object* Scene::Find(std::string_view name) const {
  return FindActive(roots, [name](const Object& object) { return object.name == name; });
}

Object* Scene::FindWithTag(std::string_view tag) const {
  return FindActive(roots, [tag](const Object& object) { return object.tag == tag; });
}

// A component waits in `Starting` until it has started, then it joins the lists of its callbacks.
void Scene::Enlist(Component& component) {
  const auto join = [&](List list) {
    // Each list has its own bit, so list 2 uses the value 4. It keeps a component that is switched
    // off and on again before `Walk` drops it from being listed twice.
    const auto bit = static_cast<std::uint8_t>(1 << list);
    if (component.listed & bit || !(component.type->Callbacks() & ListCallbacks[list])) return;
    component.listed |= bit;
    lists[list].push_back(&component);
  };
  if (!component.started) return join(Starting);
  join(Updating);
  join(UpdatingLate);
  join(UpdatingFixed);
}

void Scene::StartNew() {
  auto& starting = lists[Starting];
  // Started components may make others, which start in the same step.
  for (std::size_t i = 0; i < starting.size(); ++i) {
    Component& component = *starting[i];
    // Cleared even if the component is skipped below; otherwise one that is disabled before its
    // start could never join this list again.
    component.listed &= ~(1 << Starting);
    if (!component.running || component.started) continue;
    component.started = true;
    Guarded([&] { component.Start(); });
    if (component.running) Enlist(component);
  }
  starting.clear();
}

template <class Call>
void Scene::Walk(List list, const Call& call) {
  auto& components = lists[list];
  const std::size_t count = components.size();  // components added meanwhile are visited in the next frame
  bool someLeft = false;
  for (std::size_t i = 0; i < count; ++i) {
    Component& component = *components[i];
    if (component.running) {
      Guarded([&] { call(component); });
    } else {
      someLeft = true;
    }
  }
  if (!someLeft) return;
  // Components that don't run leave only after the loop, so that its indexes stay valid. `Follow`
  // enlists them again when they are next enabled.
  std::erase_if(components, [list](Component* component) {
    if (component->running) return false;
    component->listed &= ~(1 << list);
    return true;
  });
}

namespace {

// The object and all below it that its activity reaches, parents first.
template <class Reaches>
void Collect(Object& object, std::vector<Object*>& all, const Reaches& reaches) {
  if (!reaches(object)) return;
  all.push_back(&object);
  for (Object* child : object.Children()) Collect(*child, all, reaches);
}

}  // namespace

void Scene::TreeChanged(const std::vector<Object*>& objects) {
  ++treeVersion;
  const auto hasRoutines = [](const Object* object) { return object->hasRoutines; };
  if (std::any_of(objects.begin(), objects.end(), hasRoutines)) runtime.System<Routines>().FollowActivity();
}

void Scene::Activate(const std::vector<Object*>& tops) {
  std::vector<Object*> objects;
  for (Object* top : tops) {
    // The test also sets the flag, so the whole subtree is marked before anything wakes. A child
    // whose own `activeSelf` is false ends the descent there, and what lies below it stays
    // inactive.
    Collect(*top, objects, [](Object& object) {
      if (!object.activeSelf || object.activeInHierarchy || object.destroyed) return false;
      return object.activeInHierarchy = true;
    });
    if (top->parent) top->parent->Tell(Class::SeesChildren);
  }
  TreeChanged(objects);
  // Callbacks may switch things off again, and components may join by index.
  for (Object* object : objects) {
    for (std::size_t i = 0; i < object->components.size() && object->activeInHierarchy; ++i)
      object->components[i]->WakeNow();
  }
  // A second pass, so that the `OnEnable` calls made here find the group already woken. Components
  // on objects switched off meanwhile may still be asleep and are skipped.
  for (Object* object : objects) {
    for (std::size_t i = 0; i < object->components.size(); ++i) {
      if (object->components[i]->awake) object->components[i]->Follow();
    }
  }
}

void Scene::Deactivate(Object& top) {
  std::vector<Object*> objects;
  Collect(top, objects, [](Object& object) {
    if (!object.activeInHierarchy) return false;
    object.activeInHierarchy = false;
    return true;
  });
  if (top.parent) top.parent->Tell(Class::SeesChildren);
  TreeChanged(objects);
  // Backwards through a parents-first list, so children are disabled before their parents.
  for (auto object = objects.rbegin(); object != objects.rend(); ++object) {
    for (std::size_t i = 0; i < (*object)->components.size(); ++i) {
      if ((*object)->components[i]->awake) (*object)->components[i]->Follow();
    }
  }
}

void Scene::Adopt(const std::vector<Object*>& copies, Object* parent) {
  for (Object* copy : copies) {
    copy->parent = parent;
    copy->Siblings().push_back(copy);
  }
  if (!parent || parent->activeInHierarchy) {
    // `Activate` skips objects already marked active in the hierarchy, so copies must arrive with
    // that flag cleared.
    Activate(copies);
  } else {
    ++treeVersion;
    parent->Tell(Class::SeesChildren);
  }
}

// Callbacks may destroy more: that goes in the same round. All memory stays until the last of them has run.
void Scene::DestroyDying() {
  std::vector<Object*> deadObjects;
  std::vector<Component*> deadComponents;
  while (!dying.empty() || !dyingComponents.empty()) {
    // The batch is taken out first, since callbacks may append to the member while this loop runs;
    // the outer loop then takes the additions.
    for (Component* component : std::exchange(dyingComponents, {})) {
      if (component->destroyed) continue;
      component->End();
      deadComponents.push_back(component);
    }
    for (Object* object : std::exchange(dying, {})) {
      if (object->destroyed) continue;
      object->SetActive(false);  // so that all of it still hears what ends with that
      DestroyTree(*object);
      // Must leave its parent's list: if the parent dies in the same frame, its destructor would
      // otherwise delete this object a second time.
      std::erase(object->Siblings(), object);
      if (object->parent) object->parent->Tell(Class::SeesChildren);
      deadObjects.push_back(object);
    }
  }
  if (deadObjects.empty() && deadComponents.empty()) return;
  ++treeVersion;
  // Has to happen before any memory is freed, because `Walk` and `StartNew` read every entry they
  // visit.
  for (auto& list : lists) std::erase_if(list, [](Component* component) { return component->destroyed; });
  for (Component* component : deadComponents) {
    component->MarkGone();
    Object& object = *component->object;
    // The component's memory then goes with its object, further down.
    if (object.destroyed) continue;
    std::erase_if(object.components, [component](const auto& owned) { return owned.get() == component; });
  }
  // All are marked before the first delete, so a `Ref` read in a destructor is empty even if its
  // target is freed later.
  for (Object* object : deadObjects) MarkGone(*object);
  for (Object* object : deadObjects) delete object;
}

void Scene::DestroyTree(Object& object) {
  // A callback may add or take away children.
  const auto isAlive = [](Object* child) { return !child->destroyed; };
  while (true) {
    const auto child = std::find_if(object.children.begin(), object.children.end(), isAlive);
    if (child == object.children.end()) break;
    DestroyTree(**child);
  }
  for (std::size_t i = 0; i < object.components.size(); ++i) object.components[i]->End();
  object.destroyed = true;
  object.activeInHierarchy = false;
}

void Scene::MarkGone(Object& object) {
  for (Object* child : object.children) MarkGone(*child);
  for (const auto& component : object.components) component->MarkGone();
  object.transform.MarkGone();
  object.MarkGone();
}

void Scene::DestroyRoots(bool keptToo) {
  // Also destroys what the old scene's callbacks create. The limit ends callbacks that never stop creating objects.
  for (int round = 0; round < 10; ++round) {
    for (Object* root : std::vector<Object*>(roots)) {
      if (keptToo || !root->kept) root->Destroy();
    }
    // Looks at the queue, not at the roots, so it also returns when only kept objects remain.
    if (dying.empty()) return;
    DestroyDying();
  }
  Log::Error("Objects are still created while the scene ends.");
}

void Scene::Clear() {
  DestroyRoots(true);
  lifetime->End();
}

SceneLoad Scene::Load(std::string name) {
  SceneLoad load;
  runtime.System<Resources>().LoadAsync<Template>("Scenes/" + name, runtime.lifetime,
                                                  [this, name, load](std::shared_ptr<Template> content) {
                                                    if (!content)
                                                      Log::Error("There is no scene \"" + name + "\".");
                                                    // A failed load is queued as well, so that
                                                    // `ChangeScene` still sets its `done`.
                                                    changes.push_back({name, std::move(content), load});
                                                  });
  return load;
}

void Scene::ChangeScene() {
  // If two loads end before the same step, both are carried out in order and the later scene
  // stays.
  for (Change& change : std::exchange(changes, {})) {
    if (change.content) {
      DestroyRoots(false);
      // Ends only after the old objects had their last callbacks; the new lifetime must exist
      // before the copies are made.
      lifetime->End();
      lifetime = std::make_unique<Lifetime>();
      name = change.name;
      runtime.Hurry(0.5);
      Guarded([&] { Template::CopyAll(change.content); });
    }
    *change.load.done = true;
  }
}
