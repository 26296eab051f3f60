#pragma once

#include <concepts>
#include <cstdint>
#include <cstring>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <tuple>
#include <type_traits>
#include <typeinfo>
#include <utility>
#include <vector>

#include "base/collections/Dictionary.h"
#include "base/collections/List.h"

class Value;
using ValueList = List<Value>;
using ValueDictionary = Dictionary<std::string, Value>;

// The base of whatever a `Value` holds besides data: models, collections, records of the app.
class Storable {
 public:
  virtual ~Storable() = default;
  virtual std::string ToString() const { return "<object>"; }  // for log lines
};

// A `Value` was read as another kind than the one it holds.
class ValueKindError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

enum class ValueKind : std::uint8_t {
  Null,
  Bool,
  Byte,
  Short,
  Int,
  Long,
  Float,
  Double,
  Text,
  Bools,
  Bytes,
  Shorts,
  Ints,
  Longs,
  Floats,
  Doubles,
  Texts,
  List,
  Dictionary,
  Object,
};
const char* KindName(ValueKind kind);

// The C++ type of each kind from `Bool` to `Dictionary`.
using ValueTypes =
    std::tuple<bool, std::uint8_t, std::int16_t, std::int32_t, std::int64_t, float, double, std::string,
               std::vector<bool>, std::vector<std::uint8_t>, std::vector<std::int16_t>,
               std::vector<std::int32_t>, std::vector<std::int64_t>, std::vector<float>, std::vector<double>,
               std::vector<std::string>, ValueList, ValueDictionary>;

template <class T, class... Types>
constexpr ValueKind FindValueKind(std::type_identity<std::tuple<Types...>>) {
  int kind = 0;
  const bool found = ((++kind, std::is_same_v<T, Types>) || ...);
  return found ? static_cast<ValueKind>(kind) : ValueKind::Object;
}
// The kind as which a type is stored; `Object` for everything that the app defines.
template <class T>
inline constexpr ValueKind ValueKindOf = FindValueKind<T>(std::type_identity<ValueTypes>());

// The one type of JSON, wire messages, payloads and model attributes. Nothing is converted silently: an int
// is no long, and a float no double.
//
//   Value points = 12;
//   points.As<int>()                            // 12; any other type throws
//   if (auto* name = value.If<std::string>())   // the stored text, or none when it holds something else
//   value.If<std::shared_ptr<User>>()           // an object, by its class, a base or an interface of it
//
// Texts, arrays, containers and objects are shared by all copies of a value, and data never changes once it is in one:
// build a payload first, then put it in. A plain record of the app is stored with `Value::Of(record)`.
class Value {
  template <class T>
  static constexpr bool IsNumber = std::is_arithmetic_v<T> && ValueKindOf<T> != ValueKind::Object;
  template <class T>
  static constexpr bool IsSharedPointer =
      requires { requires std::same_as<T, std::shared_ptr<typename T::element_type>>; };

 public:
  Value() : number(0) {}
  Value(std::nullptr_t) : Value() {}
  template <class T>
    requires IsNumber<T>
  Value(T item) : kind(ValueKindOf<T>), number(0) {
    std::memcpy(&number, &item, sizeof item);
  }
  Value(std::string text) : Value(ValueKind::Text, std::make_shared<std::string>(std::move(text))) {}
  Value(std::string_view text) : Value(std::string(text)) {}
  Value(const char* text) : Value(std::string(text)) {}
  template <class T>
    requires(ValueKindOf<std::vector<T>> != ValueKind::Object)
  Value(std::vector<T> array)
      : Value(ValueKindOf<std::vector<T>>, std::make_shared<std::vector<T>>(std::move(array))) {}
  Value(ValueList list);
  Value(ValueDictionary dictionary);
  template <std::derived_from<Storable> T>
  Value(std::shared_ptr<T> object) : Value(std::shared_ptr<Storable>(std::move(object))) {}
  Value(std::shared_ptr<Storable> object);  // an empty pointer makes a null value
  template <class T>
  static Value Of(T record) {
    return std::make_shared<Record<T>>(std::move(record));
  }

  Value(const Value& other) : kind(other.kind) {
    if (IsShared())
      new (&shared) std::shared_ptr<void>(other.shared);
    else
      number = other.number;
  }
  Value(Value&& other) noexcept { Take(other); }
  Value& operator=(const Value& other) { return *this = Value(other); }
  Value& operator=(Value&& other) noexcept {
    if (this != &other) {
      Drop();
      Take(other);
    }
    return *this;
  }
  ~Value() { Drop(); }

