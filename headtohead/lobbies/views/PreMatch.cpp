/*
 * Shows the waiting room of one match, where players take seats and say that they are ready. The
 * mediator hands the match to the controller and redraws the view whenever the match reports a
 * change; clicks go the other way, from a seat's button through `ToggleReady` to the controller.
 * Once the realtime room is entered, a seat is requested. A kick or a cancelled match leads back,
 * while a game start is only remembered, so that closing the screen doesn't leave the room. Bind()
 * has to run before the section can be opened by its name.
 */
#include "headtohead/lobbies/views/PreMatch.h"

#include "core/controllers/IUserController.h"
#include "core/controllers/RealtimeControllers.h"
#include "core/localizers/ITypeLocalizer.h"
#include "core/views/countdown/Countdowns.h"
#include "core/views/users/UserItemView.h"
#include "core/views/users/UserLevelView.h"
#include "engine/inject/Context.h"
#include "engine/ui/Button.h"
#include "framework/i18n/IBabel.h"
#include "framework/notifications/Notifier.h"
#include "framework/sections/viewbased/DialogSectionView.h"
#include "framework/sections/viewbased/SectionRealtimeMediator.h"
#include "framework/ui/UIHelper.h"
#include "headtohead/lobbies/IPlugin.h"
#include "headtohead/lobbies/controllers/PreMatchController.h"
#include "headtohead/lobbies/views/RandomNotes.h"

namespace Lobbies::Views::PreMatch {

namespace {

using namespace Qel::Sections::ViewBased;
using Controllers::PreMatchController;
using Core::Models::MatchInfo;
using Core::Views::Users::UserItemView;

struct SeatMapping : Qel::Mediation::ViewMapping {
  Field<Core::Views::Users::UserItemMapping> User{this, "User"};
  Field<Object> SeatEmpty{this, "SeatEmpty"};
  Field<Object> Ready{this, "Ready"}, NotReady{this, "NotReady"};
  Field<Button> BeReadyButton{this, "BeReadyButton"};
  Field<Label> BeReadyLabel{this, "BeReadyLabel"};
};

struct PreMatchMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<Label> Title{this, "Title"}, HelpLabel{this, "HelpLabel"};
  Fields<SeatMapping> Seats{this, "Seats"};
  Field<Core::Views::Users::GameModeMapping> GameMode{this, "GameMode"};
  Field<Object> Type30RandomWithClassic{this, "Type30RandomWithClassic"};
  Field<Object> Type30RandomWithoutClassic{this, "Type30RandomWithoutClassic"};
  Field<Core::Views::Countdown::CountdownMapping> Countdown{this, "Countdown"};
  Field<Color> CountdownColorActivatedIn{this, "CountdownColorActivatedIn"};
  Field<Color> CountdownColorCancelledIn{this, "CountdownColorCancelledIn"};
};

class PreMatchView : public DialogSectionView<PreMatchMapping, Transition::FromRight> {
 public:
  // Carries no seat number, though every seat's button raises it: Render() shows the button only
  // on the player's own seat.
  Signal<> ToggleReady;

  void Init() override {
    gameMode = ui->GameMode->AddView<Core::Views::Users::GameModeView>();
    countdown = ui->Countdown->AddView<Core::Views::Countdown::CountdownView>();
    for (const auto& seat : ui->Seats) {
      // The position in `seats` serves as the seat's number in UpdateMatch(), so the order of the
      // mapped seats matters.
      seats.push_back({seat, seat->User->AddView<UserItemView>()});
      UIHelper::DetectClick(*seat->BeReadyButton, {lifetime, ToggleReady});
      // Drawn empty at once, so that a place the match doesn't list looks free and offers no
      // button.
      Render(seats.back(), {});
    }
  }

  // Can be called again for each change of the match. Seats that the match doesn't list keep their
  // last look, and a countdown is started anew with the seconds just received.
  void UpdateMatch(const MatchInfo& match) {
    gameMode->Render(match.config()->game_type());
    ui->Title->SetText(Localizer->GameType(match.config()->game_type()));
    ShowRandomNotes(*ui->Type30RandomWithClassic, *ui->Type30RandomWithoutClassic,
                    match.config()->game_type(), GameConfigController->Config());
    // The numbers come with the match: with two places, seats 0 and 1 are drawn, while -1 and 2
    // are skipped instead of reaching outside `seats`.
    for (const auto& seat : match.seats())
      if (seat->seat() >= 0 && seat->seat() < std::ssize(seats)) Render(seats[seat->seat()], *seat);

    // A negative number means that this countdown isn't running, and activation goes before
    // cancelling. Activation in 5 shows 5 seconds in the activated colour; -1 with a cancellation
    // in 30 shows 30 in the cancelled colour; -1 for both hides the countdown. Zero still counts
    // as running.
    const bool activates = match.activated_in_sec() >= 0;
    const int seconds = activates ? match.activated_in_sec() : match.auto_cancelled_in_sec();
    ui->HelpLabel->SetText(Babel->Get(activates      ? "match.pre.info_with_activates"
                                      : seconds >= 0 ? "match.pre.info_with_cancel"
                                                     : "match.pre.info"));
    ui->Countdown->SetActiveSelf(seconds >= 0);
    ui->Countdown->CountdownLabel->SetColor(activates ? *ui->CountdownColorActivatedIn
                                                      : *ui->CountdownColorCancelledIn);
    if (seconds >= 0) countdown->StartCountdown(seconds);
  }

