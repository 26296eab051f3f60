#pragma once

#include "core/localizers/CardLocalizer.h"
#include "core/views/users/UserItemView.h"
#include "engine/mediation/Mapped.h"
#include "match/localizers/GameLocalizer.h"
#include "match/views/classic/base/GameMediator.h"
#include "match/views/classic/dialogs/DialogView.h"
#include "match/views/classic/dialogs/Effects.h"

// A round is played back: both sides' cards, each change of their values, the sums, the outcome. Every number is the
// server's.
namespace Match::Views::Classic::Dialogs::RegularRoundEval {

// Shows the marker of the letter that counts.
struct LetterMarkers : Qel::Mediation::ViewMapping {
  Field<Object> AttackMarker{this, "AttackMarker"};
  Field<Object> GameControlMarker{this, "GameControlMarker"};
  Field<Object> DefenseMarker{this, "DefenseMarker"};

  void Mark(std::string_view letter) const;
};

struct TeamPointsMapping : LetterMarkers {
  Field<Label> SumLabel{this, "SumLabel"};
  Field<Label> StarsLabel{this, "StarsLabel"};
  Field<Label> TotalLabel{this, "TotalLabel"};
};

class TeamPointsView : public Qel::Mediation::Mapped<TeamPointsMapping> {
 public:
  void Init(std::string letter);
  void UpdatePoints(const Core::Models::CardValues& sums);

 private:
  void Write(const Core::Models::CardValues& sums);
  std::string usedCardValueType;
};

struct ChangeMapping : LetterMarkers {
  Field<CanvasGroup> Widget{this, "Widget"};
  Field<::Label> Label{this, "Label"};
  Fields<::Label> AttackLabel{this, "AttackLabel"};  // the plain one, and the one on the marker
  Fields<::Label> GameControlLabel{this, "GameControlLabel"};
  Fields<::Label> DefenseLabel{this, "DefenseLabel"};
  Field<ComposedCardRenderer::Behaviours::EngineUICardImage> CardImage{
      this, "CardImage"};  // the card that has caused the change
  Field<Object> WithoutCard{this, "WithoutCard"};
};

// Why a card's values have changed, and what they are now.
class ChangeView : public Qel::Mediation::Mapped<ChangeMapping> {
 public:
  void PostConstruct() override;
  void Show(Vector3 worldPosition, const Models::RegularEvalReveal::Change& change);
  void Hide(bool immediate) { widget->Out(immediate); }

 private:
  std::string Reason(const Models::RegularEvalReveal::Change& change) const;

  std::optional<Qel::UI::Animation::Pop> widget;
  Injected<Core::Services::ICardRepository> CardRepository{this};
  Injected<Core::Localizers::ICardLocalizer> CardLocalizer{this};
  Injected<Qel::I18n::IBabel> Babel{this};
};

struct TeamMapping : Qel::Mediation::ViewMapping {
  Field<Core::Views::Users::UserItemMapping> UserItem{this, "UserItem"};
  Field<TeamPointsMapping> Points{this, "Points"};
  // Both cards hold a copy of the round's card effect.
  Field<Transform> MainCard{this, "MainCard"};
  Field<Transform> ComboCard{this, "ComboCard"};
  Field<Transform> ChangePosition{this, "ChangePosition"};
  Field<CanvasGroup> Scored{this, "Scored"};
  Field<float> comboCardAdditionalLooselTimeout{this, "comboCardAdditionalLooselTimeout", 0.3f};
};

// What one side brings into the round.
struct Side {
  std::string userUid;
  std::shared_ptr<Core::Models::User> user;
  std::string letter;
  std::vector<int> cardIds;
};

class TeamView : public Qel::Mediation::Mapped<TeamMapping> {
 public:
  void PostConstruct() override;
  void Init(const Side& side, const EvalSFXComponents& effect);
  const std::string& UserUid() const { return userUid; }
  Vector3 PositionForChangeView() const { return ui->ChangePosition->Position(); }
  void UpdatePoints(const std::optional<Core::Models::CardValues>& sums);
  void PerformWon();
  void PerformLost(bool flip);

 private:
  Ref<CardSFXView> Place(Transform& slot, const EvalSFXComponents& effect, int cardId);

  std::string userUid;
  Ref<Core::Views::Users::UserItemView> userItem;
  Ref<TeamPointsView> points;
  Ref<CardSFXView> mainCard, comboCard;  // the second only when there is one
  std::optional<Qel::UI::Animation::Pop> scored;
  Injected<Core::Services::ICardRepository> CardRepository{this};
};

struct RegularRoundEvalMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Panel{this, "Panel"};
  Field<TeamMapping> TeamA{this, "TeamA"};
  Field<TeamMapping> TeamB{this, "TeamB"};
  Field<ChangeMapping> Change{this, "Change"};
  Field<CanvasGroup> DrawWidget{this, "DrawWidget"};
  Field<Object> Draw{this, "Draw"};
  Field<Object> Fallback{this, "Fallback"};  // shown when the stars have decided
  Field<CanvasGroup> TacticalFoul{this, "TacticalFoul"};
  Field<Label> TacticalFoulInfo{this, "TacticalFoulInfo"};
  Field<Transform> CenterSFXHolder{this, "CenterSFXHolder"};
  Fields<EvalSFXComponents> EvalSFX{this, "EvalSFX"};

  const EvalSFXComponents& ResolveSFX(SFXType type) const;  // `Default` stands in for a missing one
};

class RegularRoundEvalView : public DialogView<RegularRoundEvalMapping> {
 public:
  Signal<> AnimationDoneSignal;

  void PostConstruct() override;
  // The round may still get steps and its result while it is shown.
  void Show(std::shared_ptr<const Controllers::Classic::States::EvalRegular> round, const Side& a,
            const Side& b);

 private:
  Routine Play(std::shared_ptr<const Controllers::Classic::States::EvalRegular> round);
  void ShowChange(const Models::RegularEvalReveal::Change& change);
  void PerformResult(const Models::RegularEvalResult& result, int lead);
  void PerformEffects(bool aWon, bool bWon);

  Ref<TeamView> teamA, teamB;
  Ref<ChangeView> changeView;
  std::optional<Qel::UI::Animation::Fade> draw;
  std::optional<Qel::UI::Animation::Pop> tacticalFoul;
  SFXType effectType = SFXType::Default;
  Ref<Qel::Particles::Decors::Decor> centerSFX;
  Injected<Core::Services::ICardRepository> CardRepository{this};
  Injected<Localizers::IGameLocalizer> Localizer{this};
};

class RegularRoundEvalMediator : public Base::GameMediator {
  void OnMatchReady() override;
  void Show();
  Injected<RegularRoundEvalView> View{this};
};

}  // namespace Match::Views::Classic::Dialogs::RegularRoundEval
