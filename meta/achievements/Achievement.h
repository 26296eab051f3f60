/*
 * Gives typed access to the data of an achievement, with a default for most values that may be
 * missing. An Achievement holds an AchievementEffect, which in turn holds the cards and an emblem
 * option. Each Update override turns the raw children into models before it hands the data to
 * Model::Update, and the getters for those children depend on it.
 */
#pragma once

#include <optional>

#include "core/models/EmblemOptionInfo.h"

// Something that the player has earned, as the server tells of it.
namespace Achievements::Models {

using Qel::Models::Model;

// Any other type is legal too.
struct AchievementType {
  static constexpr std::string_view Trophy = "trophy", Coin = "coin", Level = "level", Team = "team",
                                    Training = "training", CardChallenge = "card_challenge",
                                    DailyServerLogin = "daily_server_login", MatchWon = "match_won",
                                    Score = "score", League = "league", LeagueOrphan = "league_orphan",
                                    Cards = "cards", CoinsBought = "coins_bought",
                                    DivisionWinner = "division_winner",
                                    DivisionPromoted = "division_promoted",
                                    DivisionStayed = "division_stayed",
                                    DivisionRelegated = "division_relegated", EmblemOption = "emblem_option";
  // The outcomes of a division, grouped so that a type can be checked against them together.
  static constexpr std::array Divisions{DivisionWinner, DivisionPromoted, DivisionStayed, DivisionRelegated};
};

// An entry without an amount counts as one card.
class Card : public Model {
 public:
  int card_id() const { return Val("card_id", 1); }
  int amount() const { return Val("amount", 1); }
  int burned_for() const { return Val("burned_for", 0); }  // coins for a card too many
  // A burned_for of 0, which is also the default, means that the card was kept.
  bool is_burned() const { return burned_for() > 0; }
};

class EmblemOption : public Model {
 public:
  std::string layer() const { return Val("layer", ""); }
  auto option() const { return Val("option", std::shared_ptr<Core::Models::EmblemOptionInfo>()); }

  void Update(ApiObject data) override {
    // Must come before the next line, which moves the data away.
    Nest<Core::Models::EmblemOptionInfo>(data, "option");
    Model::Update(std::move(data));
  }
};

// What the player has received. A 0 counts as a value.
class AchievementEffect : public Model {
 public:
  // A missing number stays distinct from 0: the popups hide the reward when there are no coins,
  // but show it for 0 coins.
  std::optional<int> coins() const { return (*this)["coins"].If<int>(); }
  std::optional<int> level() const { return (*this)["level"].If<int>(); }
  std::optional<int> score() const { return (*this)["score"].If<int>(); }
  const auto& cards() const { return Get<List<std::shared_ptr<Card>>>("cards"); }
  auto emblem_option() const { return Val("emblem_option", std::shared_ptr<EmblemOption>()); }
  // Falls back to "standard", so the result does not reveal whether the server named a type. Ask
  // has_pack_type() for that.
  std::string pack_type() const { return Val("pack_type", "standard"); }
  bool has_pack_type() const { return !Val("pack_type", "").empty(); }

  void Update(ApiObject data) override {
    // Both kinds of children are converted while the data is still at hand, before the move below.
    NestAll<Card>(data, "cards");
    Nest<EmblemOption>(data, "emblem_option");
    Model::Update(std::move(data));
  }
};

class Achievement : public Model {
 public:
  std::string type() const { return Val("type", ""); }
  const std::vector<std::string>& args() const { return Get<std::vector<std::string>>("args"); }
  // What the player gets. The effect is empty when the server has sent none.
  std::shared_ptr<AchievementEffect> effect() const { return Val("effect", Make<AchievementEffect>()); }
  bool obtrusive() const { return Val("obtrusive", false); }

  bool hasAnyCards() const { return effect()->cards().Count() > 0; }
  // Depends on a pack type having been sent, not on cards: an effect with cards but no pack type
  // is no pack opening.
  bool IsPackOpening() const { return effect()->has_pack_type(); }
  // Cards are enough on their own: with the server's flag false and one card in the effect, this
  // is still true.
  bool IsObtrusive() const { return obtrusive() || hasAnyCards(); }

  void Update(ApiObject data) override {
    Nest<AchievementEffect>(data, "effect");
    Model::Update(std::move(data));
  }
};

}  // namespace Achievements::Models
