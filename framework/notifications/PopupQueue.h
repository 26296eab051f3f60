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
  // A reward comes by itself. Everything else answers what the player has just done, so he waits for it.
  virtual void Enqueue(Callback<> show, bool isReward = false) = 0;
  virtual void Next() = 0;
  virtual bool KeepsPlayerWaiting() const = 0;
};

class PopupQueue : public Service, public IPopupQueue {
 public:
  void Enqueue(Callback<> show, bool isReward) override;
  void Next() override;
  bool KeepsPlayerWaiting() const override;

 private:
  struct Popup {
    Callback<> show;
    bool isReward = false;
  };
  void ShowNext();

  Queue<Popup> queuedCalls;
  bool isShowingPopup = false;
};

}  // namespace Qel::Notifications
