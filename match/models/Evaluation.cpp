/*
 * Prepares the server's payloads for the evaluation models. Each `Update` first replaces nested
 * objects in its own copy of the payload with typed records or child models, or picks out what it
 * keeps apart, and then moves the payload into the base class. The accessors can therefore ask for
 * the finished types. Since a base update merges into what is stored, much of the care here goes
 * into keys that are absent.
 */
#include "match/models/Evaluation.h"

namespace Match::Models {

namespace {

using Core::Models::CardValues;
using Qel::Remote::ApiCollection;

// A missing key and a value of another type end alike, in an empty `T`: "", false or an empty
// list.
template <class T>
T Part(const ApiObject& data, std::string_view key) {
  const auto found = data.Get(key).If<T>();
  return found ? *found : T();
}

std::optional<CardValues> ValuesOf(const ApiObject& data, std::string_view key) {
  // Keeps "not sent" apart from "sent": `Lead` needs to know whether a team has a sum at all.
  if (!data.Has(key)) return std::nullopt;
  return CardValues(Part<std::vector<int>>(data, key));
}

// The nested payload becomes a record. Without one, the record of an earlier update goes.
template <class Record>
void Convert(ApiObject& data, const char* key, Record (*read)(const ApiObject&)) {
  const auto* payload = data.Get(key).If<ApiObject>();
  // The key is written even without a payload, because the empty value is what overwrites the
  // former record. `FoulEvalResult::Update` removes the key for the opposite effect.
  data[key] = payload ? Value::Of(read(*payload)) : Value();
}

RegularEvalReveal::Change ReadChange(const ApiObject& data) {
  const auto owner = Part<ApiObject>(data, "belongs_to");
  // -1 counts as no changer and becomes an empty optional below, so readers have one case to test
  // instead of two.
  const auto changer = data.Get("changer_card_id").If<int>();
  return {.belongs_to_user_id = Part<std::string>(owner, "user_uid"),
          .belongs_to_card_id = owner.Get("card_id").If<int>(),
          .dsa = ValuesOf(data, "dsa").value_or(CardValues::Empty),
          .hl = Part<std::string>(data, "hl"),
          .type = Part<std::string>(data, "type"),
          .changer_card_id = changer == -1 ? std::nullopt : changer};
}

RegularEvalReveal::SumsUpTo ReadSums(const ApiObject& data) {
  return {ValuesOf(data, "team_a"), ValuesOf(data, "team_b")};
}

RegularEvalResult::TacticalFoul ReadFoul(const ApiObject& data) {
  // Filled by position: the order must stay that of the fields in `TacticalFoul`.
  return {Part<std::string>(data, "committer_uid"), Part<std::string>(data, "victim_uid"),
          Part<bool>(data, "both_fouled")};
}

}  // namespace

void RevealCard::Update(ApiObject data) {
  Nest<Core::Models::CardBoost>(data, "boost");
  // The explicit null keeps the boost of an earlier card from staying in the model.
  if (!data.Has("boost")) data["boost"] = nullptr;
  EventModel::Update(std::move(data));
}

void RegularEvalSetup::Update(ApiObject data) {
  // Must run before `data` is moved away. A named player's list is replaced, by an empty one if
  // `card_ids` is missing; entries without a `user_uid` are skipped.
  for (const Value& item : Part<ApiCollection>(data, "cards")) {
    const auto* cards = item.If<ApiObject>();
    if (cards && cards->Has("user_uid"))
      userToCardIds[Part<std::string>(*cards, "user_uid")] = Part<std::vector<int>>(*cards, "card_ids");
  }
  EventModel::Update(std::move(data));
}

void RegularEvalReveal::Update(ApiObject data) {
  Convert(data, "change", ReadChange);
  Convert(data, "sums_up_to", ReadSums);
  EventModel::Update(std::move(data));
}

void RegularEvalRevealList::Fill(const ApiCollection& steps) {
  Clear();
  for (const Value& step : steps) Add(Make<RegularEvalReveal>(step.As<ApiObject>()));
}

void RegularEvalResult::Update(ApiObject data) {
  Convert(data, "tactical_foul", ReadFoul);
  EventModel::Update(std::move(data));
}

void FoulEvalResult::Update(ApiObject data) {
  for (const char* side : {"team_a", "team_b"}) {
    Nest<FoulEvalTeamResult>(data, side);
    // With the key gone, the update cannot overwrite the stored side with nothing.
    if (!data.Has(side)) data.Remove(side);
  }
  // Unlike the sides, the goal must not carry over: without this line a `true` from an earlier
  // penalty would remain.
  if (!data.Has("was_goal")) data["was_goal"] = false;
  Model::Update(std::move(data));
}

}  // namespace Match::Models
