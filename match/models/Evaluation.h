#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/models/CardBoost.h"
#include "framework/models/Collection.h"
#include "framework/models/EventModel.h"

// What the server has decided and a dialog shows: the coin, a revealed card, a round, a penalty.
namespace Match::Models {

struct CoinFlip : Qel::Models::EventModel {
  bool team_a_won() const { return Val("team_a_won", false); }
  bool team_b_won() const { return Val("team_b_won", false); }
  std::string type() const { return Val("type", "starter"); }  // what the coin decides
};

struct RevealType {
  static constexpr std::string_view StadiumCard = "stadium_card";
  static constexpr std::string_view Scout = "scout";
};

struct RevealCard : Qel::Models::EventModel {
  std::string reveal_type() const { return Val("reveal_type", ""); }
  int card_id() const { return Val("card_id", -1); }
  std::string user_uid() const { return Val("user_uid", ""); }  // the card's owner
  // How many players of the owner's eleven a stadium helps.
  std::optional<int> helped() const { return (*this)["helped"].If<int>(); }
  std::shared_ptr<Core::Models::CardBoost> boost() const {
    return Val("boost", Make<Core::Models::CardBoost>());
  }
  void Update(ApiObject data) override;
};

// What each side plays in a round.
class RegularEvalSetup : public Qel::Models::EventModel {
 public:
  std::string team_a_used_aod() const { return Val("team_a_used_aod", "A"); }
  std::string team_b_used_aod() const { return Val("team_b_used_aod", "A"); }
  // The main card, then its partner. They outlast `Clear`, and updates that don't name the player.
  std::vector<int> CardIdsFor(std::string_view userUid) const { return userToCardIds.Get(userUid); }
  void Update(ApiObject data) override;

 private:
  Dictionary<std::string, std::vector<int>> userToCardIds;
};

// One step of a round's playback.
struct RegularEvalReveal : Qel::Models::EventModel {
  struct Change {
    std::string belongs_to_user_id;
    std::optional<int> belongs_to_card_id;
    Core::Models::CardValues dsa;  // the card's values after the change
    std::string hl;                // the letter to highlight
    std::string type;
    std::optional<int> changer_card_id;
  };
  struct SumsUpTo {
    std::optional<Core::Models::CardValues> team_a, team_b;
  };

  // Both are null if the server doesn't send them.
  const Change* change() const { return (*this)["change"].If<Change>(); }
  const SumsUpTo* sums_up_to() const { return (*this)["sums_up_to"].If<SumsUpTo>(); }
  void Update(ApiObject data) override;
};

struct RegularEvalRevealList : Qel::Models::Collection<RegularEvalReveal> {
  void Fill(const Qel::Remote::ApiCollection& steps);  // replaces the former steps
};

// How a round has ended.
struct RegularEvalResult : Qel::Models::EventModel {
  struct TacticalFoul {
    std::string committer_uid, victim_uid;
    bool both_fouled = false;
  };
  // The signed-in player, for whom the questions that begin with "i" are answered.
  struct {
    std::string uid;
    bool inTeamA = false, inTeamB = false;
  } Viewer;

  std::optional<bool> team_a_won() const { return (*this)["team_a_won"].If<bool>(); }
  std::optional<bool> team_b_won() const { return (*this)["team_b_won"].If<bool>(); }
  std::optional<bool> was_draw() const { return (*this)["was_draw"].If<bool>(); }
  std::optional<bool> fallback_used() const { return (*this)["star_value_used"].If<bool>(); }
  const TacticalFoul* tactical_foul() const { return (*this)["tactical_foul"].If<TacticalFoul>(); }

  bool i_won() const { return MyFlagIs(true); }
  bool i_lost() const { return MyFlagIs(false); }  // a flag without value is neither
  bool i_fouled() const { return tactical_foul() && tactical_foul()->committer_uid == Viewer.uid; }
  void Update(ApiObject data) override;

 private:
  bool MyFlagIs(bool won) const {
    return (Viewer.inTeamA && team_a_won() == won) || (Viewer.inTeamB && team_b_won() == won);
  }
};

struct FoulEvalTeamResult : Qel::Models::Model {
  std::string user_uid() const { return Val("user_uid", ""); }
  int card_id() const { return Val("card_id", -1); }
  bool won() const { return Val("won", false); }
};

// How a penalty has ended. A side that an update leaves out stays; without `was_goal` there was no goal.
struct FoulEvalResult : Qel::Models::Model {
  using Side = std::shared_ptr<FoulEvalTeamResult>;
  bool was_goal() const { return Val("was_goal", false); }
  Side team_a() const { return Val<Side>("team_a", nullptr); }
  Side team_b() const { return Val<Side>("team_b", nullptr); }
  void Update(ApiObject data) override;
};

struct Modification : Qel::Models::Model {
  const std::vector<int>& card_ids() const { return Get<std::vector<int>>("card_ids"); }
};

}  // namespace Match::Models
