#pragma once

#include "core/controllers/RealtimeControllers.h"
#include "core/tracking/Campaigns.h"

// What other modules know, in the short texts that analytics carries.
namespace Tracking::Trackers::Analytics::Collectors {

struct UserInformation {
  std::string Country, Ranking, Level, CollectionCompletion, FriendsNumber, BeginnersMode;
};

class IUserInformationCollector {
 public:
  virtual ~IUserInformationCollector() = default;
  virtual UserInformation Collect() const = 0;
};

class UnknownUserInformationCollector : public IUserInformationCollector {
  UserInformation Collect() const override { return {}; }
};

class LoggedInUserInformationCollector : public Service, public IUserInformationCollector {
  UserInformation Collect() const override;
  Injected<Core::Controllers::IUserController> UserController{this};
  Injected<Services::IFriendsService> FriendsService{this};
  Injected<Services::IWorldService> WorldService{this};
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
};

// What analytics tells of a `MatchType`. An unknown type is against a "human", and has no screens.
struct MatchKind {
  explicit MatchKind(std::string_view matchType);
  const char* OpponentType = "human";
  std::string StartScreen, EndScreen;
};

}  // namespace Tracking::Trackers::Analytics::Collectors
