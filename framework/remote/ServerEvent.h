#pragma once

#include <string>

#include "framework/remote/ApiObject.h"

namespace Qel::Remote {

// One received message: the name under which it was dispatched, and its payload, which all receivers share.
struct ServerEvent {
  std::string message;
  ApiObject o;
  // No server has decided: there was no connection, the body couldn't be read, or the status says "try again".
  bool Unanswered = false;

  bool IsError() const { return o.Has("error"); }
  std::string ToString() const { return "<" + message + " " + ToText(o) + ">"; }
};

}  // namespace Qel::Remote

using Qel::Remote::ServerEvent;
