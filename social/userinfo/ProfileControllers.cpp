/*
 * Requests the own profile and the four paged lists of a season, and describes these messages in
 * schemas. One template serves all four lists: the page type decides how a reply is read, and the
 * message name what is asked. Each instance remembers the season of its last FetchPage and the
 * page last received, and it turns pages from these two. So a FetchPage with a season must come
 * before the other page calls, which request nothing until then.
 */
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

  // Describes one list message. The key comes from the item's ListKey, which PageOf also uses to
  // read the list, so schema and model stay in step.
  const auto list = [this](const char* message, const char* key, const BasicSchema& item) {
    const BasicSchema page{
        {"next", Integer}, {"prev", Integer}, {"current", Integer}, {"num_pages", Integer}};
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

class OwnProfileController : public ApiController, public IOwnProfileController {
  void PostConstruct() override { ListenForAnswer(HubMessage, hubInfo); }
  UserProfileHubInfo& HubInfo() override { return hubInfo; }
  void FetchHub() override { Ask(HubMessage); }

  UserProfileHubInfo hubInfo;
};

// Message is a template argument, which is why the names above are constexpr arrays: a string
// literal cannot be one.
template <class Page, const char* Message>
class GetItemsController : public ApiController, public IGetPageController<Page> {
  void PostConstruct() override { ListenForAnswer(Message, items); }
  Page& ItemsOnPage() override { return items; }
  void FetchPage(const std::string& seasonUid, int page) override {
    // Kept before the reply arrives, so that page turns apply to this season. When TurnTo calls,
    // seasonUid refers to currentSeason itself, and the self-assignment leaves it unchanged.
    currentSeason = seasonUid;
    ApiObject request{{"season_uid", seasonUid}};
    // Page 3 is sent as 3; with 0 or -1 the request has no page field.
    if (page > 0) request["page"] = page;
    Ask(Message, request);
  }
  void FirstPage() override { TurnTo(1); }
  void PrevPage() override { TurnTo(items.page()->prev()); }
  void NextPage() override { TurnTo(items.page()->next()); }
  void LastPage() override { TurnTo(items.page()->num_pages()); }

  // With page 1 of 3 shown and prev at -1, PrevPage asks for nothing, while NextPage with next at
  // 2 fetches page 2 of the same season. Before a reply num_pages is -1 as well, so LastPage is
  // ignored.
  void TurnTo(int page) {
    if (currentSeason && page != NotAvailable) FetchPage(*currentSeason, page);
  }

  Page items;
  std::optional<std::string> currentSeason;
};

}  // namespace

// Each list interface gets its own controller instance, so the lists keep separate seasons and
// pages.
void BindProfileControllers(Injector& injector) {
  injector.Bind<IOwnProfileController>().To<OwnProfileController>().AsSingleton();
  injector.Bind<IGetAchievementsController>()
      .To<GetItemsController<AchievementsPage, AchievementsMessage>>()
      .AsSingleton();
  injector.Bind<IGetPlayedMatchesController>()
      .To<GetItemsController<PlayedMatchesPage, PlayedMatchesMessage>>()
      .AsSingleton();
  injector.Bind<IGetEnteredCodesController>()
      .To<GetItemsController<EnteredCodesPage, EnteredCodesMessage>>()
      .AsSingleton();
  injector.Bind<IGetCompletedDailyTasksController>()
      .To<GetItemsController<CompletedDailyTasksPage, DailyTasksMessage>>()
      .AsSingleton();
  injector.Bind<SeasonLists>().AsSingleton();
}

}  // namespace Controllers
}  // namespace UserInfo
