#pragma once

#include <memory>
#include <thread>

#include "engine/net/Traffic.h"
#include "engine/realtime/FrameLink.h"

// A TCP connection that carries frames, at either end. A thread of its own reads and writes.
class FrameSocket : public FrameLink {
 public:
  // Connects, and sends the first frame as soon as that is done.
  FrameSocket(Runtime& runtime, std::string host, int port, std::string firstFrame);
  // Takes over a connection that a server has accepted, and closes it also when this throws. What arrives wakes the
  // runtime.
  FrameSocket(Runtime& runtime, int accepted);
  ~FrameSocket() override;

  void Send(std::string frame) override;
  // The receipt arrives once all that was sent so far is with the system, which delivers it even if this process is
  // killed.
  void AskForReceipt();
  std::optional<Arrival> Take() override;
  void SetLargestFrame(std::size_t size) override;

 private:
  struct Link;
  std::shared_ptr<Link> link;  // shared with the thread, which may outlive this object by a moment
  std::thread thread;
};
