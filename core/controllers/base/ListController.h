/*
 * Keeps a collection of models in step with what a server sends. Binding subscribes to one message
 * name; each such message goes through `OnMessage`, which passes its parts to `Init`, `Update` and
 * `Remove`, and these change `Items`. The subscription lives as long as the `Lifetime` in
 * `subscription`, so what arrives between `Disable` and `Enable` isn't applied.
 */
#pragma once

#include <algorithm>
#include <memory>
#include <string>
#include <unordered_map>

#include "framework/logging/Logger.h"
#include "framework/models/EventCollection.h"
#include "framework/models/Model.h"
#include "framework/remote/IRealtimeApi.h"

namespace Core::Controllers::Base {

// A model for each payload. Without a list there are none.
template <class T>
List<std::shared_ptr<T>> MakeAll(const Qel::Remote::ApiCollection* payloads) {
  List<std::shared_ptr<T>> models;
  if (!payloads) return models;
  models.reserve(payloads->size());
  for (const Value& payload : *payloads) models.Add(Make<T>(payload.As<ApiObject>()));
  return models;
}

// Mirrors a list that the server keeps under one command: "init" replaces it, "update" changes items by their "uid" or
// appends them, "remove" drops uids.
template <class T>
class ListController {
 public:
  using ApiCollection = Qel::Remote::ApiCollection;
  using Collection = Qel::Models::EventCollection<T>;

  ListController() = default;
  ListController(std::string message, std::shared_ptr<Qel::Remote::IRealtimeApi> api) {
    BindToApi(std::move(message), std::move(api));
  }
  virtual ~ListController() = default;

  std::shared_ptr<Collection> Items = std::make_shared<Collection>();

  // May be called again to follow another message or server. The old subscription ends first, and
  // `Items` becomes a new collection, so whoever kept the earlier one sees no further changes.
  void BindToApi(std::string message, std::shared_ptr<Qel::Remote::IRealtimeApi> api) {
    Disable();
    this->message = std::move(message);
    this->api = std::move(api);
    Items = std::make_shared<Collection>();
    Enable();
  }
  void Enable() {
    // A second call while subscribed does nothing, or each message would be handled twice.
    if (subscription || !api) return;
    subscription = std::make_unique<Lifetime>();
    api->dispatcher.AddSubscriber(*subscription, message,
                                  [this](const ServerEvent& event) { OnMessage(event); });
  }
  void Disable() { subscription.reset(); }  // the list stays as it is

 protected:
  virtual void OnMessage(const ServerEvent& event) {
    static const ApiCollection none;
    // A value that isn't a collection counts as an empty one, so such an "init" clears the list.
    const auto payloads = [&](const char* key) {
      const auto* list = event.o.Get(key).template If<ApiCollection>();
      return list ? *list : none;
    };
    // The order matters when one message has several keys: updates apply to the new list, and a
    // uid in both "update" and "remove" ends up gone.
    if (event.o.ContainsKey("init")) Init(payloads("init"));
    if (event.o.ContainsKey("update")) Update(payloads("update"));
    if (event.o.ContainsKey("remove")) {
      const auto* uids = event.o.Get("remove").template If<std::vector<std::string>>();
      Remove(uids ? *uids : std::vector<std::string>());
    }
  }

  // Makes new models even for uids already in the list, so pointers to the earlier ones are no
  // longer updated.
  virtual void Init(const ApiCollection& items) { Items->Reset(MakeAll<T>(&items)); }

  virtual void Update(const ApiCollection& items) {
    std::unordered_map<std::string, T*> known;
    for (const auto& model : *Items) known.try_emplace(model->uid(), model.get());
    List<std::shared_ptr<T>> added;
    for (const Value& value : items) {
      const auto& item = value.As<ApiObject>();
      const auto* uid = item.Get("uid").template If<std::string>();
      if (!uid) {
        logger.Warn("An item without uid in", message);
        continue;
      }
      if (const auto found = known.find(*uid); found != known.end()) {
        // The model changes in place, so others who hold it see the new values.
        found->second->Update(item);
      } else {
        added.Add(Make<T>(item));
        // If the same new uid comes twice in one message, the second payload updates this model
        // instead of adding another. `added` keeps the raw pointer valid.
        known.emplace(*uid, added.Last().get());
      }
    }
    Items->AddRange(added);
  }

  virtual void Remove(const std::vector<std::string>& uids) {
    Items->BulkRemove(Items->FindAll([&](const std::shared_ptr<T>& model) {
      return std::find(uids.begin(), uids.end(), model->uid()) != uids.end();
    }));
  }

 private:
  std::string message;
  std::shared_ptr<Qel::Remote::IRealtimeApi> api;
  // Declared after `api` so that it is destroyed before it, while the dispatcher can still be
  // reached.
  std::unique_ptr<Lifetime> subscription;
  const Qel::Logging::Logger logger{"ListController"};
};

}  // namespace Core::Controllers::Base
