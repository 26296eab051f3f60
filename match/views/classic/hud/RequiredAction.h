/*
 * Declares the hint that leads the player through his picks: title, explanation, allowed letters,
 * remaining time and a way to cancel. The mediator calls Show() and Hide() as the pick states come
 * and go, and RenderInfo() with each change of the store. The view decides on nothing itself; it
 * only hands a stored action back through its signal.
 */
#pragma once

#include "cards/shared/behaviours/CountdownAlert.h"
#include "core/views/countdown/Countdowns.h"
#include "engine/mediation/Mapped.h"
#include "engine/ui/Button.h"
#include "match/localizers/GameLocalizer.h"
#include "match/stores/GameStore.h"
#include "match/views/classic/base/GameMediator.h"

namespace Match::Views::Classic::Hud {

// The letters with which the card may be played.
struct CardValueTypeIndicatorMapping : Qel::Mediation::ViewMapping {
  // All stands for no restriction and excludes the other three; RenderLetters() switches them so
  // that one fits the current pick.
  Field<Object> All{this, "All"}, Attack{this, "Attack"}, Defense{this, "Defense"},
      GameControl{this, "GameControl"};
};

struct RequiredActionMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Widget{this, "Widget"};
  Field<Core::Views::Countdown::CountdownHolder> Countdown{this, "Countdown"};
  // Shown and hidden by Say(), depending on whether the step has an action to cancel it.
  Field<Object> CancelHolder{this, "CancelHolder"};
  Field<Button> CancelButton{this, "CancelButton"};
  Field<Label> TitleLabel{this, "TitleLabel"}, InfoLabel{this, "InfoLabel"};
  Field<CardValueTypeIndicatorMapping> CardValueTypeIndicator{this, "CardValueTypeIndicator"};
};

// Tells the player what to do now, and how long he has for it.
class RequiredActionView : public Qel::Mediation::Mapped<RequiredActionMapping> {
 public:
  // Carries the complete action, so the mediator can dispatch it without knowing which step is
  // being cancelled.
  Signal<Actions::Game::GameAction> CancelSignal;

  void PostConstruct() override;
  void Show(const std::shared_ptr<Core::Models::Countdown>& countdown);
  void Hide();
  void RenderInfo(const Stores::GameState& state);

 private:
  void RenderLetters(const Stores::GameState& state);
  void Say(const std::string& title, const std::string& info,
           std::optional<Actions::Game::GameAction> cancel = {});

  Injected<Localizers::IGameLocalizer> Localizer{this};
  std::optional<Qel::UI::Animation::Fade> fade;
  Ref<Shared::Behaviours::CountdownAlert> alert;
  // What a click on the cancel button sends. It is replaced with each text and empty when the step
  // can't be cancelled.
  std::optional<Actions::Game::GameAction> cancelAction;
};

class RequiredActionMediator : public Base::GameMediator {
  void OnMatchReady() override;

  Injected<RequiredActionView> View{this};
  // The own player's store: hints and cancel actions concern only his picks.
  Injected<Stores::GameStore> Store{this, Stores::StoreType::Me};
};

}  // namespace Match::Views::Classic::Hud
