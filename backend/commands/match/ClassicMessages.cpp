/*
 * Translates between a `Game` and the messages of its clients. In one direction it builds boards,
 * questions and playbacks; in the other it reads letters and add-ons from requests and returns
 * nothing if they are malformed. Shown chooses the playback by the phase and gives its command,
 * message, length and whether clients acknowledge it. Everything is written with seat 0 as
 * "team_a", and WithTeamsExchanged turns a finished message round for seat 1. The game itself is
 * never changed here.
 */
#include "backend/commands/match/ClassicMessages.h"

#include <algorithm>

#include "backend/catalogue/Cards.h"

namespace Backend::ClassicMessages {

using namespace Rules;
using namespace Rules::Classic;

namespace {

// The order must match the values of `Letter` and the array `Letters`, because NameOf and
// ReadLetter convert by index.
constexpr std::string_view LetterNames[] = {"A", "G", "D"};
// The order must match the `AddOn` kinds, which serve as indices into both this array and
// `AddOns`.
constexpr std::string_view AddOnNames[] = {"combo", "modification", "bonus"};
constexpr std::string_view ComboTypes[] = {"default", "affinity", "legend"};  // by their "combo_indicator"
constexpr std::string_view TeamKeys[] = {"team_a", "team_b"};
constexpr double CoinSeconds = 3.6, RevealSeconds = 3.5, PenaltySeconds = 4.5, StepSeconds = 1.5;

std::string_view NameOf(Letter letter) { return LetterNames[static_cast<int>(letter)]; }

// Gives the position of a name, so "G" among the letters is 1. A value that isn't a string is
// treated like an unknown name: both end at std::end and give nothing.
std::optional<int> IndexIn(const std::string_view (&names)[3], const Value& name) {
  const auto found =
      name.Is<std::string>() ? std::ranges::find(names, name.As<std::string>()) : std::end(names);
  return found == std::end(names) ? std::nullopt : std::optional<int>(found - names);
}

// The field is left out when the rules leave the letter free.
ValueDictionary WithRequiredLetter(const Game& view, ValueDictionary action) {
  if (const auto letter = view.RequiredLetter()) action["restricted_aod"] = NameOf(*letter);
  return action;
}

// Shared by the stadium and the scouted card. The boost holds the stadium's values or the scouted
// card's training.
Showing Reveal(const char* type, std::string_view owner, int card, const Values& boost) {
  return {"RevealCard",
          {{"reveal_type", type},
           {"user_uid", owner},
           {"card_id", card},
           {"boost", ValueDictionary{{"card_id", card}, {"boost", boost.List()}}}},
          RevealSeconds};
}

// Looks only at the first FieldSlots slots; cards in later slots don't count.
int PlayersOf(int club, const Side& side) {
  return static_cast<int>(std::count_if(side.slots, side.slots + FieldSlots, [club](const Slot& entry) {
    return FactsOf(entry.card).club == club;
  }));
}

// Lists how the values of both cards grow, with the leader's gains first. Both sides must have
// picked. If a value starts at 300 and the team adds 10 and a bonus 20, the steps show 300, 310
// and 330.
ValueList DuelSteps(const Game& game, const Uids& uids) {
  Values sums[2];
  for (const int seat : {0, 1}) sums[seat] = game.sides[seat].Trained(game.sides[seat].pick->slot);
  const auto bothSums = [&] {
    return ValueDictionary{{"team_a", sums[0].List()}, {"team_b", sums[1].List()}};
  };
  ValueList steps{Value(ValueDictionary{{"sums_up_to", bothSums()}})};

  for (const int seat : {game.Leader(), 1 - game.Leader()}) {
    const Side& side = game.sides[seat];
    const Play& play = *side.pick;
    const auto addStep = [&](std::string_view type, int changer, const Values& gain) {
      // A gain of nothing gets no step, which also shortens the playback, since Duel counts the
      // steps.
      if (gain == Values()) return;
      // The sum must be raised before the step is built: "dsa" and "sums_up_to" both tell the
      // state after the gain.
      sums[seat] = sums[seat] + gain;
      const ValueDictionary change{
          {"belongs_to", ValueDictionary{{"user_uid", uids[seat]}, {"card_id", side.slots[play.slot].card}}},
          {"dsa", sums[seat].List()},
          {"hl", NameOf(play.letter)},
          {"type", type},
          {"changer_card_id", changer}};
      steps.Add(ValueDictionary{{"change", change}, {"sums_up_to", bothSums()}});
    };
    addStep("team", NoCard, side.FromTeam(play.slot));
    for (const AddOn kind : AddOnKinds)
      addStep(AddOnNames[kind], play.addOns[kind], side.From(play.slot, kind, play.addOns[kind]));
  }
  return steps;
}

// Without a score neither team has won, even if one was better. In a foul `better` is the victim's
// seat, so the other one committed it; this also holds when both fouled.
ValueDictionary DuelResult(const Verdict& verdict, const Uids& uids) {
  ValueDictionary result{{"team_a_won", verdict.Scores() && verdict.better == 0},
                         {"team_b_won", verdict.Scores() && verdict.better == 1},
                         {"was_draw", verdict.kind == Verdict::Draw},
                         {"star_value_used", verdict.kind == Verdict::MoreStars}};
  if (verdict.kind == Verdict::Foul || verdict.kind == Verdict::BothFoul)
    result["tactical_foul"] = ValueDictionary{{"committer_uid", uids[1 - verdict.better]},
                                              {"victim_uid", uids[verdict.better]},
                                              {"both_fouled", verdict.kind == Verdict::BothFoul}};
  return result;
}

Showing Duel(const Game& game, const Uids& uids) {
  ValueList cards;
  for (const int seat : {0, 1}) {
    const Side& side = game.sides[seat];
    std::vector<int> ids{side.slots[side.pick->slot].card, side.pick->addOns[Combo]};
    // Without a combo its place holds NoCard, which must not reach the client as a card.
    std::erase(ids, NoCard);
    cards.Add(ValueDictionary{{"user_uid", uids[seat]}, {"card_ids", ids}});
  }
  const ValueDictionary setup{{"team_a_used_aod", NameOf(game.sides[0].pick->letter)},
                              {"team_b_used_aod", NameOf(game.sides[1].pick->letter)},
                              {"cards", cards}};
  const ValueList steps = DuelSteps(game, uids);
  const ValueDictionary regular{
      {"setup", setup}, {"reveal", steps}, {"result", DuelResult(game.Judged(), uids)}};
  // Each step gets 1.5 seconds, and the result one more share. Three steps last 0.5 + 1.5 * 4 =
  // 6.5 seconds.
  return {"RoundEval", {{"regular", regular}}, 0.5 + StepSeconds * (steps.Count() + 1), true};
}

// `game.actor` shoots with the card in `shownSlot`, against the other side's keeper.
Showing Penalty(const Game& game, const Uids& uids) {
  ValueDictionary foul{{"was_goal", game.IsGoal()}};
  for (const int seat : {0, 1}) {
    const Side& side = game.sides[seat];
    const bool shoots = seat == game.actor;
    foul[std::string(TeamKeys[seat])] =
        ValueDictionary{{"user_uid", uids[seat]},
                        {"card_id", shoots ? side.slots[game.shownSlot].card : side.keeper},
                        {"won", shoots == game.IsGoal()}};
  }
  return {"RoundEval", {{"foul", foul}}, PenaltySeconds, true};
}

}  // namespace

// Built from the first card of the catalogue at the first call and reused for every slot. The
// catalogue must therefore be loaded and not empty by then.
const Value& Back() {
  static const Value back = [] {
    const auto image = AllCards().front()->back();
    return ValueDictionary{{"slice_uid", image->slice_uid()},
                           {"slice_x_index", image->slice_x_index()},
                           {"slice_y_index", image->slice_y_index()}};
  }();
  return back;
}

// `view` has to be the game as `viewer` sees it, because that is what hides cards here. Empty
// slots are left out.
ValueDictionary Board(const Game& view, int seat, int viewer) {
  const Side& side = view.sides[seat];
  ValueList slots;
  for (int slot = 0; slot < SlotCount; ++slot) {
    const Slot& entry = side.slots[slot];
    if (entry.card == NoCard) continue;
    ValueDictionary told{{"slot", slot}, {"back", Back()}, {"revealed", entry.revealed}};
    // A hidden card shows its back and its slot, but its id must not be sent.
    if (entry.card != HiddenCard) told["card_id"] = entry.card;
    // Only the owner learns which of his cards have a partner. An unknown combo type counts as 0,
    // like "default".
    if (seat == viewer && side.PartnerSlot(slot) >= 0)
      told["combo_indicator"] = IndexIn(ComboTypes, FactsOf(entry.card).comboType).value_or(0);
    slots.Add(std::move(told));
  }
  ValueDictionary board{{"slots", std::move(slots)}};
  if (side.trainer != NoCard) board["trainer_id"] = side.trainer;
  if (side.pick) {
    std::vector<int> picked{side.pick->slot};
    if (side.pickedPartner >= 0) picked.push_back(side.pickedPartner);
    // Tells that a modification was used, but not which one.
    board["pick"] = ValueDictionary{{"slots", picked},
                                    {"aod", NameOf(side.pick->letter)},
                                    {"used_mod", side.pick->addOns[Modification] != NoCard}};
  }
  return board;
}

ValueDictionary PickCard(const Game& view) {
  return WithRequiredLetter(view, {{"can_substitute", view.sides[view.actor].CanSubstitute()}});
}

ValueDictionary PickLetter(const Game& view, int slot) {
  const Side& side = view.sides[view.actor];
  ValueList additionals;
  for (const AddOn kind : AddOnKinds) {
    // A kind without cards to offer is omitted. A bonus is therefore marked as required only when
    // there is one to choose.
    if (std::vector<int> offer = side.Offer(slot, kind); !offer.empty())
      additionals.Add(ValueDictionary{{"type", AddOnNames[kind]},
                                      {"required", kind == Bonus && view.RequiresBonus()},
                                      {"possible_card_ids", std::move(offer)}});
  }
  return WithRequiredLetter(
      view, {{"card_id", side.slots[slot].card}, {"slot", slot}, {"additionals", additionals}});
}

// Swaps the prefixes "team_a" and "team_b" in keys at any depth, so "team_a_score" becomes
// "team_b_score" and the reverse. Values stay as they are, including uids.
Value WithTeamsExchanged(const Value& message) {
  if (const auto* list = message.If<ValueList>()) {
    ValueList exchanged;
    for (const Value& item : *list) exchanged.Add(WithTeamsExchanged(item));
    return exchanged;
  }
  const auto* fields = message.If<ValueDictionary>();
  if (!fields) return message;
  ValueDictionary exchanged;
  for (const auto& [key, value] : *fields) {
    std::string name = key;
    // Both tests look at `key` and not at `name`; otherwise the second pass would swap the first
    // one's result back.
    for (const int team : {0, 1})
      if (key.starts_with(TeamKeys[team]))
        name = std::string(TeamKeys[1 - team]) + key.substr(TeamKeys[team].size());
    exchanged[name] = WithTeamsExchanged(value);
  }
  return exchanged;
}

// Call it only in a phase with a playback. The viewer matters for the stadium alone.
Showing Shown(const Game& game, const Uids& uids, int viewer) {
  switch (game.phase) {
    case Phase::Coin:
      return {
          "CoinFlip",
          {{"team_a_won", game.coinWinner == 0}, {"team_b_won", game.coinWinner == 1}, {"type", "starter"}},
          CoinSeconds};
    case Phase::Stadium: {
      // A viewer sees his opponent's stadium, or his own if the opponent has none. If only seat 0
      // has one, both see that. At least one side must have a stadium in this phase.
      const int owner = game.sides[1 - viewer].stadium == NoCard ? viewer : 1 - viewer;
      const Side& side = game.sides[owner];
      Showing reveal = Reveal("stadium_card", uids[owner], side.stadium, FactsOf(side.stadium).values);
      reveal.message["helped"] = PlayersOf(FactsOf(side.stadium).club, side);
      return reveal;
    }
    case Phase::Scouted: {
      // The scouted card belongs to the opponent of the player who scouts.
      const int owner = 1 - game.actor;
      const Slot& entry = game.sides[owner].slots[game.shownSlot];
      return Reveal("scout", uids[owner], entry.card, entry.training);
    }
    case Phase::Penalty:
      return Penalty(game, uids);
    // The remaining playback is the duel, which needs a pick on both sides.
    default:
      return Duel(game, uids);
  }
}

std::optional<Letter> ReadLetter(const Value& letter) {
  const auto index = IndexIn(LetterNames, letter);
  return index ? std::optional(Letters[*index]) : std::nullopt;
}

// A missing list means no add-ons, while a malformed one gives an empty result, so that callers
// can tell them apart. Whether the player may use the cards is left to the rules.
std::optional<AddOns> ReadAddOns(const Value& additionals) {
  AddOns addOns = NoAddOns;
  if (additionals.IsNull()) return addOns;
  if (!additionals.Is<ValueList>()) return {};
  for (const Value& item : additionals.As<ValueList>()) {
    const auto* entry = item.If<ValueDictionary>();
    if (!entry) return {};
    if (entry->Get("type") == Value("")) continue;  // how a client asks for a preview without any
    const auto kind = IndexIn(AddOnNames, entry->Get("type"));
    // A second card of the same kind makes the whole list invalid instead of replacing the first.
    if (!kind || addOns[*kind] != NoCard || !entry->Get("card_id").Is<int>()) return {};
    addOns[*kind] = entry->Get("card_id").As<int>();
  }
  return addOns;
}

}  // namespace Backend::ClassicMessages
