#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>

#include "base/Lifetime.h"
#include "engine/scene/Ref.h"

class Injector;
class InjectedField;

// The name of a binding: none, a text or an entry of an enumeration.
class BindingName {
 public:
  BindingName() = default;
  BindingName(std::string_view text);
  BindingName(const char* text) : BindingName(std::string_view(text)) {}
  BindingName(const std::string& text) : BindingName(std::string_view(text)) {}
  template <class E>
    requires std::is_enum_v<E>
  BindingName(E entry) : kind(&typeid(E)), value(static_cast<std::intptr_t>(entry)) {}

  bool IsEmpty() const { return !kind; }
  bool operator==(const BindingName&) const = default;
  std::size_t Hash() const;
  std::string Text() const;  // for messages

 private:
  const std::type_info* kind = nullptr;
  std::intptr_t value = 0;  // of a text: where its one copy stands
};

template <>
struct std::hash<BindingName> {
  std::size_t operator()(const BindingName& name) const { return name.Hash(); }
};

// An object whose `Injected` fields the injector fills, in the order in which they are declared and a base
// class's first, before it calls `PostConstruct`.
class Injectable {
 public:
  Injectable() = default;
  virtual ~Injectable();
  Injectable(const Injectable&) = delete;
  Injectable& operator=(const Injectable&) = delete;

 protected:
  // Called once in each context, when all fields are filled and the services in them have been set up. Only in a ring
  // of services may one of them still be waiting for that.
  virtual void PostConstruct() {}

 private:
  friend class InjectedField;
  friend class Injector;
  virtual void EndLifetime() {}

  struct Injection {
    InjectedField* firstField = nullptr;
    InjectedField* lastField = nullptr;
    // The objects that an injector has filled form a list, so that it can empty them at its end.
    Injector* injector = nullptr;
    Injectable* previous = nullptr;
    Injectable* next = nullptr;
    std::uint32_t underway = 0;  // place among the injector's unfinished objects, from 1
    bool isMade = false;         // by the injector, not by hand
  } injection;
};

// An injected object with a lifetime of its own, which its subscriptions, timers and routines take. It ends
// when the context ends, or earlier with the object.
class Service : public Injectable {
 public:
  Lifetime lifetime;

 private:
  void EndLifetime() final { lifetime.End(); }
};

// What all injected fields have in common: what they ask for and what they hold.
class InjectedField {
 public:
  bool IsFilled() const { return object && (!inScene || thing); }
  explicit operator bool() const { return IsFilled(); }

 protected:
  // What there is to know of a field's type: its key, and how to find it in a component at hand.
  struct Type {
    const std::type_info& info;
    void* (*find)(SceneThing&);
  };
  template <class T>
  static const Type& TypeOf() {
    static constexpr auto find = [](SceneThing& thing) {
      return const_cast<void*>(static_cast<const void*>(dynamic_cast<T*>(&thing)));
    };
    static const Type type{typeid(T), find};
    return type;
  }

  InjectedField(Injectable& owner, BindingName name, const Type& type, bool kept);
  ~InjectedField() = default;
  InjectedField(const InjectedField&) = delete;
  InjectedField& operator=(const InjectedField&) = delete;

  void* Held() const {
    if (!IsFilled()) ThrowEmpty();
    return object;
  }
  const std::shared_ptr<void>& Owner() const { return owner; }

 private:
  friend class Injector;
  [[noreturn]] void ThrowEmpty() const;

  InjectedField* next = nullptr;
  const Type& type;
  BindingName name;
  void* object = nullptr;
  std::shared_ptr<void> owner;
  Ref<SceneThing> thing;  // what the scene owns is only referred to
  bool inScene = false;
  bool ended = false;
  const bool kept;
};

inline constexpr struct KeptField {
} Kept;

// A dependency: `Injected<IBeat> beat{this, BeatType::BySecond};`
// Reading it before it is filled throws; after the end of its context it throws a `DestroyedObjectError`.
//
// A `Kept` field stays filled, for objects that somebody may hold for longer than their scene. It must not be part of a
// ring of services, which would never be freed.
template <class T>
class Injected final : public InjectedField {
 public:
  explicit Injected(Injectable* owner, BindingName name = {})
      : InjectedField(*owner, name, TypeOf<T>(), false) {}
  Injected(Injectable* owner, KeptField) : Injected(owner, {}, Kept) {}
  Injected(Injectable* owner, BindingName name, KeptField) : InjectedField(*owner, name, TypeOf<T>(), true) {}

  T* operator->() const { return static_cast<T*>(Held()); }
  T& operator*() const { return *static_cast<T*>(Held()); }
  // The object as a shared pointer, to hand it on. It doesn't keep a component alive, because the scene owns that.
  std::shared_ptr<T> Shared() const { return {Owner(), static_cast<T*>(Held())}; }
};
