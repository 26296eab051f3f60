/*
 * Carries frames over a nonblocking TCP socket that a thread of its own reads and writes. The
 * owner and the thread share a Link: Send appends to `outgoing` and wakes the thread, Carry writes
 * it, reads bytes and has Split cut them into frames, and Take hands these out from `arrived`. A
 * client connects first, while a server starts with its accepted socket and stops reading while
 * too much is waiting. Unless the owner is closing, the end of the connection arrives as Closed
 * with a reason.
 */
#include "engine/realtime/FrameSocket.h"

#include <fcntl.h>
#include <netdb.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <sys/socket.h>
#include <unistd.h>
#include <deque>

#include <cerrno>
#include <cstring>

#include "engine/realtime/Wire.h"

namespace {

// Bytes of one client that a server keeps, as requests to be served and as answers to be read. It reads no more from
// him while there are as many.
constexpr std::size_t MostWaiting = 256 * 1024;

// A peer that has vanished without a word (a dead radio link, a machine without power) is noticed after half a minute.
void NoticeDeadPeers(int socket) {
  // An idle connection is probed after 15 seconds and then every 5; with 3 probes unanswered it
  // ends at 15 + 3 × 5 = 30. The user timeout of 30,000 milliseconds covers sent data that nobody
  // acknowledges.
  auto set = [socket](int level, int name, int value) {
    setsockopt(socket, level, name, &value, sizeof value);
  };
  set(IPPROTO_TCP, TCP_NODELAY, 1);
  set(SOL_SOCKET, SO_KEEPALIVE, 1);
  set(IPPROTO_TCP, TCP_KEEPIDLE, 15);
  set(IPPROTO_TCP, TCP_KEEPINTVL, 5);
  set(IPPROTO_TCP, TCP_KEEPCNT, 3);
  set(IPPROTO_TCP, TCP_USER_TIMEOUT, 30000);
}

int PortOf(const sockaddr_storage& address) {
  return ntohs(address.ss_family == AF_INET6 ? reinterpret_cast<const sockaddr_in6&>(address).sin6_port
                                             : reinterpret_cast<const sockaddr_in&>(address).sin_port);
}

}  // namespace

// The thread holds this too, so it lives until both sides let go. `host` and `port` are set before
// the thread starts; the socket is then the thread's alone.
struct FrameSocket::Link {
  Link(Runtime& runtime, bool isServer) : runtime(runtime), isServer(isServer) {}

  Runtime& runtime;
  const bool isServer;  // the end that was connected to
  std::string host;
  int port = 0;
  int socket = -1;
  int wake = eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC);

  std::atomic<bool> closing = false;
  std::atomic<bool> resolving = false;
  std::atomic<std::size_t> largest = Wire().largestMessage;

  std::mutex mutex;
  std::shared_ptr<Traffic> traffic;
  std::string outgoing;
  int receiptsOwed = 0;
  std::deque<Arrival> arrived;
  std::size_t waiting = 0;  // bytes in `arrived`

  ~Link() {
    if (socket >= 0) close(socket);
    close(wake);
  }

  void Wake() { eventfd_write(wake, 1); }

  void Run() {
    std::string error;
    try {
      if (!isServer) error = Connect();
      if (error.empty() && !closing) error = Carry();
    } catch (const WireError& broken) {
      error = broken.what();
    }
    if (socket >= 0) close(socket);
    socket = -1;
    // The owner is gone, and for a detached thread the runtime may be too, so neither may be
    // touched.
    if (closing) return;
    std::lock_guard lock(mutex);
    arrived.push_back({Arrival::Closed, error, runtime.frame});
    if (traffic) traffic->Close();
    if (isServer) runtime.Wake();
  }

  // Waits until the socket is ready for the events or somebody calls `Wake`.
  short Wait(short events) {
    pollfd polled[] = {{socket, events, 0}, {wake, POLLIN, 0}};
    poll(polled, 2, -1);
    // Reading resets the counter, so several calls of Wake may end a single wait; the caller must
    // look again at everything that can have changed.
    eventfd_t calls;
    if (polled[1].revents) eventfd_read(wake, &calls);
    return polled[0].revents;
  }

  // These two under the lock.
  bool IsFull() const { return isServer && waiting + outgoing.size() >= MostWaiting; }
  void GiveReceipts() {
    for (; outgoing.empty() && receiptsOwed > 0; --receiptsOwed) {
      arrived.push_back({Arrival::Receipt, {}, runtime.frame});
      runtime.Wake();
    }
  }

  std::string Connect();
  std::string Carry();
  short Write();  // gives what to wait for
  void Split(std::string& received);
};

