#pragma once

#include <cstdint>
#include <optional>
#include <string>

// A connection that carries frames in both directions. Its owner polls for received frames. Destroying it never waits
// for the network.
class FrameLink {
 public:
  struct Arrival {
    enum Kind { Frame, Receipt, Closed } kind;
    std::string text;        // the frame, or why the connection has ended
    std::uint64_t when = 0;  // the runtime's frame in which it arrived; 0 from a tunnel
  };

  virtual ~FrameLink() = default;
  virtual void Send(std::string frame) = 0;
  virtual std::optional<Arrival> Take() = 0;
  virtual void SetLargestFrame(std::size_t size) = 0;
};
