/*
 * Builds the home screen and routes its buttons. The view adds an area for each part found in the
 * template and joins their transitions; the mediator connects every signal in HomeSignals that it
 * handles to a section, a world, a match, a web page or another feature. Most routes stand in
 * local tables, so adding one usually means adding a row. The world passed to Init decides whether
 * the screen goes straight back into head-to-head.
 */
#include "shell/mainmenu/Home.h"

#include "framework/External.h"
#include "framework/queues/Q.h"

namespace MainMenu::Views {

using Qel::Queues::Q;
using Qel::Queues::Step;

template <class View, class Mapping>
void HomeView::AddArea(const Field<Mapping>& area) {
  // A part missing from the template is skipped, so one view class can serve templates with fewer
  // areas. What is stored here takes part in the transitions.
  if (area) areaViews.emplace_back(area->template AddView<View>());
}

void HomeView::Init() {
  AddArea<BottomBarView>(ui->BottomBar);
  AddArea<MoreMenuView>(ui->MoreMenu);
  AddArea<MissionsMenuView>(ui->MissionsMenu);
  AddArea<MissionsCornerView>(ui->Missions);
  AddArea<LogoView>(ui->BrivantorLogo);
  AddArea<ClassicCenterView>(ui->ClassicCenterControls);
  AddArea<SelectClassicModeView>(ui->ClassicModeSelector);
  AddArea<SelectH2HModeView>(ui->H2HModeSelector);
  AddArea<H2HMatchMenuView>(ui->H2HMatchMenu);
  AddArea<ClassicMatchMenuView>(ui->ClassicMatchMenu);
  AddArea<ClassicCupsMenuView>(ui->ClassicCupsMenu);
  // This view and the three boxes after it are not kept in areaViews, so they don't move with the
  // areas.
  ui->Onboarding->AddView<Onboarding::OnboardingView>();
  ui->YoutubersBox->AddView<Youtubers::YoutubersBoxView>();
  ui->NewsBox->AddView<News::Views::NewsBoxView>();
  // Optional, unlike the three above, which are used without a test and must be in the template.
  if (ui->FullscreenBox) ui->FullscreenBox->AddView<Dashboard::FullscreenBox::FullscreenBoxView>();
}

Step HomeView::GetInTransition() {
  // The areas come in side by side, and the signal follows as the next step of the script.
  // Listeners of HomeIsIn can so count on the areas being in place.
  const auto all = Q::Parallel();
  for (const auto& area : areaViews) all->Add(area->GetInTransition());
  return Q::Script(all, Q::Delegation(lifetime, [this] { Signals->HomeIsIn.Dispatch(); }));
}

Step HomeView::GetOutTransition() {
  const auto all = Q::Parallel();
  for (const auto& area : areaViews) all->Add(area->GetOutTransition());
  // Leaving has no counterpart to HomeIsIn.
  return all;
}

void HomeMediator::Init(const Value& world) {
  // The value is the one that RouteToPages stored when a page was opened. Only "head_to_head" has
  // an effect; another world, or none, gives the plain home screen.
  isBackInHeadToHead = world == Value("head_to_head");
  RouteToSections();
  RouteToWorlds();
  RouteToMatches();
  RouteToPages();
  RouteToOthers();
}

void HomeMediator::Activate() {
  // Music and the startup message come before the early return, so they run at every activation.
  Sound->Ambient().Play(Utils::Sound::Track::Menu);
  StartupMessageController->Fetch();
  // Reads the flag and clears it in one step, so a later activation of this mediator doesn't enter
  // the world again.
  if (!std::exchange(isBackInHeadToHead, false)) return;
  // Replaces the entry with one that has no world. Otherwise each way back to it would lead into
  // head-to-head again.
  Switcher->ReplaceCurrent("World.Home");
  WorldController->ToHeadToHead();
}

void HomeMediator::RouteToSections() {
  // The table is gone when this method returns. The listeners therefore copy the section pointer,
  // which stays valid because it points to a string literal.
  const struct {
    Signal<>& signal;
    const char* section;
  } routes[] = {
      {Signals->ToUserInfo, "UserInfo"},
      {Signals->ToStore, "ShopHub"},
      {Signals->ToVirtualBinder, "Binder"},
      {Signals->ToCodes, "RedeemCode"},
      {Signals->ToSwap, "SwapMarket.SwapRequests"},
      {Signals->ToLineups, "ManageLineups"},
      {Signals->ToDecksList, "DecksList"},
      {Signals->ToRankings, "Rankings"},
      {Signals->ToDivisions, "Divisions.Hub"},
      {Signals->ToCredits, "Credits"},
      {Signals->ToSettings, "Settings"},
      {Signals->ToConnect, "StartConnect"},
      {Signals->ToVIPsHub, "Vips.Hub"},
      {Signals->ToOnlineRanking, "Vips.OnlineRanking"},
  };
  // SwapMarketPlugin, for example, dispatches ToSwap; the row above turns that into a switch to
  // "SwapMarket.SwapRequests".
  for (const auto& route : routes) {
    listeners.Register(route.signal, [this, section = route.section] { Switcher->To(section); });
  }
}

void HomeMediator::RouteToWorlds() {
  using Controllers::IWorldController;
  // Pairs a signal with a method of the world controller. ToCLASSIC, for example, ends in a call
  // of ToClassic on the injected object.
  const struct {
    Signal<>& signal;
    void (IWorldController::*enter)();
  } routes[] = {
      {Signals->ToNoneWorld, &IWorldController::ToNone},
      {Signals->ToCLASSIC, &IWorldController::ToClassic},
      {Signals->ToHEAD2HEAD, &IWorldController::ToHeadToHead},
      {Signals->ToREALITY, &IWorldController::ToReality},
      {Signals->ToEVOLUTION, &IWorldController::ToEvolution},
  };
  for (const auto& route : routes) {
    // The member pointer is copied into the listener, since the table is local.
    listeners.Register(route.signal, [this, enter = route.enter] { ((*WorldController).*enter)(); });
  }
}

void HomeMediator::RouteToMatches() {
  // A row holds a game type and its three ways to play. The type is the string handed to the
  // lobbies and differs from the signal's suffix: ToMatchmakingCLASSIC calls
  // EnterLobby("unlimited").
  const struct {
    const char* gameType;
    Signal<>&toMatch, &toAiMatch, &toChallenge;
  } modes[] = {
      {"unlimited", Signals->ToMatchmakingCLASSIC, Signals->ToAiMatchCLASSIC, Signals->ToChallengeCLASSIC},
      {"head_to_head", Signals->ToMatchmakingH2H, Signals->ToAiMatchH2H, Signals->ToChallengeH2H},
      {"reality", Signals->ToMatchmakingREALITY, Signals->ToAiMatchREALITY, Signals->ToChallengeREALITY},
      {"evolution", Signals->ToMatchmakingEVO, Signals->ToAiMatchEVO, Signals->ToChallengeEVO},
  };
  for (const auto& mode : modes) {
    // Only the first two routes need the game type. A challenge opens the friends list in every
    // mode, and the mode isn't passed on.
    listeners.Register(mode.toMatch, [this, type = mode.gameType] { LobbiesEntry->EnterLobby(type); })
        .Register(mode.toAiMatch, [this, type = mode.gameType] { LobbiesEntry->EnterAiLobby(type); })
        .Register(mode.toChallenge, [this] { FriendsListPresenter->Show(); });
  }
  // Both saga signals lead to the same entry; which of them was raised is lost here.
  listeners.Register(Signals->ToSagaCLASSIC, [this] { SagaEntry->EnterSaga(); })
      .Register(Signals->ToSagaEVO, [this] { SagaEntry->EnterSaga(); })
      .Register(Signals->ToMatchEvent, [this] { MatchEventEntry->ShowMatchEvent(); })
      .Register(Signals->ToCupsLobby,
                [this](const std::shared_ptr<Core::Models::Config::CupsLobbyConfig>& lobby) {
                  TournamentEntry->EnterTournament(lobby);
                });
}

void HomeMediator::RouteToPages() {
  using WebViews::IEntry;
  // Covers the survey, help, contest and prize pages, each with its own method on the web view
  // entry.
  const struct {
    Signal<>& signal;
    void (IEntry::*enter)();
  } routes[] = {
      {Signals->ToSurvey, &IEntry::EnterSurvey},
      {Signals->ToHelpCLASSIC, &IEntry::EnterHelp},
      {Signals->ToHelpH2H, &IEntry::EnterHeadToHeadHelp},
      {Signals->ToHelpREALITY, &IEntry::EnterRealityHelp},
      {Signals->ToHelpEVO, &IEntry::EnterEvolutionHelp},
      {Signals->ToContestCLASSIC, &IEntry::EnterClassicContest},
      {Signals->ToContestH2H, &IEntry::EnterHeadToHeadContest},
      {Signals->ToContestREALITY, &IEntry::EnterRealityContest},
      {Signals->ToContestEVO, &IEntry::EnterEvolutionContest},
      {Signals->ToContestRules, &IEntry::EnterContestRules},
      {Signals->ToPremiumContest, &IEntry::EnterPremiumContest},
      {Signals->ToPrizes, &IEntry::EnterPrizes},
      {Signals->ToPrizesCollection, &IEntry::EnterPrizesCollection},
      {Signals->ToPrizesCups, &IEntry::EnterPrizesCups},
      {Signals->ToPrizesEvolution, &IEntry::EnterPrizesEvolution},
      {Signals->ToPrizesReality, &IEntry::EnterPrizesReality},
      {Signals->ToPrizesPremium, &IEntry::EnterPrizesPremium},
      {Signals->ToPrizesDivisions, &IEntry::EnterPrizesDivisions},
  };
  for (const auto& route : routes) {
    // The home entry is replaced before the page opens. Opened from head-to-head, it holds
    // "head_to_head"; on the way back Init sees that value and Activate enters the world again.
    listeners.Register(route.signal, [this, enter = route.enter] {
      // The way back from the rules leads into the dialog that they were opened from.
      Switcher->ReplaceCurrent("World.Home", WorldController->CurrentWorld());
      ((*WebViewsEntry).*enter)();
    });
  }
}

void HomeMediator::RouteToOthers() {
  // The addresses of the store and the website are texts from Babel, so a language can have its
  // own.
  listeners
      .Register(Signals->ToOnlineStore, [this] { Qel::External::OpenUrl(Babel->Get("url.online_store")); })
      .Register(Signals->ToProjectWebsite,
                [this] { Qel::External::OpenUrl(Babel->Get("url.project_website")); })
      .Register(Signals->ToTutorialVideo,
                [this] {
                  // Read at the click, not at registration, so the configuration current at that
                  // moment counts.
                  const std::string url = GameConfigController->Config().tutorial_video_url();
                  // Without a configured video the button does nothing.
                  if (!url.empty()) Qel::External::OpenUrl(url);
                })
      .Register(Signals->ToFriendsList, [this] { FriendsListPresenter->Show(); })
      .Register(Signals->ToYoutubers, [this] { YoutubersEntry->EnterYoutubers(); })
      .Register(Signals->ToNews, [this] { NewsEntry->EnterNews(); })
      .Register(Signals->ToAccountSettings, [this] { GigyaEntry->EnterProfile(); })
      .Register(Signals->ToServerConsole, [this] { ConsoleEntry->EnterAdminConsole(); })
      .Register(Signals->ToAssetExplorer, [this] { AssetsEntry->EnterAssetsExplorer(); });
}

}  // namespace MainMenu::Views
