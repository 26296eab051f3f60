/*
 * Gathers numbered and named values into one dictionary and lets `Babel` fill the text: {"7",
 * "Ann"} becomes "arg0" = "7" and "arg1" = "Ann".
 */
#include "core/localizers/ArgsLocalizer.h"

namespace Core::Localizers {

std::string ArgsLocalizer::Localize(const std::string& key, const std::vector<std::string>& args,
                                    const Dictionary<std::string, std::string>& additionalArgs) const {
  Dictionary<std::string, std::string> values;
  for (std::size_t i = 0; i < args.size(); ++i) values["arg" + std::to_string(i)] = args[i];
  // An additional "arg0" replaces the numbered one.
  for (const auto& [name, value] : additionalArgs) values[name] = value;
  return Babel->Get(key, values);
}

}  // namespace Core::Localizers
