/*
 * Ties the parts of the floating card panel to the view that fills them. The view reaches the
 * parts through `ui`, adds partial views to some of them in PostConstruct and keeps these for all
 * later calls of Show and Hide. The small card is the one optional part, so its view is tested
 * before use, while the others are used without a test.
 */
#pragma once

#include "cards/shared/views/FlatCards.h"
#include "cards/shared/views/GoalMatrix.h"
#include "core/services/HostServices.h"
#include "engine/mediation/Mapped.h"
#include "engine/ui/Canvas.h"

namespace Shared::Views {

struct CardOverlayMapping : Qel::Mediation::ViewMapping {
  // The leading colons are needed because the field has the same name as its type.
  Field<::Canvas> Canvas{this, "Canvas"};
  // The panel is kept inside this rectangle, and the card's screen point is converted to its
  // coordinates.
  Field<Transform> FullSizeContainer{this, "FullSizeContainer"};
  Field<Transform> Overlay{this, "Overlay"};
  // The panel is narrower by these while they are empty.
  Field<Transform> ComboCardBounds{this, "ComboCardBounds"};
  Field<Transform> GoalMatrixBounds{this, "GoalMatrixBounds"};
  Field<Label> CardLabel{this, "CardLabel"};
  Field<Card2D::Card2DMapping> Card{this, "Card", Optional};
  Field<CardValuesWithBoostsMapping> CardValues{this, "CardValues"};
  Field<Views::GoalMatrix::GoalMatrixMapping> GoalMatrix{this, "GoalMatrix"};
  Field<ComboCardsMapping> ComboCards{this, "ComboCards"};
  // Moves between the two positions below: the default one for a card with values, the other for a
  // card without.
  Field<Transform> NameHolder{this, "NameHolder"};
  Field<Transform> DefaultNamePosition{this, "DefaultNamePosition"};
  Field<Transform> NoCardValuesNamePosition{this, "NoCardValuesNamePosition"};
  Field<SlotBonusMapping> SlotBonus{this, "SlotBonus"};
  Field<CardRealDataMapping> RealData{this, "RealData"};
};

// A card's details, floating above it and always inside the screen.
class CardOverlayView : public Qel::Mediation::Mapped<CardOverlayMapping> {
 public:
  static constexpr const char* Path = "CardOverlay/CardOverlay";

  void PostConstruct() override;
  // Needs a card in the info. It can be called again without Hide, since it sets the parts anew.
  void Show(const Services::Overlay::CardOverlayInfo& info);
  void Hide();

 private:
  bool ShowValues(const Services::Overlay::CardOverlayInfo& info);  // whether the card has any
  // Has to follow ShowValues, which decides whether the goal matrix is active and so how wide the
  // panel counts.
  void Place(const Services::Overlay::CardOverlayInfo& info);

  Injected<Core::Services::ICardBoostResolver> CardBoostResolver{this};
  Injected<Core::Localizers::ICardLocalizer> Localizer{this};
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
  Injected<Core::Services::IWorldResolver> WorldResolver{this};
  Ref<CardValuesWithBoostsView> valuesView;
  Ref<CardRealDataView> realDataView;
  Ref<SlotBonusView> slotBonusView;
  Ref<GoalMatrix::GoalMatrixView> goalMatrixView;
  Ref<ComboCardsView> comboCardsView;
  Ref<Card2D::Card2DView> cardView;  // or none
};

}  // namespace Shared::Views
