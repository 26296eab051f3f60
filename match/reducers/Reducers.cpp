/*
 * Turns actions into changes of a game state and tells the server about the player's picks. A
 * controller state change rebuilds the state from the player model and the state machine, and arms
 * the step that is now asked for. Gestures then work on that state: they move cards, and a
 * completed pick disarms its step before or while the teller or the controller is called, so a
 * repeated action finds nothing to do. Add-ons are browsed and chosen inside the offer until the
 * letter is accepted.
 */
#include "match/reducers/Reducers.h"

namespace Match::Reducers::Game {
namespace {

using namespace Stores;
namespace Action = Actions::Game;
using Controllers::Classic::GameController;
using Controllers::Classic::GameTeller;
using Core::Models::PositionType;
using Step = SubstituteInfo::Step;

// A reducer is whatever can be called with the state and the actions that it handles. All hear each action, in order.
template <class... Reducers>
GameStore::Reducer Combined(Reducers... chain) {
  // The chain is captured by value, so the reducers live as long as the store's function. What
  // they refer to is not copied.
  return [=](GameState& state, const Action::GameAction& any) {
    const auto offer = [&](const auto& reducer) {
      std::visit(
          [&](const auto& action) {
            // Decided at compile time for each pair of reducer and action. A reducer without a
            // fitting overload is passed over silently, so a changed signature causes no error
            // here; the action just stops arriving.
            if constexpr (requires { reducer(state, action); }) reducer(state, action);
          },
          any);
    };
    (offer(chain), ...);
  };
}

// Following the server

class GameControllerStateChangeReducer {
 public:
  GameControllerStateChangeReducer(const GameController& controller, const Models::Player& player,
                                   const Core::Services::ICardRepository& cards)
      : controller(controller), states(controller.States), player(player), cards(cards) {}

  void operator()(GameState& state, const Action::GameControllerStateChange&) const {
    // Starting from an empty state drops whatever a gesture left behind, such as a half-finished
    // substitution or a chosen add-on. Only the player's uid and hovered slot are carried over.
    // The order below matters: TakePick needs IsMe and the filled slots, and UpdateStates has to
    // see the final slots and the armed step.
    GameState fresh;
    fresh.Player = state.Player;
    fresh.IsMe = controller.CurrentUserUid() == player.user_uid();
    for (SlotInfo& slot : fresh.Slots) slot.Card = CardIn(slot.SlotNumber);
    TakePick(fresh);
    Arm(fresh);
    fresh.UpdateStates();
    state = std::move(fresh);
  }

 private:
  CardInfoPtr CardIn(int number) const {
    const auto slot = player.slots().Find(number);
    if (!slot || slot->is_empty()) return nullptr;
    const auto info = std::make_shared<CardInfo>(CardInfo{.CardId = slot->card_id(), .Image = slot->back()});
    if (info->CardId) {
      info->Card = cards.Get(*info->CardId);
      // A known card shows its front instead of the slot's back. If the catalogue lacks the id,
      // the card has no image, but it still occupies the slot.
      info->Image = info->Card ? info->Card->front() : nullptr;
      info->Boost = controller.CardBoosts->GetBoost(player.user_uid(), info->Card.get());
      info->ComboIndicator = slot->combo_indicator().value_or(-1);
      info->Revealed = slot->revealed();
    }
    // Also made for a face-down card, with a null card inside.
    info->RenderInfo = std::make_shared<Core::Models::CardRenderInfo>(info->Card);
    return info;
  }

  // Picked cards lie in the pick row instead of on their slots.
  void TakePick(GameState& state) const {
    std::vector<int> picked;
    // A pick from the server wins. Without one, the card whose letter is being chosen already lies
    // in the pick row, but only on the own side, since both stores read the same state machine.
    if (const auto pick = player.pick(); pick && !pick->slots().empty()) {
      picked = pick->slots();
      state.Pick = {.CardValueType = pick->aod(), .UsedModification = pick->used_modification()};
    } else if (state.IsMe && states.IsIn(states.OwnPickAoD)) {
      picked = {states.OwnPickAoD->Info.slot()};
    }
    // SetSlot hands back the card it replaces, so the card moves from its slot to the row. An
    // empty slot adds nothing.
    for (int number : picked)
      if (auto card = state.SetSlot(number, nullptr)) state.Pick.PickedCards.push_back(std::move(card));
  }

