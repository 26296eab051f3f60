#pragma once

#include <memory>
#include <stdexcept>

#include "engine/inject/Injected.h"
#include "framework/remote/rooms/IRoom.h"

namespace Qel::Remote::Rooms {

// Keeps this client in at most one room: leaves the current one, then enters the next.
class IDoorGuard {
 public:
  virtual ~IDoorGuard() = default;
  virtual std::shared_ptr<IRoom> Current() const = 0;  // a `NullRoom` when there is none
  // Ends in exactly one of the callbacks. Throws while another change is under way.
  virtual void Enter(std::shared_ptr<IRoom> room, RoomCallback onSuccess, RoomCallback onError) = 0;
};

class DoorGuard : public Service, public IDoorGuard {
 public:
  class NotAllowedWhileSwitchingException : public std::logic_error {
   public:
    NotAllowedWhileSwitchingException() : std::logic_error("") {}
  };

  std::shared_ptr<IRoom> Current() const override { return current; }
  void Enter(std::shared_ptr<IRoom> room, RoomCallback onSuccess, RoomCallback onError) override;

 protected:
  void PostConstruct() override;

 private:
  enum class DoorGuardState { Ready, Switching };
  void OnRoomLeft(const ServerEvent& event);
  void Finish(std::shared_ptr<IRoom> room, const RoomCallback& callback);

  Injected<IRealtimeApi> Api{this};
  std::shared_ptr<IRoom> current = std::make_shared<NullRoom>();
  DoorGuardState state = DoorGuardState::Ready;
};

}  // namespace Qel::Remote::Rooms
