/*
 * Holds the data of a running cup: its figures, matches, bracket, and the situation the player is
 * in. Lists of users, teams and slots are turned into models inside Update, before the base class
 * stores them, so the getters can hand out typed lists. Models that screens watch derive from
 * EventModel, and the two waiting situations also stamp their arrival to tell the time left.
 */
#pragma once

#include "core/models/User.h"
#include "tournament/cups/models/Cup.h"

// What the server tells about the cup whose room the player is in.
namespace Tournament::Models {

using Users = List<std::shared_ptr<Core::Models::User>>;
inline std::shared_ptr<Core::Models::User> FirstOf(const Users& users) {
  // Null for an empty list, so callers have to test the result.
  return users.IsEmpty() ? nullptr : users[0];
}

class CupStats : public Qel::Models::EventModel {
 public:
  std::shared_ptr<CupConfig> config() const { return CupConfig::In(*this); }
  int current_phase() const { return Val("current_phase", 0); }
  int total_phases() const { return Val("total_phases", 0); }
  int num_players_started() const { return Val("num_players_started", 0); }
  int num_players_left() const { return Val("num_players_left", 0); }
};

// One side of a match.
class CupMatchInfoTeam : public Qel::Models::Model {
 public:
  const Users& users() const { return Get<Users>("users"); }
  int score() const { return Val("score", 0); }
  // Won and lost are separate fields that both default to false, so a team that hasn't won need
  // not have lost.
  bool won() const { return Val("won", false); }
  bool lost() const { return Val("lost", false); }

  void Update(ApiObject data) override {
    NestAll<Core::Models::User>(data, "users");
    Model::Update(std::move(data));
  }
};

class CupMatchInfo : public Qel::Models::Model, public Qel::Models::IIdentificable {
 public:
  using Teams = List<std::shared_ptr<CupMatchInfoTeam>>;
  std::string uid() const override { return Val("uid", ""); }
  int phase() const { return Val("phase", 0); }
  bool running() const { return Val("running", false); }
  const Teams& teams() const { return Get<Teams>("teams"); }

  void Update(ApiObject data) override {
    // Only the teams are handled here; each team sees to its own users in its Update.
    NestAll<CupMatchInfoTeam>(data, "teams");
    Model::Update(std::move(data));
  }
};

// A side at its place in the bracket.
class CupTreeSlot : public CupMatchInfoTeam {
 public:
  // The users, score and result come from the base class, whose Update serves slots as well.
  int slot() const { return Val("slot", 0); }
};

class CupTree : public Qel::Models::EventModel {
 public:
  using SlotList = List<std::shared_ptr<CupTreeSlot>>;
  const SlotList& Slots() const { return Get<SlotList>("slots"); }

  using EventModel::Update;
  void Update(const Qel::Remote::ApiCollection& tree) {
    // The server sends the tree as a bare list, while a model stores named fields, so the list is
    // wrapped under "slots" first. The final call reaches the base overload only because of the
    // using declaration above, as this overload would hide it otherwise.
    ApiObject data{{"slots", tree}};
    NestAll<CupTreeSlot>(data, "slots");
    Update(std::move(data));
  }
};

// The player's situation.
namespace States {

class Wait : public StampedModel {
 public:
  std::string type() const { return Val("type", ""); }
  const std::vector<std::string>& args() const { return Get<std::vector<std::string>>("args"); }
  int millis_left() const { return Val("millis_left", 0); }
  // Falls as the clock runs and goes below zero when the time is up: 30000 milliseconds read 10
  // seconds after arrival give 20 seconds, and after 45 seconds they give -15.
  TimeSpan TimeLeft() const { return MomentIn(millis_left()) - Now(); }
};

class WaitForMatch : public StampedModel {
 public:
  const Users& opponents() const { return Get<Users>("opponents"); }
  int millis_left() const { return Val("millis_left", 0); }
  TimeSpan TimeLeft() const { return MomentIn(millis_left()) - Now(); }

  void Update(ApiObject data) override {
    NestAll<Core::Models::User>(data, "opponents");
    StampedModel::Update(std::move(data));
  }
};

// Carries no times, so unlike the waiting situations it needs no stamp.
class DroppedOut : public Qel::Models::EventModel {
 public:
  std::string type() const { return Val("type", ""); }
  int phase() const { return Val("phase", 0); }
};

class CupFinished : public Qel::Models::EventModel {
 public:
  const Users& firsts() const { return Get<Users>("firsts"); }
  const Users& seconds() const { return Get<Users>("seconds"); }
  int first_score() const { return Val("first_score", 0); }
  int second_score() const { return Val("second_score", 0); }
  bool HasFirsts() const { return !firsts().IsEmpty(); }
  bool HasSeconds() const { return !seconds().IsEmpty(); }

  void Update(ApiObject data) override {
    // Clears first, so that nothing of an earlier result stays beside the new one, such as old
    // seconds next to new firsts.
    Clear(true);
    for (const char* place : {"firsts", "seconds"}) NestAll<Core::Models::User>(data, place);
    EventModel::Update(std::move(data));
  }
};

}  // namespace States
}  // namespace Tournament::Models
