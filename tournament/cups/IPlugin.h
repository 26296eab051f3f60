#pragma once

#include <memory>
#include <string>

#include "base/signals/Callback.h"
#include "framework/remote/rooms/IRoom.h"

namespace Tournament::Services {

class IPlugin {
 public:
  using Room = std::shared_ptr<Qel::Remote::Rooms::IRoom>;
  virtual ~IPlugin() = default;
  virtual void OnAppHeaderBack(Callback<> action) = 0;  // in place of going back, until the next switch
  virtual Room RoomForCup(const std::string& cupUid) = 0;
  virtual Room RoomForCupLobby(const std::string& roomName) = 0;
};

}  // namespace Tournament::Services
