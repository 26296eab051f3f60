#include "framework/notifications/PopupQueue.h"

#include "engine/runtime/Runtime.h"

namespace Qel::Notifications {

void PopupQueue::Enqueue(Callback<> show) {
  queuedCalls.Add(std::move(show));
  ShowNext();
}

void PopupQueue::Next() {
  isShowingPopup = false;
  ShowNext();
}

void PopupQueue::ShowNext() {
  while (!isShowingPopup && !queuedCalls.IsEmpty()) {
    const Callback<> show = queuedCalls.Dequeue();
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
