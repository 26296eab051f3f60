#pragma once

#include <array>
#include <optional>

#include "core/models/Card.h"
#include "core/models/CardBoost.h"
#include "core/models/CardRenderInfo.h"

// What one side of the pitch shows, with all that only the client knows between two messages of the server: the card in
// the hand, a substitution half done, the add-ons chosen so far. A step that isn't under way has default values.
namespace Match::Stores {

enum class CardState { Passive, Hovered, Active, Focused, Following, Snapped, Hide, Selectable };
enum class SlotState {
  Passive,
  Active,    // the substitute in the hand may go here
  SnappedTo  // the substitute is held over this slot
};

struct CardInfo {
  std::optional<int> CardId;                 // none when it lies face down
  std::shared_ptr<Core::Models::Card> Card;  // none when it lies face down or the catalogue lacks the id
  std::shared_ptr<Core::Models::CardImage> Image;  // the side that is up
  std::shared_ptr<Core::Models::CardRenderInfo> RenderInfo;
  std::shared_ptr<Core::Models::CardBoost> Boost;
  int ComboIndicator = -1;
  bool Revealed = false;
  CardState State = CardState::Passive;

  bool CanPosition(std::string_view letter) const { return Card && Card->HasPosition(letter); }
  bool IsFor(const CardInfo& other) const { return CardId ? CardId == other.CardId : Image == other.Image; }
};
using CardInfoPtr = std::shared_ptr<CardInfo>;

struct SlotInfo {
  int SlotNumber = -1;
  CardInfoPtr Card;
  SlotState State = SlotState::Passive;

  bool IsEmpty() const { return !Card; }
};

struct PlayerInfo {
  std::string Uid;
  std::optional<int> HoveredSlot;
};

struct PickInfo {
  std::vector<CardInfoPtr> PickedCards;
  std::string CardValueType;  // empty until it is chosen
  bool UsedModification = false;
};

struct DropInfo {
  std::vector<CardInfoPtr> DropCards;  // the card that is being substituted
};

struct PickCardInfo {
  bool IsPicking = false;
  int PickedSlotNumber = -1;
  std::string RestrictedCardValueType;  // empty when any letter will do
  bool CanSubstitute = false;
  bool LiftedFromBench = false;  // the last card that he has lifted, which chooses the hint
};

struct SubstituteInfo {
  enum class Step { None, PickingOut, PickingIn, PickingTo, Finished };
  Step Now = Step::None;
  int PickedOutSlotNumber = -1, PickedInSlotNumber = -1, PickedToSlotNumber = -1;

  bool IsPickingOut() const { return Now == Step::PickingOut; }
  bool IsPickingIn() const { return Now == Step::PickingIn; }
  bool IsPickingTo() const { return Now == Step::PickingTo; }
  bool IsPending() const { return IsPickingIn() || IsPickingTo(); }
  bool IsRunning() const { return IsPickingOut() || IsPending(); }
};

struct AddonCardInfo {
  int AddonId = -1;  // the card's id
  std::shared_ptr<Core::Models::Card> Card;
  int Amount = 1;
  CardState State = CardState::Active;  // `Passive` while it is chosen
};
using AddonCardInfoPtr = std::shared_ptr<AddonCardInfo>;

// What is offered of one type of add-on. A card is either among the possible ones or the chosen one.
struct AvailableInfo {
  std::string Type;
  bool Required = false;
  List<AddonCardInfoPtr> PossibleCards;
  AddonCardInfoPtr Chosen;
};

struct BrowseInfo {
  static constexpr int PerPage = 4;
  std::string CurrentType;
  int CurrentIndex = 0;  // of the first card shown
  bool HasPrev = false, HasNext = false;
};

struct AddonsInfo {
  std::vector<AvailableInfo> Availables;  // the offered types, in the order of `AdditionalType::All`
  BrowseInfo Browse;

  bool IsRelevant() const { return !Availables.empty(); }
  std::string NotFulfilledType() const;  // the first required one without a card, or empty
  const AvailableInfo* GetAvailable(std::string_view type) const;  // none when it isn't offered
  AvailableInfo* GetAvailable(std::string_view type);
  AddonCardInfoPtr GetAddon(std::string_view type) const;  // the chosen card, or none
  void BrowseTo(std::string type, int index = 0);          // a page that doesn't exist changes nothing
};

struct PickAodInfo {
  bool IsPicking = false;
  std::string RestrictedCardValueType, PickedCardValueType;
  Core::Models::CardValues EstimatedEffect;
  AddonsInfo Addons;
};

struct PickPenaltyShooterInfo {
  bool IsPicking = false;
  int PickedSlotNumber = -1;
};

struct PickOpponentCardInfo {
  bool IsPicking = false;
  std::string Type;
};

class GameState {
 public:
  static constexpr int SlotCount = 21;

  GameState();

  bool IsMe = false;
  PlayerInfo Player;
  std::array<SlotInfo, SlotCount> Slots;  // by their numbers
  PickInfo Pick;
  DropInfo Drop;
  // The own player's steps; the opponent's state mirrors them.
  PickCardInfo PickCard;
  SubstituteInfo Substitute;
  PickAodInfo PickAod;
  PickPenaltyShooterInfo PickPenaltyShooter;
  PickOpponentCardInfo PickOpponentCard;

  SlotInfo GetSlot(int number) const;                 // an empty one for a number that doesn't exist
  CardInfoPtr SetSlot(int number, CardInfoPtr card);  // returns the card that lay there

  // The first that fits, or none.
  template <class Predicate>
  const SlotInfo* FindSlot(Predicate fits) const {
    const auto found = std::find_if(Slots.begin(), Slots.end(), fits);
    return found == Slots.end() ? nullptr : &*found;
  }

  // Derive the display states from the steps. A card in the player's hand goes back to its place.
  void UpdateCardStates();
  void UpdateSlotStates();
  void UpdateStates();

  // Whether the position of the substitute in slot `from` lets him come on: into the given slot, or into any.
  bool MayComeOn(int from, const SlotInfo& slot) const;
  bool MayComeOn(int from) const;

 private:
  CardState BuildCardState(const SlotInfo& slot) const;
  SlotState BuildSlotState(const SlotInfo& slot) const;
};

}  // namespace Match::Stores
