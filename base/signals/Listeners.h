#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "base/Lifetime.h"

namespace Qel::Signals {

// One subscription of a `Listeners` group, made by its source.
class IListenerItem {
 public:
  virtual ~IListenerItem() = default;
  virtual void Activate() = 0;
  virtual void Deactivate() = 0;
};

// A group of subscriptions that its owner switches on and off at once. None of them outlives the group.
//
//   listeners.Register(view->TapSignal, this, &Editor::OnTap)
//            .Register(api->dispatcher, "Lineup.Save", this, &Editor::OnSaved)
//            .Register(*user, [this] { Redraw(); })
//            .AddAll();
//
// A source is anything with an operation `ListenerItem(watch, …)`, which takes the rest of the arguments and returns
// the item; its calls stop once the watch has ended. Signals, dispatchers, models and collections have one.
class Listeners {
 public:
  Listeners() = default;
  ~Listeners() { Clear(); }

  template <class Source, class... Rest>
  Listeners& Register(Source& source, Rest&&... rest) {
    return Register(source.ListenerItem(lifetime.Watched(), std::forward<Rest>(rest)...));
  }
  Listeners& Register(std::unique_ptr<IListenerItem> item);

  Listeners& AddAll();
  Listeners& RemoveAll();
  void Clear();  // switches off and forgets all items
  bool Active() const { return active; }

 private:
  Lifetime lifetime;
  std::vector<std::shared_ptr<IListenerItem>> items;
  bool active = false;
};

}  // namespace Qel::Signals

using Qel::Signals::Listeners;
