#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>

#include "engine/scene/Component.h"

// A component class as a value: makes components, and knows which callbacks the class overrides.
// Only classes whose name is data (a template names them, an object is named after them) have a name.
class Class {
 public:
  struct Callbacks {
    bool update, lateUpdate, fixedUpdate, pause;
  };

  template <class T>
  static const Class& Of() {
    static Class type = Describe<T>();
    return type;
  }

  // Gives the class its written name, its short name without namespace.
  template <class T>
  static void Name(std::string_view name) { const_cast<Class&>(Of<T>()).name = name; }

  std::unique_ptr<Component> Make() const { return make(); }
  const std::type_info& Type() const { return *type; }
  const std::string& ShortName() const { return name; }
  const Callbacks& Overrides() const { return callbacks; }
  bool operator==(const Class& other) const { return *type == *other.type; }

 private:
  // An overridden callback has the overriding class in its type.
  template <class Operation>
  static constexpr bool Overridden = !std::is_same_v<Operation, void (Component::*)()>;

  template <class T>
  static Class Describe() {
    Class type;
    type.type = &typeid(T);
    type.make = [] { return std::unique_ptr<Component>(std::make_unique<T>()); };
    type.callbacks = {Overridden<decltype(&T::Update)>, Overridden<decltype(&T::LateUpdate)>,
                      Overridden<decltype(&T::FixedUpdate)>,
                      !std::is_same_v<decltype(&T::OnPause), void (Component::*)(bool)>};
    return type;
  }

  const std::type_info* type = nullptr;
  std::unique_ptr<Component> (*make)() = nullptr;
  Callbacks callbacks{};
  std::string name;
};
