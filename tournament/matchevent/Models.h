#pragma once

#include "core/models/CardImage.h"
#include "core/models/User.h"
#include "tournament/BoxCountdownInfo.h"

// A match that is on offer for some minutes. Its seconds count down from the arrival of their message.
namespace MatchEvent::Models {

using Qel::Models::EventModel;
using Qel::Models::Model;
using Tournament::Models::BoxCountdownInfo;

struct MatchEventSlot : Model {
  int slot() const { return Val("slot", -1); }
  std::shared_ptr<Core::Models::CardImage> back() const {
    return Val("back", std::shared_ptr<Core::Models::CardImage>());
  }
  void Update(ApiObject data) override;
};

struct MatchEventTeam : Model {
  using Slots = List<std::shared_ptr<MatchEventSlot>>;
  std::shared_ptr<Core::Models::User> user() const { return Val("user", Make<Core::Models::User>()); }
  const Slots& slots() const { return Get<Slots>("slots"); }
  void Update(ApiObject data) override;
};

struct RewardCard : Model {
  int id() const { return Val("id", -1); }
  int amount() const { return Val("amount", 0); }
};

struct Reward : Model {
  using Cards = List<std::shared_ptr<RewardCard>>;
  int coins() const { return Val("coins", -1); }
  const Cards& cards() const { return Get<Cards>("cards"); }
  void Update(ApiObject data) override;
};

class Match : public Model {
 public:
  std::shared_ptr<MatchEventTeam> opponent = Make<MatchEventTeam>(), own = Make<MatchEventTeam>();
  std::shared_ptr<Reward> reward = Make<Reward>();

  int expires_in_sec() const;  // negative once it is over
  void Update(ApiObject data) override;
  void Clear() override;  // teams and cards stay, so that a screen that is open doesn't turn blank

 private:
  double updateTime = 0;
};

class MatchEventInfo : public EventModel {
 public:
  Match match;

  int next_match_in_sec() const;
  int CountdownSeconds() const;  // to the end of this offer, else to the next one; -1 when neither is known
  bool ContainsValidMatch() const { return match.expires_in_sec() > 0; }
  void Update(ApiObject data) override;

 private:
  double updateTime = 0;
};

}  // namespace MatchEvent::Models
