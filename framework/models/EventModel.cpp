/*
 * Stores through `Model` first and signals afterwards, so a listener that reads the model finds
 * the new values.
 */
#include "framework/models/EventModel.h"

namespace Qel::Models {

void EventModel::Update(ApiObject data) {
  ChangedAttributes changes;
  // The names must be collected here, before `data` is moved away.
  if (ChangeSignal.HasListeners())
    for (auto& [name, value] : data) changes.Add(name);
  Model::Update(std::move(data));
  NotifyChange(std::move(changes));
}

void EventModel::Set(TextKey name, Value value) {
  if (value.SameAs((*this)[name])) return;
  Model::Set(name, std::move(value));
  NotifyChange(name.Text());
}

void EventModel::Clear(bool notifyChange) {
  Model::Clear();
  if (notifyChange) NotifyChange(ChangedAttributes());
}

}  // namespace Qel::Models
