/*
 * Runs the main thread's half of web requests, while a lane's own thread does the network work.
 * Send pairs a WebTransfer with a lane and an entry in `open`; once a frame, Step hands received
 * pieces to the receiver, checks for silence and reports the finished answer. Every way for a
 * request to end goes through Take, which removes the entry first, so a request is reported at
 * most once. The two threads share the transfer through its atomics and its mutex.
 */
#include "engine/net/WebRequests.h"

#include "base/Log.h"
#include "engine/net/WebTransfer.h"
#include "engine/runtime/Runtime.h"

namespace {

constexpr double ConnectLimit = 30;  // seconds
constexpr double SilenceLimit = 60;

}  // namespace

// One request as the main thread sees it.
struct WebRequests::Open {
  std::shared_ptr<WebTransfer> transfer;
  WebLane& lane;
  std::shared_ptr<WebReceiver> receiver;
  Done done;
  Lifetime& lifetime;
  std::uint64_t atEnd;
  double since;  // the server's last sign of life, and the transfer's activity then
  unsigned seen = 0;
  bool lengthTold = false;

  // Hands on what has arrived; false when the receiver wants no more.
  bool Feed();
  bool IsSilent(double now);
};

// Takes the whole batch under the lock but calls the receiver after it, so a slow receiver does
// not hold up the network thread. If that thread had paused on a full buffer, the swap has just
// made room, and Resume picks up the flag there.
bool WebRequests::Open::Feed() {
  std::string pieces;
  std::optional<std::uint64_t> length;
  {
    std::lock_guard lock(transfer->mutex);
    if (transfer->piecesDue > transfer->runtime.frame) return true;
    pieces.swap(transfer->pieces);
    length = transfer->length;
    if (std::exchange(transfer->paused, false)) {
      transfer->resumed = true;
      transfer->traffic->Begin();
      lane.Wake();
    }
  }
  if (length && !std::exchange(lengthTold, true)) receiver->OnLength(*length);
  if (pieces.empty()) return true;
  return receiver->OnData(pieces);
}

// With no new activity since second 100, a request fails after 130 while connecting and after 160
// once connected.
bool WebRequests::Open::IsSilent(double now) {
  if (unsigned activity = transfer->activity; seen != activity) {
    seen = activity;
    since = now;
  }
  return now - since > (transfer->connected ? SilenceLimit : ConnectLimit);
}

WebRequests::WebRequests(Runtime& runtime) : runtime(runtime) {
  curl_global_init(CURL_GLOBAL_DEFAULT);
  runtime.On(FrameStep::Routines, runtime.lifetime, [this] { Step(); });
}

WebRequests::~WebRequests() {
  while (!open.empty()) Abort(open.begin()->first);
}

std::uint64_t WebRequests::Send(WebRequest request, Lifetime& lifetime, Done done) {
  auto receiver = std::move(request.receiver);
  auto transfer = std::make_shared<WebTransfer>(runtime, std::move(request), receiver != nullptr);
  transfer->traffic->Begin();

  WebLane& lane = LaneFor(transfer->request.certificateHandler);
  std::uint64_t number = ++last;
  open.emplace(number, std::make_shared<Open>(transfer, lane, std::move(receiver), std::move(done), lifetime,
                                              0, runtime.clock.UnscaledTime()));
  lane.Add(std::move(transfer));
  auto atEnd = lifetime.OnEnd([this, number] { Abort(number); });
  if (auto sent = open.find(number); sent != open.end()) sent->second->atEnd = atEnd;
  return number;
}

WebLane& WebRequests::LaneFor(const std::shared_ptr<const CertificateHandler>& handler) {
  // An open request's transfer holds its handler, so its lane is no orphan and `Open::lane` stays
  // valid.
  std::erase_if(lanes, [](const auto& lane) { return lane->IsOrphan(); });
  for (auto& lane : lanes) {
    if (lane->Serves(handler)) return *lane;
  }
  return *lanes.emplace_back(std::make_unique<WebLane>(handler));
}

std::shared_ptr<WebRequests::Open> WebRequests::Take(std::uint64_t number) {
  auto found = open.find(number);
  if (found == open.end()) return nullptr;
  auto taken = std::move(found->second);
  open.erase(found);
  // The hook captures `this` and must not outlive the entry.
  taken->lifetime.Forget(taken->atEnd);
  // Without an answer the network thread still works on the transfer and must be told to drop it.
  if (!taken->transfer->answerDue) {
    taken->transfer->aborted = true;
    taken->transfer->traffic->Close();
    taken->lane.Wake();
  }
  return taken;
}

void WebRequests::Abort(std::uint64_t number) { Take(number); }

void WebRequests::Step() {
  std::vector<std::uint64_t> numbers;  // callbacks send and abort requests
  for (const auto& entry : open) numbers.push_back(entry.first);
  for (std::uint64_t number : numbers) {
    auto found = open.find(number);
    if (found != open.end()) Step(number, std::shared_ptr(found->second));
  }
}

void WebRequests::Step(std::uint64_t number, const std::shared_ptr<Open>& held) {
  Open& request = *held;                                  // its own receiver may abort it
  // If it were read after Feed, a transfer could finish in between, and its last pieces would be
  // lost with the entry.
  const std::uint64_t due = request.transfer->answerDue;  // before the last pieces are taken
  const bool ended = due && due <= runtime.frame;
  std::string broken;
  try {
    if (request.receiver && !request.Feed()) broken = "The receiver stopped the transfer.";
  } catch (const std::exception& error) {
    broken = error.what();
  }
  if (!ended && broken.empty() && request.IsSilent(runtime.clock.UnscaledTime())) broken = "Request timeout";
  if (!ended && broken.empty()) return;

  auto taken = Take(number);
  if (!taken) return;  // aborted by its own receiver
  WebAnswer answer;
  if (broken.empty()) {
    answer = std::move(taken->transfer->answer);
  } else {
    answer.error = std::move(broken);
  }
  try {
    taken->done(std::move(answer));
  } catch (const std::exception& error) {
    Log::Exception(error);
  }
}
