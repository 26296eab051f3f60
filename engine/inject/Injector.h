#pragma once

#include <memory>
#include <type_traits>
#include <unordered_map>
#include <vector>

#include "base/Counted.h"
#include "engine/inject/Injected.h"

// Makes services and fills their fields. Services form rings, so nothing goes through constructors: an object is
// constructed, registered when it is a singleton, filled field by field, and then set up with `PostConstruct`.
//
//   injector.Bind<IBeat>(BeatType::BySecond).To(beat);        // a given object or component
//   injector.Bind<ISwitcher>().To<Switcher>().AsSingleton();  // one, made at its first injection
//   injector.Bind<ISelectionPopup>().To<SelectionPopup>();    // a new one for every injection
//   injector.Bind<EventSignals>().AsSingleton();              // a class as itself
//
// Bindings may come, go and be replaced at any time; who holds an old object keeps it. A missing binding is
// an error that names the type, the name and who asked, and a failed call leaves nothing half made behind.
class Injector {
 public:
  template <class T>
  class Binding;

  Injector() = default;
  ~Injector() { End(); }
  Injector(const Injector&) = delete;
  Injector& operator=(const Injector&) = delete;

  template <class T>
  Binding<T> Bind(BindingName name = {});
  template <class T>
  void Unbind(BindingName name = {}) {
    bindings.erase({&typeid(T), name});
  }
  template <class T>
  bool IsBound(BindingName name = {}) const {
    return bindings.contains({&typeid(T), name});
  }
  template <class T>
  std::shared_ptr<T> Get(BindingName name = {}) {
    Instance instance = Resolve({&typeid(T), name}, nullptr);
    return {std::move(instance.owner), static_cast<T*>(instance.object)};
  }

  // Fills an object made by hand and sets it up, once in this context; a second call does nothing. Its fields
  // may also ask for the component `atHand`, by its class or by an interface of it.
  void Inject(Injectable& object, SceneThing* atHand = nullptr);

  // Ends the lifetimes of its services, the last one first, then empties every field that it filled, which
  // breaks the rings, and drops what it holds.
  void End();

 private:
  struct Key {
    const std::type_info* type;
    BindingName name;
    bool operator==(const Key&) const = default;
  };
  struct KeyHash {
    std::size_t operator()(const Key& key) const {
      return std::hash<const void*>()(key.type) ^ key.name.Hash();
    }
  };
  // What a binding hands out: the object, as the type that was asked for, and who owns it.
  struct Instance {
    void* object = nullptr;
    std::shared_ptr<void> owner;
    Ref<SceneThing> thing;
    bool inScene = false;
    Injectable* injectable = nullptr;
  };
  struct Target : Counted<Injector> {
    Instance (*make)() = nullptr;
    bool singleton = false;
    int underway = 0;   // how often it is being made at the moment
    Instance instance;  // the given object, or the singleton once made
  };
  // An object from its construction until everything that it reaches is complete.
  struct Unfinished {
    Injectable* object;
    std::shared_ptr<void> owner;
    std::shared_ptr<Target> target;
    std::size_t reaches;  // the earliest unfinished object that it leads to
  };

  template <class T, class U>
  static Instance InstanceOf(std::shared_ptr<U> object);

  Instance Resolve(const Key& key, const Injectable* asker);
  Instance Make(const std::shared_ptr<Target>& target);
  // Fills an object and sets it up; `owner` and `target` are those of an object made here.
  void Complete(Injectable& object, SceneThing* atHand, std::shared_ptr<void> owner,
                std::shared_ptr<Target> target);
  void Fill(Injectable& object, SceneThing* atHand);
  void NoteDependency(const Injectable& object);
  void DropUnfinished(std::size_t from);
  void Empty(Injectable& object, std::vector<std::shared_ptr<void>>& released);

  friend class Injectable;
  void Add(Injectable& object);
  void Remove(Injectable& object);

  std::unordered_map<Key, std::shared_ptr<Target>, KeyHash> bindings;
  std::vector<Unfinished> unfinished;
  std::size_t current = 0;       // the object being filled or set up, from 1
  Injectable* newest = nullptr;  // of the objects filled
  Injectable* ending = nullptr;  // the next one whose lifetime ends
  bool ended = false;
};

template <class T>
class Injector::Binding {
 public:
  // A new object of this class for every injection.
  template <std::derived_from<T> U>
  Binding& To() {
    target.make = [] { return InstanceOf<T>(std::make_shared<U>()); };
    return *this;
  }
  // A given object. It is filled and set up at its first use in this context.
  template <std::derived_from<T> U>
  void To(std::shared_ptr<U> object) {
    target.instance = InstanceOf<T>(std::move(object));
  }
  // A given component. The scene owns it, so its fields read as empty once it is destroyed.
  template <std::derived_from<T> U>
    requires std::derived_from<U, SceneThing>
  void To(U& component) {
    target.instance = InstanceOf<T>(std::shared_ptr<U>(std::shared_ptr<void>(), &component));
    target.instance.thing = &component;
    target.instance.inScene = true;
  }
  // One object for the context, made at its first injection.
  void AsSingleton() { target.singleton = true; }

 private:
  friend class Injector;
  explicit Binding(Target& target) : target(target) {}
  Target& target;
};

template <class T>
Injector::Binding<T> Injector::Bind(BindingName name) {
  auto target = std::make_shared<Target>();
  if constexpr (std::is_default_constructible_v<T>) {
    target->make = [] { return InstanceOf<T>(std::make_shared<T>()); };
  }
  Target& made = *target;
  bindings.insert_or_assign(Key{&typeid(T), name}, std::move(target));
  return Binding<T>(made);
}

template <class T, class U>
Injector::Instance Injector::InstanceOf(std::shared_ptr<U> object) {
  Instance instance;
  instance.object = static_cast<T*>(object.get());
  if constexpr (std::derived_from<U, Injectable>) {
    instance.injectable = object.get();
  } else if constexpr (std::is_polymorphic_v<U>) {
    instance.injectable = dynamic_cast<Injectable*>(object.get());
  }
  instance.owner = std::move(object);
  return instance;
}
