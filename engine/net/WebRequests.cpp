#include "engine/net/WebRequests.h"

#include <curl/curl.h>
#include <openssl/ssl.h>
#include <openssl/x509.h>
#include <strings.h>

#include <algorithm>
#include <atomic>
#include <mutex>
#include <optional>
#include <thread>

#include "base/Clock.h"
#include "base/Lifetime.h"
#include "base/Log.h"
#include "engine/net/Traffic.h"
#include "engine/runtime/Runtime.h"

namespace {

constexpr double ConnectLimit = 30;  // seconds
constexpr double SilenceLimit = 60;
constexpr std::size_t ReceiveBuffer = 1 << 20;

bool IsOnThisMachine(const std::string& url) {
  return url.starts_with("http://127.0.0.1") || url.starts_with("https://127.0.0.1") ||
         url.starts_with("http://localhost") || url.starts_with("https://localhost");
}

// The library unescapes paths of files, and callers give them as the system knows them.
std::string EscapedFileUrl(std::string_view url) {
  std::string escaped = "file://";
  for (char c : url.substr(escaped.size())) {
    if (c == '%' || c == '?' || c == '#' || c == ' ') {
      static constexpr char digits[] = "0123456789ABCDEF";
      escaped += {'%', digits[c >> 4], digits[c & 15]};
    } else {
      escaped += c;
    }
  }
  return escaped;
}

void AddHeader(Dictionary<std::string, std::string>& headers, std::string_view line) {
  auto colon = line.find(':');
  if (colon == std::string_view::npos) return;
  auto name = line.substr(0, colon);
  auto value = line.substr(colon + 1);
  auto first = value.find_first_not_of(" \t");
  auto last = value.find_last_not_of(" \t\r\n");
  value = first == std::string_view::npos ? std::string_view() : value.substr(first, last + 1 - first);
  if (std::string* earlier = headers.Find(name)) {
    // A comma is part of a cookie's date, so cookies need another mark between them.
    bool cookies = name.size() == 10 && strncasecmp(name.data(), "set-cookie", 10) == 0;
    earlier->append(cookies ? ";" : ", ").append(value);
  } else {
    headers.Add(name, std::string(value));
  }
}

// A line break in a value would begin a header of its own.
std::string HeaderLine(std::string name, std::string value) {
  auto clean = [](std::string& text) {
    std::replace_if(
        text.begin(), text.end(), [](unsigned char c) { return c < ' ' && c != '\t'; }, ' ');
  };
  clean(name);
  clean(value);
  return value.empty() ? name + ";" : name + ": " + value;
}

int CheckCertificate(X509_STORE_CTX* store, void* handler) {
  bool accepted = false;
  unsigned char* bytes = nullptr;
  int size = i2d_X509(X509_STORE_CTX_get0_cert(store), &bytes);
  if (size > 0) {
    try {
      accepted = static_cast<const CertificateHandler*>(handler)->ValidateCertificate(
          {reinterpret_cast<char*>(bytes), static_cast<std::size_t>(size)});
    } catch (const std::exception& error) {
      Log::Exception(error);
    }
    OPENSSL_free(bytes);
  }
  X509_STORE_CTX_set_error(store, accepted ? X509_V_OK : X509_V_ERR_CERT_REJECTED);
  return accepted;
}

}  // namespace

// One request as the network thread sees it. What both threads touch is atomic or under the mutex.
struct WebRequests::Transfer {
  Transfer(Runtime& runtime, WebRequest request, bool streamed)
      : runtime(runtime),
        request(std::move(request)),
        streamed(streamed),
        traffic(std::make_shared<Traffic>(runtime)) {}

  Runtime& runtime;
  WebRequest request;  // without its receiver, which belongs to the main thread
  bool streamed;
  std::shared_ptr<Traffic> traffic;

  std::atomic<unsigned> activity = 0;  // grows with everything that moves
  std::atomic<bool> connected = false;
  std::atomic<bool> aborted = false;
  // The main thread takes only what was there before its present frame, so that a test's steps always find the same:
  // these are the first frames that may take the answer and the pieces. 0 = there is nothing yet.
  std::atomic<std::uint64_t> answerDue = 0;
  std::uint64_t piecesDue = 0;

