#pragma once

#include <memory>
#include <optional>

#include "engine/inject/Injected.h"
#include "framework/logging/Logger.h"
#include "framework/remote/rooms/DoorGuard.h"
#include "framework/suspending/ISuspender.h"

namespace Qel::Remote::Rooms {

// Enters rooms while input is blocked. Of several requests the newest counts: it starts when the running one has
// ended, and an older one gets no callback. Without a connection there are no rooms any more, no answers and no block.
class IRoomWalker {
 public:
  virtual ~IRoomWalker() = default;
  virtual void Enter(std::shared_ptr<IRoom> room, RoomCallback onSuccess, RoomCallback onError) = 0;
};

class RoomWalker : public Service, public IRoomWalker {
 public:
  void Enter(std::shared_ptr<IRoom> room, RoomCallback onSuccess, RoomCallback onError) override;

 private:
  struct Request {
    std::shared_ptr<IRoom> room;
    RoomCallback onSuccess, onError;
  };
  void PostConstruct() override;
  void Walk();
  void Finish(const RoomCallback& callback);

  Injected<IRealtimeApi> Api{this};
  Injected<Suspending::ISuspender> Suspender{this};
  Injected<IDoorGuard> DoorGuard{this};
  std::optional<Request> newest;  // until it starts
  bool walking = false;
  bool disconnected = false;
  Logging::Logger logger{"RoomWalker"};
};

}  // namespace Qel::Remote::Rooms
