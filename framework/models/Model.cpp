/*
 * Merges payloads into the stored attributes and lists them again without nulls.
 */
#include "framework/models/Model.h"

#include "base/TypeName.h"

namespace Qel::Models {

void Model::Update(ApiObject data) {
  // An empty model takes the dictionary over whole. Otherwise entries overwrite their namesakes:
  // {a: 1, b: 2} updated with {b: null} keeps a and holds a null b.
  if (values.IsEmpty()) {
    values = std::move(data);
  } else {
    for (auto& [name, value] : data) values[name] = std::move(value);
  }
}

ApiObject Model::ToDictionary() const {
  return values.FindAll([](const std::string&, const Value& value) { return !value.IsNull(); });
}

std::string Model::ToString() const {
  return "<" + ShortTypeName(typeid(*this)) + " (data ommited outside of editor)>";
}

void Model::ThrowKind(TextKey name, const Value& value) const {
  throw ValueKindError("The attribute \"" + std::string(name.Text()) + "\" of a " +
                       ShortTypeName(typeid(*this)) +
                       " holds a value of another kind: " + KindName(value.Kind()));
}

}  // namespace Qel::Models
