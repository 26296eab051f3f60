#include "social/userinfo/ProfileControllers.h"

#include "core/controllers/base/ApiController.h"
#include "engine/inject/Injector.h"

namespace UserInfo {

using namespace Models;

namespace {

constexpr char HubMessage[] = "UserProfile.Hub";
constexpr char AchievementsMessage[] = "UserProfile.GetAchievements";
constexpr char PlayedMatchesMessage[] = "UserProfile.GetPlayedMatches";
constexpr char EnteredCodesMessage[] = "UserProfile.GetEnteredCodes";
constexpr char DailyTasksMessage[] = "UserProfile.GetCompletedDailyTasks";

}  // namespace

Schemas::UserProfileSchemas::UserProfileSchemas() {
  using namespace UserInfoObjects;
  const BasicSchema crowns{
      {"classic", Boolean}, {"evolution", Boolean}, {"head_to_head", Boolean}, {"reality", Boolean}};
  const BasicSchema season{{"season_uid", String},
                           {"label", String},
                           {"timespan", String},
                           {"reached_level_evo", Integer},
                           {"reached_level_classic", Integer},
                           {"reached_level_h2h", Integer},
                           {"reached_level_reality", Integer},
                           {"reached_division_icon_classic", String},
                           {"finished_with_crown", crowns},
                           {"num_achievements", Integer},
                           {"num_played_matches", Integer},
                           {"num_entered_codes", Integer},
                           {"num_completed_daily_tasks", Integer}};
  DescriptionFor(HubMessage).Response({{"details", UserDetails}, {"seasons", ArrayOf(season)}});

  const auto list = [this](const char* message, const char* key, const BasicSchema& item) {
    const BasicSchema page{{"next", Integer}, {"prev", Integer}, {"current", Integer}, {"num_pages", Integer}};
    DescriptionFor(message)
        .Request({{"season_uid", String}, {"page", Integer}})
        .Response(Error + BasicSchema{{key, ArrayOf(item)}, {"page", page}});
  };
  const BasicSchema team{{"user", User}, {"score", Integer}, {"won", Boolean}};
  list(AchievementsMessage, AchievementInfo::ListKey, {{"type", String}, {"name", String}, {"date", String}});
  list(PlayedMatchesMessage, PlayedMatchInfo::ListKey,
       {{"game_type", String}, {"friendly", Boolean}, {"date", String}, {"teams", ArrayOf(team)}});
  list(EnteredCodesMessage, EnteredCodeInfo::ListKey,
       {{"code", String}, {"type", String}, {"date", String}, {"card_image", Integer}});
  list(DailyTasksMessage, CompletedDailyTaskInfo::ListKey,
       {{"title", String},
        {"desc", String},
        {"reward_coins", Integer},
        {"reward_cards", IntegerArray},
        {"date", String}});
}

namespace Controllers {

namespace {

using Core::Controllers::Base::ApiController;

class UserProfileTeller : public IUserProfileTeller, public Injectable {
  void Hub() override { Api->Send(HubMessage); }
  void GetAchievements(const std::string& season, int page) override { Get(AchievementsMessage, season, page); }
  void GetPlayedMatches(const std::string& season, int page) override { Get(PlayedMatchesMessage, season, page); }
  void GetEnteredCodes(const std::string& season, int page) override { Get(EnteredCodesMessage, season, page); }
  void GetCompletedDailyTasks(const std::string& season, int page) override { Get(DailyTasksMessage, season, page); }

  void Get(const char* message, const std::string& season, int page) {
    Qel::Remote::ApiObject request{{"season_uid", season}};
    if (page > 0) request["page"] = page;
    Api->Send(message, request);
  }
  Injected<Qel::Remote::IRealtimeApi> Api{this};
};

class OwnProfileController : public ApiController, public IOwnProfileController {
  void PostConstruct() override { Listen(HubMessage, &OwnProfileController::OnHub); }
  UserProfileHubInfo& HubInfo() override { return hubInfo; }
  void FetchHub() override {
    Suspender->Delay(this, false);
    Teller->Hub();
  }
  void OnHub(const Qel::Remote::ServerEvent& event) {
    Suspender->Finish(this);
    hubInfo.Update(event.o);
  }

  UserProfileHubInfo hubInfo;
  Injected<IUserProfileTeller> Teller{this};
};

template <class Page, const char* Message, auto Tell>
class GetItemsController : public ApiController, public IGetPageController<Page> {
  void PostConstruct() override { Listen(Message, &GetItemsController::OnPage); }
  Page& ItemsOnPage() override { return items; }
  void FetchPage(const std::string& seasonUid, int page) override {
    Suspender->Delay(this, false);
    currentSeason = seasonUid;
    (*Teller.*Tell)(seasonUid, page);
  }
  void FirstPage() override { TurnTo(1); }
  void PrevPage() override { TurnTo(items.page()->prev()); }
  void NextPage() override { TurnTo(items.page()->next()); }
  void LastPage() override { TurnTo(items.page()->num_pages()); }

  void TurnTo(int page) {
    if (currentSeason && page != NotAvailable) FetchPage(*currentSeason, page);
  }
  void OnPage(const Qel::Remote::ServerEvent& event) {
    Suspender->Finish(this);
    items.Update(event.o);
  }

  Page items;
  std::optional<std::string> currentSeason;
  Injected<IUserProfileTeller> Teller{this};
};

using GetAchievementsController = GetItemsController<AchievementsPage, AchievementsMessage, &IUserProfileTeller::GetAchievements>;
using GetPlayedMatchesController = GetItemsController<PlayedMatchesPage, PlayedMatchesMessage, &IUserProfileTeller::GetPlayedMatches>;
using GetEnteredCodesController = GetItemsController<EnteredCodesPage, EnteredCodesMessage, &IUserProfileTeller::GetEnteredCodes>;
using GetCompletedDailyTasksController = GetItemsController<CompletedDailyTasksPage, DailyTasksMessage, &IUserProfileTeller::GetCompletedDailyTasks>;

}  // namespace

void BindProfileControllers(Injector& injector) {
  injector.Bind<IUserProfileTeller>().To<UserProfileTeller>().AsSingleton();
  injector.Bind<IOwnProfileController>().To<OwnProfileController>().AsSingleton();
  injector.Bind<IGetAchievementsController>().To<GetAchievementsController>().AsSingleton();
  injector.Bind<IGetPlayedMatchesController>().To<GetPlayedMatchesController>().AsSingleton();
  injector.Bind<IGetEnteredCodesController>().To<GetEnteredCodesController>().AsSingleton();
  injector.Bind<IGetCompletedDailyTasksController>().To<GetCompletedDailyTasksController>().AsSingleton();
  injector.Bind<SeasonLists>().AsSingleton();
}

}  // namespace Controllers
}  // namespace UserInfo
