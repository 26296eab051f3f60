#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "base/signals/Listener.h"
#include "engine/runtime/Runtime.h"

// What a control tells the app:
//
//   button->Clicked.AddListener(lifetime, this, &LoginView::OnLogin);
//
// Unlike a signal it takes the same listener twice and then calls it twice, guards each call by itself, and
// never calls a listener that has been removed, not even in the same round.
template <class... Values>
class ControlEvent {
 public:
  using Listener = Qel::Signals::Listener<Values...>;

  // The callback is an object and one of its operations, or a closure; both may leave out the values.
  template <class... Callback>
  void AddListener(Lifetime& lifetime, Callback&&... callback) {
    std::erase_if(entries, [](const auto& entry) { return !entry->listener.Alive(); });
    auto entry = std::make_shared<Entry>(Entry{Listener(std::forward<Callback>(callback)...)});
    entry->listener.EndsWith(lifetime.Watched());
    entries.push_back(std::move(entry));
  }
  template <class... Callback>
  void RemoveListener(Callback&&... callback) {
    const Listener listener(std::forward<Callback>(callback)...);
    std::erase_if(entries, [&](const auto& entry) { return entry->removed = entry->listener == listener; });
  }

  void Raise(const Values&... values) const {
    if (entries.empty()) return;
    for (const auto& entry : std::vector(entries)) {
      if (!entry->removed && entry->listener.Alive()) Guarded([&] { entry->listener(values...); });
    }
  }

 private:
  struct Entry {
    Listener listener;
    bool removed = false;
  };
  std::vector<std::shared_ptr<Entry>> entries;
};
