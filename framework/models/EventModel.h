#pragma once

#include <string>
#include <utility>

#include "base/signals/Signal.h"
#include "framework/models/Model.h"

namespace Qel::Models {

// The names of the attributes that a change touched.
class ChangedAttributes : public List<std::string> {
 public:
  using List<std::string>::List;
  bool Has(std::string_view name) const { return std::find(begin(), end(), name) != end(); }
};

// A model that tells its listeners about changes:
//
//   listeners.Register(*user, this, &Header::OnUserChanged);   // with the ChangedAttributes, or without
//
// A property write announces its one name, also when the number was the same before; writing back the very text,
// list or model that is stored announces nothing. An update announces all names of its data in one notice.
class EventModel : public Model {
 public:
  void Update(ApiObject data) override;
  void Set(TextKey name, Value value) override;
  void Clear() override { Clear(false); }
  void Clear(bool notifyChange);

  void NotifyChange(std::string_view name) { NotifyChange(ChangedAttributes{std::string(name)}); }
  void NotifyChange(ChangedAttributes changes) { ChangeSignal.Dispatch(std::move(changes)); }

  Signal<ChangedAttributes> ChangeSignal;
  template <class... Callback>
  auto ListenerItem(Lifetime::Watch watch, Callback&&... callback) {
    return ChangeSignal.ListenerItem(std::move(watch), std::forward<Callback>(callback)...);
  }
  // A callback that doesn't take the names is a further listener each time it is registered.
  template <class X, std::invocable<X*> Operation>
  auto ListenerItem(Lifetime::Watch watch, X* object, Operation operation) {
    return ChangeSignal.ListenerItem(std::move(watch), [listener = Signals::Listener<>(object, operation)] {
      if (listener.Alive()) listener();
    });
  }
};

}  // namespace Qel::Models
