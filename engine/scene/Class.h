#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>

#include "base/TypeName.h"
#include "engine/scene/Component.h"

class FieldList;

// A component class as a value: makes components, and knows which callbacks the class overrides and which fields it
// has. Only classes whose name is data (a template names them) have a name.
class Class {
 public:
  enum Callback : std::uint16_t {
    Starts = 1,
    Updates = 2,
    UpdatesLate = 4,
    UpdatesFixed = 8,
    Pauses = 16,
    SeesMoves = 32,
    SeesSizes = 64,
    SeesChildren = 128,
  };

  template <class T>
  static const Class& Of() {
    static const Class type(
        typeid(T), [] { return std::unique_ptr<Component>(std::make_unique<T>()); }, CallbacksOf<T>());
    return type;
  }

  // Gives classes the names by which templates know them: the same as in the source. Modules that use the same name put
  // their own before it: `Names<HudMapping>("HeadToHead")` is "HeadToHead.HudMapping".
  template <class... T>
  static void Names(const std::string& module = {}) {
    (Register(Of<T>(), (module.empty() ? "" : module + ".") + ShortTypeName(typeid(T))), ...);
  }
  template <class T>
  static void Name(std::string_view name) {
    Register(Of<T>(), name);
  }
  static const Class* Find(std::string_view name);

  std::unique_ptr<Component> Make() const { return make(); }
  const std::type_info& Type() const { return type; }
  std::string_view WrittenName() const { return name; }
  bool Has(Callback callback) const { return callbacks & callback; }
  std::uint16_t Callbacks() const { return callbacks; }

  // An object of the class that belongs to no scene, to ask what the class is.
  const Component& Sample() const;
  template <class T>
  bool Is() const {
    return dynamic_cast<const T*>(&Sample());
  }
  const FieldList& Fields() const;

  Class(const Class&) = delete;
  Class& operator=(const Class&) = delete;
  bool operator==(const Class& other) const { return this == &other; }

 private:
  using Maker = std::unique_ptr<Component> (*)();
  Class(const std::type_info& type, Maker make, std::uint16_t callbacks);
  ~Class();
  static void Register(const Class& type, std::string_view name);
  void Describe() const;

  // An overridden callback has the overriding class in its type. A class that hides it behind an overload of
  // its own counts as overriding: one empty call too many does no harm.
  template <class Owner>
  static std::type_identity<Owner> OwnerOf(void (Owner::*)());
  template <class Owner>
  static std::type_identity<Owner> OwnerOf(void (Owner::*)(bool));

#define OVERRIDES(name)                                                                   \
  [] {                                                                                    \
    if constexpr (requires { OwnerOf(&T::name); })                                        \
      return !std::is_same_v<decltype(OwnerOf(&T::name)), std::type_identity<Component>>; \
    else                                                                                  \
      return true;                                                                        \
  }()
  template <class T>
  static constexpr std::uint16_t CallbacksOf() {
    return (OVERRIDES(Start) ? Starts : 0) | (OVERRIDES(Update) ? Updates : 0) |
           (OVERRIDES(LateUpdate) ? UpdatesLate : 0) | (OVERRIDES(FixedUpdate) ? UpdatesFixed : 0) |
           (OVERRIDES(OnPause) ? Pauses : 0) | (OVERRIDES(OnMoved) ? SeesMoves : 0) |
           (OVERRIDES(OnResized) ? SeesSizes : 0) | (OVERRIDES(OnChildrenChanged) ? SeesChildren : 0);
  }
#undef OVERRIDES

  const std::type_info& type;
  Maker make;
  std::uint16_t callbacks;
  mutable std::string_view name;
  mutable std::unique_ptr<Component> sample;
  mutable std::unique_ptr<FieldList> fields;
};
