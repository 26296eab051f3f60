#pragma once

#include <array>

#include "engine/inject/Injected.h"
#include "framework/remote/smartfox/schema/base/SchemaProviderAdapter.h"
#include "social/userinfo/ProfileModels.h"

class Injector;

namespace UserInfo {

namespace Schemas {
struct UserProfileSchemas : Qel::Remote::Smartfox::Schema::Base::SchemaProviderAdapter {
  UserProfileSchemas();
};
}  // namespace Schemas

// Input is blocked from each request until its reply.
namespace Controllers {

class IOwnProfileController {
 public:
  virtual ~IOwnProfileController() = default;
  virtual Models::UserProfileHubInfo& HubInfo() = 0;
  virtual void FetchHub() = 0;
};

// One kind of a season's lists. It turns the pages of the season that was fetched last, by the server's numbers.
class IGetItemsController {
 public:
  virtual ~IGetItemsController() = default;
  virtual Models::DetailItemsPage& ItemsOnPage() = 0;
  virtual void FetchPage(const std::string& seasonUid, int page) = 0;  // below 1 the server chooses it
  virtual void FirstPage() = 0;
  virtual void PrevPage() = 0;
  virtual void NextPage() = 0;
  virtual void LastPage() = 0;
};

template <class Page>
class IGetPageController : public IGetItemsController {
 public:
  Page& ItemsOnPage() override = 0;
};
using IGetAchievementsController = IGetPageController<Models::AchievementsPage>;
using IGetPlayedMatchesController = IGetPageController<Models::PlayedMatchesPage>;
using IGetEnteredCodesController = IGetPageController<Models::EnteredCodesPage>;
using IGetCompletedDailyTasksController = IGetPageController<Models::CompletedDailyTasksPage>;

// The controllers of all four lists, by the kind of list.
class SeasonLists : public Injectable {
 public:
  std::array<IGetItemsController*, 4> All() const {
    return {&*Achievements, &*PlayedMatches, &*EnteredCodes, &*DailyTasks};
  }

 private:
  Injected<IGetAchievementsController> Achievements{this};
  Injected<IGetPlayedMatchesController> PlayedMatches{this};
  Injected<IGetEnteredCodesController> EnteredCodes{this};
  Injected<IGetCompletedDailyTasksController> DailyTasks{this};
};

void BindProfileControllers(Injector& injector);

}  // namespace Controllers
}  // namespace UserInfo