std::string FrameSocket::Link::Connect() {
  addrinfo hints{};
  hints.ai_socktype = SOCK_STREAM;
  addrinfo* found = nullptr;
  int failure = getaddrinfo(host.c_str(), std::to_string(port).c_str(), &hints, &found);
  // From here on each wait also watches `wake`, so the destructor may join the thread.
  resolving = false;
  if (failure) return gai_strerror(failure);
  std::unique_ptr<addrinfo, decltype(&freeaddrinfo)> addresses(found, freeaddrinfo);

  int error = ECONNREFUSED;
  for (const addrinfo* address = found; address && !closing; address = address->ai_next) {
    socket = ::socket(address->ai_family, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    error = connect(socket, address->ai_addr, address->ai_addrlen) == 0 ? 0 : errno;
    if (error == EINPROGRESS) {
      while (!closing && !Wait(POLLOUT)) continue;
      // Tells how the connecting went. When `closing` has cut the wait short it may be 0 without a
      // connection, so Run checks `closing` again before Carry.
      socklen_t size = sizeof error;
      getsockopt(socket, SOL_SOCKET, SO_ERROR, &error, &size);
    }
    if (error == 0) {
      sockaddr_storage own{};
      socklen_t size = sizeof own;
      getsockname(socket, reinterpret_cast<sockaddr*>(&own), &size);
      traffic->Announce(PortOf(own));
      return {};
    }
    close(socket);
    socket = -1;
  }
  return std::strerror(error);
}

std::string FrameSocket::Link::Carry() {
  NoticeDeadPeers(socket);
  std::string received;
  char buffer[65536];
  while (true) {
    const short wanted = Write();
    // Checked after Write, so what was sent just before the destruction gets one more try.
    if (closing) return {};
    if (!(Wait(wanted) & ~POLLOUT)) continue;
    ssize_t size = recv(socket, buffer, sizeof buffer, 0);
    if (size == 0) return "The other side has ended the connection.";
    if (size < 0 && errno != EAGAIN && errno != EINTR) return std::strerror(errno);
    if (size > 0) received.append(buffer, static_cast<std::size_t>(size));
    Split(received);
  }
}

short FrameSocket::Link::Write() {
  std::lock_guard lock(mutex);
  short wanted = 0;
  while (!outgoing.empty() && !wanted) {
    ssize_t size = send(socket, outgoing.data(), outgoing.size(), MSG_NOSIGNAL);
    if (size > 0) outgoing.erase(0, static_cast<std::size_t>(size));
    if (size < 0) wanted = errno == EAGAIN ? POLLOUT : POLLIN;  // a broken connection is noticed by reading
  }
  GiveReceipts();
  // A full server leaves out POLLIN: 200,000 bytes waiting and 62,144 outgoing reach the limit of
  // 262,144. Unread bytes then stay with the system, and TCP slows the client down.
  return IsFull() ? wanted : wanted | POLLIN;
}

// Of 150 bytes with frames of 60, 60 and 40, the first two are queued, `done` is 120, and 30 bytes
// stay for the next read. A WireError ends the connection in Run.
void FrameSocket::Link::Split(std::string& received) {
  std::size_t done = 0;
  while (std::size_t size = Wire::FrameSize(std::string_view(received).substr(done), largest)) {
    if (done + size > received.size()) break;
    std::lock_guard lock(mutex);
    // A client announces its port before it sends anything, so by the first frame the port can be
    // looked up.
    if (isServer && !traffic) {
      sockaddr_storage peer{};
      socklen_t length = sizeof peer;
      getpeername(socket, reinterpret_cast<sockaddr*>(&peer), &length);
      traffic = Traffic::OfClient(PortOf(peer));
    }
    arrived.push_back({Arrival::Frame, received.substr(done, size), runtime.frame});
    waiting += size;
    if (traffic) traffic->End();
    if (isServer) runtime.Wake();
    done += size;
  }
  received.erase(0, done);
}

FrameSocket::FrameSocket(Runtime& runtime, std::string host, int port, std::string firstFrame)
    : link(std::make_shared<Link>(runtime, false)) {
  link->host = std::move(host);
  link->port = port;
  link->outgoing = std::move(firstFrame);
  link->traffic = std::make_shared<Traffic>(runtime);
  link->traffic->Begin();  // until the server's first answer
  // Set before the thread starts, or the destructor could join a thread that hangs in the name
  // lookup.
  link->resolving = true;
  thread = std::thread([link = link] { link->Run(); });
}

FrameSocket::FrameSocket(Runtime& runtime, int accepted) : link(std::make_shared<Link>(runtime, true)) {
  fcntl(accepted, F_SETFL, fcntl(accepted, F_GETFL) | O_NONBLOCK);
  // Handed to the link first, whose destructor closes it when the next line throws.
  link->socket = accepted;
  if (link->wake < 0) throw std::runtime_error("There are too many open files for another connection.");
  thread = std::thread([link = link] { link->Run(); });
}

FrameSocket::~FrameSocket() {
  {
    // The other end, when it is in this process too, still has to notice.
    std::lock_guard lock(link->mutex);
    if (link->traffic && link->traffic->IsShared()) link->traffic->Begin();
  }
  link->closing = true;
  link->Wake();
  if (link->resolving) {
    thread.detach();  // name resolution may block for long
  } else {
    thread.join();
  }
}

void FrameSocket::Send(std::string frame) {
  {
    std::lock_guard lock(link->mutex);
    if (link->traffic && link->traffic->IsShared()) link->traffic->Begin();
    link->outgoing += frame;
  }
  link->Wake();
}

void FrameSocket::AskForReceipt() {
  std::lock_guard lock(link->mutex);
  ++link->receiptsOwed;
  // With nothing outgoing the thread may be asleep, so the receipt is given here.
  link->GiveReceipts();
}

std::optional<FrameSocket::Arrival> FrameSocket::Take() {
  std::lock_guard lock(link->mutex);
  // What arrived during frame 12 can be taken from frame 13 on.
  if (link->arrived.empty() || link->arrived.front().when == link->runtime.frame) return {};
  Arrival first = std::move(link->arrived.front());
  link->arrived.pop_front();
  // Asked before the bytes are subtracted: a full server has stopped watching for input and needs
  // a wake to start again.
  const bool wasFull = link->IsFull();
  if (first.kind == Arrival::Frame) link->waiting -= first.text.size();
  if (wasFull) link->Wake();
  return first;
}

void FrameSocket::SetLargestFrame(std::size_t size) { link->largest = size; }
