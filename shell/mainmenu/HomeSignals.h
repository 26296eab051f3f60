#pragma once

#include <memory>

#include "base/signals/Signal.h"
#include "core/models/GameConfig.h"

namespace MainMenu::Views {

// The signals of the home screen's buttons. `HomeMediator` turns each into one action. Other modules raise some of
// them, too, to open the same screens. Some are raised by nobody.
struct HomeSignals {
  Signal<> ToUserInfo, ToStore, ToOnlineStore, ToProjectWebsite, ToVirtualBinder, ToCodes, ToFriendsList,
      ToYoutubers;
  Signal<std::shared_ptr<Core::Models::Config::CupsLobbyConfig>> ToCupsLobby;
  Signal<> ToTutorialVideo, ToSwap, ToLineups, ToDecksList, ToMatchEvent, ToNews, ToSurvey;

  Signal<> ToNoneWorld, ToCLASSIC, ToHEAD2HEAD, ToREALITY, ToEVOLUTION, ClassicEntered;
  Signal<> ToMatchmakingCLASSIC, ToMatchmakingH2H, ToMatchmakingREALITY, ToMatchmakingEVO;
  Signal<> ToChallengeCLASSIC, ToChallengeH2H, ToChallengeREALITY, ToChallengeEVO;
  Signal<> ToAiMatchCLASSIC, ToAiMatchH2H, ToAiMatchREALITY, ToAiMatchEVO;
  Signal<> ToSagaCLASSIC, ToSagaEVO;

  Signal<> ToHelpCLASSIC, ToHelpH2H, ToHelpREALITY, ToHelpEVO;
  Signal<> ToContestCLASSIC, ToContestH2H, ToContestREALITY, ToContestEVO, ToContestRules, ToPremiumContest;
  Signal<> ToPrizes, ToPrizesCollection, ToPrizesCups, ToPrizesEvolution, ToPrizesReality, ToPrizesPremium,
      ToPrizesDivisions;
  Signal<> ToRankings, ToDivisions, ToCredits, ToSettings, ToAccountSettings, ToServerConsole,
      ToAssetExplorer, ToConnect, ToVIPsHub, ToOnlineRanking;

  // Between the parts of the screen.
  Signal<> EnterCupsMenuCLASSIC, ExitCupsMenuCLASSIC, ShowMoreMenu, HideMoreMenu, ShowMissionsMenu,
      HideMissionsMenu;
  Signal<> HomeIsIn, ClassicMatchMenuIn;
};

}  // namespace MainMenu::Views
