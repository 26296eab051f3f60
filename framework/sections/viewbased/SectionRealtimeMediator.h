#pragma once

#include <memory>

#include "framework/remote/rooms/RoomWalker.h"
#include "framework/sections/viewbased/SectionMediator.h"

namespace Qel::Sections::ViewBased {

// A server room, and what to do when the player is in, or can't get in.
struct SectionRealtimeDoor {
  std::shared_ptr<Remote::Rooms::IRoom> Room;
  Callback<> OnSuccess, OnError;
};

// The mediator of a screen that belongs to a server room. The room is entered while the screen fades in; if that
// fails the player goes back. It is left as soon as the screen begins to fade out: until the next one is up he could
// still be drawn into a match, and many screens ask for no room of their own.
class SectionRealtimeMediator : public SectionMediator {
 protected:
  virtual SectionRealtimeDoor ResolveDoor();  // unless overridden: out of any room
  virtual void OnDoorSuccess() {}
  virtual void OnDoorError() { Switcher->Back(); }
  void LeaveRoom() override;

  SectionRealtimeDoor DoorTo(std::shared_ptr<Remote::Rooms::IRoom> room);  // with the two operations above
  Injected<Remote::Rooms::IRoomWalker> RoomWalker{this};

 private:
  void EnterRoom() final;
};

}  // namespace Qel::Sections::ViewBased