  void Arm(GameState& state) const {
    // At most one step is armed, by the first state that matches. Both stores are armed alike, but
    // their chains differ: only ForMe handles PickCard and only ForOther handles SelectCard.
    if (states.IsIn(states.OwnPickCard)) {
      state.PickCard = {true, 0, states.OwnPickCard->RestrictedAoD, states.OwnPickCard->CanSubstitute};
      if (state.PickCard.CanSubstitute) state.Substitute = {Step::PickingOut};
    } else if (states.IsIn(states.OwnPickPenaltyShooter)) {
      state.PickPenaltyShooter = {true, 0};
    } else if (states.IsIn(states.OwnPickOpponentCard)) {
      state.PickOpponentCard = {true, states.OwnPickOpponentCard->Type};
    } else if (states.IsIn(states.OwnPickAoD)) {
      const Models::PickAoDInfo& offer = states.OwnPickAoD->Info;
      state.PickAod = {
          .IsPicking = true, .RestrictedCardValueType = offer.restricted_aod(), .Addons = Addons(offer)};
      // Until the server's first estimate comes.
      if (const auto card = cards.Get(offer.card_id())) state.PickAod.EstimatedEffect = card->card_values();
    }
  }

  AddonsInfo Addons(const Models::PickAoDInfo& offer) const {
    AddonsInfo addons;
    // Follows the order of All, not that of the offer. If the server lists bonus before combo,
    // combo still comes first and is the type that browsing opens with.
    for (const char* type : Models::AdditionalType::All) {
      if (const auto additional = offer.additionals.GetAdditionalForType(type))
        addons.Availables.push_back({type, additional->required(), Grouped(additional->possible_card_ids())});
    }
    if (addons.IsRelevant()) addons.BrowseTo(addons.Availables.front().Type);
    return addons;
  }

  List<AddonCardInfoPtr> Grouped(const std::vector<int>& ids) const {
    List<AddonCardInfoPtr> grouped;
    // Copies become one entry with a higher Amount, in the order of first appearance: 7, 9, 7
    // gives an entry for 7, raised once, and one for 9. Ids that the catalogue doesn't know are
    // left out.
    for (int id : ids) {
      if (const auto same = grouped.Find([&](const auto& addon) { return addon->AddonId == id; })) {
        ++same->Amount;
      } else if (const auto card = cards.Get(id)) {
        grouped.Add(std::make_shared<AddonCardInfo>(AddonCardInfo{id, card}));
      }
    }
    return grouped;
  }

  const GameController& controller;
  const Controllers::Classic::GameMachine& states;
  const Models::Player& player;
  const Core::Services::ICardRepository& cards;
};

struct PlayerChangeReducer {
  void operator()(GameState& state, const Action::PlayerChange& action) const {
    state.Player = {action.Uid, action.HoveredSlot};
    state.UpdateCardStates();
  }
};

struct PreviewPickEffectReducer {
  void operator()(GameState& state, const Action::PreviewPickEffect& action) const {
    // An estimate may arrive after the letter was accepted or the choice aborted; it is dropped
    // then.
    if (state.PickAod.IsPicking) state.PickAod.EstimatedEffect = action.EstimatedEffect;
  }
};

// Cards on the pitch

// Lifts, drags and returns a card.
struct HandReducer {
  GameTeller& teller;

