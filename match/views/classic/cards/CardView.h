#pragma once

#include "engine/mediation/Mapped.h"
#include "match/views/classic/cards/Indicators.h"
#include "match/views/classic/cards/MovingCard.h"

namespace Match::Views::Classic::Cards {

// A drop zone for the cards of the own slots; `slot` is the number of the dragged card's slot.
class ISlotDropZone : public IDropZone {
 public:
  virtual bool IsFreeFor(int /*slot*/) const { return true; }
  virtual Actions::Game::GameAction Snap(int slot) const { return Actions::Game::SnapCard{slot}; }
  virtual Actions::Game::GameAction Drop(int slot) const = 0;
};

struct CardMapping : MovingCardMapping {
  Field<Object> DefaultPicture{this, "DefaultPicture"};  // for a card that the catalogue lacks
  Field<Transform> HintOrigin{this, "HintOrigin"};
  Field<DetailsMapping> Details{this, "Details"};
  Field<Vector2> DetailsPositionTop{this, "DetailsPositionTop"};
  Field<Vector2> DetailsPositionBottom{this, "DetailsPositionBottom"};
  Field<ComboIndicatorMapping> ComboIndicator{this, "ComboIndicator"};
  Field<RevealedMapping> RevealedIndicator{this, "RevealedIndicator"};
  Field<Cards::CardAnimatorController> CardAnimatorController{this, "CardAnimatorController"};
};

// A player's card on the pitch.
class CardView : public Qel::Mediation::Mapped<CardMapping, MovingCard>, public IPointerClick {
 public:
  CardView();
  void PostConstruct() override;
  void LateUpdate() override;
  void OnPointerClick(const PointerEvent&) override;
  void OnKey(const KeyEvent& event) override;

  // Picked and dropped cards have no slot.
  void Render(Stores::GameStore& store, Stores::CardInfoPtr card, Transform& target, std::optional<int> slot);
  bool IsFaceDown() const { return card && !card->CardId; }
  bool IsFor(const Stores::PlayerInfo& player, const Stores::CardInfo& other) const;  // also in the pool
  void OnEnterMakePickOnYourField();
  Transform& HintOrigin() const { return *ui->HintOrigin; }

 private:
  std::optional<Action> ActionFor(Gesture gesture, IDropZone* zone) const override;
  void ShowDetails(bool shows);

  Stores::CardInfoPtr card;
  std::string playerUid;
  std::optional<int> slot;
  bool firstTurnHighlightDone = false;
  Ref<ComboIndicatorView> comboIndicatorView;
  Ref<RevealedView> revealedView;
  Ref<DetailsView> detailsView;
};

// Prefers the view that showed the same card before, whose pictures are still there.
class CardViewPool : public Qel::Pooling::Pool<CardView> {
 public:
  CardViewPool(Object& parent, std::shared_ptr<Template> prefab);

  Ref<CardView> GetFor(const Stores::PlayerInfo& player, const Stores::CardInfo& card);
  // The card's view on the pitch, or none.
  Ref<CardView> Find(const Stores::PlayerInfo& player, const Stores::CardInfo& card) const;
};

}  // namespace Match::Views::Classic::Cards
