#include "framework/sections/viewbased/SectionRealtimeMediator.h"

namespace Qel::Sections::ViewBased {

SectionRealtimeDoor SectionRealtimeMediator::ResolveDoor() {
  return DoorTo(std::make_shared<Remote::Rooms::NullRoom>());
}

SectionRealtimeDoor SectionRealtimeMediator::DoorTo(std::shared_ptr<Remote::Rooms::IRoom> room) {
  return {std::move(room), [this] { OnDoorSuccess(); }, [this] { OnDoorError(); }};
}

void SectionRealtimeMediator::EnterRoom() {
  SectionRealtimeDoor door = ResolveDoor();
  const auto call = [](std::function<void()> action) {
    return [action = std::move(action)] {
      if (action) action();
    };
  };
  RoomWalker->Enter(std::move(door.Room), lifetime, call(std::move(door.OnSuccess)),
                    call(std::move(door.OnError)));
}

}  // namespace Qel::Sections::ViewBased
