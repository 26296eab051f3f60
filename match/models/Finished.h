/*
 * Holds the result of a match as a tree of models: the result has teams, a team has players, and a
 * player has changes and a crown. On each level `Update` turns the nested payloads into child
 * models before the base class stores them, because the accessors ask for those types and not for
 * raw objects. Accessors with a fallback answer for missing values, while optionals and null
 * pointers leave the absence visible to the caller.
 */
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "core/models/MatchInfo.h"
#include "meta/xpprogress/XpProgressInfo.h"

namespace Match::Models {

// What the match did to a player's crown.
struct FinishedCrown : Qel::Models::Model {
  bool received() const { return Val("received", false); }
  bool given() const { return Val("given", false); }
  bool kept() const { return Val("kept", false); }
  bool IsEmpty() const { return !received() && !given() && !kept(); }
  // A fresh model has none of the three flags, so `IsEmpty` is true for it.
  static std::shared_ptr<FinishedCrown> Empty() { return Make<FinishedCrown>(); }
};

struct FinishedPlayerChange : Qel::Models::EventModel {
  std::string type() const { return Val("type", "score"); }
  int before() const { return Val("before", 0); }
  // Both values are absolute; the difference is left to the reader, as in
  // `MatchFinishedLocalizer`.
  int now() const { return Val("now", 0); }
};
using FinishedPlayerChangeList = List<std::shared_ptr<FinishedPlayerChange>>;

struct FinishedPlayer : Qel::Models::EventModel {
  std::string user_uid() const { return Val("user_uid", ""); }
  const FinishedPlayerChangeList& changes() const { return Get<FinishedPlayerChangeList>("changes"); }
  std::shared_ptr<FinishedCrown> crown() const { return Val("crown", FinishedCrown::Empty()); }

  void Update(ApiObject data) override {
    NestAll<FinishedPlayerChange>(data, "changes");
    Nest<FinishedCrown>(data, "crown");
    // Has to follow `Nest`. A player without a crown in this update gets an empty one, so that an
    // earlier crown does not stay.
    if (!data.Has("crown")) data["crown"] = FinishedCrown::Empty();
    EventModel::Update(std::move(data));
  }
};
using FinishedPlayerList = List<std::shared_ptr<FinishedPlayer>>;

struct FinishedTeam : Qel::Models::EventModel {
  bool won() const { return Val("won", false); }
  int score() const { return Val("score", 0); }
  const FinishedPlayerList& users() const { return Get<FinishedPlayerList>("users"); }

  void Update(ApiObject data) override {
    // The players must be converted before the base update, since `users` reads the list as
    // `FinishedPlayerList`.
    NestAll<FinishedPlayer>(data, "users");
    EventModel::Update(std::move(data));
  }
};
using FinishedTeamList = List<std::shared_ptr<FinishedTeam>>;

// The result of a match of any kind.
struct Finished : Qel::Models::EventModel {
  std::string message() const { return Val("message", ""); }
  std::shared_ptr<Core::Models::MatchInfo> matchInfo() const {
    return Val("match", Make<Core::Models::MatchInfo>());
  }
  // No value means that the server has not said, which differs from `false`. Compare with `true`
  // or `false`: the bare optional is also true in a condition when it holds `false`.
  std::optional<bool> self_won() const { return (*this)["self_won"].If<bool>(); }
  std::optional<bool> self_lost() const { return (*this)["self_lost"].If<bool>(); }

  const FinishedTeamList& teams() const { return Get<FinishedTeamList>("teams"); }
  std::shared_ptr<FinishedTeam> TeamA() const { return teams().First(); }  // or none, as the next two
  // The place in the list decides the side: the first team is A, the second B. With a single team
  // this is null.
  std::shared_ptr<FinishedTeam> TeamB() const { return teams().Count() > 1 ? teams()[1] : nullptr; }
  std::shared_ptr<XpProgress::XpProgressInfo> xp_progress() const {
    // May be null, unlike `matchInfo`, which falls back to an empty model.
    return Val<std::shared_ptr<XpProgress::XpProgressInfo>>("xp_progress", nullptr);
  }

  std::string back_to_cup_room_uid() const { return Val("back_to_cup_room_uid", ""); }
  // The accessor above returns "" for a missing uid, so the raw value is asked here.
  bool has_back_to_cup_room() const { return !(*this)["back_to_cup_room_uid"].IsNull(); }
  // Any value counts, even a level of 0; only a missing or null one means no.
  bool has_back_to_saga() const { return !(*this)["for_saga_level"].IsNull(); }

  ApiObject tracking;  // of the last update that had one

  void Update(ApiObject data) override {
    Nest<Core::Models::MatchInfo>(data, "match");
    NestAll<FinishedTeam>(data, "teams");
    Nest<XpProgress::XpProgressInfo>(data, "xp_progress");
    // Copied out before `data` is moved away. An update without `tracking` leaves the former
    // values in place.
    if (const auto* values = data.Get("tracking").If<ApiObject>()) tracking = *values;
    EventModel::Update(std::move(data));
  }
};

}  // namespace Match::Models
