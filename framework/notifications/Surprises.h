#pragma once

#include "base/collections/Queue.h"
#include "engine/inject/Injected.h"
#include "framework/notifications/PopupQueue.h"

namespace Qel::Notifications {

// Popups that nobody has asked for, such as a prize. They take their turns in the queue of all popups, but they join it
// only while no screen holds them back, because it tells of something better told alone.
class Surprises : public Service {
 public:
  void Enqueue(Callback<> show) {
    waiting.Add(std::move(show));
    Hold(areHeld);
  }
  void Hold(bool hold) {
    areHeld = hold;
    while (!areHeld && !waiting.IsEmpty()) PopupQueue->Enqueue(waiting.Dequeue());
  }

 private:
  Injected<IPopupQueue> PopupQueue{this};
  Queue<Callback<>> waiting;
  bool areHeld = false;
};

}  // namespace Qel::Notifications
