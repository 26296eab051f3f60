/*
 * Switches a group of subscription items on and off together. The flag turns repeated switching
 * into a no-op and lets an item registered later join a running group at once.
 */
#include "base/signals/Listeners.h"

namespace Qel::Signals {

Listeners& Listeners::Register(std::unique_ptr<IListenerItem> item) {
  items.push_back(std::move(item));
  if (active) items.back()->Activate();
  return *this;
}

Listeners& Listeners::AddAll() {
  if (active) return *this;
  active = true;
  for (auto& item : items) item->Activate();
  return *this;
}

Listeners& Listeners::RemoveAll() {
  if (!active) return *this;
  active = false;
  for (auto& item : items) item->Deactivate();
  return *this;
}

void Listeners::Clear() {
  RemoveAll();
  items.clear();
}

}  // namespace Qel::Signals
