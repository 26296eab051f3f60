/*
 * Turns each request of the player into one message on the realtime API, with slots and choices as
 * payload fields. `PickAoD` and `PreviewPickEffect` share `With`, which writes the chosen add-ons
 * in the same form for both.
 */
#include "match/controllers/classic/GameTeller.h"

#include "match/schemas/MatchClassicSchemas.h"

namespace Match::Controllers::Classic {

namespace Name = Message::Classic;

namespace {

ApiObject With(ApiObject payload, const Models::PickAdditionals& additionals) {
  Qel::Remote::ApiCollection chosen;
  for (const auto& [type, cardId] : additionals) chosen.Add(ApiObject{{"type", type}, {"card_id", cardId}});
  // The key is left out when nothing was chosen, so the server never gets an empty list from here.
  // One add-on of type "x" with card 7 becomes a list with the single object type "x", card_id 7.
  if (!chosen.IsEmpty()) payload["additionals"] = std::move(chosen);
  return payload;
}

}  // namespace

void GameTeller::Initialize() { api->Send(Name::Initialize); }
void GameTeller::Ready() { api->Send(Name::Ready); }
void GameTeller::Surrender() { api->Send(Name::Surrender); }
void GameTeller::HoverSlot(int slot) { api->Send(Name::HoverSlot, {{"slot", slot}}); }
void GameTeller::PickCard(int slot) { api->Send(Name::PickCard, {{"slot", slot}}); }
void GameTeller::AbortAoD() { api->Send(Name::AbortPickAod); }
void GameTeller::PickPenaltyShooter(int slot) { api->Send(Name::PickPenaltyShooter, {{"slot", slot}}); }
void GameTeller::PickOpponentCard(int slot) { api->Send(Name::PickOpponentCard, {{"slot", slot}}); }
void GameTeller::RoundEvalReady() { api->Send(Name::RoundEvalReady); }

void GameTeller::PickAoD(const Models::PickAoD& pick) {
  api->Send(Name::PickAod, With({{"aod", pick.Aod}}, pick.Additionals));
}

void GameTeller::PreviewPickEffect(const Models::PickAdditionals& additionals) {
  // The outer `card_id` is fixed at -1; the cards chosen as add-ons carry their own ids inside
  // `additionals`.
  api->Send(Name::PreviewPickEffect, With({{"card_id", -1}}, additionals));
}

void GameTeller::PickSubstitute(int outSlot, int fromSlot, int toSlot) {
  // All three slots go out together, so the caller must have the whole substitution chosen before
  // this call.
  api->Send(Name::PickSubstitute, {{"out_slot", outSlot}, {"from_slot", fromSlot}, {"to_slot", toSlot}});
}

}  // namespace Match::Controllers::Classic
