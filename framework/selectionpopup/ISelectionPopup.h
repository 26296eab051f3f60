#pragma once

#include <functional>
#include <string>

#include "base/signals/Callback.h"
#include "framework/models/IIdentificable.h"
#include "framework/models/Model.h"

namespace Qel::SelectionPopup {

struct SelectionEntry : Models::Model, Models::IIdentificable {
  SelectionEntry(std::string label, std::function<void()> callback)
      : Label(std::move(label)), Callback(std::move(callback)) {}
  std::string uid() const override { return Label; }

  std::string Label;
  std::function<void()> Callback;  // when it is chosen
  bool IsCurrent = false;          // the choice so far
};

// Lets the player choose one of several entries. A tap beside them aborts.
class ISelectionPopup {
 public:
  virtual ~ISelectionPopup() = default;
  virtual void Ask(const List<std::shared_ptr<SelectionEntry>>& entries, const std::string& title) = 0;
  virtual void OnAbort(const Callback<>& callback) = 0;  // calls back at each abort from now on
  virtual void Abort() = 0;                              // closes the popup, if there is one
};

}  // namespace Qel::SelectionPopup