  static void Hold(GameState& state, int slot, CardState how) {
    // Works out all states anew first, so that a card held before is let go. Callers must change
    // the step before they call Hold, and set extra marks after it.
    state.UpdateStates();
    if (const auto card = state.GetSlot(slot).Card) card->State = how;
  }
  void operator()(GameState& state, const Action::FocusCard& action) const {
    SubstituteInfo& substitute = state.Substitute;
    if (substitute.IsPending()) {  // another one may be in the hand already
      substitute.PickedInSlotNumber = action.SlotNumber;
      substitute.Now = Step::PickingTo;
    } else {
      state.PickCard.LiftedFromBench =
          PositionType::FromSlotNumber(action.SlotNumber) == PositionType::SUBSITUTION;
    }
    Hold(state, action.SlotNumber, CardState::Focused);
    teller.HoverSlot(action.SlotNumber);
  }
  void operator()(GameState& state, const Action::FollowCard& action) const {
    Hold(state, action.SlotNumber, CardState::Following);
  }
  void operator()(GameState& state, const Action::SnapCard& action) const {
    Hold(state, action.OwnerSlotNumber, CardState::Snapped);
    // After Hold, because its UpdateStates would otherwise run over this mark.
    for (SlotInfo& slot : state.Slots)
      if (slot.SlotNumber == action.SnapSlotNumber) slot.State = SlotState::SnappedTo;
  }
  void operator()(GameState& state, const Action::ReturnCard&) const {
    // Takes back only the choice of the incoming card. The dropped card and its slot number stay,
    // so another card can be lifted next.
    if (state.Substitute.IsPickingTo()) {
      state.Substitute.PickedInSlotNumber = -1;
      state.Substitute.Now = Step::PickingIn;
    }
    state.UpdateStates();
  }
};

CardInfoPtr TakeOff(GameState& state, int slot) {
  // The card object itself is handed on, not a copy. The result is null for an empty slot, which
  // callers must check.
  const CardInfoPtr card = state.SetSlot(slot, nullptr);
  if (card) card->State = CardState::Passive;
  return card;
}

// The pick zone takes the round's card or the penalty's shooter, whichever is asked for.
struct PickCardReducer {
  GameTeller& teller;

  void operator()(GameState& state, const Action::PickCard& action) const {
    // Arm sets at most one of the two steps, so a single action leads to at most one message.
    if (Take(state, state.PickCard, action.SlotNumber)) teller.PickCard(action.SlotNumber);
    if (Take(state, state.PickPenaltyShooter, action.SlotNumber))
      teller.PickPenaltyShooter(action.SlotNumber);
  }
  static bool Take(GameState& state, auto& step, int slot) {
    // Reads and clears the flag in one go. A second PickCard before the server's next state
    // therefore returns false and sends nothing.
    if (!std::exchange(step.IsPicking, false)) return false;
    step.PickedSlotNumber = slot;
    if (const auto card = TakeOff(state, slot)) state.Pick.PickedCards = {card};
    state.UpdateStates();
    return true;
  }
};

// A field card goes to the drop zone, then a card from the bench to a slot.
struct PickSubstituteReducer {
  GameController& controller;

  void operator()(GameState& state, const Action::DropCard& action) const {
    if (const auto card = TakeOff(state, action.SlotNumber)) state.Drop.DropCards = {card};
    // The slot number is kept for the later message and for AbortPickSubstitute, which puts the
    // card back there. Outside of a substitution the card only moves to the drop zone.
    if (state.Substitute.IsPickingOut()) state.Substitute = {Step::PickingIn, action.SlotNumber};
    state.UpdateStates();
  }
  void operator()(GameState& state, const Action::PlaceCard& action) const {
    // Taken off first, then set, so the card is never on two slots. If the source is empty, the
    // target keeps its card.
    if (const auto card = TakeOff(state, action.FromSlotNumber)) state.SetSlot(action.ToSlotNumber, card);
    if (SubstituteInfo& substitute = state.Substitute; substitute.IsPickingTo()) {
      substitute.PickedToSlotNumber = action.ToSlotNumber;
      substitute.Now = Step::Finished;
      state.Drop = {};
      // The incoming slot is the one remembered by FocusCard, not FromSlotNumber. With slot 4
      // dropped, 12 lifted and 4 as the target, the call is PickSubstitute(4, 12, 4).
      controller.PickSubstitute(substitute.PickedOutSlotNumber, substitute.PickedInSlotNumber,
                                action.ToSlotNumber);
    }
    state.UpdateStates();
  }
  void operator()(GameState& state, const Action::AbortPickSubstitute&) const {
    if (!state.Substitute.IsRunning()) return;
    if (!state.Drop.DropCards.empty()) {
      // Must come before the step is reset, which would lose PickedOutSlotNumber. The exchange
      // empties the drop zone, and its temporary result lives until SetSlot has returned.
      state.SetSlot(state.Substitute.PickedOutSlotNumber, std::exchange(state.Drop, {}).DropCards.front());
      state.Substitute = {Step::PickingOut};
    }
    state.UpdateStates();
  }
};

struct PickOpponentCardReducer {
  GameTeller& teller;

