#pragma once

#include <memory>
#include <string>

#include "base/collections/List.h"
#include "engine/runtime/Routine.h"
#include "engine/scene/Class.h"
#include "engine/templates/Template.h"
#include "framework/queues/IQueueable.h"

namespace Qel::UI {

// A batch of templates, each with the view that drives it: loaded one after another while something else plays, then
// copied all at once.
//
//   loader.Register<CoinFlipView>("Match/Classic/Dialogs/CoinFlip").Register<ChatView>("Match/Classic/Chat");
//   loader.LoadQueue()->Play(lifetime, [this] { dialogs = loader.Instantiate(); });
class PrefabLoader {
 public:
  explicit PrefabLoader(Object& holder) : holder(&holder) {}

  template <std::derived_from<Component> T>
  PrefabLoader& Register(std::string path) {
    return Register(std::move(path), Class::Of<T>());
  }
  Queues::Step LoadQueue();            // loads what is registered by now; nothing before it is played
  List<Ref<Component>> Instantiate();  // the new views, in the order of registration; works only once

 private:
  struct Entry {
    std::string PrefabPath;
    const Class* ViewClass;
    std::shared_ptr<Template> Prefab;
  };
  PrefabLoader& Register(std::string path, const Class& viewClass);
  Routine Load(List<std::shared_ptr<Entry>> registered);

  const Ref<Object> holder;
  List<std::shared_ptr<Entry>> entries;
  bool loaded = false;
  Lifetime lifetime;  // a load ends with its loader
};

}  // namespace Qel::UI
