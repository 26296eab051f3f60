/*
 * Holds one `Runtime::Work` for each `Begin` without its `End`, and lets a server in this process
 * find a client's object by port. The table has weak pointers, so it keeps no object alive.
 */
#include "engine/net/Traffic.h"

#include <unordered_map>

namespace {

struct Ports {
  std::mutex mutex;
  std::unordered_map<int, std::weak_ptr<Traffic>> clients;
};

Ports& ThisProcess() {
  static Ports ports;
  return ports;
}

}  // namespace

void Traffic::Begin() {
  std::lock_guard lock(mutex);
  if (!closed) underway.emplace_back(runtime);
}

void Traffic::End() {
  std::lock_guard lock(mutex);
  if (!underway.empty()) underway.pop_back();
}

void Traffic::Close() {
  std::lock_guard lock(mutex);
  closed = true;
  underway.clear();
}

void Traffic::Announce(int clientPort) {
  auto& ports = ThisProcess();
  std::lock_guard lock(ports.mutex);
  // Drops clients that are gone; a port that is used again gets its new owner below.
  std::erase_if(ports.clients, [](const auto& entry) { return entry.second.expired(); });
  ports.clients[clientPort] = weak_from_this();
}

std::shared_ptr<Traffic> Traffic::OfClient(int port) {
  std::shared_ptr<Traffic> found;
  {
    auto& ports = ThisProcess();
    std::lock_guard lock(ports.mutex);
    auto entry = ports.clients.find(port);
    if (entry != ports.clients.end()) found = entry->second.lock();
  }
  // The table's lock is released by now, so the two mutexes are never held together.
  if (found) {
    std::lock_guard lock(found->mutex);
    found->shared = true;
  }
  return found;
}

bool Traffic::IsShared() const {
  std::lock_guard lock(mutex);
  return shared;
}
