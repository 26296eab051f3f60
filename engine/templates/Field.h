#pragma once

#include "engine/templates/FieldKind.h"
#include "engine/templates/Template.h"

// A field of a component that its template fills: a reference into the tree, an asset, a value or a record.
//
//   struct LoginMapping : Qel::Mediation::ViewMapping {
//     Field<CanvasGroup> Dialog{this, "Dialog"};      // an element; reading it while empty throws
//     Field<Label> Hint{this, "Hint", Optional};      // may be missing: test it with `if (mapping.Hint)`
//     Field<float> FadeTime{this, "FadeTime", 0.3f};  // a value with its default
//     Field<Sprite> Star{this, "Star"};               // an asset, shared
//     Fields<Button> Slots{this, "Slots"};            // an array in the order of the file; entries may be empty
//   };
//
// A class is described once, from the first object of it that is made; after that a field costs its own value
// only. Tests and code that does without a template simply assign: `mapping.Hint = label;`

inline constexpr struct OptionalField {
} Optional;

[[noreturn]] void ThrowEmptyField(const char* name);

// Values and records.
template <class T>
class Field {
 public:
  Field(const FieldOwner* owner, const char* name) { Note(owner, name, true); }
  Field(const FieldOwner* owner, const char* name, OptionalField) { Note(owner, name, false); }
  Field(const FieldOwner* owner, const char* name, T value) : value(std::move(value)) {
    Note(owner, name, false);
  }

  const T& Get() const { return value; }
  operator const T&() const { return value; }
  const T& operator*() const { return value; }
  const T* operator->() const { return &value; }
  Field& operator=(T other) {
    value = std::move(other);
    return *this;
  }

 private:
  void Note(const FieldOwner* owner, const char* name, bool required) {
    FieldList::Note(owner, &value, name, FieldKinds::Of<T, false>, required && !IsRecord<T>);
  }
  T value{};
};

// What stands in the tree. It reads as empty again when the thing is destroyed.
template <InTree T>
class Field<T> {
 public:
  Field(const FieldOwner* owner, const char* name) : name(name) { Note(owner, true); }
  Field(const FieldOwner* owner, const char* name, OptionalField) : name(name) { Note(owner, false); }

  T* Get() const { return value.Get(); }  // or none
  explicit operator bool() const { return static_cast<bool>(value); }
  T* operator->() const { return &**this; }
  T& operator*() const {
    if (!value.WasSet()) ThrowEmptyField(name);
    return *value;
  }
  template <class U>
    requires std::convertible_to<T*, U*>
  operator Ref<U>() const {
    return value;
  }
  Field& operator=(Ref<T> other) {
    value = std::move(other);
    return *this;
  }

 private:
  void Note(const FieldOwner* owner, bool required) {
    FieldList::Note(owner, &value, name, FieldKinds::Of<T, false>, required);
  }
  Ref<T> value;
  const char* name;
};

// Assets: shared, and compared by identity.
template <IsAsset T>
class Field<T> {
 public:
  Field(const FieldOwner* owner, const char* name) : name(name) { Note(owner, true); }
  Field(const FieldOwner* owner, const char* name, OptionalField) : name(name) { Note(owner, false); }

  const std::shared_ptr<T>& Get() const { return value; }  // or none
  explicit operator bool() const { return static_cast<bool>(value); }
  operator const std::shared_ptr<T>&() const { return value; }
  T* operator->() const { return &**this; }
  T& operator*() const {
    if (!value) ThrowEmptyField(name);
    return *value;
  }
  Field& operator=(std::shared_ptr<T> other) {
    value = std::move(other);
    return *this;
  }

 private:
  void Note(const FieldOwner* owner, bool required) {
    FieldList::Note(owner, &value, name, FieldKinds::Of<T, false>, required);
  }
  std::shared_ptr<T> value;
  const char* name;
};

// An array in the order of the file. Elements are held as `Ref<T>`, assets as `std::shared_ptr<T>`.
template <class T>
class Fields {
 public:
  Fields(const FieldOwner* owner, const char* name) { Note(owner, name, true); }
  Fields(const FieldOwner* owner, const char* name, OptionalField) { Note(owner, name, false); }
  Fields(const FieldOwner* owner, const char* name, std::vector<Held<T>> entries)
      : entries(std::move(entries)) {
    Note(owner, name, false);
  }

  int Count() const { return static_cast<int>(entries.size()); }
  const Held<T>& operator[](int index) const { return entries.at(index); }
  auto begin() const { return entries.begin(); }
  auto end() const { return entries.end(); }
  const std::vector<Held<T>>& All() const { return entries; }
  Fields& operator=(std::vector<Held<T>> other) {
    entries = std::move(other);
    return *this;
  }

 private:
  void Note(const FieldOwner* owner, const char* name, bool required) {
    FieldList::Note(owner, &entries, name, FieldKinds::Of<T, true>, required);
  }
  std::vector<Held<T>> entries;
};
