/*
 * Splits the server's answer into nested models and works out the seconds that are left. Each
 * arrival notes the clock, and the getters subtract the time gone by since, so nothing has to
 * tick. MatchEventInfo passes the match part down to Match, which replaces its teams and reward
 * whole.
 */
#include "tournament/matchevent/Models.h"

#include "engine/runtime/Runtime.h"

namespace MatchEvent::Models {

namespace {

double Now() { return Runtime::Current().clock.RealTime(); }

// 90 seconds that arrived 30.7 seconds ago give 90 - 30 = 60. An unknown -1 starts below zero and
// so doesn't read as time left.
int LeftOf(int seconds, double since) { return std::max(seconds, -1) - static_cast<int>(Now() - since); }

// A missing part becomes an empty model and not a null pointer, so the views can draw it without a
// test.
template <class T>
std::shared_ptr<T> PartOrEmpty(const ApiObject& data, const char* name) {
  const auto* part = data.Get(name).If<ApiObject>();
  return part ? Make<T>(*part) : Make<T>();
}

}  // namespace

void MatchEventSlot::Update(ApiObject data) {
  Nest<Core::Models::CardImage>(data, "back");
  Model::Update(std::move(data));
}

void MatchEventTeam::Update(ApiObject data) {
  Nest<Core::Models::User>(data, "user");
  NestAll<MatchEventSlot>(data, "slots");
  Model::Update(std::move(data));
}

void Reward::Update(ApiObject data) {
  NestAll<RewardCard>(data, "cards");
  Model::Update(std::move(data));
}

int Match::expires_in_sec() const { return LeftOf(Val("expires_in_sec", -1), updateTime); }

void Match::Update(ApiObject data) {
  updateTime = Now();
  opponent = PartOrEmpty<MatchEventTeam>(data, "opponent");
  own = PartOrEmpty<MatchEventTeam>(data, "own");
  reward = PartOrEmpty<Reward>(data, "reward");
  Set("expires_in_sec", data.Get("expires_in_sec"));
}

void Match::Clear() {
  Model::Clear();
  reward->Set("coins", nullptr);
}

int MatchEventInfo::next_match_in_sec() const { return LeftOf(Val("next_match_in_sec", -1), updateTime); }

int MatchEventInfo::CountdownSeconds() const {
  const int left = match.expires_in_sec();
  // With 0 seconds left this offer still counts; below that the next one is taken, and its own
  // negative values are levelled to -1.
  return left >= 0 ? left : std::max(next_match_in_sec(), -1);
}

void MatchEventInfo::Update(ApiObject data) {
  updateTime = Now();
  const auto* offered = data.Get("match").If<ApiObject>();
  // Comes before the base class takes the data, because the move there leaves nothing to read the
  // offer from.
  offered ? match.Update(*offered) : match.Clear();
  Clear(true);
  EventModel::Update(std::move(data));
}

}  // namespace MatchEvent::Models
