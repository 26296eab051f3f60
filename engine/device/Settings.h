#pragma once

#include <concepts>
#include <string>

#include "base/Value.h"

class Runtime;

// The file that the program was started with (`--settings`): addresses, keys, and values that replace built-in ones. A
// JSON object; the local server writes most of it.
//
//   std::string server = runtime.System<Settings>().Get<std::string>("boot_server", "https://…");
class Settings {
 public:
  explicit Settings(Runtime& runtime);

  // What stands under the key, or `otherwise` when the file lacks it or holds another kind.
  template <class T>
  T Get(const std::string& key, T otherwise) const {
    const Value* value = values.Find(key);
    if (!value) return otherwise;
    if (auto found = value->If<T>()) return *found;
    if constexpr (std::same_as<T, double>) {
      if (auto whole = value->If<int>()) return *whole;
    }
    return otherwise;
  }

 private:
  ValueDictionary values;
};
