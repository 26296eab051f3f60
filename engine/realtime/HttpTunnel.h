#pragma once

#include <deque>
#include <functional>
#include <memory>

#include "base/Lifetime.h"
#include "engine/net/WebRequest.h"
#include "engine/realtime/FrameLink.h"

class Runtime;

// Frames in web requests, for a network that lets nothing else through. They go out one after another, so that none
// overtakes another. What the server has to say comes with the answers to polls.
class HttpTunnel : public FrameLink {
 public:
  HttpTunnel(Runtime& runtime, std::string address,
             std::shared_ptr<const CertificateHandler> certificateHandler, std::string firstFrame);

  void Send(std::string frame) override;
  std::optional<Arrival> Take() override;
  void SetLargestFrame(std::size_t size) override { largest = size; }

 private:
  void Ask(const std::string& command, const std::string& data, std::function<void(std::string)> then);
  void SendNext();
  void Poll();
  void Receive(const std::string& bytes);
  void Close(const std::string& reason);

  Runtime& runtime;
  const std::string address;
  const std::shared_ptr<const CertificateHandler> certificateHandler;
  std::string session;  // the server's name for this tunnel, once it has one
  std::deque<std::string> outgoing;
  std::string received;
  std::deque<Arrival> arrived;
  std::size_t largest;
  bool isSending = false, isPolling = false;
  double nextPoll = 0;
  Lifetime lifetime;  // of its requests
};
