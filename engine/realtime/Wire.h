#pragma once

#include <cstdint>
#include <limits>
#include <stdexcept>
#include <string>
#include <string_view>

#include "base/Value.h"

// What the realtime game server and its clients say to each other, for both ends: everything about the bytes
// stands here and in Wire.cpp.
//
// A frame is a flag byte, a length and an object. A message is the object {"c": controller, "a": action, "p":
// object}. Nothing that arrives is trusted: a wrong length, count, type or text throws `WireError`, whatever
// it claims to be.

class WireError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

struct WireMessage {
  // What a message is about: an action of the server itself, or a call to the game.
  enum Action : std::int32_t {
    Handshake = 0,
    Login = 1,
    JoinRoom = 4,
    LeaveRoom = 14,
    Ping = 29,
    UserEnteredRoom = 1000,
    UserGone = 1002,
    UserLeftRoom = 1004,
    Disconnected = 1005,
    Extension = 10013,  // 13 of controller 1, the game
  };
  Action action{};
  ValueDictionary parameters;
};

// A room and a user as messages name them.
struct WireRoom {
  std::int32_t id = 0;
  std::string name;
  std::int16_t users = 0;
  std::int16_t mostUsers = 100;

  Value ToValue() const;
  static WireRoom From(const Value& value);
};
struct WireUser {
  std::int32_t id = 0;
  std::string name;

  Value ToValue() const;
};

// How one end packs its messages. It starts plain; the handshake and the encryption change it.
class Wire {
 public:
  std::size_t compressFrom = std::numeric_limits<std::size_t>::max();
  std::size_t largestMessage = 1'000'000;
  std::size_t largestUnpacked = 4 << 20;  // as values it takes up to forty times as much

  std::string Pack(const WireMessage& message) const;
  WireMessage Unpack(std::string_view frame) const;

  // From now on `Pack` encrypts. The secret is a key and an initialisation vector, 16 bytes each.
  void Encrypt(std::string_view secret);
  bool IsEncrypted() const { return !secret.empty(); }

  // The size of the frame that begins these bytes, or 0 while its head is incomplete.
  static std::size_t FrameSize(std::string_view received, std::size_t largest);

  // Packs and unpacks an object alone, without a frame.
  static std::string Encode(const ValueDictionary& object);
  static ValueDictionary Decode(std::string_view bytes);

  // What the client sends instead of its password.
  static std::string PasswordProof(std::string_view sessionToken, std::string_view password);

 private:
  std::string secret;
};
