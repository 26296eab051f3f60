/*
 * Copies objects between the API's form and the server's, guided by a schema. Both directions run
 * through Convert, which is given ToServer or FromServer for the single values, and these call
 * back into it for nested objects and lists. A value that can't be converted is logged, and the
 * exception ends the whole conversion.
 */
#include "framework/remote/smartfox/ObjectConverter.h"

#include <optional>

#include "base/Json.h"
#include "framework/logging/Logger.h"

namespace Qel::Remote::Smartfox::ObjectConverter {
namespace {

using Schema::Base::KeyType;

const Logging::Logger logger("ObjectConverter");

// Relies on the order of ValueKind: the text and array kinds must stay together, from Text to
// Texts.
bool IsTextOrArray(ValueKind kind) { return kind >= ValueKind::Text && kind <= ValueKind::Texts; }

void Check(const Value& value, ValueKind wanted) {
  if (value.Kind() == wanted) return;
  const std::string text =
      std::string("There is a ") + KindName(value.Kind()) + " in place of a " + KindName(wanted) + ".";
  // A null gets a different exception type from a wrong kind, and Convert chooses its log text by
  // that.
  if (value.IsNull()) throw std::runtime_error(text);
  throw ValueKindError(text);
}

// The converted value, or none when its key is to be left out.
std::optional<Value> ToServer(const Value& value, const KeyType& type) {
  if (type.Kind() == ValueKind::Dictionary) {
    // A null or a value of another kind drops the key here instead of throwing, and the same goes
    // for lists below. The items of a list are checked, so a null among them throws.
    if (auto* object = value.If<ApiObject>()) return APItoSFS(*object, type.Object());
    return {};
  }
  if (type.Kind() == ValueKind::List) {
    auto* items = value.If<ApiCollection>();
    if (!items) return {};
    return items->ConvertAll([&](const Value& item) {
      Check(item, ValueKind::Dictionary);
      return Value(APItoSFS(item.As<ApiObject>(), type.Object()));
    });
  }
  // Null may stand for a text or an array, but throws for the other kinds that get here.
  if (!value.IsNull() || !IsTextOrArray(type.Kind())) Check(value, type.Kind());
  return value;
}

std::optional<Value> FromServer(const Value& value, const KeyType& type) {
  // More lenient than ToServer: a null that is neither text nor array drops its key instead of
  // throwing.
  if (value.IsNull()) return IsTextOrArray(type.Kind()) ? std::optional(value) : std::nullopt;
  Check(value, type.Kind());
  if (type.Kind() == ValueKind::Dictionary) return SFStoAPI(value.As<ValueDictionary>(), type.Object());
  if (type.Kind() != ValueKind::List) return value;
  ApiCollection items;
  // Null items are skipped, so a list of two objects with a null between them arrives with two
  // items.
  for (const Value& item : value.As<ValueList>())
    if (!item.IsNull()) items.Add(SFStoAPI(item.As<ValueDictionary>(), type.Object()));
  return items;
}

using Conversion = std::optional<Value> (*)(const Value&, const KeyType&);

ValueDictionary Convert(const ValueDictionary& source, const BasicSchema& schema, Conversion convert) {
  ValueDictionary converted;
  // Walks the schema and not the source, so unknown keys vanish and missing ones are no error:
  // with a schema of "id" and "name", {"id": 1, "x": 2} becomes {"id": 1}.
  for (auto& [key, type] : schema) {
    const Value* value = source.Find(key);
    if (!value) continue;
    try {
      if (auto result = convert(*value, type)) converted[key] = std::move(*result);
    } catch (const std::exception& error) {
      logger.Warn([&]() -> std::string {
        if (!dynamic_cast<const ValueKindError*>(&error))
          return std::string(convert == ToServer ? "" : "Sfs->Api unknown exception: ") + error.what();
        if (convert == ToServer) return "Api->Sfs casting failed for api: " + ToText(source);
        return "Sfs->Api casting failed. Key: " + key + " for obj: " + Json::WriteForLog(source) + "\n" +
               error.what();
      });
      // Passed on, so the caller never gets a half-converted object. An error in a nested object
      // is logged again at each level above it.
      throw;
    }
  }
  return converted;
}

}  // namespace

ValueDictionary APItoSFS(const ApiObject& data, const BasicSchema& schema) {
  return Convert(data, schema, ToServer);
}

ApiObject SFStoAPI(const ValueDictionary& parameters, const BasicSchema& schema) {
  return Convert(parameters, schema, FromServer);
}

}  // namespace Qel::Remote::Smartfox::ObjectConverter
