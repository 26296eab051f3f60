/*
 * Sends the player into the room of `ResolveDoor` when the screen prepares, and into a `NullRoom`
 * when it deactivates.
 */
#include "framework/sections/viewbased/SectionRealtimeMediator.h"

namespace Qel::Sections::ViewBased {

SectionRealtimeDoor SectionRealtimeMediator::ResolveDoor() {
  return DoorTo(std::make_shared<Remote::Rooms::NullRoom>());
}

SectionRealtimeDoor SectionRealtimeMediator::DoorTo(std::shared_ptr<Remote::Rooms::IRoom> room) {
  // These methods are virtual, so the override of a derived mediator is what runs.
  return {std::move(room),
          {this, &SectionRealtimeMediator::OnDoorSuccess},
          {this, &SectionRealtimeMediator::OnDoorError}};
}

void SectionRealtimeMediator::EnterRoom() {
  SectionRealtimeDoor door = ResolveDoor();
  RoomWalker->Enter(std::move(door.Room), std::move(door.OnSuccess), std::move(door.OnError));
}

void SectionRealtimeMediator::LeaveRoom() {
  // With empty callbacks, a failure here does not send the player back.
  RoomWalker->Enter(std::make_shared<Remote::Rooms::NullRoom>(), {}, {});
}

}  // namespace Qel::Sections::ViewBased
