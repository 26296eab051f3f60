#include "engine/device/Settings.h"

#include "base/Json.h"
#include "engine/device/Files.h"
#include "engine/runtime/Runtime.h"

Settings::Settings(Runtime& runtime) {
  const std::string file = runtime.options.settings.string();
  if (file.empty()) return;
  const auto text = Files::Read(file);
  if (!text) throw std::runtime_error("There is no settings file " + file);
  values = Json::Parse(*text).As<ValueDictionary>();
}