  std::mutex mutex;
  std::string pieces;  // of the body, for the receiver
  std::optional<std::uint64_t> length;
  bool paused = false;  // the buffer was full
  bool resumed = false;

  // The network thread's own.
  CURL* easy = nullptr;
  curl_slist* lines = nullptr;
  char error[CURL_ERROR_SIZE] = "";
  std::string statusLine;
  WebAnswer answer;

  void Prepare();
  void Finish(CURLcode result);
  void Release();
  void TellLength();

  static std::size_t OnHeader(char* data, std::size_t, std::size_t size, void* self);
  static std::size_t OnBody(char* data, std::size_t, std::size_t size, void* self);
  static int OnProgress(void* self, curl_off_t, curl_off_t down, curl_off_t, curl_off_t up);
  static int OnConnected(void* self, char*, char*, int, int localPort);
  curl_off_t moved = 0;
};

void WebRequests::Transfer::Prepare() {
  easy = curl_easy_init();
  auto set = [this](auto option, auto value) { curl_easy_setopt(easy, option, value); };
  bool file = request.url.starts_with("file://");
  set(CURLOPT_URL, (file ? EscapedFileUrl(request.url) : request.url).c_str());
  set(CURLOPT_PROTOCOLS_STR, "http,https,file");
  set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
  set(CURLOPT_FOLLOWLOCATION, 1L);
  set(CURLOPT_MAXREDIRS, 20L);
  set(CURLOPT_HTTP_VERSION, long{CURL_HTTP_VERSION_1_1});
  set(CURLOPT_NOSIGNAL, 1L);
  set(CURLOPT_ERRORBUFFER, error);
  set(CURLOPT_PRIVATE, this);
  if (IsOnThisMachine(request.url)) set(CURLOPT_NOPROXY, "*");

  if (request.method == "HEAD") {
    set(CURLOPT_NOBODY, 1L);
  } else if (request.method != "GET" || !request.body.empty()) {
    set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
    set(CURLOPT_POSTFIELDS, request.body.data());
    if (request.method != "POST") set(CURLOPT_CUSTOMREQUEST, request.method.c_str());
    if (!request.headers.ContainsKey("Content-Type"))
      request.headers["Content-Type"] = "application/octet-stream";
    lines = curl_slist_append(lines, "Expect:");
  }
  for (const auto& [name, value] : request.headers) {
    lines = curl_slist_append(lines, HeaderLine(name, value).c_str());
  }
  set(CURLOPT_HTTPHEADER, lines);

  set(CURLOPT_HEADERFUNCTION, &OnHeader);
  set(CURLOPT_HEADERDATA, this);
  set(CURLOPT_WRITEFUNCTION, &OnBody);
  set(CURLOPT_WRITEDATA, this);
  set(CURLOPT_XFERINFOFUNCTION, &OnProgress);
  set(CURLOPT_XFERINFODATA, this);
  set(CURLOPT_NOPROGRESS, 0L);
  set(CURLOPT_PREREQFUNCTION, &OnConnected);
  set(CURLOPT_PREREQDATA, this);

  // The library would read a folder of certificates anew for each connection; the bundle it loads once.
  set(CURLOPT_CAPATH, static_cast<char*>(nullptr));
  if (const auto* handler = request.certificateHandler.get()) {
    set(CURLOPT_CAINFO, static_cast<char*>(nullptr));
    set(CURLOPT_SSL_VERIFYHOST, 0L);
    set(CURLOPT_SSL_SESSIONID_CACHE, 0L);  // a resumed session would skip the check
    set(CURLOPT_SSL_CTX_DATA, const_cast<CertificateHandler*>(handler));
    set(
        CURLOPT_SSL_CTX_FUNCTION, +[](CURL*, void* context, void* handler) {
          SSL_CTX_set_cert_verify_callback(static_cast<SSL_CTX*>(context), CheckCertificate, handler);
          return CURLE_OK;
        });
  }
}

