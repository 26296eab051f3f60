#pragma once

#include "base/collections/Queue.h"
#include "base/signals/Callback.h"
#include "engine/inject/Injected.h"

namespace Qel::Notifications {

// Shows popups one at a time. The code that shows a popup calls `Next` when it has closed.
class IPopupQueue {
 public:
  virtual ~IPopupQueue() = default;
  // `show` opens one popup, now or when its turn comes. If it throws, that is logged, and the next popup gets its turn.
  virtual void Enqueue(Callback<> show) = 0;
  virtual void Next() = 0;
};

class PopupQueue : public Service, public IPopupQueue {
 public:
  void Enqueue(Callback<> show) override;
  void Next() override;

 private:
  void ShowNext();

  Queue<Callback<>> queuedCalls;
  bool isShowingPopup = false;
};

}  // namespace Qel::Notifications