  ValueKind Kind() const { return kind; }
  bool IsNull() const { return kind == ValueKind::Null; }

  // What the value holds: numbers and bools as such, data and records by reference, objects as a shared
  // pointer, which is empty for null. Throws for another kind.
  template <class T>
  decltype(auto) As() const {
    if constexpr (IsSharedPointer<T>) {
      T object = If<T>();
      if (!object && !IsNull()) ThrowKind(typeid(typename T::element_type));
      return object;
    } else {
      auto found = If<T>();
      if (!found) ThrowKind(typeid(T));
      if constexpr (IsNumber<T>)
        return T(*found);
      else
        return static_cast<const T&>(*found);
    }
  }

  // Like `As`, for testing: gives an optional number, a pointer to data or a record, or a shared pointer, each empty
  // for another kind.
  template <class T>
  auto If() const {
    if constexpr (IsNumber<T>) {
      std::optional<T> found;
      if (kind == ValueKindOf<T>) std::memcpy(&found.emplace(), &number, sizeof(T));
      return found;
    } else if constexpr (IsSharedPointer<T>) {
      return Object<typename T::element_type>();
    } else if constexpr (ValueKindOf<T> != ValueKind::Object) {
      return kind == ValueKindOf<T> ? static_cast<const T*>(shared.get()) : nullptr;
    } else {
      auto record = Object<Record<T>>();  // this value keeps it alive
      return record ? &std::as_const(record->content) : nullptr;
    }
  }
  template <class T>
  bool Is() const {
    return static_cast<bool>(If<T>());
  }

  std::string TextOr(std::string_view otherwise) const {
    const auto* text = If<std::string>();
    return text ? *text : std::string(otherwise);
  }

  // Calls `visit` with the data in its own type; not for null and objects.
  template <class Visit>
  void VisitData(Visit&& visit) const {
    VisitAs(visit, std::type_identity<ValueTypes>());
  }

  // Whether both are the very same shared thing, or both null. Never true for numbers and bools.
  bool SameAs(const Value& other) const {
    return kind == other.kind && (IsNull() || (IsShared() && shared == other.shared));
  }
  // Whether both hold equal data of the same kind. Objects are equal when they are the same.
  bool operator==(const Value& other) const;

  std::string ToString() const;  // for log lines; the values of keys that name a secret are left out

 private:
  template <class T>
  struct Record : Storable {
    explicit Record(T content) : content(std::move(content)) {}
    T content;
  };
  Value(ValueKind kind, std::shared_ptr<void> shared) : kind(kind), shared(std::move(shared)) {}
  bool IsShared() const { return kind >= ValueKind::Text; }
  void Take(Value& other) noexcept {
    kind = other.kind;
    if (IsShared())
      new (&shared) std::shared_ptr<void>(std::move(other.shared));
    else
      number = other.number;
    other.Drop();
  }
  void Drop() noexcept {
    if (IsShared()) shared.~shared_ptr();
    kind = ValueKind::Null;
    number = 0;
  }
  [[noreturn]] void ThrowKind(const std::type_info& wanted) const;
  template <class Visit, class... Types>
  void VisitAs(Visit& visit, std::type_identity<std::tuple<Types...>>) const {
    (void)((kind == ValueKindOf<Types> && (visit(As<Types>()), true)) || ...);
  }

  template <class T>
  std::shared_ptr<T> Object() const {
    if (kind != ValueKind::Object) return nullptr;
    auto* object = static_cast<Storable*>(shared.get());
    T* wanted = nullptr;
    if constexpr (std::derived_from<T, Storable>) {
      // Many times faster than the `dynamic_cast`.
      if (typeid(*object) == typeid(T)) wanted = static_cast<T*>(object);
    }
    if (!wanted) wanted = dynamic_cast<T*>(object);
    return wanted ? std::shared_ptr<T>(shared, wanted) : nullptr;
  }

  ValueKind kind = ValueKind::Null;
  union {
    std::uint64_t number;
    std::shared_ptr<void> shared;  // a text, array or container, or a `Storable`
  };
};

std::string ToText(const ValueDictionary& dictionary);  // as `Value::ToString`
