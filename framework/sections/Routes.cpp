/*
 * Registers routes by key and finds the root among them on demand.
 */
#include "framework/sections/Routes.h"

#include "base/Errors.h"

namespace Qel::Sections {

RouteEntry& RouteMap::Add(const std::string& key, std::shared_ptr<ISection> section) {
  auto entry = std::make_shared<RouteEntry>(key, std::move(section));
  routes.Add(key, entry);
  return *entry;
}

const std::shared_ptr<RouteEntry>& RouteMap::Root() {
  if (!root) {
    // The loop doesn't stop at a match, so of several marked routes the last one visited becomes
    // the root.
    for (const auto& [name, entry] : routes) {
      if (entry->IsRoot) root = entry;
    }
    if (!root) throw InvalidOperationError("The route map has no root");
  }
  return root;
}

}  // namespace Qel::Sections
