/*
 * Opens queued popups in turn: `Enqueue` and `Next` both end in `ShowNext`, which starts one if
 * none is open.
 */
#include "framework/notifications/PopupQueue.h"

#include "engine/runtime/Runtime.h"

namespace Qel::Notifications {

void PopupQueue::Enqueue(Callback<> show, bool isReward) {
  queuedCalls.Add({std::move(show), isReward});
  ShowNext();
}

void PopupQueue::Next() {
  isShowingPopup = false;
  ShowNext();
}

bool PopupQueue::KeepsPlayerWaiting() const {
  return std::ranges::any_of(queuedCalls, [](const Popup& popup) { return !popup.isReward; });
}

void PopupQueue::ShowNext() {
  while (!isShowingPopup && !queuedCalls.IsEmpty()) {
    const Callback<> show = queuedCalls.Dequeue().show;
    // Set before the call, so that a popup enqueued inside `show` waits; a dead callback leaves it
    // false and the loop goes on.
    isShowingPopup = show.Alive();
    try {
      show();
    } catch (...) {
      LogCurrentException();
      isShowingPopup = false;
    }
  }
}

}  // namespace Qel::Notifications