  void operator()(GameState& state, const Action::SelectCard& action) const {
    // The flag is cleared before Hold, so the states are worked out with the step already over.
    if (!std::exchange(state.PickOpponentCard.IsPicking, false)) return;
    teller.PickOpponentCard(action.SlotNumber);
    HandReducer::Hold(state, action.SlotNumber, CardState::Hovered);
  }
};

// The letter and its add-ons

struct PickAodReducer {
  GameTeller& teller;

  void operator()(GameState& state, const Action::AbortPickCardValueType&) const {
    if (std::exchange(state.PickAod.IsPicking, false)) teller.AbortAoD();
  }
  void operator()(GameState& state, const Action::PickCardValueType& action) const {
    PickAodInfo& pick = state.PickAod;
    if (!pick.IsPicking) return;
    // Remembered even if the pick can't finish yet. While a type is still missing, the browser
    // turns to it and the step stays armed, so the letter has to be sent again once the card is
    // chosen. An empty letter goes through the same check but never ends the pick.
    pick.PickedCardValueType = action.CardValueType;
    if (const std::string missing = pick.Addons.NotFulfilledType(); !missing.empty())
      return pick.Addons.BrowseTo(missing);
    if (action.CardValueType.empty()) return;

    pick.IsPicking = false;
    state.Pick.CardValueType = action.CardValueType;
    Models::PickAoD choice{action.CardValueType};
    // Only types with a chosen card are part of the answer, unlike in the preview, which also has
    // an entry for the open ones.
    for (const AvailableInfo& available : pick.Addons.Availables)
      if (available.Chosen) choice.Additionals[available.Type] = available.Chosen->AddonId;
    teller.PickAoD(choice);
  }
};

// Passes actions on to a reducer of the add-ons, while there are some to choose from.
template <class Reducer>
auto WhileBrowsing(Reducer reducer) {
  // The constraint is what the test in Combined sees. Without it the lambda would seem to accept
  // every action, and its body would fail to compile for those that the reducer doesn't know.
  return [=]<class A>(GameState& state, const A& action)
    requires std::invocable<const Reducer&, AddonsInfo&, const A&>
  {
    if (state.PickAod.IsPicking && state.PickAod.Addons.IsRelevant()) reducer(state.PickAod.Addons, action);
  };
}

struct BrowseAvailableAddonsReducer {
  void operator()(AddonsInfo& addons, const Action::SelectAvailableAddonsCurrentType& action) const {
    addons.BrowseTo(action.Type);
  }
  void operator()(AddonsInfo& addons, const Action::SelectAvailableAddonsNextPage&) const { Turn(addons, 1); }
  void operator()(AddonsInfo& addons, const Action::SelectAvailableAddonsPrevPage&) const {
    Turn(addons, -1);
  }

  static void Turn(AddonsInfo& addons, int pages) {
    // CurrentIndex counts cards, not pages, hence the multiplication.
    addons.BrowseTo(addons.Browse.CurrentType, addons.Browse.CurrentIndex + pages * BrowseInfo::PerPage);
  }
};

struct HandleAvailableAddonsReducer {
  GameTeller& teller;

