/*
 * Declares the interface through which a screen gets computer opponents and challenges one,
 * together with its implementation on top of the API controller. Both requests return nothing: a
 * caller watches `AvailableAIs` for the opponents, and a failed challenge goes to the notifier.
 */
#pragma once

#include "core/controllers/base/ApiController.h"
#include "framework/models/EventCollection.h"
#include "framework/notifications/Notifier.h"
#include "headtohead/lobbies/models/AI.h"

namespace Lobbies::Controllers {

// Matches against the computer. One that is granted begins like any other, with the server's game start.
class ICreateAIMatchController {
 public:
  virtual ~ICreateAIMatchController() = default;
  // Replaced as a whole by each answer that holds a list, so don't keep positions in it across
  // requests.
  Qel::Models::EventCollection<Models::AI> AvailableAIs;
  virtual void RequestAvailableAIs(const std::string& gameType) = 0;
  virtual void CreateAIMatch(const std::string& gameType, const std::string& aiUid) = 0;
};

class CreateAIMatchController : public Core::Controllers::Base::ApiController,
                                public ICreateAIMatchController {
 public:
  void RequestAvailableAIs(const std::string& gameType) override;
  void CreateAIMatch(const std::string& gameType, const std::string& aiUid) override;

 private:
  void PostConstruct() override;
  void OnAvailableAIs(const ServerEvent& event);
  void OnCreated(const ServerEvent& event);

  Injected<Qel::Notifications::INotifier> Notifier{this};
};

}  // namespace Lobbies::Controllers
