/*
 * Typed views of the server's data, with a default for what is missing. Most getters read a named
 * field on demand, and the Update methods prepare nested objects so that these getters can return
 * them as models. A detail holds a level and its star tiers, and the tiers point back to that
 * level to work out whether they are completed. The comparers at the end rank the results of
 * friends for display.
 */
#pragma once

#include "base/collections/IComparer.h"
#include "base/text/Culture.h"
#include "core/models/Restriction.h"
#include "core/models/User.h"
#include "framework/models/EventCollection.h"

// The campaign as the server describes it.
namespace Saga::Models {

using Core::Models::User;
using Qel::Models::Model;

// A level that hasn't been played needs no special case: without data it reads as not beaten, with
// no stars and 0:0.
struct MatchResult : Model {
  bool beaten() const { return Val("beaten", false); }
  int beaten_stars() const { return Val("beaten_stars", 0); }
  int scored() const { return Val("scored", 0); }
  int received() const { return Val("received", 0); }
};

struct Friend : Model {
  // A missing user is replaced by an empty one, so callers can use the pointer at once. The same
  // holds for the other getters whose default is a Make.
  std::shared_ptr<User> user() const { return Val("user", Make<User>()); }
  std::optional<std::string> label() const;  // may be empty, which is not the same as none
  std::shared_ptr<MatchResult> match_result() const { return Val("match_result", Make<MatchResult>()); }
  void Update(ApiObject data) override;
};

// What a friend has achieved in one level.
struct FriendLevelResult : Model, Qel::Models::IIdentificable {
  // Starts as an empty friend, so that uid() and match_result() work even before the first Update.
  std::shared_ptr<Friend> friend_ = Make<Friend>();
  std::shared_ptr<MatchResult> match_result() const { return friend_->match_result(); }
  // A result is identified by its friend, which is unique only within one level's list.
  std::string uid() const override { return friend_->user()->uid(); }
  // The whole entry is the friend's data, so it all goes into friend_ and the base class gets
  // nothing: fields can't be read from this model itself.
  void Update(ApiObject data) override { friend_ = Make<Friend>(std::move(data)); }
};
using FriendResults = List<std::shared_ptr<FriendLevelResult>>;

struct OpponentLineup : Model {
  int trainer() const { return Val("trainer", 0); }
  int card_sum() const { return Val("card_sum", 0); }
};

struct Level : Model {
  std::string uid() const { return Val("level_uid", ""); }
  int number() const { return Val("level_number", 1); }
  // Locked unless the server says otherwise, so incomplete data can't open a level.
  bool locked() const { return Val("level_locked", true); }
  std::shared_ptr<User> opponent() const { return Val("opponent", Make<User>()); }
  std::shared_ptr<OpponentLineup> opponent_lineup() const {
    return Val("opponent_lineup", Make<OpponentLineup>());
  }
  std::shared_ptr<MatchResult> match_result() const { return Val("match_result", Make<MatchResult>()); }
  // The list is const. To put it in another order, copy it first, as the friends dialog does.
  const FriendResults& friends() const { return Get<FriendResults>("friends"); }
  bool HasFriendResults() const { return !friends().IsEmpty(); }
  // Looks at this level alone, so several levels can be next to play at once, namely all that are
  // open and not yet beaten.
  bool IsNextToPlay() const { return !locked() && !match_result()->beaten(); }
  void Update(ApiObject data) override;
};
using LevelPtr = std::shared_ptr<Level>;
using WorldmapLevels = Qel::Models::EventCollection<Level>;

// The level whose number is higher by `steps`, or none.
inline LevelPtr LevelAfter(const WorldmapLevels& levels, const Level& level, int steps) {
  // Matches the exact number: from level 7, -1 step finds level 6, and if there is no 6 the result
  // is none, even when a 5 exists. The sum is made in 64 bits so that it can't overflow.
  return levels.Find(
      [&](const LevelPtr& other) { return other->number() == std::int64_t{level.number()} + steps; });
}

// A level's uid may begin with its world.
inline constexpr std::string_view ClassicPrefix = "classic_", EvoPrefix = "evo_";

struct LevelReward : Model {
  struct LevelCardReward : Model {
    // -1 marks a reward whose card the server hasn't named, as 0 might be taken for an id.
    int card_id() const { return Val("id", -1); }
    int amount() const { return Val("amount", 0); }
  };
  using Cards = List<std::shared_ptr<LevelCardReward>>;

