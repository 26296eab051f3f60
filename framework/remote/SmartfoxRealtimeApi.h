#pragma once

#include "base/signals/Listeners.h"
#include "engine/inject/Injected.h"
#include "engine/scene/Ref.h"
#include "framework/async/ITiming.h"
#include "framework/logging/Logger.h"
#include "framework/remote/IRealtimeApi.h"
#include "framework/remote/smartfox/SmartfoxBridge.h"

namespace Qel::Remote {

class SmartfoxRealtimeApi : public Service, public IRealtimeApi {
 public:
  bool Ready() const override { return ready; }
  bool Connected() const override { return bridge && bridge->Connected(); }

  void Init(const Smartfox::ConnectConfig& connectConfig) override;
  void Connect() override { bridge->Connect(); }
  void Send(const std::string& message, const ApiObject& data = {}) override;
  void Ask(const std::string& message, const ApiObject& data, const Lifetime& wait) override;
  void Join(const std::string& roomName) override;
  void Leave(const std::string& roomName) override;

 private:
  void OnReady();
  void OnDisconnect();
  void OnExtension(const ValueDictionary& event);
  void OnRoom(const char* message, const ValueDictionary& event);

  void Refuse(const std::string& command, int status);
  void AwaitRoom(const char* answer, const char* refusal);
  // Calls `refuse` unless the answer comes in time.
  void RefuseLater(const std::string& answer, const Lifetime& wait, std::function<void()> refuse);

  struct Request {
    int number = 0;  // of the first since the last answer: repeating a request doesn't put off its refusal
    Value scope;
  };

  Injected<Async::ITiming> Timing{this};
  Ref<Smartfox::SmartfoxBridge> bridge;
  bool ready = false;
  // The latest requests by the names of their answers. When an answer doesn't fit its schema, its request counts as
  // refused, because the player may be waiting.
  Dictionary<std::string, Request> unanswered;
  int requests = 0;
  Logging::Logger logger{"SmartfoxRealtimeApi"};
  Listeners listeners;
};

}  // namespace Qel::Remote
