#pragma once

#include <string>

#include "base/Value.h"

namespace Qel::Models {

// JSON that no schema has converted is held against an example before anything is stored or signalled:
//
//   static const Value shape = Json::Parse(R"({"port": 0, "pages": {"*": ""}})");
//   if (const std::string wrong = Misfit(reply, shape); !wrong.empty()) …
//
// Returns the path of the first value that has another kind than its example, or nothing. What is absent, null or not
// in the example fits; "*" stands for every key.
inline std::string Misfit(const Value& data, const Value& example, const std::string& path = "") {
  if (data.IsNull() || example.IsNull()) return "";
  if (data.Kind() != example.Kind()) return path.empty() ? "/" : path;
  const auto* examples = example.If<ValueDictionary>();
  if (!examples) return "";
  for (const auto& [key, field] : data.As<ValueDictionary>()) {
    const std::string name(key);
    const std::string wrong =
        Misfit(field, examples->Get(examples->Has(name) ? name : "*"), path + "/" + name);
    if (!wrong.empty()) return wrong;
  }
  return "";
}

}  // namespace Qel::Models
