/*
 * Declares the home section in three pieces: a mapping that names the parts of its template, a
 * view that keeps the areas it has added, and a mediator that holds the entries of other modules.
 * The areas and the mediator don't call each other here. They meet in the injected `HomeSignals`,
 * which the areas' buttons dispatch and the mediator routes.
 */
#pragma once

#include <vector>

#include "account/gigya/IEntry.h"
#include "account/webviews/IEntry.h"
#include "assets/IEntry.h"
#include "cards/sound/SoundManager.h"
#include "engine/mediation/Mapped.h"
#include "framework/sections/viewbased/SectionRealtimeMediator.h"
#include "headtohead/lobbies/IEntry.h"
#include "headtohead/lobbies/controllers/GameLobbiesController.h"
#include "meta/news/NewsBox.h"
#include "meta/youtubers/IEntry.h"
#include "meta/youtubers/Youtubers.h"
#include "shell/dashboard/settings/FullscreenBox.h"
#include "shell/mainmenu/HomeTour.h"
#include "shell/mainmenu/areas/Centre.h"
#include "shell/mainmenu/areas/Menus.h"
#include "shell/mainmenu/areas/Modes.h"
#include "shell/mainmenu/controllers/Startup.h"
#include "shell/serverconsole/IEntry.h"
#include "social/friends/Presenters.h"
#include "tournament/matchevent/IEntry.h"
#include "tournament/saga/IEntry.h"

// The home screen, from which every part of the game is entered.
namespace MainMenu::Views {

struct HomeMapping : Qel::Mediation::ViewMapping {
  Field<BottomBarMapping> BottomBar{this, "BottomBar", Optional};
  Field<MoreMenuMapping> MoreMenu{this, "MoreMenu", Optional};
  Field<MissionsMenuMapping> MissionsMenu{this, "MissionsMenu", Optional};
  Field<MissionsCornerMapping> Missions{this, "Missions", Optional};
  Field<News::Views::NewsBoxMapping> NewsBox{this, "NewsBox"};
  Field<LogoMapping> BrivantorLogo{this, "BrivantorLogo", Optional};
  Field<ClassicCenterMapping> ClassicCenterControls{this, "ClassicCenterControls", Optional};
  Field<SelectClassicModeMapping> ClassicModeSelector{this, "ClassicModeSelector", Optional};
  Field<SelectH2HModeMapping> H2HModeSelector{this, "H2HModeSelector", Optional};
  Field<H2HMatchMenuMapping> H2HMatchMenu{this, "H2HMatchMenu", Optional};
  Field<ClassicMatchMenuMapping> ClassicMatchMenu{this, "ClassicMatchMenu", Optional};
  Field<ClassicCupsMenuMapping> ClassicCupsMenu{this, "ClassicCupsMenu", Optional};
  // The leading `::` is needed because `MainMenu::Views` has an `Onboarding` namespace of its own,
  // which an unqualified name would find first.
  Field<::Onboarding::Views::OnboardingMapping> Onboarding{this, "Onboarding"};
  Field<Youtubers::YoutubersBoxMapping> YoutubersBox{this, "YoutubersBox"};
  Field<Dashboard::FullscreenBox::FullscreenBoxMapping> FullscreenBox{this, "FullscreenBox", Optional};
};

class HomeView : public Qel::Mediation::Mapped<HomeMapping, Qel::Sections::ViewBased::SectionView> {
 public:
  void Init() override;

 private:
  // `Mapping` is deduced from the field, so a caller names the view alone, as in
  // `AddArea<LogoView>(ui->BrivantorLogo)`.
  template <class View, class Mapping>
  void AddArea(const Field<Mapping>& area);  // one that the template leaves out is no error
  Qel::Queues::Step GetInTransition() override;
  Qel::Queues::Step GetOutTransition() override;

  Injected<HomeSignals> Signals{this};
  // Held as the base type. The transition getters are virtual there, so an area such as
  // `BottomBarView` still answers with its own version.
  std::vector<Ref<AreaView>> areaViews;
};

class HomeMediator : public Qel::Sections::ViewBased::SectionRealtimeMediator {
  void Init(const Value& world) override;
  void Prepare() override { GameLobbiesController->UpdateLobbies(); }
  void Activate() override;

  // These five take no arguments, so anything they need from the `world` given to `Init` has to
  // reach them through a member.
  void RouteToSections();
  void RouteToWorlds();
  void RouteToMatches();
  void RouteToPages();
  void RouteToOthers();

  // Starts false with each new mediator, so a value set on one instance isn't carried over to the
  // next.
  bool isBackInHeadToHead = false;
  Injected<Gigya::IEntry> GigyaEntry{this};
  Injected<Lobbies::IEntry> LobbiesEntry{this};
  Injected<MatchEvent::IEntry> MatchEventEntry{this};
  Injected<News::IEntry> NewsEntry{this};
  Injected<Saga::IEntry> SagaEntry{this};
  Injected<ServerConsole::IEntry> ConsoleEntry{this};
  Injected<Tournament::IEntry> TournamentEntry{this};
  Injected<WebViews::IEntry> WebViewsEntry{this};
  Injected<Youtubers::IEntry> YoutubersEntry{this};
  Injected<Assets::IEntry> AssetsEntry{this};
  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Friends::Presenters::IFriendsListPresenter> FriendsListPresenter{this};
  Injected<Utils::Sound::ISoundManager> Sound{this};
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
  Injected<Controllers::IWorldController> WorldController{this};
  Injected<Lobbies::Controllers::GameLobbiesController> GameLobbiesController{this};
  Injected<Controllers::StartupMessageController> StartupMessageController{this};
  Injected<HomeSignals> Signals{this};
};

}  // namespace MainMenu::Views
