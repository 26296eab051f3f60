/*
 * Performs requests with libcurl on one thread for each lane. Run repeats a cycle: prepare new
 * transfers, drop aborted ones, resume those with room, let libcurl work, finish the completed
 * ones, then sleep until a socket or Wake calls. During the work libcurl calls OnHeader, OnBody,
 * OnProgress and OnConnected, which fill the answer or, for a receiver, the shared pieces. Finish
 * publishes the answer by setting `answerDue`. The easy handles are used by the lane's thread
 * alone.
 */
#include "engine/net/WebTransfer.h"

#include <openssl/ssl.h>
#include <openssl/x509.h>
#include <strings.h>

#include <algorithm>

#include "base/Log.h"
#include "base/text/Hex.h"

namespace {

constexpr std::size_t ReceiveBuffer = 1 << 20;

bool IsOnThisMachine(const std::string& url) {
  return url.starts_with("http://127.0.0.1") || url.starts_with("https://127.0.0.1") ||
         url.starts_with("http://localhost") || url.starts_with("https://localhost");
}

// The library unescapes paths of files, and callers give them as the system knows them.
std::string EscapedFileUrl(std::string_view url) {
  std::string escaped = "file://";
  for (const char c : url.substr(escaped.size())) {
    const bool isPlain = c != '%' && c != '?' && c != '#' && c != ' ';
    escaped += isPlain ? std::string(1, c) : '%' + UpperHex({&c, 1});
  }
  return escaped;
}

// Repeated headers are joined into one value: "Vary: A" and "Vary: B" give "A, B". A line without
// a colon, such as the empty one that ends the headers, adds nothing.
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
    std::replace_if(text.begin(), text.end(), [](unsigned char c) { return c < ' ' && c != '\t'; }, ' ');
  };
  clean(name);
  clean(value);
  // libcurl takes "Name:" as an order to leave the header out; "Name;" sends it with an empty
  // value.
  return value.empty() ? name + ";" : name + ": " + value;
}

// OpenSSL calls this in place of its own chain check. The handler gets the server's certificate in
// DER form, and a failed encoding or an exception leaves it rejected; the exception must not
// travel through OpenSSL's C code.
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

void WebTransfer::Prepare() {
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
  // Otherwise a proxy set in the environment would be asked for local addresses.
  if (IsOnThisMachine(request.url)) set(CURLOPT_NOPROXY, "*");

  // Comes before SetHeaders, which hands over the list: this step may still add a content type and
  // a line.
  SetMethodAndBody();
  SetHeaders();
  SetCertificateCheck();

  set(CURLOPT_HEADERFUNCTION, &OnHeader);
  set(CURLOPT_HEADERDATA, this);
  set(CURLOPT_WRITEFUNCTION, &OnBody);
  set(CURLOPT_WRITEDATA, this);
  set(CURLOPT_XFERINFOFUNCTION, &OnProgress);
  set(CURLOPT_XFERINFODATA, this);
  set(CURLOPT_NOPROGRESS, 0L);
  set(CURLOPT_PREREQFUNCTION, &OnConnected);
  set(CURLOPT_PREREQDATA, this);
}

// libcurl does not copy the body, so `request.body` must stay unchanged until Release. Setting a
// body makes the request a POST; a PUT, or a GET with a body, then needs its name put back.
void WebTransfer::SetMethodAndBody() {
  auto set = [this](auto option, auto value) { curl_easy_setopt(easy, option, value); };
  if (request.method == "HEAD") {
    set(CURLOPT_NOBODY, 1L);
  } else if (request.method != "GET" || !request.body.empty()) {
    set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
    set(CURLOPT_POSTFIELDS, request.body.data());
    if (request.method != "POST") set(CURLOPT_CUSTOMREQUEST, request.method.c_str());
    if (!request.headers.ContainsKey("Content-Type"))
      request.headers["Content-Type"] = "application/octet-stream";
    // Takes out the "Expect: 100-continue" that libcurl may add to a post, which would delay the
    // body until the server agrees.
    lines = curl_slist_append(lines, "Expect:");
  }
}

void WebTransfer::SetHeaders() {
  for (const auto& [name, value] : request.headers) {
    lines = curl_slist_append(lines, HeaderLine(name, value).c_str());
  }
  curl_easy_setopt(easy, CURLOPT_HTTPHEADER, lines);
}

