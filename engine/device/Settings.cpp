/*
 * Loads the settings once at the start: no path leaves them empty, while a named file that is
 * missing or isn't a JSON object ends construction with an exception.
 */
#include "engine/device/Settings.h"

#include "base/Json.h"
#include "engine/device/Files.h"
#include "engine/runtime/Runtime.h"

Settings::Settings(Runtime& runtime) {
  const std::string file = runtime.options.settings.string();
  if (file.empty()) return;
  const auto text = Files::Read(file);
  if (!text) throw std::runtime_error("There is no settings file " + file);
  try {
    values = Json::Parse(*text).As<ValueDictionary>();
  } catch (const std::exception&) {
    throw std::runtime_error("The settings file " + file + " can't be read. It has to be a JSON object.");
  }
}
