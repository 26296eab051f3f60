/*
 * Builds object and array types and merges schemas, leaving the operands untouched.
 */
#include "framework/remote/smartfox/schema/base/BasicSchema.h"

namespace Qel::Remote::Smartfox::Schema::Base {

KeyType::KeyType(const BasicSchema& object)
    : kind(ValueKind::Dictionary), object(std::make_shared<const BasicSchema>(object)) {}

KeyType ArrayOf(const BasicSchema& object) {
  // Only the kind differs from a single object, so `Object()` works for both.
  KeyType type(object);
  type.kind = ValueKind::List;
  return type;
}

// For example, {a: String} + {a: Integer, b: Float} gives {a: Integer, b: Float}.
BasicSchema operator+(const BasicSchema& one, const BasicSchema& two) {
  BasicSchema::Keys keys = *one.keys;
  for (auto& [key, type] : two) {
    if (KeyType* earlier = keys.Find(key)) {
      *earlier = type;
    } else {
      keys.Add(key, type);
    }
  }
  return BasicSchema(std::move(keys));
}

}  // namespace Qel::Remote::Smartfox::Schema::Base