std::size_t WebRequests::Transfer::OnHeader(char* data, std::size_t, std::size_t size, void* self) {
  auto& transfer = *static_cast<Transfer*>(self);
  ++transfer.activity;
  std::string_view line(data, size);
  if (line.starts_with("HTTP/")) {  // of the first answer, or of the one that a redirect leads to
    transfer.answer.headers.Clear();
    transfer.statusLine = line.substr(0, line.find_last_not_of("\r\n ") + 1);
  } else {
    AddHeader(transfer.answer.headers, line);
  }
  return size;
}

std::size_t WebRequests::Transfer::OnBody(char* data, std::size_t, std::size_t size, void* self) {
  auto& transfer = *static_cast<Transfer*>(self);
  ++transfer.activity;
  if (!transfer.streamed) {
    transfer.answer.body.append(data, size);
    return size;
  }
  transfer.TellLength();
  std::lock_guard lock(transfer.mutex);
  if (transfer.pieces.size() + size > ReceiveBuffer) {
    transfer.paused = true;
    transfer.traffic->End();  // until the main thread has made room
    return CURL_WRITEFUNC_PAUSE;
  }
  if (transfer.pieces.empty()) transfer.piecesDue = transfer.runtime.frame + 1;
  transfer.pieces.append(data, size);
  return size;
}

int WebRequests::Transfer::OnProgress(void* self, curl_off_t, curl_off_t down, curl_off_t, curl_off_t up) {
  auto& transfer = *static_cast<Transfer*>(self);
  if (transfer.moved != down + up) ++transfer.activity;
  transfer.moved = down + up;
  return transfer.aborted;
}

int WebRequests::Transfer::OnConnected(void* self, char*, char*, int, int localPort) {
  auto& transfer = *static_cast<Transfer*>(self);
  transfer.traffic->Announce(localPort);
  transfer.connected = true;
  ++transfer.activity;
  return CURL_PREREQFUNC_OK;
}

void WebRequests::Transfer::TellLength() {
  curl_off_t announced = -1;
  curl_easy_getinfo(easy, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &announced);
  std::lock_guard lock(mutex);
  if (announced >= 0) length = announced;
}

void WebRequests::Transfer::Finish(CURLcode result) {
  long status = 0;
  curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
  if (result != CURLE_OK) {
    answer = {};
    answer.error = *error ? error : curl_easy_strerror(result);
  } else {
    answer.status = status ? static_cast<int>(status) : 200;  // a file has no status
    answer.outcome = status < 400 ? WebAnswer::Outcome::Done : WebAnswer::Outcome::HttpError;
    if (status >= 400) answer.error = statusLine;
    if (streamed) TellLength();  // an empty body has a length too
  }
  Release();
  answerDue = runtime.frame + 1;
  traffic->Close();
}

void WebRequests::Transfer::Release() {
  curl_easy_cleanup(easy);
  curl_slist_free_all(lines);
  easy = nullptr;
  lines = nullptr;
}

// A network thread with its own connections.
class WebRequests::Lane {
 public:
  explicit Lane(const std::shared_ptr<const CertificateHandler>& handler)
      : handler(handler), checked(handler != nullptr), multi(curl_multi_init()), thread([this] { Run(); }) {}

  ~Lane() {
    stopping = true;
    Wake();
    thread.join();
    curl_multi_cleanup(multi);
  }

  bool Serves(const std::shared_ptr<const CertificateHandler>& wanted) const {
    return checked == (wanted != nullptr) && handler.lock() == wanted;
  }
  bool IsOrphan() const { return checked && handler.expired(); }

  void Add(std::shared_ptr<Transfer> transfer) {
    {
      std::lock_guard lock(mutex);
      incoming.push_back(std::move(transfer));
    }
    Wake();
  }
  void Wake() { curl_multi_wakeup(multi); }

 private:
  void Run() {
    while (!stopping) {
      TakeIncoming();
      std::erase_if(transfers,
                    [this](const auto& transfer) { return transfer->aborted && Remove(*transfer); });
      for (auto& transfer : transfers) Resume(*transfer);
      int running = 0;
      curl_multi_perform(multi, &running);
      TakeFinished();
      curl_multi_poll(multi, nullptr, 0, 1000, nullptr);
    }
    for (auto& transfer : transfers) Remove(*transfer);
  }