  int coins() const { return Val("coins", 0); }
  const Cards& cards() const { return Get<Cards>("cards"); }
  bool HasCards() const { return !cards().IsEmpty(); }
  void Update(ApiObject data) override;
};

struct StarTier : Model {
  // Not sent by the server: LevelDetail::Update sets it from the tier's place in the list. It
  // stays -1 in a tier made on its own.
  int index = -1;
  // The level of the same detail, also set by LevelDetail::Update. The level doesn't point back to
  // its tiers, so there is no cycle of shared pointers.
  LevelPtr level;
  std::shared_ptr<LevelReward> reward() const { return Val("reward", Make<LevelReward>()); }
  // The tier at index 0 needs one star, the next one two. With two stars, the tiers at 0 and 1 are
  // completed and the one at 2 isn't. A tier without a level or an index is never completed.
  bool IsCompleted() const { return level && index >= 0 && level->match_result()->beaten_stars() > index; }
  void Update(ApiObject data) override;
};

// What the later levels ask of the player himself.
struct FullSagaUserRequirement : Model {
  // Without data nothing is required, so the absence of this object doesn't show a demand to the
  // player.
  bool required() const { return Val("required", false); }
  bool fulfilled() const { return Val("fulfilled", false); }
  std::string unfulfilled_reason() const { return Val("unfulfilled_reason", ""); }
  std::string type() const { return Val("type", ""); }
  // Decides whether the dialog offers the bonus popup or shows the server's reason as text.
  bool HasEnterCodesBonusType() const { return type() == "enter_codes_bonus"; }
};

// Can exist with an empty name and uid, when the server sends the field as null.
struct OwnLineup : Model {
  std::string name() const { return Val("name", ""); }
  std::string lineup_uid() const { return Val("lineup_uid", ""); }
  int card_sum() const { return Val("card_sum", 0); }
};
struct OwnDeck : Model {
  std::string name() const { return Val("name", ""); }
  std::string deck_uid() const { return Val("deck_uid", ""); }
};

struct LevelDetail : Model {
  using StarTiers = List<std::shared_ptr<StarTier>>;
  using Restriction = Core::Models::Restriction;
  using Fulfillment = Core::Models::RestrictionFulfillment;

  LevelPtr level() const { return Val("level", Make<Level>()); }
  std::string label() const { return Val("label", ""); }
  const StarTiers& star_tiers() const { return Get<StarTiers>("stars"); }
  std::shared_ptr<Restriction> restriction() const { return Val("restriction", Make<Restriction>()); }
  std::shared_ptr<Fulfillment> restriction_fulfillment() const {
    return Val("restriction_fulfillment", Make<Fulfillment>());
  }
  std::shared_ptr<FullSagaUserRequirement> full_saga_user_requirement() const {
    return Val("full_saga_user_requirement", Make<FullSagaUserRequirement>());
  }
  // A classic level is played with a line-up, a level of the evolution world with a deck.
  std::shared_ptr<OwnLineup> own_lineup() const { return Val("own_lineup", std::shared_ptr<OwnLineup>()); }
  // Null when the server has sent no such field, as for own_lineup(), while the other nested
  // getters here give an empty model instead. Check before use.
  std::shared_ptr<OwnDeck> own_deck() const { return Val("own_deck", std::shared_ptr<OwnDeck>()); }
  void Update(ApiObject data) override;
};
using DetailPtr = std::shared_ptr<LevelDetail>;

// The answer to a request for one level's friends. It names the level only by uid and carries no
// Level object.
struct LevelFriendsInfo : Model {
  std::string level_uid() const { return Val("level_uid", ""); }
  const FriendResults& friends() const { return Get<FriendResults>("friends"); }
  void Update(ApiObject data) override;
};

// Names two levels only when the player has just got from the one to the other.
struct Progress : Qel::Models::EventModel {
  int completion_perc() const { return Val("completion_perc", 0); }
  std::string from_level_uid() const { return Val("from_level_uid", ""); }
  std::string to_level_uid() const { return Val("to_level_uid", ""); }
  // Both ends are needed for a step on the map; one uid alone counts as none.
  bool HasFromAndToLevelUid() const { return !from_level_uid().empty() && !to_level_uid().empty(); }
  void Update(ApiObject data) override;
};

namespace Filter::Comparer {

// The better one first: by stars, then by goal difference.
struct MatchResultComparer : Qel::Collections::IComparer<MatchResult> {
  // Negative if x belongs before y, zero if they are equal, positive otherwise.
  int Compare(const MatchResult& x, const MatchResult& y) const override;
};
// Equal results are in the order of the friends' names.
struct FriendLevelResultComparer : Qel::Collections::IComparer<FriendLevelResult> {
  explicit FriendLevelResultComparer(const Culture& culture) : culture(culture) {}
  // Only a reference, so the culture must outlive the comparer.
  const Culture& culture;
  int Compare(const FriendLevelResult& x, const FriendLevelResult& y) const override;
};

}  // namespace Filter::Comparer
}  // namespace Saga::Models
