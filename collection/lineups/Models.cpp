/*
 * Turns server replies and the player's edits into changes of the line-up models. A full Update
 * replaces the countdown and the add-ons, while the autocomplete and validation replies pass
 * through Take, which copies chosen keys. SetSlots and SetAddonCard raise NeedsValidation after
 * storing the change, so a listener reads the new state.
 */
#include "collection/lineups/Models.h"

#include <algorithm>
#include <span>

namespace Lineups::Models {

namespace {

int CountCards(std::span<const int> slots) {
  return static_cast<int>(std::ranges::count_if(slots, [](int card) { return card != NoCard; }));
}

}  // namespace

// Clears first, so data without "addon_cards" leaves no add-ons. New AddonCard objects are made,
// and a pointer fetched earlier no longer belongs to the line-up.
void AddonCards::Refill(const ApiObject& lineup) {
  Addons.Clear();
  if (const auto* entries = lineup.Get("addon_cards").If<Qel::Remote::ApiCollection>()) {
    for (const Value& entry : *entries) Addons.Add(Make<AddonCard>(entry.As<ApiObject>()));
  }
}

std::shared_ptr<AddonCard> AddonCards::GetAddonForType(std::string_view type) const {
  const auto found = std::ranges::find_if(Addons, [&](const auto& addon) { return addon->IsType(type); });
  return found == Addons.end() ? nullptr : *found;
}

const Slots& EditLineup::EmptySlots() {
  static const Slots empty(AppConfig::Lineup::NumberOfSlots, NoCard);
  return empty;
}

int EditLineup::NumberOfCardsInSlots() const { return CountCards(slots()); }

int EditLineup::NumberOfCardsInFieldSlots() const {
  const std::span all(slots());
  // A list shorter than the field would make first() overrun, hence the smaller size.
  return CountCards(all.first(std::min<std::size_t>(all.size(), AppConfig::Lineup::FieldSlots.Size())));
}

void EditLineup::SetSlots(Slots value) {
  Set("slots", std::move(value));
  NeedsValidation.Dispatch();
}

void EditLineup::SetAddonCard(std::string_view type, int cardId) {
  const auto addon = addon_cards.GetAddonForType(type);
  if (!addon) return;
  addon->SetCardId(cardId);
  // The card id sits in the nested add-on, so listeners of the line-up are told separately.
  NotifyChange("addon_cards");
  NeedsValidation.Dispatch();
}

void EditLineup::Update(ApiObject data) {
  const auto* time = data.Get("cd").If<ApiObject>();
  countdown = time ? Make<Core::Models::Countdown>(*time) : nullptr;
  TeamSheet::Update(std::move(data));
}

void EditLineup::UpdateFromAutoComplete(const ApiObject& reply) {
  addon_cards.Refill(reply);
  Take(reply, {"available_player_cards", "slots", "card_sum"});
}

void EditLineup::UpdateFromValidate(const ApiObject& reply) {
  Take(reply, {"valid", "card_sum", "transfer_value_sum", "error"});
}

// Calls EventModel::Update directly, since EditLineup::Update would drop the countdown and clear
// the add-ons when their keys are not among those taken.
void EditLineup::Take(const ApiObject& reply, std::initializer_list<const char*> keys) {
  ApiObject taken;
  for (const char* key : keys)
    if (reply.Has(key)) taken[key] = reply.Get(key);
  EventModel::Update(std::move(taken));
}

}  // namespace Lineups::Models
