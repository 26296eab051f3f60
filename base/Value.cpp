#include "base/Value.h"

#include "base/text/Secrets.h"

namespace {

constexpr const char* kindNames[] = {"null",   "bool",    "byte",  "short", "int",        "long",  "float",
                                     "double", "text",    "bools", "bytes", "shorts",     "ints",  "longs",
                                     "floats", "doubles", "texts", "list",  "dictionary", "object"};

// Calls `visit(value.As<T>())` with the type that the value holds; objects and null are the caller's.
template <class Visit>
auto VisitData(const Value& value, Visit&& visit) {
  switch (value.Kind()) {
    case ValueKind::Bool:
      return visit(value.As<bool>());
    case ValueKind::Byte:
      return visit(value.As<std::uint8_t>());
    case ValueKind::Short:
      return visit(value.As<std::int16_t>());
    case ValueKind::Int:
      return visit(value.As<std::int32_t>());
    case ValueKind::Long:
      return visit(value.As<std::int64_t>());
    case ValueKind::Float:
      return visit(value.As<float>());
    case ValueKind::Double:
      return visit(value.As<double>());
    case ValueKind::Text:
      return visit(value.As<std::string>());
    case ValueKind::Bools:
      return visit(value.As<std::vector<bool>>());
    case ValueKind::Bytes:
      return visit(value.As<std::vector<std::uint8_t>>());
    case ValueKind::Shorts:
      return visit(value.As<std::vector<std::int16_t>>());
    case ValueKind::Ints:
      return visit(value.As<std::vector<std::int32_t>>());
    case ValueKind::Longs:
      return visit(value.As<std::vector<std::int64_t>>());
    case ValueKind::Floats:
      return visit(value.As<std::vector<float>>());
    case ValueKind::Doubles:
      return visit(value.As<std::vector<double>>());
    case ValueKind::Texts:
      return visit(value.As<std::vector<std::string>>());
    case ValueKind::List:
      return visit(value.As<ValueList>());
    default:
      return visit(value.As<ValueDictionary>());
  }
}

std::string Text(const ValueDictionary& dictionary) {
  std::string text = "<ApiObject";
  for (auto& [key, value] : dictionary) text += " " + key + ":" + (IsSecret(key) ? "***" : value.ToString());
  return text + ">";
}

template <class T>
std::string Text(const T& data) {
  if constexpr (requires { typename T::allocator_type; } && !std::same_as<T, std::string>) {
    std::string text = "[";
    for (const auto& item : data) text += (text.size() > 1 ? "," : "") + ToText<typename T::value_type>(item);
    return text + "]";
  } else {
    return ToText(data);
  }
}

}  // namespace

Value::Value(ValueList list) : Value(ValueKind::List, std::make_shared<ValueList>(std::move(list))) {}
Value::Value(ValueDictionary dictionary)
    : Value(ValueKind::Dictionary, std::make_shared<ValueDictionary>(std::move(dictionary))) {}
Value::Value(std::shared_ptr<Storable> object) : number(0) {
  if (object) *this = Value(ValueKind::Object, std::move(object));
}

void Value::ThrowKind(const std::type_info& wanted) const {
  throw ValueKindError(std::string("A value of kind ") + kindNames[static_cast<int>(kind)] + " was read as " +
                       wanted.name());
}

bool Value::operator==(const Value& other) const {
  if (kind != other.kind) return false;
  if (SameAs(other)) return true;
  if (kind == ValueKind::Object) return false;
  return VisitData(*this, [&]<class T>(const T& data) { return data == other.As<T>(); });
}

std::string Value::ToString() const {
  if (IsNull()) return "null";
  if (kind == ValueKind::Object) return static_cast<Storable*>(shared.get())->ToString();
  return VisitData(*this, [](const auto& data) { return Text(data); });
}