 private:
  // Pairs the mapped objects of one seat with the view of its user. Init() makes the pairs once,
  // and each redraw uses them again.
  struct Place {
    Ref<SeatMapping> ui;
    Ref<UserItemView> user;
  };

  // Inside this method `ui` is the mapping of the one seat and hides the view's own `ui`.
  void Render(const Place& place, const Core::Models::Seat& seat) {
    const SeatMapping& ui = *place.ui;
    // IsMe() is asked only about a seat that has a user.
    const bool isMine = seat.has_user() && UserController->IsMe(seat.user());
    ui.SeatEmpty->SetActive(!seat.has_user());
    ui.User->SetActiveSelf(seat.has_user());
    ui.Ready->SetActive(seat.ready());
    ui.NotReady->SetActive(!seat.ready());
    ui.BeReadyButton->GetObject().SetActive(isMine);
    const std::string offer = Babel->Get(seat.ready() ? "match.pre.take_back" : "match.pre.be_ready");
    // Must be compared before SetText() below replaces the text. An empty text means that the
    // label has made no offer yet, so there is no change to guard against.
    const std::string& former = ui.BeReadyLabel->Text();
    // The second click of a double click must not take back being ready.
    if (!former.empty() && offer != former) Graphic::Renew(ui.BeReadyButton->GetObject());
    ui.BeReadyLabel->SetText(offer);
    // A freed seat keeps its last user in the view, which is hidden above.
    if (seat.has_user()) place.user->SetUser(seat.user());
  }

  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Core::Localizers::ITypeLocalizer> Localizer{this};
  Injected<Core::Controllers::IUserController> UserController{this};
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
  Ref<Core::Views::Users::GameModeView> gameMode;
  Ref<Core::Views::Countdown::CountdownView> countdown;
  std::vector<Place> seats;
};

class PreMatchMediator : public SectionRealtimeMediator {
  void Init(const Value& data) override {
    match = data.As<std::shared_ptr<MatchInfo>>();
    Controller->Init(match);
    earlyListeners.Register(Controller->GotKickedSignal, [this] { Leave("match.pre.got_kicked"); })
        .Register(Controller->ServerCanceledSignal, [this] { Leave("match.pre.match_cancelled"); })
        .Register(GameStartController->GameStartSignal, [this] { hasBegun = true; })
        .Register(*match, [this] { View->UpdateMatch(*match); });
    listeners.Register(View->ToggleReady, [this] { Controller->ToggleReadyState(); });
    // The listener on the match tells only of later changes, so the first picture is drawn here.
    View->UpdateMatch(*match);
  }
  // The screen of the next room may already use the controller. When the whole scene ends, its services may be gone.
  void Cleanup() override {
    // Compares the objects, not their uids: only the screen whose match the controller still holds
    // may switch it off.
    if (Controller && Controller->Match == match) Controller->Deactivate();
  }
  void LeaveRoom() override {
    if (!hasBegun) SectionRealtimeMediator::LeaveRoom();  // the match itself has the same room
  }

  SectionRealtimeDoor ResolveDoor() override { return DoorTo(Plugin->RoomForMatch(*match)); }
  void OnDoorSuccess() override {
    // With seat 0 taken and seat 1 free, this asks for 1. If no seat is free, it still asks, for
    // seat 0.
    const auto free = match->seats().Find([](const auto& seat) { return !seat->has_user(); });
    Controller->RequestSit(free ? free->seat() : 0);
  }
  void OnDoorError() override {
    // The way back is handed over as a callback, unlike in Leave(), which goes back at once and
    // shows its reason afterwards.
    Notifier->ShowError("lobby.error.join_match", "", "", {lifetime, [this] { Switcher->Back(); }});
  }
  void Leave(const char* reason) {
    Switcher->Back();
    Notifier->ShowNotification(Babel->Get(reason));
  }

  Injected<PreMatchView> View{this};
  Injected<PreMatchController> Controller{this};
  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
  Injected<Services::IPlugin> Plugin{this};
  Injected<Core::Controllers::IGameStartController> GameStartController{this};
  std::shared_ptr<MatchInfo> match;
  // Set by the game start and not reset in this mediator: from then on LeaveRoom() does nothing.
  bool hasBegun = false;
};

}  // namespace

// The controller is a singleton, so successive waiting rooms share it. That is why the mediator's
// Cleanup() has to check whose match it holds.
void Bind(Context& context) {
  context.injector.Get<Qel::Sections::ISwitcher>()->Map<PreMatchView>("PreMatch",
                                                                      "Lobbies/Sections/Section - PreMatch");
  context.injector.Bind<PreMatchController>().AsSingleton();
  context.mediation.Bind<PreMatchView>().To<PreMatchMediator>();
}

void NameTypes() {
  Class::Name<PreMatchMapping>("PreMatchMapping");
  Class::Name<SeatMapping>("PreMatch.SeatMapping");
}

}  // namespace Lobbies::Views::PreMatch
