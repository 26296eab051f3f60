#pragma once

#include "cards/evolution/Evolution.h"
#include "cards/shared/behaviours/ButtonStates.h"
#include "cards/shared/behaviours/OverlayHolders.h"
#include "cards/shared/views/Card3D.h"
#include "engine/mediation/Mapped.h"

// The cards of screens and dialogs. Their templates lie in `resources/Cards/` and fill the size that they are given:
//
//   <Use path="Cards/Card2D" field="Card" size="340 474"/>
//   card = ui->Card->AddView<Card2DView>();
namespace Shared::Views {

using Services::Overlay::BoostPointer;
using Services::Overlay::CardPointer;

// Tells for each combo partner of a card whether the player has it. `has` takes a card id.
template <class Has>
Combos CombosOf(const Core::Models::Card& card, const Has& has) {
  Combos combos;
  for (const Core::Models::CardCombo& combo : card.combos()) combos[combo] = has(combo.combo_player_id);
  return combos;
}

namespace Card2D {

struct Card2DMapping : Qel::Mediation::ViewMapping {
  Field<ComposedCardRenderer::Behaviours::EngineUICardImage> CardImage{this, "CardImage"};
  Field<Behaviours::EngineUICardOverlayHolder> CardOverlay{this, "CardOverlay"};
  Field<TrainedCardMapping> IsTrained{this, "IsTrained"};
};

// A card that shows the floating overlay while it is held.
class Card2DView : public Qel::Mediation::Mapped<Card2DMapping> {
 public:
  void PostConstruct() override;
  // An empty uid stands for the own player, a null card clears the view, and a null boost is looked up.
  void UpdateView(const std::string& userUid, const CardPointer& card, Combos combos = {},
                  BoostPointer boost = nullptr, std::optional<int> slotForBonus = {});
  void Clear() { UpdateView("", nullptr); }
  const CardPointer& Card() const { return ui->CardImage->Card(); }

 private:
  Injected<Core::Services::ICardBoostResolver> BoostResolver{this};
  Ref<TrainedCardView> trainedView;
};

}  // namespace Card2D

namespace DialogCard {

namespace Classic {

struct ClassicCardMapping : Qel::Mediation::ViewMapping {
  Field<ComposedCardRenderer::Behaviours::EngineUICardImage> CardImage{this, "CardImage"};
  Field<Behaviours::PersistentCardOverlayHolder> CardOverlay{this, "CardOverlay"};
};

// A card that opens the lightbox when it is tapped.
class ClassicCardView : public Qel::Mediation::Mapped<ClassicCardMapping> {
 public:
  void Show(const CardPointer& card, Combos combos = {});
  void Hide() { GetObject().SetActive(false); }
  void Clear() { ui->CardImage->Clear(); }
};

}  // namespace Classic

struct EvolutionCardMapping : Qel::Mediation::ViewMapping {
  Field<Evolution::Views::Shared::EvoHandCardMapping> EvoCard{this, "EvoCard"};
  Field<Behaviours::PersistentCardOverlayHolder> CardOverlay{this, "CardOverlay"};
};

class EvolutionCardView : public Qel::Mediation::Mapped<EvolutionCardMapping> {
 public:
  void PostConstruct() override;
  void Show(const CardPointer& card);
  void Hide() { GetObject().SetActive(false); }

 private:
  Injected<Evolution::Controllers::ICardController> EvoCardController{this};
  Ref<Evolution::Views::Shared::EvoHandCardView> handCard;
};

struct DialogCardMapping : Qel::Mediation::ViewMapping {
  Field<Classic::ClassicCardMapping> ClassicCard{this, "ClassicCard"};
  Field<EvolutionCardMapping> EvolutionCard{this, "EvolutionCard"};
};

// A classic or an evolution card, whichever the card is.
class DialogCardView : public Qel::Mediation::Mapped<DialogCardMapping> {
 public:
  void PostConstruct() override;
  void Render(const CardPointer& card);  // or none
  void Hide() { Render(nullptr); }

 private:
  Ref<Classic::ClassicCardView> classicView;
  Ref<EvolutionCardView> evolutionView;
};

}  // namespace DialogCard

namespace PickableCard {

struct PickableCardMapping : Qel::Mediation::ViewMapping {
  Field<Card2D::Card2DMapping> Card{this, "Card"};
  Field<Transform> PickCardHolder{this, "PickCardHolder"};
  Field<Transform> PlusIconHolder{this, "PlusIconHolder"};
  Field<Transform> ChangeIconHolder{this, "ChangeIconHolder"};
  Field<Behaviours::ButtonStates::AnimatedButtonStates> AnimatedButtonStates{this, "AnimatedButtonStates"};
  Field<Label> CardLabel{this, "CardLabel", Optional};
  Field<float> CardSelectedAlpha{this, "CardSelectedAlpha", 1};
  Field<float> NoCardSelectedAlpha{this, "NoCardSelectedAlpha", 0};
};

// A slot that the player taps to pick a card, or another one.
class PickableCardView : public Qel::Mediation::Mapped<PickableCardMapping> {
 public:
  Signal<> ClickSignal;

  void PostConstruct() override;
  const CardPointer& Card() const { return cardView->Card(); }
  void SetCard(const CardPointer& card);  // or none
  bool Active() const { return GetObject().ActiveSelf(); }
  void SetActive(bool value) { GetObject().SetActive(value); }

 private:
  Injected<Core::Localizers::ICardLocalizer> Localizer{this};
  Ref<Card2D::Card2DView> cardView;
};

}  // namespace PickableCard
}  // namespace Shared::Views
