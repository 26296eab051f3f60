/*
 * Ties the buttons and boxes of the mode screens to views, and lets mediators decide when those
 * views come and go. A click on a poster only dispatches a signal; the poster leaves and its menu
 * comes when the matching world state reports that it was entered. WorldAreaMediator holds this
 * rule once for both posters and both menus. The cups menu is opened and closed by signals of its
 * own, and each of its buttons has a view that keeps a lobby and a mediator that supplies the
 * countdown.
 */
#pragma once

#include "core/controllers/RealtimeControllers.h"
#include "core/localizers/TimeLocalizer.h"
#include "engine/mediation/Mapped.h"
#include "engine/render/Label.h"
#include "engine/ui/Image.h"
#include "framework/i18n/IBabel.h"
#include "shell/mainmenu/areas/AreaView.h"
#include "shell/mainmenu/controllers/Worlds.h"
#include "tournament/cups/views/TournamentInfoBox.h"
#include "tournament/matchevent/views/WorldBox.h"

// The two posters that lead into a game mode, and the menus behind them.
namespace MainMenu::Views {

struct SelectClassicModeMapping : AreaMapping {
  Field<Button> ClassicModeButton{this, "ClassicModeButton"};
};
struct SelectH2HModeMapping : AreaMapping {
  Field<Button> H2HModeButton{this, "H2HModeButton"};
};

// Two animations run at once: the poster on layer 0, what is on it on layer 1.
class SelectModeView : public AreaView {
 public:
  Qel::Queues::Step GetInTransition() override;
  Qel::Queues::Step GetOutTransition() override;
};
// Adds only its button to SelectModeView, which supplies both fades. The click doesn't hide the
// poster; its mediator does that once ClassicWorld is entered.
class SelectClassicModeView : public Qel::Mediation::Mapped<SelectClassicModeMapping, SelectModeView> {
 public:
  void Init() override { Map(ui->ClassicModeButton, Signals->ToCLASSIC); }
};
class SelectH2HModeView : public Qel::Mediation::Mapped<SelectH2HModeMapping, SelectModeView> {
 public:
  void Init() override { Map(ui->H2HModeButton, Signals->ToHEAD2HEAD); }
};

struct ClassicMatchMenuMapping : AreaMapping {
  Field<Button> Backdrop{this, "Backdrop"};
  Field<Button> Close{this, "Close"};
  Field<Button> MatchmakingButton{this, "MatchmakingButton"};
  Field<Button> AiMatchButton{this, "AiMatchButton"};
  Field<Button> SagaButton{this, "SagaButton"};
  Field<MatchEvent::Views::WorldBox::MatchEventWorldBoxMapping> MatchEventBox{this, "MatchEventBox"};
  Field<Button> TournamentButton{this, "TournamentButton"};
  Field<Tournament::Views::TournamentInfoBoxMapping> TournamentInfoBox{this, "TournamentInfoBox"};
};
struct H2HMatchMenuMapping : AreaMapping {
  Field<Button> Backdrop{this, "Backdrop"};
  Field<Button> Close{this, "Close"};
  Field<Button> MatchmakingButton{this, "MatchmakingButton"};
  Field<Button> AiMatchButton{this, "AiMatchButton"};
  Field<Button> RulesButton{this, "RulesButton"};
};

class ClassicMatchMenuView : public Qel::Mediation::Mapped<ClassicMatchMenuMapping, AreaView> {
 public:
  void Init() override;
  // The default argument is repeated because C++ takes it from the static type of the call:
  // without it, Enter() on this class wouldn't compile.
  Qel::Queues::Step Enter(const std::string& from = "") override;

