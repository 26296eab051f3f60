/*
 * Runs the start and the end of a classic match on its screen. ClassicView loads the prefabs in
 * two batches, the versus screen during the transition and the HUD with the dialogs once the match
 * is initialized. ClassicMediator follows the match's states and the room, and hides the versus
 * screen when both dialogs and pictures are reported. The pre-screen's view and mediator turn its
 * animations into signals and these into calls to the Teller, which drives the next stage.
 */
#include "match/views/classic/ClassicView.h"

#include "framework/queues/Q.h"
#include "match/views/classic/dialogs/Dialogs.h"
#include "match/views/classic/hud/HudView.h"
#include "match/views/classic/playfield/Playfield.h"

namespace Match::Views::Classic {

using Qel::Queues::Q;
using Cam = Helpers::CameraControl::Cam;

namespace {

// A report that the pictures are loaded may never come: there may be nothing left to load, or a download hangs.
constexpr float IdlePatience = 0.5f, LongestWait = 10;

}  // namespace

Tracking::Models::MatchStartPayload TrackingOf(const Core::Models::GameStart& start) {
  return {start.MatchInfo, Make<Tracking::Models::MatchStartPayload::TrackingInfo>(start.Tracking)};
}

// Only registers the prefabs. There are two loaders because the batches are loaded and
// instantiated at different times.
void ClassicView::Init() {
  Playfield::Mount(*ui->Playfield);
  preScreenLoader = std::make_unique<Qel::UI::PrefabLoader>(*ui->DialogHolder);
  preScreenLoader->Register<PreScreenView>("Match/Classic/PreScreen");
  dialogLoader = std::make_unique<Qel::UI::PrefabLoader>(*ui->DialogHolder);
  dialogLoader->Register<Hud::HudView>("Match/Classic/Hud");
  Dialogs::AddTo(*dialogLoader);
}

Qel::Queues::Step ClassicView::GetInTransition() {
  return Q::Script(CameraMan->SetTo(Cam::Before), preScreenLoader->LoadQueue());
}

void ClassicView::LoadDialogs() {
  // The loader is gone once the dialogs were instantiated or StopLoading was called, so a further
  // call does nothing.
  if (!dialogLoader) return;
  dialogLoader->LoadQueue()->Play(lifetime, [this] {
    // StopLoading may have run while the prefabs were loading, so the check has to be repeated
    // here.
    if (!dialogLoader) return;
    std::exchange(dialogLoader, nullptr)->Instantiate();
    Signals->DialogsLoadedSignal.Dispatch();
  });
}

void ClassicMediator::Init(const Value& data) {
  // Data without a game start leaves the earlier one in place.
  if (const auto* start = data.If<Core::Models::GameStart>()) gameStart = *start;
  if (!IsOwnMatch()) return;         // a later match has begun, and its screen follows
  GameController->RegisterBoosts();  // the screen before may have put its own in their place

  auto& states = GameController->States;
  earlyListeners
      .Register(GameController->dispatcher, Controllers::GameEvent::SURRENDER,
                [this] { EventSignals->MatchSurrenderEventSignal.Dispatch(TrackingOf(*gameStart)); })
      .Register(states.Initialized->EnterSignal, this, &ClassicMediator::OnInitialized)
      .Register(states.Finished->EnterSignal, this, &ClassicMediator::OnFinished)
      .Register(states.Reset->EnterSignal, this, &ClassicMediator::Deactivate);
  // These are only prepared here and become active in OnInitialized. The suspender's signal is
  // passed on to TexturesLoadedSignal, so that the timers can send the same signal and take the
  // same path.
  initializeListeners.Register(TextureSuspender->LoadingFinishedSignal, Signals->TexturesLoadedSignal)
      .Register(Signals->DialogsLoadedSignal, this, &ClassicMediator::OnDialogsLoaded)
      .Register(Signals->TexturesLoadedSignal, [this] {
        didTexturesFinished = true;
        HidePrescreenWhenLoaded();
      });
}

bool ClassicMediator::IsRunning() const {
  const auto& states = GameController->States;
  return IsOwnMatch() && !states.IsIn(states.Finished) && !states.IsIn(states.Reset);
}

Qel::Sections::ViewBased::SectionRealtimeDoor ClassicMediator::ResolveDoor() {
  // A match that is over gets a room that stands for none, so the plugin isn't asked for it.
  if (!IsRunning()) return {std::make_shared<Qel::Remote::Rooms::NullRoom>()};
  return DoorTo(Plugin->RoomForMatch(*gameStart->MatchInfo));
}

void ClassicMediator::OnDoorSuccess() {
  didJoinRoom = true;
  // Joining the room and activating the screen can come in either order. Whichever is second sends
  // the signal: here when the screen is already active, otherwise in Activate.
  if (IsActive() && IsRunning()) Signals->ShowPrescreenSignal.Dispatch();
}

void ClassicMediator::OnDoorError() {
  if (!IsRunning()) return;  // the match is over, so its room has closed
  Notifier->ShowError("lobby.error.join_match", "", "", {lifetime, [this] { Switcher->Back(); }});
}

void ClassicMediator::Prepare() {
  // The match may have finished before the screen was prepared. The state's enter signal has then
  // gone by, so the change of screen is made up for here.
  if (IsOwnMatch() && GameController->States.IsIn(GameController->States.Finished)) OnFinished();
}

void ClassicMediator::Activate() {
  if (!IsRunning()) return;
  // Must come before the signal, since the pre-screen's mediator starts to listen for it only when
  // it is registered.
  View->InstantiatePreScreen();
  if (didJoinRoom) Signals->ShowPrescreenSignal.Dispatch();
}

void ClassicMediator::OnInitialized() {
  initializeListeners.AddAll();
  // Limits the wait for the pictures only. If the dialogs take longer than this, the versus screen
  // stays until they are there.
  Timing->After(loading, LongestWait, [this] { Signals->TexturesLoadedSignal.Dispatch(); });
  View->LoadDialogs();
}

void ClassicMediator::OnDialogsLoaded() {
  didDialogsFinished = true;
  // Started before the check below, so that HidePrescreenWhenLoaded can end the timer at once if
  // the pictures were reported earlier. If the suspender is still busy when it fires, its own
  // signal or the longest wait decides.
  Timing->After(loading, IdlePatience, [this] {
    if (TextureSuspender->IsIdle()) Signals->TexturesLoadedSignal.Dispatch();
  });
  HidePrescreenWhenLoaded();
}

void ClassicMediator::HidePrescreenWhenLoaded() {
  if (!didTexturesFinished || !didDialogsFinished) return;
  // Clearing the listeners and ending the timers makes this happen once: a late report about the
  // pictures finds nobody listening.
  initializeListeners.Clear();
  loading.End();
  Signals->HidePrescreenSignal.Dispatch();
}

void ClassicMediator::OnFinished() {
  Switcher->ForgetAndTo("MatchFinished", GameController->States.Finished->FinishedModel);
}

// Dialogs that finished loading now would be injected with the next match's controller, or none.
void ClassicMediator::Deactivate() {
  // Entering the Reset state calls this too, so it may run more than once for one screen.
  initializeListeners.Clear();
  loading.End();
  View->StopLoading();
}

void ClassicMediator::Cleanup() {
  initializeListeners.Clear();
  loading.End();
  // At the end of the scene the runtime may already be gone.
  if (Runtime && IsOwnMatch()) Runtime->Cleanup();
}

void PreScreenView::PostConstruct() {
  VsScreen = ui->VsScreen->AddView<PreScreen::Views::VsScreenView>();
  VsScreen->InDone.AddOnce(lifetime, Signals->PrescreenShownSignal);
  VsScreen->ShowPlayfield.AddOnce(lifetime, [this] {
    // The camera control is enabled only after the fade has played to its end.
    CameraMan->FadeTo(Cam::FieldCloseup, Helpers::CameraControl::FadeTime)->Play(lifetime, [this] {
      CameraControl->Enable();
    });
  });
  VsScreen->OutDone.AddOnce(lifetime, [this] {
    // The object is switched off before the signal, so the versus screen is already gone when the
    // mediator reports Ready.
    GetObject().SetActive(false);
    Signals->PrescreenHiddenSignal.Dispatch();
  });
}

void PreScreenMediator::OnRegister() {
  GameMediator::OnRegister();
  Signals->ShowPrescreenSignal.AddListener(lifetime, this, &PreScreenMediator::Show);
  Signals->PrescreenShownSignal.AddListener(lifetime, [this] { GameController->Teller->Initialize(); });
  Signals->HidePrescreenSignal.AddListener(lifetime, [this] { View->VsScreen->Hide(); });
  Signals->PrescreenHiddenSignal.AddListener(lifetime, [this] { GameController->Teller->Ready(); });
}

void PreScreenMediator::Show() {
  const auto userOf = [this](const Models::Team& team) {
    // Only the first player of a team is shown, so each team needs at least one.
    return GameController->Users.Find(team.players().First()->user_uid());
  };
  View->VsScreen->Show(userOf(*GameController->Teams.TeamA), userOf(*GameController->Teams.TeamB),
                       GameController->Match->config()->game_type());
}

}  // namespace Match::Views::Classic
