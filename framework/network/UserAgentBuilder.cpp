/*
 * Adds one product after another to the text.
 */
#include "framework/network/UserAgentBuilder.h"

#include <utility>

namespace Qel::Network {

UserAgentBuilder& UserAgentBuilder::Append(const std::string& name, const std::string& version,
                                           const std::string& comment) {
  // `exchange` returns the old flag and clears it, so the first product alone gets no space before
  // it.
  if (!std::exchange(first, false)) text += " ";
  text += name;
  if (!version.empty()) text += "/" + version;
  if (!comment.empty()) text += " (" + comment + ")";
  return *this;
}

}  // namespace Qel::Network
