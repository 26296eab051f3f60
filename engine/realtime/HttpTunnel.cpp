/*
 * Carries frames through a web server with form posts, and polls for what comes back. The
 * constructor asks for a session, which the answer to "connect" gives; until then frames wait in
 * `outgoing`. After that SendNext posts them one at a time, while Take starts the polls whose
 * answers Receive cuts into frames. An error clears the session, which stops both, and queues
 * Closed. The callbacks run on the main thread, so nothing is locked.
 */
#include "engine/realtime/HttpTunnel.h"

#include <algorithm>
#include <utility>

#include "engine/net/Base64.h"
#include "engine/net/WebRequests.h"
#include "engine/realtime/Wire.h"
#include "engine/runtime/Runtime.h"

namespace {

constexpr double PollPause = 0.3;  // seconds
const std::string Data = "data", Nothing = "null";

}  // namespace

HttpTunnel::HttpTunnel(Runtime& runtime, std::string address,
                       std::shared_ptr<const CertificateHandler> certificateHandler, std::string firstFrame)
    : runtime(runtime),
      address(std::move(address)),
      certificateHandler(std::move(certificateHandler)),
      outgoing{std::move(firstFrame)},
      largest(Wire().largestMessage) {
  Ask("connect", Nothing, [this](std::string name) {
    session = std::move(name);
    SendNext();
  });
}

// A request is "session|command|data", its answer "command|data".
void HttpTunnel::Ask(const std::string& command, const std::string& data,
                     std::function<void(std::string)> then) {
  // The first request reads "null|connect|null".
  auto request = WebRequest::Form(
      address, {{"sfsHttp", (session.empty() ? Nothing : session) + "|" + command + "|" + data}});
  request.certificateHandler = certificateHandler;
  const auto read = [this, command, then = std::move(then)](const WebAnswer& answer) {
    if (answer.outcome != WebAnswer::Outcome::Done) return Close(answer.error);
    const std::string text = answer.body.substr(0, answer.body.find_last_not_of(" \r\n") + 1);
    // The answer to data is ignored unless it is an error.
    if (command == Data ? text.starts_with("err") : !text.starts_with(command + "|"))
      return Close("The web server knows no such tunnel.");
    // From "connect|abc" this takes "abc". An answer to data may be shorter than its command, so
    // the start is limited to the text's end.
    then(text.substr(std::min(text.size(), command.size() + 1)));
  };
  runtime.System<WebRequests>().Send(std::move(request), lifetime, read);
}

void HttpTunnel::Send(std::string frame) {
  outgoing.push_back(std::move(frame));
  SendNext();
}

// One request at a time keeps the frames in order, since separate posts could overtake each other.
// The answer never comes inside Ask, so the front is removed before SendNext runs again.
void HttpTunnel::SendNext() {
  if (session.empty() || isSending || outgoing.empty()) return;
  isSending = true;
  Ask(Data, ToBase64(outgoing.front()), [this](const std::string&) {
    isSending = false;
    SendNext();
  });
  outgoing.pop_front();
}

std::optional<FrameLink::Arrival> HttpTunnel::Take() {
  Poll();
  if (arrived.empty()) return {};
  Arrival first = std::move(arrived.front());
  arrived.pop_front();
  return first;
}

void HttpTunnel::Poll() {
  if (session.empty() || isPolling || runtime.clock.UnscaledTime() < nextPoll) return;
  isPolling = true;
  Ask("poll", Nothing, [this](const std::string& data) {
    isPolling = false;
    // Counted from the answer: one at second 10 allows the next poll at 10.3.
    nextPoll = runtime.clock.UnscaledTime() + PollPause;
    if (data != Nothing) Receive(FromBase64(data));
  });
}

void HttpTunnel::Receive(const std::string& bytes) try {
  received += bytes;
  // Polls may cut a frame anywhere; the rest stays in `received` for the next.
  for (std::size_t size; (size = Wire::FrameSize(received, largest)) && size <= received.size();
       received.erase(0, size))
    arrived.push_back({Arrival::Frame, received.substr(0, size)});
} catch (const WireError& error) {
  Close(error.what());
}

void HttpTunnel::Close(const std::string& reason) {
  session.clear();
  arrived.push_back({Arrival::Closed, reason});
}
