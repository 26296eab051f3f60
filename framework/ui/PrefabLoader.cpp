/*
 * Collects template paths with their view classes, loads the templates in a queue step and then
 * builds the views. Registering is refused once a load has finished, and instantiating before
 * that.
 */
#include "framework/ui/PrefabLoader.h"

#include <utility>

#include "base/Errors.h"
#include "engine/resources/Resources.h"
#include "framework/queues/Q.h"
#include "framework/ui/ViewHelper.h"

namespace Qel::UI {

PrefabLoader& PrefabLoader::Register(std::string path, const Class& viewClass) {
  if (loaded) throw InvalidOperationError("Entries already loaded. Register before running LoadQueue().");
  entries.Add(std::make_shared<Entry>(Entry{std::move(path), &viewClass, nullptr}));
  return *this;
}

Queues::Step PrefabLoader::LoadQueue() {
  // The list is copied, but its entries are shared, so the templates the routine stores in them
  // are there for Instantiate.
  return Queues::Q::Routine(lifetime, [this, registered = entries] { return Load(registered); });
}

Routine PrefabLoader::Load(List<std::shared_ptr<Entry>> registered) {
  for (const auto& entry : registered) {
    entry->Prefab = co_await Resources::Current().LoadAsync<Template>(entry->PrefabPath);
  }
  loaded = true;
}

List<Ref<Component>> PrefabLoader::Instantiate() {
  if (!loaded) throw InvalidOperationError("Prefabs are not loaded. Run LoadQueue() before.");
  List<Ref<Component>> views;
  // Emptying the member first makes a second call return an empty list.
  for (const auto& entry : std::exchange(entries, {})) {
    views.Add(ViewHelper::AddChild(holder.Get(), entry->Prefab).Add(*entry->ViewClass));
  }
  return views;
}

}  // namespace Qel::UI
