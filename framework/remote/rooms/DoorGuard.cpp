/*
 * Changes rooms in two steps, leaving `current` and then entering the next, and both outcomes end
 * in Finish. `state` is Switching from the start of a change until Finish, which keeps a second
 * change from starting in between.
 */
#include "framework/remote/rooms/DoorGuard.h"

namespace Qel::Remote::Rooms {

void DoorGuard::PostConstruct() {
  Api->dispatcher.AddSubscriber(lifetime, Message::Room::Leave, this, &DoorGuard::OnRoomLeft);
}

// The server may close the room or remove the player. During a change of rooms, the notice is the answer to that.
void DoorGuard::OnRoomLeft(const ServerEvent& event) {
  auto room = std::dynamic_pointer_cast<NamedRoom>(current);
  if (state == DoorGuardState::Switching || !room || event.o.Get("name") != Value(room->Name)) return;
  room->Removed();
  current = std::make_shared<NullRoom>();
}

void DoorGuard::Enter(std::shared_ptr<IRoom> room, RoomCallback onSuccess, RoomCallback onError) {
  if (room == current) return onSuccess();
  if (state == DoorGuardState::Switching) throw NotAllowedWhileSwitchingException();
  state = DoorGuardState::Switching;
  room->Api = current->Api = Api.Shared();
  // Reads `current` only when it runs: if leaving room A fails, A stays current; if entering B
  // fails after that, the NullRoom set in between does.
  const RoomCallback failed{lifetime, [=, this] { Finish(current, onError); }};
  current->Leave({lifetime,
                  [=, this] {
                    current = std::make_shared<NullRoom>();
                    room->Enter({lifetime, [=, this] { Finish(room, onSuccess); }}, failed);
                  }},
                 failed);
}

void DoorGuard::Finish(std::shared_ptr<IRoom> room, const RoomCallback& callback) {
  current = std::move(room);
  // Set before the callback, which may then start the next change.
  state = DoorGuardState::Ready;
  callback();
}

}  // namespace Qel::Remote::Rooms
