/*
 * Gives typed access to the data of a match: its settings, its seats and the users on them. The
 * getters read the stored values by key when they are called, and the questions about seats and
 * friendliness are answered from the models nested in the match. `Update` has to create those
 * models before the data is stored, because the getters ask for model types and not for raw
 * objects.
 */
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/models/User.h"
#include "framework/types/Range.h"

namespace Core::Models {

class MatchConfig : public Qel::Models::EventModel {
 public:
  std::string game_type() const { return Val("game_type", "unlimited"); }
  bool friendly() const { return Val("friendly", false); }
  // Has no value unless an int is stored, so 0 stays distinct from no limit.
  std::optional<int> max_card_sum() const { return (*this)["max_card_sum"].If<int>(); }
  // Needs two numbers: [800, 1200] gives a range, while [800] or an empty list gives none. Further
  // entries are ignored.
  std::optional<Qel::Types::Range> EloRange() const {
    const auto& range = Get<std::vector<int>>("elo_range");
    return range.size() < 2 ? std::nullopt : std::optional(Qel::Types::Range(range[0], range[1]));
  }
  bool hasEloRangeRestriction() const { return EloRange().has_value(); }
  // A limit of 0 counts as a restriction; a missing or negative one doesn't.
  bool hasCardsumRestriction() const { return max_card_sum().value_or(-1) >= 0; }

  void SetGameType(std::string value) { Set("game_type", std::move(value)); }
  void SetFriendly(bool value) { Set("friendly", value); }
  void SetEloRange(Qel::Types::Range value) { Set("elo_range", std::vector{value.Minimum, value.Maximum}); }
  // No limit is stored as an empty value, which `max_card_sum` reads as none.
  void SetMaxCardSum(std::optional<int> value) { Set("max_card_sum", value ? Value(*value) : Value()); }
};

// A seat at a match, taken or free.
class Seat : public Qel::Models::EventModel {
 public:
  int seat() const { return Val("seat", -1); }
  std::shared_ptr<User> user() const { return Val<std::shared_ptr<User>>("user", nullptr); }
  bool ready() const { return Val("ready", false); }
  bool has_user() const { return user() != nullptr; }

  void Update(ApiObject data) override {
    // Comes before the base update, since `user` and `has_user` look for a `User` model.
    Nest<User>(data, "user");
    EventModel::Update(std::move(data));
  }
};

class MatchInfo : public Qel::Models::EventModel, public Qel::Models::IIdentificable {
 public:
  using Seats = List<std::shared_ptr<Seat>>;

  std::string uid() const override { return Val("uid", ""); }
  std::string creator_uid() const { return Val("creator_uid", ""); }
  // The fallback is an empty config rather than null, so `IsFriendly` can call it directly and
  // gets false.
  std::shared_ptr<MatchConfig> config() const { return Val("config", Make<MatchConfig>()); }
  const Seats& seats() const { return Get<Seats>("seats"); }
  int activated_in_sec() const { return Val("activated_in_sec", -1); }
  int auto_cancelled_in_sec() const { return Val("auto_cancelled_in_sec", -1); }

  bool HasFreeSeat() const;
  std::shared_ptr<User> FindUser(std::string_view userUid) const;  // from the last seat that he has, or none
  bool IsFriendly() const { return config()->friendly(); }

  // An update that leaves out a timer stops it.
  void Update(ApiObject data) override;
};

}  // namespace Core::Models
