#pragma once

#include <memory>
#include <string>
#include <typeindex>
#include <type_traits>
#include <variant>

#include "base/Errors.h"

class Injector;
class InjectedField;

// The name of a binding: none, a text or a value of an enumeration.
class BindingName {
 public:
  BindingName() = default;
  BindingName(const char* text) : value(std::string(text)) {}
  BindingName(std::string text) : value(std::move(text)) {}
  template <class E>
    requires std::is_enum_v<E>
  BindingName(E entry) : value(std::pair(std::type_index(typeid(E)), static_cast<int>(entry))) {}
  bool operator==(const BindingName&) const = default;
  std::size_t Hash() const;
  std::string Text() const;  // for error messages

 private:
  std::variant<std::monostate, std::string, std::pair<std::type_index, int>> value;
};

// An object whose `Injected` fields the injector fills, a base class's first, before it calls `PostConstruct`.
class Injectable {
 public:
  virtual ~Injectable() = default;
  virtual void PostConstruct() {}

 protected:
  Injectable() = default;
  Injectable(const Injectable&) {}  // a copy's fields register anew
  Injectable& operator=(const Injectable&) { return *this; }

 private:
  friend class InjectedField;
  friend class Injector;
  InjectedField* first = nullptr;
  InjectedField* last = nullptr;
};

// What all injected fields have in common: their place in the owner's list, and what they ask for.
class InjectedField {
 public:
  bool IsFilled() const { return filled; }

 protected:
  InjectedField(Injectable* owner, BindingName name, std::type_index type, const char* typeName);
  ~InjectedField() = default;
  InjectedField(const InjectedField&) = delete;
  InjectedField& operator=(const InjectedField&) = delete;

  [[noreturn]] void ThrowEmpty() const;
  bool filled = false;

 private:
  friend class Injector;
  virtual void Fill(std::shared_ptr<void> value) = 0;  // already cast to the field's type
  virtual void Empty() = 0;

  InjectedField* next = nullptr;
  BindingName name;
  std::type_index type;
  const char* typeName;
};

// A dependency: `Injected<IBeat> beat{this, BeatType::BySecond};`
// Reading it before it is filled, or after its context has ended, throws.
template <class T>
class Injected final : public InjectedField {
 public:
  explicit Injected(Injectable* owner, BindingName name = {})
      : InjectedField(owner, std::move(name), typeid(T), typeid(T).name()) {}

  T* operator->() const { return &**this; }
  T& operator*() const {
    if (!value) ThrowEmpty();
    return *value;
  }
  const std::shared_ptr<T>& Shared() const { return value; }

 private:
  void Fill(std::shared_ptr<void> object) override {
    value = std::static_pointer_cast<T>(std::move(object));
    filled = true;
  }
  void Empty() override {
    value.reset();
    filled = false;
  }
  std::shared_ptr<T> value;
};
