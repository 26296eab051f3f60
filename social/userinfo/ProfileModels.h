/*
 * Gives typed access to the server's replies for the profile and its lists. Getters built on Val
 * read a stored value by key and fall back to a default when the key is missing. The Update
 * methods first turn nested raw data into models and then hand everything to the base class; the
 * order matters because the data is moved away. PageOf builds a page type from an item's Kind and
 * ListKey, and DetailItemsPage lets code handle such a page without knowing the item type.
 */
#pragma once

#include "core/models/PageNumbers.h"
#include "social/userinfo/UserDetailsInfo.h"

// The own profile: the player's seasons, and the four lists of each. Texts and dates are shown as the server sends
// them.
namespace UserInfo::Models {

// Empty belongs to none of the item types below.
enum class DetailItemType { Empty, Achievement, PlayedMatch, EnteredCode, CompletedDailyTask };

// Stands for a missing level, page number or card image. It is -1, so that 0 can still be a real
// value.
inline constexpr int NotAvailable = -1;

class SeasonInfo : public Qel::Models::Model {
 public:
  struct FinishedWithCrown : Qel::Models::Model {
    bool classic() const { return Val("classic", false); }
    bool evolution() const { return Val("evolution", false); }
    bool head_to_head() const { return Val("head_to_head", false); }
    bool reality() const { return Val("reality", false); }
  };

  std::string season_uid() const { return Val("season_uid", ""); }
  std::string label() const { return Val("label", ""); }
  std::string timespan() const { return Val("timespan", ""); }
  int reached_level_evo() const { return Val("reached_level_evo", NotAvailable); }
  int reached_level_classic() const { return Val("reached_level_classic", NotAvailable); }
  int reached_level_h2h() const { return Val("reached_level_h2h", NotAvailable); }
  int reached_level_reality() const { return Val("reached_level_reality", NotAvailable); }
  std::string reached_division_icon_classic() const { return Val("reached_division_icon_classic", ""); }
  // Without crown data this is a fresh object whose four flags read false.
  auto finished_with_crown() const { return Val("finished_with_crown", Make<FinishedWithCrown>()); }
  int num_achievements() const { return Val("num_achievements", 0); }
  int num_played_matches() const { return Val("num_played_matches", 0); }
  int num_entered_codes() const { return Val("num_entered_codes", 0); }
  int num_completed_daily_tasks() const { return Val("num_completed_daily_tasks", 0); }

  // A level counts as present even when it is 0, whereas the counts further down must be above 0.
  bool HasLevelEvo() const { return reached_level_evo() != NotAvailable; }
  bool HasLevelClassic() const { return reached_level_classic() != NotAvailable; }
  bool HasLevelH2H() const { return reached_level_h2h() != NotAvailable; }
  bool HasLevelReality() const { return reached_level_reality() != NotAvailable; }
  bool HasAchievements() const { return num_achievements() > 0; }
  bool HasPlayedMatches() const { return num_played_matches() > 0; }
  bool HasEnteredCodes() const { return num_entered_codes() > 0; }
  bool HasCompletedDailyTasks() const { return num_completed_daily_tasks() > 0; }

  // The raw crown object has to become a model before data is moved, since finished_with_crown
  // expects that type.
  void Update(ApiObject data) override {
    Nest<FinishedWithCrown>(data, "finished_with_crown");
    Model::Update(std::move(data));
  }
};

// An update replaces all of it.
class UserProfileHubInfo : public Qel::Models::EventModel {
 public:
  using Seasons = List<std::shared_ptr<SeasonInfo>>;

  auto details() const { return Val("details", Make<UserDetailsInfo>()); }
  const Seasons& seasons() const { return Get<Seasons>("seasons"); }  // the oldest first

  void Update(ApiObject data) override {
    Nest<UserDetailsInfo>(data, "details");
    NestAll<SeasonInfo>(data, "seasons");
    // Drops what the last reply stored, so that a key missing from this one does not keep its old
    // value.
    Clear(false);
    EventModel::Update(std::move(data));
  }
};

struct PageInfo : Core::Models::PageNumbers {
  // Reads -1 until a reply has named it, which makes the controller's LastPage do nothing.
  int num_pages() const { return Val("num_pages", NotAvailable); }
  bool HasPreviousPage() const { return prev() != NotAvailable; }
  bool HasNextPage() const { return next() != NotAvailable; }
  bool HasNumberOfPages() const { return num_pages() != NotAvailable; }
};

// The items of the four lists. Each knows its kind of list, and the key of that list in a reply.
struct AchievementInfo : Qel::Models::Model {
  // PageOf takes these two constants from its item type, so a new kind of item needs both.
  static constexpr auto Kind = DetailItemType::Achievement;
  static constexpr const char* ListKey = "achievements";

