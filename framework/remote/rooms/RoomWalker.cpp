/*
 * Runs one room change at a time through DoorGuard and keeps at most one further request in
 * `newest`. Both outcomes reach Finish, which starts the waiting request or ends the block.
 */
#include "framework/remote/rooms/RoomWalker.h"

namespace Qel::Remote::Rooms {

void RoomWalker::PostConstruct() {
  Api->dispatcher.AddSubscriber(lifetime, Message::Connection::Disconnect, [this] { disconnected = true; });
}

void RoomWalker::Enter(std::shared_ptr<IRoom> room, RoomCallback onSuccess, RoomCallback onError) {
  logger.Log([&] { return "enter room: " + room->ToString(); });
  if (disconnected) return;
  Suspender->Delay(this, false);
  newest = Request{std::move(room), std::move(onSuccess), std::move(onError)};
  if (!walking) Walk();
}

void RoomWalker::Walk() {
  walking = true;
  // Needs a waiting request. Taking it out leaves `newest` empty, so whatever Finish finds there
  // came in during this walk.
  const Request request = *std::exchange(newest, {});
  DoorGuard->Enter(request.room,
                   {lifetime,
                    [=, this] {
                      logger.Log([&] { return "enter -> success: " + request.room->ToString(); });
                      Finish(request.onSuccess);
                    }},
                   {lifetime, [=, this] {
                      logger.Warn([&] { return "enter -> failed:" + request.room->ToString(); });
                      Finish(request.onError);
                    }});
}

void RoomWalker::Finish(const RoomCallback& callback) {
  // If B and then C are requested while A runs, C has replaced B and starts now; neither A nor B
  // gets a callback.
  if (newest) return Walk();
  // Cleared before the callback, so that an Enter from there starts walking at once.
  walking = false;
  Suspender->Finish(this);
  callback();
}

}  // namespace Qel::Remote::Rooms
