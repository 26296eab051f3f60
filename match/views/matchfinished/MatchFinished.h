/*
 * Declares the result dialog, the panel it uses for either team, and the mediator that drives it.
 * The mappings name the objects of the layout, and the views fill them from a single model that
 * the mediator keeps. Init must run before Render and AnimateCrown, since it creates the child
 * views that they use.
 */
#pragma once

#include "core/tracking/Signals.h"
#include "core/views/users/UserItemView.h"
#include "core/views/users/UserLevelView.h"
#include "engine/mediation/Mapped.h"
#include "engine/ui/Button.h"
#include "framework/async/ITiming.h"
#include "framework/sections/viewbased/DialogSectionView.h"
#include "framework/sections/viewbased/SectionMediator.h"
#include "match/views/matchfinished/Crown.h"
#include "meta/xpprogress/ProgressView.h"
#include "social/friends/views/Widgets.h"

// The result of a match of any kind: the section "MatchFinished". Its data is a `Models::Finished` or the payload of
// the server's message.
namespace Match::Views::MatchFinished {

// InfoSelf and InfoOther are alternatives: the first is active for the player's own panel, the
// second for another user's. Both stay hidden until a user has been rendered.
struct TeamMapping : Qel::Mediation::ViewMapping {
  Field<Core::Views::Users::UserItemMapping> User{this, "User"};
  Field<Core::Views::Users::UserLevelMapping> UserLevelSelf{this, "UserLevelSelf"};
  Field<Core::Views::Users::UserLevelMapping> UserLevelOther{this, "UserLevelOther"};
  Field<Object> InfoSelf{this, "InfoSelf"};
  Field<Object> InfoOther{this, "InfoOther"};
  // Several objects may mark the same result, so each list is switched as a whole.
  Fields<Object> IsWinner{this, "IsWinner"};
  Fields<Object> NotWinner{this, "NotWinner"};
  Field<Label> ScoreLabel{this, "ScoreLabel"};
  Field<Friends::Views::FriendshipMapping> Friendship{this, "Friendship"};
};

// Serves the player's side and the opponent's alike, and asks UserController which of them it is
// showing.
class TeamView : public Qel::Mediation::Mapped<TeamMapping> {
 public:
  void PostConstruct() override;
  void Render(const Models::Finished& finished, const std::shared_ptr<Models::FinishedTeam>& team);

 private:
  // Takes nullopt while the result is not known, as before the first Render.
  void ShowWinner(std::optional<bool> won);

  Ref<Friends::Views::FriendshipView> friendship;
  Ref<Core::Views::Users::UserItemView> userItem;
  Ref<Core::Views::Users::UserLevelView> userLevelSelf, userLevelOther;
  Injected<Core::Controllers::IUserController> UserController{this};
};

struct MatchFinishedMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<Button> FinishButton{this, "FinishButton"};
  Field<Label> FinishButtonLabel{this, "FinishButtonLabel"};
  Field<Object> Message{this, "Message"};
  Field<Label> MessageLabel{this, "MessageLabel"};
  Field<TeamMapping> TeamA{this, "TeamA"};
  Field<TeamMapping> TeamB{this, "TeamB"};
  Field<Object> Won{this, "Won"};
  Field<Object> Lost{this, "Lost"};
  Field<Object> Draw{this, "Draw"};
  // Used only if the match has a cup room to return to; other results wait for the click.
  Field<int> CupCountdownInSec{this, "CupCountdownInSec", 10};
  Field<Crown::CrownMapping> Crown{this, "Crown"};
  Field<XpProgress::Views::ProgressMapping> XpProgress{this, "XpProgress"};
  Field<Object> XpProgressHolder{this, "XpProgressHolder"};
  Field<Object> ScreenshotButtonConfig{this, "ScreenshotButtonConfig"};
};

// Reports that the dialog may be left, but does not navigate itself.
class MatchFinishedView
    : public Qel::Sections::ViewBased::DialogSectionView<MatchFinishedMapping, Transition::FromAbove> {
 public:
  Signal<> ContinueSignal;

  void Init() override;
  void Render(const Models::Finished& finished);
  // Plays what Render has prepared, and does nothing if no crown has moved.
  void AnimateCrown() { crownView->Animate(); }

 private:
  void CountDown(int secondsLeft);
  void Continue();

  Ref<TeamView> teamAView, teamBView;
  Ref<XpProgress::Views::ProgressView> xpProgressView;
  Ref<Crown::CrownView> crownView;
  // The next tick of the countdown, kept so that a click can abort it. Null if no countdown was
  // started.
  std::shared_ptr<Qel::Async::IDeferred> timer;
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
  Injected<Core::Services::IWorldResolver> WorldResolver{this};
  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Qel::Async::ITiming> Timing{this};
};

// Holds on to the model after Init, because Advance reads the destination from it when the player
// leaves.
class MatchFinishedMediator : public Qel::Sections::ViewBased::SectionMediator {
  void Init(const Value& data) override;
  // Init has only placed the crown; its flight begins here, once the section is activated.
  void Activate() override { View->AnimateCrown(); }
  void Advance();

  // Init sets this even when no usable data came, so Advance needs no null check.
  std::shared_ptr<Models::Finished> finished;
  Injected<MatchFinishedView> View{this};
  Injected<Tracking::Signals::ScreenSignals> ScreenSignals{this};
};

}  // namespace Match::Views::MatchFinished