 private:
  void EnterTournament();
  // Read for the list of classic cup lobbies, both to show the tournament button and to decide
  // where it leads.
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
};
class H2HMatchMenuView : public Qel::Mediation::Mapped<H2HMatchMenuMapping, AreaView> {
 public:
  void Init() override;
};

// Follows a world: a poster leaves when its world is entered, a menu comes.
template <class MediatedView,
          std::shared_ptr<Controllers::WorldState> const Controllers::WorldMachine::* World, bool IsMenu>
class WorldAreaMediator : public AreaMediator<MediatedView> {
  void Init() override {
    // Fits the state in which WorldMachine starts, NoneWorld: the posters are shown and the menus
    // hidden until a world is entered.
    this->View->SetShown(!IsMenu);
    const auto enter = [this] { this->View->Enter()->Play(); };
    const auto exit = [this] { this->View->Exit(); };
    // World is a pointer to a member of WorldMachine, fixed at compile time, so each alias below
    // picks its state here without a lookup by name.
    const auto& world = Worlds->States().*World;
    // Poster and menu of a world listen to the same two signals with the reactions swapped. Going
    // from ClassicWorld to HeadToHeadWorld thus brings back the classic poster and removes the
    // classic menu, while the other pair does the opposite.
    if constexpr (IsMenu) {
      this->earlyListeners.Register(world->EnterSignal, enter).Register(world->ExitSignal, exit);
    } else {
      this->earlyListeners.Register(world->EnterSignal, exit).Register(world->ExitSignal, enter);
    }
  }
  Injected<Controllers::IWorldController> Worlds{this};
};
using SelectClassicModeMediator =
    WorldAreaMediator<SelectClassicModeView, &Controllers::WorldMachine::ClassicWorld, false>;
using SelectH2HModeMediator =
    WorldAreaMediator<SelectH2HModeView, &Controllers::WorldMachine::HeadToHeadWorld, false>;
using ClassicMatchMenuMediator =
    WorldAreaMediator<ClassicMatchMenuView, &Controllers::WorldMachine::ClassicWorld, true>;
using H2HMatchMenuMediator =
    WorldAreaMediator<H2HMatchMenuView, &Controllers::WorldMachine::HeadToHeadWorld, true>;

struct LobbyButtonMapping : Qel::Mediation::ViewMapping {
  Field<Button> CupsLobbyButton{this, "CupsLobbyButton"};
  Field<Label> LabelText{this, "LabelText"};
  Field<Label> SubLabelText{this, "SubLabelText"};
  Field<Image> ButtonBgImage{this, "ButtonBgImage"};
  Field<Image> ButtonIcon{this, "ButtonIcon"};
  // Styles the background and the icon together, depending on whether the lobby can be played and
  // on its own style.
  Field<Tournament::Views::ButtonStyleMapping> ButtonStyles{this, "ButtonStyles"};
};
struct ClassicCupsMenuMapping : AreaMapping {
  Field<Button> Backdrop{this, "Backdrop"};
  Field<Button> Close{this, "Close"};
  // Its length sets how many lobbies the menu can show, since ClassicCupsMenuView adds one
  // LobbyButtonView to each entry.
  Fields<LobbyButtonMapping> CupsLobbyButtons{this, "CupsLobbyButtons"};
};

// Leads to a lobby of cups, and tells when its next cup begins.
class LobbyButtonView
    : public Qel::Mediation::Mapped<LobbyButtonMapping, Qel::Sections::ViewBased::SubSectionView> {
 public:
  using Lobby = std::shared_ptr<Core::Models::Config::CupsLobbyConfig>;
  // Nothing is left to do here, as PostConstruct registers the click and sets the first state.
  void Init() override {}
  void PostConstruct() override;
  void Render(Lobby lobby);  // none hides it
  // Takes -1 when no countdown is known, and does nothing while there is no lobby.
  void UpdateTimer(int seconds);
  // May be null, so callers have to check before they use the lobby.
  const Lobby& LobbyConfig() const { return lobby; }

 private:
  Injected<HomeSignals> Signals{this};
  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Core::Localizers::ITimeLocalizer> TimeLocalizer{this};
  // Shared, so the config stays alive as long as the button shows it. Null goes together with a
  // hidden button and a click that does nothing.
  Lobby lobby;
};

// Asks for the countdown of its own button's lobby, once in Prepare if one is known already, and
// again whenever the cups controller signals a change.
class LobbyButtonMediator : public Qel::Sections::ViewBased::SubSectionMediator {
  void Init() override;
  void Prepare() override;
  void UpdateTimer();
  Injected<LobbyButtonView> View{this};
  Injected<Tournament::Controllers::ICupsSummaryController> CupsSummaryController{this};
};

class ClassicCupsMenuView : public Qel::Mediation::Mapped<ClassicCupsMenuMapping, AreaView> {
 public:
  void Init() override;

 private:
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
};
// Starts hidden and follows the enter and exit signals of the cups menu instead of a world, so
// opening this menu needs no change of world.
class ClassicCupsMenuMediator : public AreaMediator<ClassicCupsMenuView> {
  void Init() override;
};

}  // namespace MainMenu::Views
