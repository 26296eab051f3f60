#pragma once

#include "core/models/MatchInfo.h"
#include "framework/models/EventCollection.h"

namespace UserChallenges {

namespace Models {

// An open challenge is a waiting room, and who has opened it.
class MatchChallengeItem : public Core::Models::MatchInfo {
 public:
  std::shared_ptr<Core::Models::User> challenger() const {
    return Val<std::shared_ptr<Core::Models::User>>("challenger", nullptr);
  }

  void Update(ApiObject data) override {
    Nest<Core::Models::User>(data, "challenger");
    if (!data.Has("challenger")) data["challenger"] = nullptr;
    MatchInfo::Update(std::move(data));
  }
};
using ChallengeList = Qel::Models::EventCollection<MatchChallengeItem>;

}  // namespace Models

namespace Controllers {

// Accepting has no command: the player enters the challenge's room.
class IUserChallengeController {
 public:
  virtual ~IUserChallengeController() = default;
  Signal<std::shared_ptr<Core::Models::MatchInfo>> ChallengeCreatedSignal;

  virtual Models::ChallengeList& ChallengeListItems() = 0;  // the challenges to the player, the newest last
  virtual void CreateChallenge(const std::string& challengeeUid, const Core::Models::MatchConfig& config) = 0;
  virtual void RefuseChallenge(const std::string& challengeMatchUid) = 0;
};

}  // namespace Controllers
}  // namespace UserChallenges
