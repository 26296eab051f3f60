#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/models/MatchInfo.h"

namespace Core::Models {

struct ClassicGameStart : Qel::Models::Model {
  const std::vector<std::string>& team_a() const { return Get<std::vector<std::string>>("team_a"); }  // uids
  const std::vector<std::string>& team_b() const { return Get<std::vector<std::string>>("team_b"); }
  const Qel::Remote::ApiCollection& user_boosts() const {
    return Get<Qel::Remote::ApiCollection>("user_boosts");
  }
  bool Is1vs1() const { return team_a().size() == 1 && team_b().size() == 1; }
};

struct Gamer : Qel::Models::Model {
  std::shared_ptr<User> user() const { return Val<std::shared_ptr<User>>("user", nullptr); }
  bool is_self() const { return Val("is_self", false); }
  void Update(ApiObject data) override {
    Nest<User>(data, "user");
    Model::Update(std::move(data));
  }
};

// The two players of an evolution or head-to-head match.
struct GamersGameStart : Qel::Models::Model {
  const List<std::shared_ptr<Gamer>>& gamers() const { return Get<List<std::shared_ptr<Gamer>>>("gamers"); }
  void Update(ApiObject data) override {
    NestAll<Gamer>(data, "gamers");
    Model::Update(std::move(data));
  }
};
using EvolutionGameStart = GamersGameStart;
using HeadToHeadGameStart = GamersGameStart;

// A match begins. Of `Classic`, `Evolution` and `HeadToHead` only the mode in which it is played is present.
struct GameStart {
  std::shared_ptr<Core::Models::MatchInfo> MatchInfo;
  std::shared_ptr<ClassicGameStart> Classic;
  std::shared_ptr<EvolutionGameStart> Evolution;
  std::shared_ptr<HeadToHeadGameStart> HeadToHead;
  ApiObject Tracking;  // for analytics: see Tracking::Models::MatchStartPayload

  // Reads the server's message. Without a "match" in it `MatchInfo` is null.
  static GameStart From(const ApiObject& payload);
};

}  // namespace Core::Models
