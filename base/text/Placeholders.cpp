/*
 * Copies a text and swaps each placeholder on the way for its value, or for its name in angle
 * brackets.
 */
#include "base/text/Placeholders.h"

// Matches "(%{|{{)([^}]+)(}}?)", from left to right; what has been filled in isn't looked at again.
std::string FillPlaceholders(std::string_view text, const Dictionary<std::string, std::string>& values) {
  std::string filled;
  std::size_t at = 0;
  while (at < text.size()) {
    const std::string_view rest = text.substr(at);
    // The search starts behind the opening mark, so an end of 2 means an empty name: "%{}" is
    // copied as it stands.
    const std::size_t end = rest.find('}', 2);
    if ((rest.starts_with("%{") || rest.starts_with("{{")) && end != rest.npos && end > 2) {
      const std::string_view name = rest.substr(2, end - 2);
      const std::string* value = values.Find(name);
      filled += value ? *value : "<" + std::string(name) + ">";
      // A second brace is swallowed whichever mark came first, so "%{a}}" leaves none behind.
      at += end + (rest.substr(end).starts_with("}}") ? 2 : 1);
    } else {
      filled += text[at++];
    }
  }
  return filled;
}
