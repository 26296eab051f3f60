#pragma once

#include "core/models/PageNumbers.h"
#include "social/userinfo/UserDetailsInfo.h"

// What the server tells about the pyramid of divisions and their tables. It decides all of it.
namespace Divisions::Models {

struct StandingType {
  static constexpr const char *Default = "default", *Promotion = "promotion", *Relegation = "relegation";
};

struct Division : Qel::Models::Model {
  std::string uid() const { return Val("uid", ""); }
  std::string name() const { return Val("name", ""); }
  std::string icon() const { return Val("icon", ""); }  // as `UserDivisionView` reads it: "third_7"
  int level() const { return Val("level", -1); }
};

struct Season : Qel::Models::Model {
  std::string uid() const { return Val("uid", ""); }
  std::string name() const { return Val("name", ""); }
  std::string ends_at() const { return Val("ends_at", ""); }  // as the server writes dates
  bool current() const { return Val("current", false); }
};

struct DivisionStanding : Qel::Models::Model {
  int rank() const { return Val("rank", -1); }  // 0 or less: none
  std::string type() const { return Val("type", StandingType::Default); }
  auto user_details() const {  // or none
    return Val<std::shared_ptr<UserInfo::Models::UserDetailsInfo>>("user_details", nullptr);
  }

  void Update(ApiObject data) override {
    Nest<UserInfo::Models::UserDetailsInfo>(data, "user_details");
    Model::Update(std::move(data));
  }
};

// Page numbers, of which 0 or less means that there is no such page.
struct Page : Core::Models::PageNumbers {
  int current() const { return Val("current", PageNotAvailable); }  // a table that hasn't come has none
  int own() const { return Val("own", PageNotAvailable); }
};

// An update replaces all of it.
struct OverviewInfo : Qel::Models::EventModel {
  const auto& divisions() const { return Get<List<std::shared_ptr<Division>>>("divisions"); }

  void Update(ApiObject data) override {
    NestAll<Division>(data, "divisions");
    Clear(false);
    EventModel::Update(std::move(data));
  }
};

// One page of one division's table in one season. An update replaces all of it.
struct StandingsInfo : Qel::Models::EventModel {
  auto division() const { return Val("division", Make<Division>()); }
  auto season() const { return Val("season", Make<Season>()); }
  const auto& available_seasons() const { return Get<List<std::shared_ptr<Season>>>("available_seasons"); }
  const auto& entries() const { return Get<List<std::shared_ptr<DivisionStanding>>>("entries"); }
  auto own() const { return Val<std::shared_ptr<DivisionStanding>>("own", nullptr); }  // or none
  std::string own_missing_reason() const { return Val("own_missing_reason", ""); }     // to be shown as it is
  auto page() const { return Val("page", Make<Page>()); }

  void Update(ApiObject data) override {
    Nest<Division>(data, "division");
    Nest<Season>(data, "season");
    NestAll<Season>(data, "available_seasons");
    NestAll<DivisionStanding>(data, "entries");
    Nest<DivisionStanding>(data, "own");
    Nest<Page>(data, "page");
    Clear(false);
    EventModel::Update(std::move(data));
  }
};

}  // namespace Divisions::Models
