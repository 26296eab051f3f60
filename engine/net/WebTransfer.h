#pragma once

#include <curl/curl.h>

#include <atomic>
#include <cstdint>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <thread>
#include <vector>

#include "engine/net/Traffic.h"
#include "engine/net/WebRequest.h"

// The network's side of web requests; the main thread's is WebRequests.

// One request as the network thread sees it. What both threads touch is atomic or under the mutex.
struct WebTransfer {
  WebTransfer(Runtime& runtime, WebRequest request, bool streamed)
      : runtime(runtime),
        request(std::move(request)),
        streamed(streamed),
        traffic(std::make_shared<Traffic>(runtime)) {}

  Runtime& runtime;
  WebRequest request;  // without its receiver, which belongs to the main thread
  bool streamed;
  std::shared_ptr<Traffic> traffic;

  std::atomic<unsigned> activity = 0;  // grows with everything sent or received
  std::atomic<bool> connected = false;
  std::atomic<bool> aborted = false;
  // The first frame in which the main thread may take the answer; 0 = there is none yet. What arrives during a frame
  // waits for the next one, so that a test's steps always find the same. `piecesDue` is the same for the pieces.
  std::atomic<std::uint64_t> answerDue = 0;

  std::mutex mutex;
  std::string pieces;  // of the body, for the receiver
  std::uint64_t piecesDue = 0;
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
  void Resume();  // after the main thread has made room
  void Release();

 private:
  void SetMethodAndBody();
  void SetHeaders();
  void SetCertificateCheck();
  void TellLength();

  static std::size_t OnHeader(char* data, std::size_t, std::size_t size, void* self);
  static std::size_t OnBody(char* data, std::size_t, std::size_t size, void* self);
  static int OnProgress(void* self, curl_off_t, curl_off_t down, curl_off_t, curl_off_t up);
  static int OnConnected(void* self, char*, char*, int, int localPort);
  curl_off_t moved = 0;
};

// A network thread with its own connections, for requests with the same certificate handler.
class WebLane {
 public:
  explicit WebLane(const std::shared_ptr<const CertificateHandler>& handler);
  ~WebLane();

  bool Serves(const std::shared_ptr<const CertificateHandler>& wanted) const {
    return checked == (wanted != nullptr) && handler.lock() == wanted;
  }
  bool IsOrphan() const { return checked && handler.expired(); }

  void Add(std::shared_ptr<WebTransfer> transfer);
  void Wake();  // a transfer was aborted, or has room again

 private:
  void Run();
  void TakeIncoming();
  void TakeFinished();

  std::weak_ptr<const CertificateHandler> handler;
  bool checked;
  CURLM* multi;
  std::mutex mutex;
  std::vector<std::shared_ptr<WebTransfer>> incoming;
  std::vector<std::shared_ptr<WebTransfer>> transfers;
  std::atomic<bool> stopping = false;
  std::thread thread;  // last: it uses all of the above
};
