#pragma once

#include "social/userinfo/UserDetailsInfo.h"

namespace Rankings::Models {

struct Ranking : Qel::Models::EventModel {
  int rank() const { return Val("rank", 0); }
  auto user_details() const { return Val("user_details", Make<UserInfo::Models::UserDetailsInfo>()); }

  void Update(ApiObject data) override {
    Nest<UserInfo::Models::UserDetailsInfo>(data, "user_details");
    EventModel::Update(std::move(data));
  }
};

// One page of one ranking, made from one answer.
struct RankingPage : Qel::Models::Model {
  static constexpr int PageNotAvailable = -1;  // any other number is a page

  std::string type() const { return Val("type", ""); }
  std::string collection() const { return Val("collection", ""); }  // whose completion each row shows
  const auto& entries() const { return Get<List<std::shared_ptr<Ranking>>>("entries"); }
  auto own_rank() const { return Val<std::shared_ptr<Ranking>>("own_rank", nullptr); }  // or none
  std::string own_rank_missing_reason() const { return Val("own_rank_missing_reason", ""); }
  int current() const { return Number("current"); }
  int next() const { return Number("next"); }
  int prev() const { return Number("prev"); }
  int own() const { return Number("own"); }

  bool IsValid() const { return Get<ApiObject>("page").Get("current").Is<int>(); }

  void Update(ApiObject data) override {
    NestAll<Ranking>(data, "entries");
    Nest<Ranking>(data, "own_rank");
    Clear();
    Model::Update(std::move(data));
  }

 private:
  int Number(std::string_view name) const {
    return Get<ApiObject>("page").Get(name).If<int>().value_or(PageNotAvailable);
  }
};

}  // namespace Rankings::Models
