/*
 * Holds the parts of `Value` that need not be templates: wrapping containers and objects,
 * comparing, and writing log text. Comparison and text both go through `VisitData`, which hands
 * over the data in its stored type but skips null and objects, so these are dealt with separately.
 */
#include "base/Value.h"

#include "base/TypeName.h"
#include "base/text/Secrets.h"

const char* KindName(ValueKind kind) {
  // Indexed by the number of the kind, so the order must match `ValueKind`.
  static constexpr const char* names[] = {
      "null",  "bool",   "byte", "short", "int",    "long",    "float", "double", "text",       "bools",
      "bytes", "shorts", "ints", "longs", "floats", "doubles", "texts", "list",   "dictionary", "object"};
  return names[static_cast<int>(kind)];
}

Value::Value(ValueList list) : Value(ValueKind::List, std::make_shared<ValueList>(std::move(list))) {}
Value::Value(ValueDictionary dictionary)
    : Value(ValueKind::Dictionary, std::make_shared<ValueDictionary>(std::move(dictionary))) {}
Value::Value(std::shared_ptr<Storable> object) : number(0) {
  // An empty pointer leaves the null value set up above, so a value of the kind `Object` starts
  // with a real object.
  if (object) *this = Value(ValueKind::Object, std::move(object));
}

void Value::ThrowKind(const std::type_info& wanted) const {
  throw ValueKindError(std::string("A value of the kind ") + KindName(kind) + " was read as " +
                       TypeName(wanted));
}

bool Value::operator==(const Value& other) const {
  if (kind != other.kind) return false;
  if (SameAs(other)) return true;
  bool equal = false;
  // The kinds are equal here, so `As` cannot throw. Two different objects are not visited and stay
  // unequal.
  VisitData([&]<class T>(const T& data) { equal = data == other.As<T>(); });
  return equal;
}

std::string Value::ToString() const {
  if (IsNull()) return "null";
  if (kind == ValueKind::Object) return static_cast<Storable*>(shared.get())->ToString();
  std::string text;
  VisitData([&]<class T>(const T& data) {
    if constexpr (ValueKindOf<T> >= ValueKind::Bools && ValueKindOf<T> <= ValueKind::List) {
      // An empty `text` marks the first item, which gets the bracket instead of a comma.
      for (const auto& item : data) text += (text.empty() ? "[" : ",") + ToText<typename T::value_type>(item);
      text += text.empty() ? "[]" : "]";
    } else {
      text = ToText(data);
    }
  });
  return text;
}

std::string ToText(const ValueDictionary& dictionary) {
  std::string text = "<ApiObject";
  // A dictionary nested under another key comes back here through `ToString`, so its own secret
  // keys are masked too.
  for (auto& [key, value] : dictionary) text += " " + key + ":" + (IsSecret(key) ? "***" : value.ToString());
  return text + ">";
}
