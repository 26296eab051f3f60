#pragma once

#include <atomic>
#include <deque>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <thread>

#include "engine/net/Traffic.h"

// A TCP connection that carries frames, at either end. A thread of its own reads and writes; the owner asks
// for what has arrived. Ending it never waits for the network.
class FrameSocket {
 public:
  struct Arrival {
    enum Kind { Frame, Receipt, Closed } kind;
    std::string text;        // the frame, or why the connection has ended
    std::uint64_t when = 0;  // the runtime's frame
  };

  // Connects, and sends the first frame as soon as that is done.
  FrameSocket(Runtime& runtime, std::string host, int port, std::string firstFrame);
  // Takes over a connection that a server has accepted, and closes it also when this throws. What arrives wakes the
  // runtime.
  FrameSocket(Runtime& runtime, int accepted);
  ~FrameSocket();

  void Send(std::string frame);
  // One arrives once all that was sent so far is with the system, which delivers it even if this process is killed.
  void AskForReceipt();
  std::optional<Arrival> Take();
  void SetLargestFrame(std::size_t size);

 private:
  struct Link;
  std::shared_ptr<Link> link;  // shared with the thread, which may outlive this object by a moment
  std::thread thread;
};
