#pragma once

#include <concepts>
#include <cstdint>
#include <memory>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <utility>
#include <vector>

#include "engine/scene/Object.h"
#include "engine/templates/FieldOwner.h"
#include "engine/templates/Values.h"

// The workings of Field.h: what a field of each type holds, and how a template fills it.

class FieldList;

// A named group of fields inside a component: `struct Star : Record { Field<Image> Icon{this, "Icon"}; };`
class Record : public FieldOwner {
 public:
  Record() {}
};

// What stands in the tree: objects, transforms, components and the interfaces that these implement.
template <class T>
concept InTree = std::derived_from<T, SceneThing> || std::is_abstract_v<T>;
template <class T>
concept IsRecord = std::derived_from<T, Record>;
template <class T>
concept IsAsset = !InTree<T> && !IsRecord<T> && !Readable<T>;

template <class T>
struct HeldAs {
  using Type = T;
};
template <InTree T>
struct HeldAs<T> {
  using Type = Ref<T>;
};
template <IsAsset T>
struct HeldAs<T> {
  using Type = std::shared_ptr<T>;
};
template <class T>
using Held = typename HeldAs<T>::Type;

struct FieldKind {
  enum class Source : std::uint8_t { Value, Record, Asset, Tree };

  Source source;
  bool many;
  const std::type_info& type;
  void* (*slot)(void* field);                                  // where the next entry goes
  std::shared_ptr<const void> (*read)(std::string_view text);  // a value or an asset; throws `ValueError`
  void (*assign)(void* slot, const void* value);               // what `read` gave
  bool (*fits)(const Class* type);           // whether it takes such a component, or for null any object
  void (*bind)(void* slot, Object& object);  // to the object or a component of it
  const FieldList& (*fields)();              // of a record
};

// The asset of a path; throws `ValueError` when there is none.
std::shared_ptr<void> FindAsset(const std::type_info& kind, std::string_view path);

// The fields of one class, in the order in which they are declared, a base class's first.
class FieldList {
 public:
  struct Info {
    const char* name;
    std::uint32_t offset;  // from the owner
    const FieldKind* kind;
    bool required;
  };

  const Info* Find(std::string_view name) const;
  const std::vector<Info>& All() const { return infos; }

  // Makes an object with `make` and notes the fields that it declares.
  template <class F>
  auto Describe(F make) {
    FieldList* const outer = std::exchange(FieldOwner::describing, this);
    owner = nullptr;
    auto sample = make();
    FieldOwner::describing = outer;
    return sample;
  }

  static void Note(const FieldOwner* owner, const void* field, const char* name, const FieldKind& kind,
                   bool required) {
    if (FieldOwner::describing) FieldOwner::describing->Add(owner, field, name, kind, required);
  }

 private:
  friend class FieldOwner;
  void Add(const FieldOwner* owner, const void* field, const char* name, const FieldKind& kind,
           bool required);

  std::vector<Info> infos;
  const FieldOwner* owner = nullptr;
};

namespace FieldKinds {

template <class T, bool Many>
void* Slot(void* field) {
  if constexpr (Many)
    return &static_cast<std::vector<Held<T>>*>(field)->emplace_back();
  else
    return field;
}

template <class T>
std::shared_ptr<const void> Read(std::string_view text) {
  if constexpr (Readable<T>) {
    auto value = std::make_shared<T>();
    ReadValue(text, *value);
    return value;
  } else if constexpr (IsAsset<T>) {
    return std::make_shared<Held<T>>(std::static_pointer_cast<T>(FindAsset(typeid(T), text)));
  } else {
    return nullptr;
  }
}

template <class T>
void Assign(void* slot, const void* value) {
  if constexpr (Readable<T> || IsAsset<T>) *static_cast<Held<T>*>(slot) = *static_cast<const Held<T>*>(value);
}

template <class T>
bool Fits(const Class* type) {
  if constexpr (std::same_as<T, Object> || std::same_as<T, Transform>)
    return true;
  else if constexpr (InTree<T>)
    return type && type->Is<T>();
  else
    return false;
}

template <class T>
void Bind(void* slot, Object& object) {
  if constexpr (std::same_as<T, Object>)
    *static_cast<Ref<T>*>(slot) = &object;
  else if constexpr (std::same_as<T, Transform>)
    *static_cast<Ref<T>*>(slot) = &object.transform;
  else if constexpr (InTree<T>)
    *static_cast<Ref<T>*>(slot) = object.Get<T>();
}

template <class T>
const FieldList& FieldsOf() {
  static const FieldList fields = [] {
    FieldList list;
    if constexpr (std::derived_from<T, FieldOwner> && !InTree<T>) list.Describe([] { return T(); });
    return list;
  }();
  return fields;
}

template <class T>
constexpr FieldKind::Source SourceOf() {
  if constexpr (InTree<T>)
    return FieldKind::Source::Tree;
  else if constexpr (IsRecord<T>)
    return FieldKind::Source::Record;
  else if constexpr (IsAsset<T>)
    return FieldKind::Source::Asset;
  else
    return FieldKind::Source::Value;
}

template <class T, bool Many>
inline constexpr FieldKind Of{SourceOf<T>(), Many,    typeid(T), Slot<T, Many>, Read<T>,
                              Assign<T>,     Fits<T>, Bind<T>,   FieldsOf<T>};

}  // namespace FieldKinds
