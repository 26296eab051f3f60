#pragma once

#include <poll.h>
#include <sys/eventfd.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>

// Lets the server sleep until there is something to do. Any thread, and a signal handler, may ring.
class Doorbell {
 public:
  Doorbell() = default;
  Doorbell(const Doorbell&) = delete;
  ~Doorbell() { close(file); }

  void Ring() const { eventfd_write(file, 1); }
  // Returns at once when it has rung since the last call.
  void Wait(double seconds) const {
    pollfd polled{file, POLLIN, 0};
    eventfd_t rings;
    if (poll(&polled, 1, static_cast<int>(std::ceil(std::max(0.0, seconds) * 1000))) > 0)
      eventfd_read(file, &rings);
  }

 private:
  const int file = eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC);
};