  void TakeIncoming() {
    std::vector<std::shared_ptr<Transfer>> taken;
    {
      std::lock_guard lock(mutex);
      taken.swap(incoming);
    }
    for (auto& transfer : taken) {
      transfer->Prepare();
      curl_multi_add_handle(multi, transfer->easy);
      transfers.push_back(std::move(transfer));
    }
  }

  void TakeFinished() {
    int left = 0;
    while (CURLMsg* message = curl_multi_info_read(multi, &left)) {
      if (message->msg != CURLMSG_DONE) continue;
      CURLcode result = message->data.result;
      auto found = std::find_if(transfers.begin(), transfers.end(),
                                [&](const auto& transfer) { return transfer->easy == message->easy_handle; });
      curl_multi_remove_handle(multi, message->easy_handle);
      (*found)->Finish(result);
      transfers.erase(found);
    }
  }

  bool Remove(Transfer& transfer) {
    curl_multi_remove_handle(multi, transfer.easy);
    transfer.Release();
    return true;
  }

  static void Resume(Transfer& transfer) {
    {
      std::lock_guard lock(transfer.mutex);
      if (!std::exchange(transfer.resumed, false)) return;
    }
    curl_easy_pause(transfer.easy, CURLPAUSE_CONT);
  }

  std::weak_ptr<const CertificateHandler> handler;
  bool checked;
  CURLM* multi;
  std::mutex mutex;
  std::vector<std::shared_ptr<Transfer>> incoming;
  std::vector<std::shared_ptr<Transfer>> transfers;
  std::atomic<bool> stopping = false;
  std::thread thread;  // last: it uses all of the above
};

// One request as the main thread sees it.
struct WebRequests::Open {
  std::shared_ptr<Transfer> transfer;
  Lane& lane;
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

bool WebRequests::Open::IsSilent(double now) {
  if (unsigned activity = transfer->activity; seen != activity) {
    seen = activity;
    since = now;
  }
  return now - since > (transfer->connected ? SilenceLimit : ConnectLimit);
}

WebRequests::WebRequests(Runtime& runtime) : runtime(runtime) {
  curl_global_init(CURL_GLOBAL_DEFAULT);
  runtime.On(FrameStep::Routines, [this] { Step(); });
}

WebRequests::~WebRequests() {
  while (!open.empty()) Abort(open.begin()->first);
}

std::uint64_t WebRequests::Send(WebRequest request, Lifetime& lifetime, Done done) {
  auto receiver = std::move(request.receiver);
  auto transfer = std::make_shared<Transfer>(runtime, std::move(request), receiver != nullptr);
  transfer->traffic->Begin();

  Lane& lane = LaneFor(transfer->request.certificateHandler);
  std::uint64_t number = ++last;
  open.emplace(number, std::make_shared<Open>(transfer, lane, std::move(receiver), std::move(done), lifetime,
                                              0, runtime.clock.ExactUnscaledTime()));
  lane.Add(std::move(transfer));
  auto atEnd = lifetime.OnEnd([this, number] { Abort(number); });
  if (auto sent = open.find(number); sent != open.end()) sent->second->atEnd = atEnd;
  return number;
}

WebRequests::Lane& WebRequests::LaneFor(const std::shared_ptr<const CertificateHandler>& handler) {
  std::erase_if(lanes, [](const auto& lane) { return lane->IsOrphan(); });
  for (auto& lane : lanes) {
    if (lane->Serves(handler)) return *lane;
  }
  return *lanes.emplace_back(std::make_unique<Lane>(handler));
}

std::shared_ptr<WebRequests::Open> WebRequests::Take(std::uint64_t number) {
  auto found = open.find(number);
  if (found == open.end()) return nullptr;
  auto taken = std::move(found->second);
  open.erase(found);
  taken->lifetime.Forget(taken->atEnd);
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
  const std::uint64_t due = request.transfer->answerDue;  // before the last pieces are taken
  const bool ended = due && due <= runtime.frame;
  std::string broken;
  try {
    if (request.receiver && !request.Feed()) broken = "The receiver stopped the transfer.";
  } catch (const std::exception& error) {
    broken = error.what();
  }
  if (!ended && broken.empty() && request.IsSilent(runtime.clock.ExactUnscaledTime()))
    broken = "Request timeout";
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