  std::string type() const { return Val("type", ""); }
  std::string name() const { return Val("name", ""); }
  std::string date() const { return Val("date", ""); }
};

struct PlayedMatchInfo : Qel::Models::Model {
  static constexpr auto Kind = DetailItemType::PlayedMatch;
  static constexpr const char* ListKey = "played_matches";

  struct Team : Qel::Models::Model {
    auto user() const { return Val("user", Make<Core::Models::User>()); }
    int score() const { return Val("score", 0); }
    bool won() const { return Val("won", false); }

    void Update(ApiObject data) override {
      Nest<Core::Models::User>(data, "user");
      Model::Update(std::move(data));
    }
  };
  using Teams = List<std::shared_ptr<Team>>;

  std::string game_type() const { return Val("game_type", ""); }
  bool friendly() const { return Val("friendly", false); }
  std::string date() const { return Val("date", ""); }
  const Teams& teams() const { return Get<Teams>("teams"); }

  // Teams are converted here, and a team converts its own user in Team::Update.
  void Update(ApiObject data) override {
    NestAll<Team>(data, "teams");
    Model::Update(std::move(data));
  }
};

struct EnteredCodeInfo : Qel::Models::Model {
  static constexpr auto Kind = DetailItemType::EnteredCode;
  static constexpr const char* ListKey = "entered_codes";

  std::string code() const { return Val("code", ""); }
  std::string type() const { return Val("type", ""); }
  std::string date() const { return Val("date", ""); }
  int card_image() const { return Val("card_image", NotAvailable); }  // a card's id
  // A card with id 0 would still count as an image.
  bool HasCardImage() const { return card_image() != NotAvailable; }
};

struct CompletedDailyTaskInfo : Qel::Models::Model {
  static constexpr auto Kind = DetailItemType::CompletedDailyTask;
  static constexpr const char* ListKey = "completed_daily_tasks";

  std::string title() const { return Val("title", ""); }
  std::string desc() const { return Val("desc", ""); }
  std::string date() const { return Val("date", ""); }
  int reward_coins() const { return Val("reward_coins", 0); }
  const std::vector<int>& reward_cards() const { return Get<std::vector<int>>("reward_cards"); }
  // Zero coins and a missing value read the same: both give false.
  bool HasRewardCoins() const { return reward_coins() > 0; }
  bool HasRewardCards() const { return !reward_cards().empty(); }
};

// One page of a list. An update replaces all of it, so a refusal reads as an empty first page.
class DetailItemsPage : public Qel::Models::EventModel {
 public:
  using AnyItems = std::vector<std::shared_ptr<Model>>;

  // Before the first reply this is a new default object on each call, so the controllers can read
  // page numbers without a null check.
  auto page() const { return Val("page", Make<PageInfo>()); }
  virtual DetailItemType ItemType() const = 0;
  virtual AnyItems Items() const = 0;
};

template <class Item>
class PageOf : public DetailItemsPage {
 public:
  const auto& items() const { return Get<List<std::shared_ptr<Item>>>(Item::ListKey); }
  DetailItemType ItemType() const override { return Item::Kind; }
  // Copies the pointers into a new vector for each call. The items themselves are shared with the
  // page.
  AnyItems Items() const override { return {items().begin(), items().end()}; }

  void Update(ApiObject data) override {
    // The list is found under the item's own key, for example "played_matches" for
    // PlayedMatchInfo, so the four page types differ only in Item.
    NestAll<Item>(data, Item::ListKey);
    Nest<PageInfo>(data, "page");
    Clear(false);
    EventModel::Update(std::move(data));
  }
};
using AchievementsPage = PageOf<AchievementInfo>;
using PlayedMatchesPage = PageOf<PlayedMatchInfo>;
using EnteredCodesPage = PageOf<EnteredCodeInfo>;
using CompletedDailyTasksPage = PageOf<CompletedDailyTaskInfo>;

}  // namespace UserInfo::Models
