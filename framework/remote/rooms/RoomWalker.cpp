#include "framework/remote/rooms/RoomWalker.h"

namespace Qel::Remote::Rooms {

void RoomWalker::PostConstruct() {
  Api->dispatcher.AddSubscriber(lifetime, Message::Connection::Disconnect, [this] { disconnected = true; });
}

void RoomWalker::Enter(std::shared_ptr<IRoom> room, Lifetime& lifetime, RoomCallback onSuccess,
                       RoomCallback onError) {
  logger.Log([&] { return "enter room: " + room->ToString(); });
  if (disconnected) return;
  Suspender->Delay(this, false);
  newest = Request{std::move(room), lifetime.Watched(), std::move(onSuccess), std::move(onError)};
  if (!walking) Walk();
}

void RoomWalker::Walk() {
  walking = true;
  const Request request = *std::exchange(newest, {});
  DoorGuard->Enter(
      request.room,
      [=, this] {
        logger.Log([&] { return "enter -> success: " + request.room->ToString(); });
        Finish(request, request.onSuccess);
      },
      [=, this] {
        logger.Warn([&] { return "enter -> failed:" + request.room->ToString(); });
        Finish(request, request.onError);
      });
}

void RoomWalker::Finish(const Request& request, const RoomCallback& callback) {
  if (newest) return Walk();
  walking = false;
  Suspender->Finish(this);
  if (request.asker.Alive()) callback();
}

}  // namespace Qel::Remote::Rooms
