/*
 * Turns the server's raw data into typed models and ranks the results of friends. Each Update that
 * nests data first replaces the inner objects with models and then moves the whole into the base
 * class, so the getters find typed objects. The comparers build on each other: names decide only
 * when results are equal.
 */
#include "tournament/saga/Models.h"

namespace Saga::Models {

std::optional<std::string> Friend::label() const {
  const auto* text = (*this)["label"].If<std::string>();
  return text ? std::optional(*text) : std::nullopt;
}

void Friend::Update(ApiObject data) {
  Nest<User>(data, "user");
  Nest<MatchResult>(data, "match_result");
  Model::Update(std::move(data));
}

void Level::Update(ApiObject data) {
  Nest<User>(data, "opponent");
  Nest<OpponentLineup>(data, "opponent_lineup");
  Nest<MatchResult>(data, "match_result");
  NestAll<FriendLevelResult>(data, "friends");
  Model::Update(std::move(data));
}

void LevelReward::Update(ApiObject data) {
  NestAll<LevelCardReward>(data, "cards");
  Model::Update(std::move(data));
}

void StarTier::Update(ApiObject data) {
  Nest<LevelReward>(data, "reward");
  Model::Update(std::move(data));
}

void LevelDetail::Update(ApiObject data) {
  // A field that is present but null becomes an empty object, from which a model with default
  // values is made. An absent field stays absent, and its getter returns null. By this the views
  // tell a line-up from a deck, so it must come before the nesting.
  for (const char* name : {"own_lineup", "own_deck"})
    if (Value* own = data.Find(name); own && own->IsNull()) *own = ApiObject();
  Nest<Level>(data, "level");
  NestAll<StarTier>(data, "stars");
  Nest<Restriction>(data, "restriction");
  Nest<Fulfillment>(data, "restriction_fulfillment");
  Nest<FullSagaUserRequirement>(data, "full_saga_user_requirement");
  Nest<OwnLineup>(data, "own_lineup");
  Nest<OwnDeck>(data, "own_deck");
  Model::Update(std::move(data));
  // Must follow the base update, because star_tiers() and level() read the data stored there. The
  // first tier gets index 0.
  for (int index = 0; const auto& tier : star_tiers()) {
    tier->index = index++;
    tier->level = level();
  }
}

void LevelFriendsInfo::Update(ApiObject data) {
  NestAll<FriendLevelResult>(data, "friends");
  Model::Update(std::move(data));
}

void Progress::Update(ApiObject data) {
  // Both names are always passed on, so a pair from an earlier update can't outlast one that lacks
  // them.
  for (const char* name : {"from_level_uid", "to_level_uid"})
    if (!data.Has(name)) data[name] = nullptr;
  EventModel::Update(std::move(data));
}

namespace Filter::Comparer {

int MatchResultComparer::Compare(const MatchResult& x, const MatchResult& y) const {
  const auto worth = [](const MatchResult& result) {
    // Pairs compare stars first. With two stars each, 3:1 is worth (2, 2) and 1:0 is worth (2, 1),
    // so the 3:1 comes first. The 64 bits keep the difference from overflowing.
    return std::pair(result.beaten_stars(), std::int64_t{result.scored()} - result.received());
  };
  return (worth(y) > worth(x)) - (worth(y) < worth(x));
}

int FriendLevelResultComparer::Compare(const FriendLevelResult& x, const FriendLevelResult& y) const {
  if (const int byResult = MatchResultComparer().Compare(*x.match_result(), *y.match_result()))
    return byResult;
  const std::string one = x.friend_->user()->label(), other = y.friend_->user()->label();
  // Gives -1 when x's name sorts first, 1 when y's does, and 0 when the culture puts neither
  // before the other.
  return culture.SortsBefore(other, one) - culture.SortsBefore(one, other);
}

}  // namespace Filter::Comparer
}  // namespace Saga::Models
