#pragma once

#include "cards/shared/views/CardValues.h"
#include "cards/shared/views/GoalMatrix.h"
#include "core/controllers/RealtimeControllers.h"
#include "core/services/HostServices.h"
#include "engine/animation/Animator.h"
#include "engine/mediation/Mapped.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/async/ITiming.h"
#include "match/stores/GameState.h"

// What a card of the pitch carries with it.
namespace Match::Views::Classic::Cards {

struct DetailsMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Box{this, "Box"};
  Field<Shared::Views::CardValuesWithBoostsMapping> CardValuesWithBoosts{this, "CardValuesWithBoosts"};
  Field<Shared::Views::CardRealDataMapping> RealData{this, "RealData"};
  Field<Shared::Views::GoalMatrix::GoalMatrixMapping> GoalMatrix{this, "GoalMatrix"};
  Field<Shared::Views::SlotBonusMapping> SlotBonus{this, "SlotBonus"};
};

// The box beside a lifted card. Whoever lifts the card shows it.
class DetailsView : public Qel::Mediation::Mapped<DetailsMapping> {
 public:
  void PostConstruct() override;
  void Render(const Stores::CardInfo& info, std::optional<int> slotForBonus);

 private:
  Ref<Shared::Views::CardValuesWithBoostsView> valuesView;
  Ref<Shared::Views::CardRealDataView> realDataView;
  Ref<Shared::Views::GoalMatrix::GoalMatrixView> goalMatrixView;
  Ref<Shared::Views::SlotBonusView> slotBonusView;
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
  Injected<Core::Services::IWorldResolver> WorldResolver{this};
};

struct ComboIndicatorMapping : Qel::Mediation::ViewMapping {
  Field<::Image> Image{this, "Image"};
  Fields<Sprite> ComboIcons{this, "ComboIcons"};  // by the kind of combo
};

class ComboIndicatorView : public Qel::Mediation::Mapped<ComboIndicatorMapping> {
 public:
  void PostConstruct() override;
  void Render(const Stores::CardInfo& card);
};

struct RevealedMapping : Qel::Mediation::ViewMapping {};

// Says that both players know this card.
class RevealedView : public Qel::Mediation::Mapped<RevealedMapping> {
 public:
  void PostConstruct() override { Render({}); }
  void Render(const Stores::CardInfo& card) { GetObject().SetActive(card.Revealed); }
};

// A card's part in the wave that runs over the own half in the first turn.
class CardAnimatorController : public Qel::Mediation::View {
 public:
  Field<Animator> ThisAnimator{this, "ThisAnimator"};

  void AnimateHighlight();
  void CancelAnimation();

 private:
  bool highlighted = false;
  std::optional<float> positionToTime;
  std::shared_ptr<Qel::Async::IDeferred> pending;
  Injected<Qel::Async::ITiming> Timing{this};
};

}  // namespace Match::Views::Classic::Cards
