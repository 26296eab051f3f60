/*
 * Connects the menus' buttons to signals and fills the cup lobby buttons from the game config. A
 * click on the tournament button either goes straight to a lobby or dispatches
 * EnterCupsMenuCLASSIC, which ClassicCupsMenuMediator answers by playing the cups menu's entrance.
 * That menu adds a LobbyButtonView to each of its slots and hands out the lobbies by index.
 * LobbyButtonMediator then passes countdowns to the view, which holds the lobby they belong to.
 */
#include "shell/mainmenu/areas/Modes.h"

#include "framework/queues/Q.h"
#include "framework/ui/UIHelper.h"

namespace MainMenu::Views {

using Qel::Queues::Q;
using Qel::Queues::Step;

Step SelectModeView::GetInTransition() { return Q::Parallel(CrossFade("In"), CrossFade("In", 1)); }
Step SelectModeView::GetOutTransition() { return Q::Parallel(CrossFade("Out"), CrossFade("Out", 1)); }

void ClassicMatchMenuView::Init() {
  Map(ui->Backdrop, Signals->ToNoneWorld);
  Map(ui->Close, Signals->ToNoneWorld);
  Map(ui->MatchmakingButton, Signals->ToMatchmakingCLASSIC);
  Map(ui->AiMatchButton, Signals->ToAiMatchCLASSIC);
  Map(ui->SagaButton, Signals->ToSagaCLASSIC);
  Add<MatchEvent::Views::WorldBox::MatchEventWorldBoxView>(ui->MatchEventBox);
  Map(ui->TournamentButton, [this] { EnterTournament(); });
  Add<Tournament::Views::TournamentInfoBoxView>(ui->TournamentInfoBox);
  // The button is shown only if the config has cup lobbies for classic. EnterTournament reads the
  // list again at the click and does nothing if it is empty by then.
  if (ui->TournamentButton)
    ui->TournamentButton->GetObject().SetActive(!GameConfigController->Config().CupsForClassic().IsEmpty());
}

void ClassicMatchMenuView::EnterTournament() {
  const auto lobbies = GameConfigController->Config().CupsForClassic();
  if (lobbies.IsEmpty()) return;
  // A single lobby needs no choice, so its cups open directly. With two or more, the cups menu
  // opens instead.
  if (lobbies.Count() == 1) return Signals->ToCupsLobby.Dispatch(lobbies[0]);
  Signals->EnterCupsMenuCLASSIC.Dispatch();
}

Step ClassicMatchMenuView::Enter(const std::string& from) {
  // Enter only builds the step; the mediator plays it. The delegation puts off the dispatch until
  // the script gets there, instead of sending it while the step is being built.
  return Q::Script(AreaView::Enter(from),
                   Q::Delegation(lifetime, [this] { Signals->ClassicMatchMenuIn.Dispatch(); }));
}

void H2HMatchMenuView::Init() {
  Map(ui->Backdrop, Signals->ToNoneWorld);
  Map(ui->Close, Signals->ToNoneWorld);
  Map(ui->MatchmakingButton, Signals->ToMatchmakingH2H);
  Map(ui->AiMatchButton, Signals->ToAiMatchH2H);
  Map(ui->RulesButton, Signals->ToHelpH2H);
}

void LobbyButtonView::PostConstruct() {
  // Registered once, the handler reads the lobby at the time of the click, so Render can exchange
  // it without registering again.
  UIHelper::DetectClick(*ui->CupsLobbyButton, {lifetime, [this] {
                                                 if (lobby) {
                                                   Signals->ToCupsLobby.Dispatch(lobby);
                                                 }
                                               }});
  // Hides the button until it gets a lobby. Rendering a lobby has to come after this, or the null
  // would hide it again.
  Render(nullptr);
}

void LobbyButtonView::Render(Lobby value) {
  lobby = std::move(value);
  GetObject().SetActive(lobby != nullptr);
  if (!lobby) return;
  ui->ButtonStyles->Apply(*ui->ButtonBgImage, *ui->ButtonIcon, lobby->can_play(), lobby->style());
  // No countdown is known yet, so this sets the title and the hint without a time.
  UpdateTimer(-1);
}

void LobbyButtonView::UpdateTimer(int seconds) {
  if (!lobby) return;
  ui->LabelText->SetText(lobby->title());
  // Only -1 means that there is no countdown. 0 is formatted as a time, just as 90 is.
  ui->SubLabelText->SetText(seconds == -1 ? Babel->Get("main_menu.classic.hint_cups_empty")
                                          : Babel->Get("main_menu.classic.hint_cups_start", "countdown",
                                                       TimeLocalizer->Countdown(seconds)));
}

void LobbyButtonMediator::Init() {
  earlyListeners.Register(CupsSummaryController->CountdownChangeSignal, this,
                          &LobbyButtonMediator::UpdateTimer);
}

void LobbyButtonMediator::Prepare() {
  // Catches up with a countdown that was known before this button began to listen. 0 counts as
  // known; a negative value leaves the hint from Render in place.
  if (CupsSummaryController->NextCupInSec() >= 0) UpdateTimer();
}

void LobbyButtonMediator::UpdateTimer() {
  // A slot without a lobby has nothing to count down to, and the null must not be dereferenced.
  if (const auto& lobby = View->LobbyConfig())
    View->UpdateTimer(CupsSummaryController->CountdownForLobby(*lobby));
}

void ClassicCupsMenuView::Init() {
  Map(ui->Backdrop, Signals->ExitCupsMenuCLASSIC);
  Map(ui->Close, Signals->ExitCupsMenuCLASSIC);
  const auto lobbies = GameConfigController->Config().CupsForClassic();
  // Goes through the slots, not the lobbies: with 5 slots and 3 lobbies, slots 0 to 2 are rendered
  // and slots 3 and 4 stay hidden.
  for (int i = 0; i < ui->CupsLobbyButtons.Count(); ++i) {
    auto* button = ui->CupsLobbyButtons[i]->AddView<LobbyButtonView>();
    if (i < lobbies.Count()) button->Render(lobbies[i]);
  }
}

void ClassicCupsMenuMediator::Init() {
  View->SetShown(false);
  listeners.Register(Signals->EnterCupsMenuCLASSIC, [this] { View->Enter()->Play(); })
      .Register(Signals->ExitCupsMenuCLASSIC, [this] { View->Exit(); });
}

}  // namespace MainMenu::Views