  void operator()(AddonsInfo& addons, const Action::FocusAvailableAddon& action) const {
    Hold(addons, action.AddonId, CardState::Focused);
  }
  void operator()(AddonsInfo& addons, const Action::FollowAvailableAddon& action) const {
    Hold(addons, action.AddonId, CardState::Following);
  }
  void operator()(AddonsInfo& addons, const Action::SnapAvailableAddon& action) const {
    Hold(addons, action.AddonId, CardState::Snapped);
  }
  void operator()(AddonsInfo& addons, const Action::ReturnAvailableAddon& action) const {
    Hold(addons, action.AddonId, CardState::Active);
  }
  void operator()(AddonsInfo& addons, const Action::DropAvailableAddon& action) const {
    AvailableInfo& shown = Shown(addons);
    // Searches only the type on display. An id that isn't in its list, for instance one already
    // chosen, changes nothing and asks for no preview.
    if (const auto card =
            shown.PossibleCards.Find([&](const auto& one) { return one->AddonId == action.AddonId; }))
      Choose(addons, shown, card);
  }
  void operator()(AddonsInfo& addons, const Action::RemoveUsedAddon& action) const {
    // Passing null takes the card off without a successor. A type with nothing chosen is skipped.
    if (addons.GetAddon(action.Type)) Choose(addons, *addons.GetAvailable(action.Type), nullptr);
  }

  // Relies on CurrentType being one of the offered types. Arm's setup opens the first of them, and
  // WhileBrowsing keeps actions away when there are none.
  static AvailableInfo& Shown(AddonsInfo& addons) { return *addons.GetAvailable(addons.Browse.CurrentType); }

  static void Hold(AddonsInfo& addons, int id, CardState how) {
    // At most one entry is held; the others go back to Active. ReturnAvailableAddon passes Active
    // as well and so resets the whole list.
    for (const auto& card : Shown(addons).PossibleCards)
      card->State = card->AddonId == id ? how : CardState::Active;
  }

  // The card chosen before goes to the end of its list.
  void Choose(AddonsInfo& addons, AvailableInfo& available, const AddonCardInfoPtr& card) const {
    // With A, B, C on offer, choosing B leaves A, C. Choosing A next first appends B, giving A, C,
    // B, and then removes A, so that C, B remain.
    if (const auto former = std::exchange(available.Chosen, card)) {
      former->State = CardState::Active;
      available.PossibleCards.Add(former);
    }
    if (card) {
      card->State = CardState::Passive;
      available.PossibleCards.Remove(card);
    }
    const int index = addons.Browse.CurrentIndex;
    // The list may have become too short for the current page. If the page starts at index 4 and
    // four cards are left, 4 < 4 fails and browsing returns to 0; otherwise the page stays.
    addons.BrowseTo(addons.Browse.CurrentType, index < Shown(addons).PossibleCards.Count() ? index : 0);

    Models::PickAdditionals chosen;  // all types without a card share one empty entry
    for (const char* type : Models::AdditionalType::All) {
      const auto addon = addons.GetAddon(type);
      // With only combo card 12 chosen, the result is combo with 12 and one further entry with -1
      // for the two open types.
      chosen[addon ? type : ""] = addon ? addon->AddonId : -1;
    }
    teller.PreviewPickEffect(chosen);
  }
};

}  // namespace

GameStore::Reducer ForMe(GameController& controller, const Models::Player& me,
                         const Core::Services::ICardRepository& cards) {
  // Looked up once, so Teller must be set by now, and a teller assigned later wouldn't reach these
  // reducers.
  GameTeller& teller = *controller.Teller;
  // No action is handled by two of these, so their order has no effect at present. It would as
  // soon as two reducers share an action.
  return Combined(GameControllerStateChangeReducer(controller, me, cards), PlayerChangeReducer{},
                  HandReducer{teller}, PickCardReducer{teller}, PickAodReducer{teller},
                  WhileBrowsing(BrowseAvailableAddonsReducer{}),
                  WhileBrowsing(HandleAvailableAddonsReducer{teller}), PickSubstituteReducer{controller},
                  PreviewPickEffectReducer{});
}

GameStore::Reducer ForOther(GameController& controller, const Models::Player& other,
                            const Core::Services::ICardRepository& cards) {
  // Gestures such as FocusCard or DropCard have no reducer here and leave this store unchanged.
  return Combined(GameControllerStateChangeReducer(controller, other, cards),
                  PickOpponentCardReducer{*controller.Teller}, PlayerChangeReducer{});
}

}  // namespace Match::Reducers::Game
