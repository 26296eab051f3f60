#pragma once

#include <memory>
#include <string>

#include "base/signals/Callback.h"
#include "framework/remote/IRealtimeApi.h"

namespace Qel::Remote::Rooms {

using RoomCallback = Callback<>;

// A place on the server whose members get its messages. Each `Enter` and `Leave` ends in exactly one of its callbacks,
// at once when there is nothing to do.
class IRoom {
 public:
  virtual ~IRoom() = default;
  virtual bool IsIn() const = 0;
  virtual void Enter(RoomCallback onSuccess, RoomCallback onError) = 0;
  virtual void Leave(RoomCallback onSuccess, RoomCallback onError) = 0;
  virtual std::string ToString() const = 0;

  // Set before the first use. The API holds the callbacks that wait for answers, and these hold the room, so the room
  // must not hold the API.
  std::weak_ptr<IRealtimeApi> Api;
};

// Being in no room at all. Entering it leaves the one before.
class NullRoom : public IRoom {
 public:
  bool IsIn() const override { return isIn; }
  void Enter(RoomCallback onSuccess, RoomCallback) override {
    isIn = true;
    onSuccess();
  }
  void Leave(RoomCallback onSuccess, RoomCallback) override {
    isIn = false;
    onSuccess();
  }
  std::string ToString() const override { return "<NullRoom>"; }

 private:
  bool isIn = true;
};

// One room of the server, known by its name.
class NamedRoom : public IRoom {
 public:
  explicit NamedRoom(std::string name) : Name(std::move(name)) {}

  const std::string Name;
  bool IsIn() const override { return isIn; }
  void Enter(RoomCallback onSuccess, RoomCallback onError) override;
  void Leave(RoomCallback onSuccess, RoomCallback onError) override;
  void Removed() { isIn = false; }  // the server has put this client out
  std::string ToString() const override { return "<Room " + Name + (isIn ? " inside >" : " outside >"); }

 private:
  using Request = void (IRealtimeApi::*)(const std::string& room);
  // The first of the two messages decides. The request is over before its callback runs, which may start the next.
  void Ask(Request request, const char* message, const char* errorMessage, RoomCallback onSuccess,
           RoomCallback onError);

  bool isIn = false;
  std::unique_ptr<Lifetime> pending;
};

}  // namespace Qel::Remote::Rooms
