/*
 * Looks up both texts of a tooltip under one common prefix; an empty info key gives an empty text
 * without a lookup.
 */
#include "core/localizers/CommonWorldLocalizer.h"

namespace Core::Localizers {

CommonWorldLocalizer::Tooltip CommonWorldLocalizer::Tip(const std::string& title,
                                                        const std::string& info) const {
  const std::string prefix = "main.home_tip.";
  return {Babel->Get(prefix + title), info.empty() ? "" : Babel->Get(prefix + info)};
}

}  // namespace Core::Localizers
