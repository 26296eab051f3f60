/*
 * Applies one action at a time to the game state and then signals the change. `Dispatch` picks the
 * `Reduce` overload for the action's type; those for the player's own gestures also pass them on
 * through `tell`, before the screen hears of the change. Server data and local gestures meet in
 * the same `GamerInfo` fields, so the later one wins.
 */
#include "headtohead/game/GameStore.h"

#include "base/TypeName.h"

namespace HeadToHead::Game::Stores {

using namespace Models::Interaction;

namespace {

// Sets both pointers each time, so at most one of them holds a card. Hovering over A gives focused
// A and following null; following A then swaps the two. A null card clears both.
void Touch(GamerInfo& gamer, const CardPtr& card, std::string_view interaction) {
  gamer.FocusedCard = interaction == Hover ? card : nullptr;
  gamer.FollowingCard = interaction == Follow ? card : nullptr;
}

template <class Own>
std::string NameOf(const Own&) {
  return ShortTypeName(typeid(Own));
}
// More specialized than the overload above, so a pushed model is logged under its own name and not
// as a `shared_ptr`.
template <class Model>
std::string NameOf(const std::shared_ptr<Model>&) {
  return ShortTypeName(typeid(Model));
}

}  // namespace

// Null if there is no reveal for this gamer. The pointer is borrowed from `Reveals` and ends with
// the next phase change, which replaces the list.
const Models::Reveal* GameState::GetRevealFor(const GamerInfo& gamer) const {
  return Reveals.Find([&](const auto& reveal) { return reveal->gamer() == gamer.Iuid; }).get();
}

void GameStore::Dispatch(const Action& action) {
  const auto reduce = [this](const auto& one) {
    logger.Log([&] { return NameOf(one); });
    Reduce(one);
  };
  std::visit(reduce, action);
  ChangeSignal.Dispatch();
}

void GameStore::Reduce(const std::shared_ptr<Models::Table>& table) {
  state.CurrentRound = table->round();
  state.TotalRounds = table->num_rounds();
}

// The message names a user but not a side, so the side comes from the seats in the start data. The
// whole `GamerInfo` is replaced: a card that was focused or followed is so no longer.
void GameStore::Reduce(const std::shared_ptr<Models::Gamer>& gamer) {
  for (const bool isMe : {true, false}) {
    const auto seat = start->gamers().Find([=](const auto& one) { return one->is_self() == isMe; });
    if (!seat || !seat->user() || seat->user()->uid() != gamer->user_uid()) continue;
    (isMe ? state.Me : state.Opponent) = {.Iuid = gamer->iuid(),
                                          .IsMe = isMe,
                                          .User = seat->user(),
                                          .Goals = gamer->goals(),
                                          .CardValueType = gamer->card_value_type(),
                                          .Cards = gamer->hand(),
                                          .Field = gamer->field()};
  }
}

void GameStore::Reduce(const std::shared_ptr<Models::InteractWithHand>& gesture) {
  const auto isMeant = [&](const CardPtr& card) { return card->iuid() == gesture->card_iuid(); };
  for (GamerInfo* gamer : {&state.Me, &state.Opponent})
    if (gamer->Iuid == gesture->gamer()) Touch(*gamer, gamer->Cards.Find(isMeant), gesture->interaction());
}

// Replaces all three together, so the letter or reveals of an earlier phase can't linger. A
// default `PhaseChange` resets them.
void GameStore::Reduce(const Actions::PhaseChange& change) {
  state.Current = change.Current;
  state.CardValueType = change.CardValueType;
  state.Reveals = change.Reveals;
}

void GameStore::Reduce(const Actions::CardFocus& focus) {
  Touch(state.Me, focus.Card, Hover);
  tell.InteractWithHand(focus.Card->iuid(), Hover);
}

void GameStore::Reduce(const Actions::CardFollow& follow) {
  Touch(state.Me, follow.Card, Follow);
  tell.InteractWithHand(follow.Card->iuid(), Follow);
}

void GameStore::Reduce(const Actions::CardReturn&) {
  Touch(state.Me, nullptr, Follow);
  tell.InteractWithHand("", Follow);
}

// Shows the card on the field before the server has confirmed it.
void GameStore::Reduce(const Actions::CardPlay& play) {
  // Comes before the phase check, so that a card dropped too late still leaves the pointer.
  Touch(state.Me, nullptr, Follow);
  if (state.Current != Phase::PlayCard) return;
  state.Me.Field = play.Card;
  tell.PlayCard(play.Card->iuid());
  // Closes the phase locally: a second `CardPlay` before the server's next phase stops at the
  // check above and sends nothing.
  state.Current = Phase::None;
}

}  // namespace HeadToHead::Game::Stores
