/*
 * Implements three small localizers that share no state: one formats a countdown, one fills
 * placeholders in a text, and one looks up the home screen's tooltips.
 */
#include "core/localizers/SmallLocalizers.h"

#include <cstdio>

namespace Core::Localizers {

std::string TimeLocalizer::Countdown(int seconds) const {
  if (seconds <= 0) return "00:00:00";
  char text[32];
  // 93789 seconds give "26:03:09": the hours don't wrap at a day, while minutes and seconds stay
  // below 60.
  std::snprintf(text, sizeof text, "%02d:%02d:%02d", seconds / 3600, seconds / 60 % 60, seconds % 60);
  return text;
}

std::string ArgsLocalizer::Localize(const std::string& key, const std::vector<std::string>& args,
                                    const Dictionary<std::string, std::string>& additionalArgs) const {
  Dictionary<std::string, std::string> values;
  for (std::size_t i = 0; i < args.size(); ++i) values["arg" + std::to_string(i)] = args[i];
  // Written after the numbered values, so on an equal name the additional one wins.
  for (const auto& [name, value] : additionalArgs) values[name] = value;
  return Babel->Get(key, values);
}

CommonWorldLocalizer::Tooltip CommonWorldLocalizer::Tip(const std::string& title,
                                                        const std::string& info) const {
  const std::string prefix = "main.home_tip.";
  // `info` is tested before the prefix is added, since afterwards the key would never be empty.
  return {Babel->Get(prefix + title), info.empty() ? "" : Babel->Get(prefix + info)};
}

}  // namespace Core::Localizers
