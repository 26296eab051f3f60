#pragma once

#include <initializer_list>
#include <memory>
#include <string>
#include <utility>

#include "base/Value.h"

namespace Qel::Remote::Smartfox::Schema::Base {

class BasicSchema;
class KeyType;
KeyType ArrayOf(const BasicSchema& object);

// The types that a key of a message may have, besides objects and arrays of objects.
enum class BasicTypes : std::uint8_t {
  String = static_cast<int>(ValueKind::Text),
  Integer = static_cast<int>(ValueKind::Int),
  Boolean = static_cast<int>(ValueKind::Bool),
  Float = static_cast<int>(ValueKind::Float),
  Double = static_cast<int>(ValueKind::Double),
  IntegerArray = static_cast<int>(ValueKind::Ints),
  StringArray = static_cast<int>(ValueKind::Texts),
  BooleanArray = static_cast<int>(ValueKind::Bools),
  FloatArray = static_cast<int>(ValueKind::Floats),
  DoubleArray = static_cast<int>(ValueKind::Doubles),
};

// The type of one key: a basic one, an object with keys of its own, or an array of such objects.
class KeyType {
 public:
  KeyType(BasicTypes type) : kind(static_cast<ValueKind>(type)) {}
  KeyType(const BasicSchema& object);
  friend KeyType ArrayOf(const BasicSchema& object);

  ValueKind Kind() const { return kind; }  // `Dictionary` for an object, `List` for an array of them
  const BasicSchema& Object() const { return *object; }  // of these two only

 private:
  ValueKind kind;
  std::shared_ptr<const BasicSchema> object;
};

// What a message or an object in it carries: its keys with their types, in order. A schema is a table:
//
//   using enum BasicTypes;
//   const BasicSchema EmblemLayer{{"uid", String}, {"option", EmblemOption}};
//   const BasicSchema Emblem{{"layers", ArrayOf(EmblemLayer)}};
//   const BasicSchema Saved = Error + BasicSchema{{"emblem", Emblem}};  // a key met again replaces the earlier one
//
// A schema never changes, and its copies share its keys.
class BasicSchema {
 public:
  using Keys = Dictionary<std::string, KeyType>;

  BasicSchema() : BasicSchema(Keys()) {}
  BasicSchema(std::initializer_list<Keys::Entry> keys) : BasicSchema(Keys(keys)) {}
  friend BasicSchema operator+(const BasicSchema& one, const BasicSchema& two);

  auto begin() const { return keys->begin(); }
  auto end() const { return keys->end(); }

 private:
  explicit BasicSchema(Keys keys) : keys(std::make_shared<const Keys>(std::move(keys))) {}
  std::shared_ptr<const Keys> keys;
};

}  // namespace Qel::Remote::Smartfox::Schema::Base