void WebTransfer::SetCertificateCheck() {
  auto set = [this](auto option, auto value) { curl_easy_setopt(easy, option, value); };
  // The library would read a folder of certificates again for each connection; the bundle it loads once.
  set(CURLOPT_CAPATH, static_cast<char*>(nullptr));
  // A handler's verdict replaces both the chain check and the comparison of the host name. Without
  // one, libcurl's own checks stay on.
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

std::size_t WebTransfer::OnHeader(char* data, std::size_t, std::size_t size, void* self) {
  auto& transfer = *static_cast<WebTransfer*>(self);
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

std::size_t WebTransfer::OnBody(char* data, std::size_t, std::size_t size, void* self) {
  auto& transfer = *static_cast<WebTransfer*>(self);
  ++transfer.activity;
  if (!transfer.streamed) {
    transfer.answer.body.append(data, size);
    return size;
  }
  // Before the lock, because TellLength takes the same mutex.
  transfer.TellLength();
  std::lock_guard lock(transfer.mutex);
  // With 1,040,000 bytes waiting, a block of 16,384 would make 1,056,384, above the 1,048,576
  // allowed. libcurl keeps the refused block and delivers it again after the pause, so nothing of
  // it may be stored here.
  if (transfer.pieces.size() + size > ReceiveBuffer) {
    transfer.paused = true;
    transfer.traffic->End();  // until the main thread has made room
    return CURL_WRITEFUNC_PAUSE;
  }
  if (transfer.pieces.empty()) transfer.piecesDue = transfer.runtime.frame + 1;
  transfer.pieces.append(data, size);
  return size;
}

int WebTransfer::OnProgress(void* self, curl_off_t, curl_off_t down, curl_off_t, curl_off_t up) {
  auto& transfer = *static_cast<WebTransfer*>(self);
  // libcurl calls this also while nothing moves, so only changed totals count as a sign of life. A
  // nonzero result makes it give up the transfer.
  if (transfer.moved != down + up) ++transfer.activity;
  transfer.moved = down + up;
  return transfer.aborted;
}

int WebTransfer::OnConnected(void* self, char*, char*, int, int localPort) {
  auto& transfer = *static_cast<WebTransfer*>(self);
  transfer.traffic->Announce(localPort);
  transfer.connected = true;
  ++transfer.activity;
  return CURL_PREREQFUNC_OK;
}

void WebTransfer::TellLength() {
  curl_off_t announced = -1;
  curl_easy_getinfo(easy, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &announced);
  std::lock_guard lock(mutex);
  if (announced >= 0) length = announced;
}

void WebTransfer::Finish(CURLcode result) {
  long status = 0;
  curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
  if (result != CURLE_OK) {
    answer = {};
    answer.error = *error ? error : curl_easy_strerror(result);
  } else {
    long redirects = 0;
    const char* last = nullptr;
    curl_easy_getinfo(easy, CURLINFO_REDIRECT_COUNT, &redirects);
    curl_easy_getinfo(easy, CURLINFO_EFFECTIVE_URL, &last);
    answer.url = redirects && last ? last : request.url;
    answer.status = status ? static_cast<int>(status) : 200;  // a file has no status
    // An error status is still a completed transfer: 404 gives HttpError with the status line as
    // its text, and keeps headers and body.
    answer.outcome = status < 400 ? WebAnswer::Outcome::Done : WebAnswer::Outcome::HttpError;
    if (status >= 400) answer.error = statusLine;
    if (streamed) TellLength();  // an empty body has a length too
  }
  Release();
  // Set once the answer is complete, since from the due frame on the main thread may move it away.
  answerDue = runtime.frame + 1;
  traffic->Close();
}

void WebTransfer::Resume() {
  {
    std::lock_guard lock(mutex);
    if (!std::exchange(resumed, false)) return;
  }
  // Outside the lock, since libcurl may deliver the kept block at once through OnBody, which locks
  // the mutex.
  curl_easy_pause(easy, CURLPAUSE_CONT);
}

void WebTransfer::Release() {
  curl_easy_cleanup(easy);
  curl_slist_free_all(lines);
  easy = nullptr;
  lines = nullptr;
}

WebLane::WebLane(const std::shared_ptr<const CertificateHandler>& handler)
    : handler(handler), checked(handler != nullptr), multi(curl_multi_init()), thread([this] { Run(); }) {}

// The flag is set before the wake, or the thread could sleep on for up to a second. It must have
// ended before its multi handle is freed.
WebLane::~WebLane() {
  stopping = true;
  Wake();
  thread.join();
  curl_multi_cleanup(multi);
}

void WebLane::Add(std::shared_ptr<WebTransfer> transfer) {
  {
    std::lock_guard lock(mutex);
    incoming.push_back(std::move(transfer));
  }
  Wake();
}

// libcurl allows this call from another thread, and a wake that comes before the poll makes the
// next poll return at once.
void WebLane::Wake() { curl_multi_wakeup(multi); }

void WebLane::Run() {
  auto remove = [this](const std::shared_ptr<WebTransfer>& transfer) {
    curl_multi_remove_handle(multi, transfer->easy);
    transfer->Release();
    return true;
  };
  while (!stopping) {
    TakeIncoming();
    std::erase_if(transfers, [&](const auto& transfer) { return transfer->aborted && remove(transfer); });
    for (auto& transfer : transfers) transfer->Resume();
    int running = 0;
    curl_multi_perform(multi, &running);
    TakeFinished();
    curl_multi_poll(multi, nullptr, 0, 1000, nullptr);
  }
  for (auto& transfer : transfers) remove(transfer);
}

void WebLane::TakeIncoming() {
  std::vector<std::shared_ptr<WebTransfer>> taken;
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

void WebLane::TakeFinished() {
  int left = 0;
  while (CURLMsg* message = curl_multi_info_read(multi, &left)) {
    if (message->msg != CURLMSG_DONE) continue;
    CURLcode result = message->data.result;
    auto found = std::find_if(transfers.begin(), transfers.end(),
                              [&](const auto& transfer) { return transfer->easy == message->easy_handle; });
    // Leaves the multi handle before Finish frees it; this also invalidates the message, hence the
    // copied result.
    curl_multi_remove_handle(multi, message->easy_handle);
    (*found)->Finish(result);
    transfers.erase(found);
  }
}
