#pragma once

#include "core/models/Error.h"
#include "framework/models/EventCollection.h"
#include "framework/remote/IRealtimeApi.h"
#include "framework/suspending/ISuspender.h"
#include "headtohead/lobbies/models/AI.h"

namespace Lobbies::Controllers {

// Matches against the computer. One that is granted begins like any other, with the server's game start.
class ICreateAIMatchController {
 public:
  virtual ~ICreateAIMatchController() = default;
  Qel::Models::EventCollection<Models::AI> AvailableAIs;
  virtual void RequestAvailableAIs(const std::string& gameType) = 0;
  virtual void CreateAIMatch(const std::string& gameType, const std::string& aiUid) = 0;
};

class ICreateAIMatchTeller {
 public:
  virtual ~ICreateAIMatchTeller() = default;
  Signal<const Qel::Remote::ApiCollection*> AvailableAIsSignal;    // none for an answer without a list
  Signal<std::shared_ptr<Core::Models::Error>> CreateMatchSignal;  // none for success
  virtual void RequestAvailableAIs(const std::string& gameType) = 0;
  virtual void CreateAIMatch(const std::string& gameType, const std::string& aiUid) = 0;
};

class CreateAIMatchTeller : public Service, public ICreateAIMatchTeller {
 public:
  void RequestAvailableAIs(const std::string& gameType) override;
  void CreateAIMatch(const std::string& gameType, const std::string& aiUid) override;

 private:
  void PostConstruct() override;
  Injected<Qel::Remote::IRealtimeApi> Api{this};
};

class CreateAIMatchController : public Service, public ICreateAIMatchController {
 public:
  void RequestAvailableAIs(const std::string& gameType) override;
  void CreateAIMatch(const std::string& gameType, const std::string& aiUid) override;

 private:
  void PostConstruct() override;
  void OnAvailableAIs(const Qel::Remote::ApiCollection* ais);
  void OnCreated(const std::shared_ptr<Core::Models::Error>& error);

  Injected<ICreateAIMatchTeller> Teller{this};
  Injected<Qel::Suspending::ISuspender> Suspender{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
};

}  // namespace Lobbies::Controllers
