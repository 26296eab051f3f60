#pragma once

#include <memory>
#include <utility>

#include "base/events/Subscribers.h"

namespace Qel::Signals {

// A typed event. Listeners are called in the order in which they were added, one-shot listeners last.
//
//   Signal<std::string> RenamedSignal;
//   RenamedSignal.AddListener(lifetime, this, &List::OnRenamed);          // until the lifetime ends
//   RenamedSignal.AddListener(lifetime, [this](const std::string& name) { … });
//   RenamedSignal.AddListener(lifetime, ChangeSignal);                    // which is dispatched then
//   RenamedSignal.Dispatch("Kiel");
//
// `Listeners` switches several subscriptions on and off together. The listeners are fixed when a dispatch starts: a
// listener that another one removes is still called, unless its object or lifetime has ended. An error thrown by a
// listener ends the dispatch and reaches its caller.
template <class... Values>
class Signal {
 public:
  using Listener = Signals::Listener<Values...>;

  Signal() = default;
  Signal(const Signal&) = delete;
  Signal& operator=(const Signal&) = delete;

  // The callback is what a `Listener` is made from.
  template <class... Callback>
  void AddListener(Lifetime& lifetime, Callback&&... callback) {
    Made()->regular.Add(Listener(std::forward<Callback>(callback)...), lifetime);
  }
  template <class... Callback>
  void AddOnce(Lifetime& lifetime, Callback&&... callback) {
    Made()->once.Add(Listener(std::forward<Callback>(callback)...), lifetime);
  }
  template <class... Callback>
  void RemoveListener(Callback&&... callback) {  // one-shot listeners stay
    if (lists) lists->regular.Remove(Listener(std::forward<Callback>(callback)...));
  }
  bool HasListeners() const { return lists && lists->regular.Count() + lists->once.Count() > 0; }

  void Dispatch(Values... values) const {
    if (!lists) return;
    const auto called = lists;  // a listener may end the signal with its owner
    const auto regular = called->regular.Snapshot();
    for (auto& entry : *regular)
      if (entry.listener.Alive()) entry.listener(values...);
    const auto once = called->once.Take();
    std::size_t next = 0;
    try {
      while (next < once.size()) {
        auto& listener = once[next++].listener;
        if (listener.Alive()) listener(values...);
      }
    } catch (...) {
      called->once.GiveBack(once, next);
      throw;
    }
  }

  template <class... Callback>
  std::unique_ptr<IListenerItem> ListenerItem(Lifetime::Watch watch, Callback&&... callback) {
    const auto& made = Made();
    return std::make_unique<Events::SubscriberItem<Values...>>(
        std::shared_ptr<Events::Subscribers<Values...>>(made, &made->regular),
        Listener(std::forward<Callback>(callback)...), std::move(watch));
  }

 private:
  struct Lists {
    Events::Subscribers<Values...> regular;
    Events::Subscribers<Values...> once;
  };

  const std::shared_ptr<Lists>& Made() {  // most signals of models never get a listener
    if (!lists) lists = std::make_shared<Lists>();
    return lists;
  }
  std::shared_ptr<Lists> lists;
};

}  // namespace Qel::Signals

using Qel::Signals::Signal;
