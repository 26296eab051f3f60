/*
 * Joins or leaves one server room by sending a request and waiting for the first matching message.
 * `pending` exists while a request is open and owns both subscriptions, so resetting it ends them
 * together.
 */
#include "base/Log.h"
#include "framework/remote/rooms/IRoom.h"

namespace Qel::Remote::Rooms {

void NamedRoom::Enter(RoomCallback onSuccess, RoomCallback onError) {
  if (isIn) return onSuccess();
  Ask(&IRealtimeApi::Join, Message::Room::Join, Message::Room::JoinError, std::move(onSuccess),
      std::move(onError));
}

void NamedRoom::Leave(RoomCallback onSuccess, RoomCallback onError) {
  if (!isIn) return onSuccess();
  Ask(&IRealtimeApi::Leave, Message::Room::Leave, Message::Room::LeaveError, std::move(onSuccess),
      std::move(onError));
}

void NamedRoom::Ask(Request request, const char* message, const char* errorMessage, RoomCallback onSuccess,
                    RoomCallback onError) {
  if (pending) throw InvalidOperationError("Still waiting for a server to join or leave room: " + Name);
  const auto api = Api.lock();
  if (!api) return onError();
  pending = std::make_unique<Lifetime>();
  auto finish = [this](const RoomCallback& callback) {
    const RoomCallback called = callback;  // copied, because it is destroyed with the subscription
    // Without this, a callback that enters or leaves again would meet the exception above.
    pending.reset();
    called();
  };
  // Subscribed before the request goes out, because the API may answer within the call, as it does
  // when it can't find the room to leave.
  api->dispatcher.AddSubscriber(*pending, message, [=, this](const ServerEvent& event) {
    const bool named = event.o.Get("name") == Value(Name);
    // A join notice for another room leaves this one outside and counts as an error.
    isIn = named && event.message == Message::Room::Join;
    finish(named ? onSuccess : onError);
  });
  api->dispatcher.AddSubscriber(*pending, errorMessage, [=] { finish(onError); });
  const Lifetime::Watch waiting = pending->Watched();  // an answer within the call may end this room
  try {
    (api.get()->*request)(Name);
  } catch (const std::exception& error) {
    Log::Exception(error);
    // If the answer has already come, its callback has run, and a second one must not follow.
    if (waiting.Alive()) finish(onError);
  }
}

}  // namespace Qel::Remote::Rooms
