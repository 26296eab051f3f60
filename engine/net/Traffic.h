#pragma once

#include <memory>
#include <mutex>
#include <vector>

#include "engine/runtime/Runtime.h"

// What is on its way on one connection, so that a test's clock can wait for it. A server in the same process finds
// the client's object by the connection's port and shares it: the sender calls `Begin`, and the reader `End`. An answer
// that the server holds back is not on its way. Any thread may call.
class Traffic : public std::enable_shared_from_this<Traffic> {
 public:
  explicit Traffic(Runtime& runtime) : runtime(runtime) {}

  void Begin();
  void End();
  void Close();  // nothing is under way any more; later calls do nothing

  // The client calls this as soon as its connection has a port of its own.
  void Announce(int clientPort);
  // For a server: the traffic of the client at the other end, or none when that client lives in another process.
  static std::shared_ptr<Traffic> OfClient(int port);
  // Whether a server in this process has found this object.
  bool IsShared() const;

 private:
  Runtime& runtime;
  mutable std::mutex mutex;
  std::vector<Runtime::Work> underway;
  bool shared = false;
  bool closed = false;
};
