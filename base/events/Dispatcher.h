#pragma once

#include <memory>
#include <utility>

#include "base/collections/Dictionary.h"
#include "base/events/Subscribers.h"

namespace Qel::Events {

// Delivers a payload to the subscribers of a topic.
//
//   Dispatcher<std::string, ServerEvent> dispatcher;
//   dispatcher.AddSubscriber(lifetime, "Lineup.Save", this, &Editor::OnSaved);
//   dispatcher.Dispatch("Lineup.Save", event);
//
// The subscribers are fixed when a dispatch starts; a subscriber that is removed during the dispatch isn't called any
// more. An error thrown by a subscriber ends the dispatch and reaches its caller.
template <class Topic, class... Payload>
class Dispatcher {
  using Form = typename KeyLookup<Topic>::Form;

 public:
  using Listener = Signals::Listener<Payload...>;

  Dispatcher() = default;
  Dispatcher(const Dispatcher&) = delete;
  Dispatcher& operator=(const Dispatcher&) = delete;

  // The subscriber is an object and one of its operations, or a closure; both may leave out the payload.
  template <class... Callback>
  void AddSubscriber(Lifetime& lifetime, Form topic, Callback&&... subscriber) {
    For(topic)->Add(Listener(std::forward<Callback>(subscriber)...), lifetime);
  }
  template <class... Callback>
  void RemoveSubscriber(Form topic, Callback&&... subscriber) {
    if (auto& list = topics.Get(topic)) list->Remove(Listener(std::forward<Callback>(subscriber)...));
  }

  void Dispatch(Form topic, Payload... payload) const {
    const auto list = topics.Get(topic);  // a subscriber may end the dispatcher with its owner
    if (!list) return;
    const auto called = list->Snapshot();
    for (auto& entry : *called) {
      const bool subscribed = list->Snapshot() == called || list->Has(entry.listener);
      if (subscribed && entry.listener.Alive()) entry.listener(payload...);
    }
  }

  template <class... Callback>
  std::unique_ptr<Signals::IListenerItem> ListenerItem(Lifetime::Watch watch, Form topic,
                                                       Callback&&... subscriber) {
    try {
      return std::make_unique<SubscriberItem<Payload...>>(
          For(topic), Listener(std::forward<Callback>(subscriber)...), std::move(watch));
    } catch (const MissingArgumentError&) {
      throw MissingArgumentError("subscriber");
    }
  }

 private:
  using List = Subscribers<Payload...>;
  const std::shared_ptr<List>& For(Form topic) {
    auto& list = topics[topic];
    if (!list) list = std::make_shared<List>();
    return list;
  }
  Dictionary<Topic, std::shared_ptr<List>> topics;
};

// A dispatcher without a payload.
template <class Topic>
using Emitter = Dispatcher<Topic>;

}  // namespace Qel::Events

using Qel::Events::Dispatcher;
using Qel::Events::Emitter;
