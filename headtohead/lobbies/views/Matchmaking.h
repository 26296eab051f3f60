/*
 * Declares the layouts, views and mediators of the matchmaking panels. PanelView supplies the
 * shared showing and hiding, and each concrete view adds its button's signal and what it renders.
 * StateMediator ties a panel to one state of the controller's machine, leaving to its subclasses
 * what entering and leaving mean. The machine holds the truth about the search; the panels keep no
 * state of it, so they can be rebuilt at any time from the current one.
 */
#pragma once

#include "cards/sound/SoundManager.h"
#include "core/views/countdown/Countdowns.h"
#include "engine/mediation/Mapped.h"
#include "engine/ui/Button.h"
#include "framework/sections/viewbased/SubSectionMediator.h"
#include "framework/ui/animation/CanvasGroupAnimations.h"
#include "headtohead/lobbies/controllers/MatchmakingController.h"

// The three panels of a lobby, one for each state of the search.
namespace Lobbies::Views::Matchmaking {

// What PanelView needs from every panel's layout: the group that is faded and that takes or
// ignores clicks.
struct PanelMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Widget{this, "Widget"};
};
struct NotParticipatingMapping : PanelMapping {
  Field<Button> ParticipateButton{this, "ParticipateButton"};
  Field<Object> Hint{this, "Hint"}, MissedHint{this, "MissedHint"};  // one of them is seen
};
struct SearchingMatchMapping : PanelMapping {
  Field<Label> MessageLabel{this, "MessageLabel"};
  Field<Button> AbortButton{this, "AbortButton"};
};
struct MatchFoundMapping : PanelMapping {
  // Hidden when the match needs no confirmation.
  Field<Object> ConfirmHolder{this, "ConfirmHolder"};
  Field<Button> ConfirmButton{this, "ConfirmButton"};
  Field<Core::Views::Countdown::CountdownHolder> Countdown{this, "Countdown"};
};
struct MatchmakingMapping : Qel::Mediation::ViewMapping {
  Field<NotParticipatingMapping> NotParticipating{this, "NotParticipating"};
  Field<SearchingMatchMapping> SearchingMatch{this, "SearchingMatch"};
  Field<MatchFoundMapping> MatchFound{this, "MatchFound"};
};

// A panel of the lobby, hidden at first. All panels have their button in the same spot, so one that fades out lets
// clicks through to the next.
class PanelView : public Qel::Mediation::Mapped<PanelMapping, Qel::Sections::ViewBased::SubSectionView> {
 public:
  void Show() { Set(true); }
  void Hide() { Set(false); }

 protected:
  // For a subclass's Init, with its own button and the signal that a click should fire.
  void InitPanel(Button& button, Signal<>& clicked);

 private:
  void Set(bool isShown) {
    // Takes effect at once, whatever the animation is doing, so a panel on its way out no longer
    // catches clicks meant for its successor.
    ui->Widget->SetBlocksHits(isShown);
    pop->Set(isShown);
  }
  // Empty until InitPanel, because the animation needs the widget from the layout.
  std::optional<Qel::UI::Animation::Pop> pop;
};

class NotParticipatingView : public Qel::Mediation::Mapped<NotParticipatingMapping, PanelView> {
 public:
  Signal<> ParticipateSignal;
  void Init() override { InitPanel(*ui->ParticipateButton, ParticipateSignal); }
  // Swaps the usual hint for the one about a missed match; exactly one of the two is active
  // afterwards.
  void RenderHint(bool hasMissedMatch);
};

class SearchingMatchView : public Qel::Mediation::Mapped<SearchingMatchMapping, PanelView> {
 public:
  Signal<> AbortSignal;
  void Init() override { InitPanel(*ui->AbortButton, AbortSignal); }
  // Also shows the panel, so a caller needs no separate Show.
  void Render(const Models::Matchmaking::SearchingMatch& info);
};

class MatchFoundView : public Qel::Mediation::Mapped<MatchFoundMapping, PanelView> {
 public:
  Signal<> ConfirmSignal;
  void Init() override { InitPanel(*ui->ConfirmButton, ConfirmSignal); }
  // Takes over the countdown of `info` by shared pointer, so the display follows updates to that
  // same object. An update without a countdown puts a new object in its place, which reaches the
  // display at the next Render.
  void Render(const Models::Matchmaking::MatchFound& info);
};

// Shows its panel for as long as the search is in one state.
class StateMediator : public Qel::Sections::ViewBased::SubSectionMediator {
 protected:
  // Call it from Init, not from a constructor: it calls OnEnterState or OnExitState right away,
  // and these use the injected view.
  void ForState(const std::shared_ptr<Qel::States::SignalingState>& state);
  virtual void OnEnterState() = 0;
  virtual void OnExitState() = 0;
  Injected<Controllers::IMatchmakingController> Controller{this};
};

class NotParticipatingMediator : public StateMediator {
  void Init() override;
  void OnEnterState() override { View->Show(); }
  void OnExitState() override { View->Hide(); }
  Injected<NotParticipatingView> View{this};
  // Needed with the notifier for MaySearch, which can refuse a search before the server is asked.
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
};

class SearchingMatchMediator : public StateMediator {
  void Init() override;
  // Reads `Info` anew at each entry, since FindState updates it just before the transition.
  void OnEnterState() override { View->Render(Controller->States.SearchingMatch->Info); }
  void OnExitState() override { View->Hide(); }
  Injected<SearchingMatchView> View{this};
};

class MatchFoundMediator : public StateMediator {
  void Init() override;
  void OnEnterState() override { View->Render(Controller->States.MatchFound->Info); }
  void OnExitState() override { View->Hide(); }
  Injected<MatchFoundView> View{this};
  Injected<Utils::Sound::ISoundManager> Sound{this};
};

}  // namespace Lobbies::Views::Matchmaking
