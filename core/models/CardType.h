/*
 * Gives names to the texts that tell kinds of cards, combos and packs apart. They are compile-time
 * string views and not an enum, so a text read from data can be compared directly, as Card::IsType
 * does, and an unknown one simply matches nothing. The arrays deduce their length from their
 * entries, but a new constant joins one only when it is added there by hand.
 */
#pragma once

#include <array>
#include <string_view>

namespace Core::Models {

// The values of Card::type. Name and text can differ, as with Teamlogo and "team_logo", so compare
// with the constant and don't derive the text from its name.
struct CardType {
  static constexpr std::string_view Trainer = "trainer";
  static constexpr std::string_view Modification = "modification";
  static constexpr std::string_view Player = "player";
  static constexpr std::string_view Training = "training";
  static constexpr std::string_view Penalty = "penalty";
  static constexpr std::string_view Static = "static";
  static constexpr std::string_view ClubBadge = "club_badge";
  static constexpr std::string_view Stadium = "stadium";
  static constexpr std::string_view Puzzle = "puzzle";
  static constexpr std::string_view Teamlogo = "team_logo";
  static constexpr std::string_view Action = "action";
  static constexpr std::string_view Scout = "scout";
  // Has to stand below the constants, because the initializer of a static member sees only what is
  // declared before it.
  static constexpr std::array All{Trainer,   Modification, Player, Training, Penalty, Static,
                                  ClubBadge, Stadium,      Puzzle, Teamlogo, Action,  Scout};

  // The values of Card::sub_type. A card without a sub-type has an empty text there and matches
  // none of these.
  struct SubType {
    static constexpr std::string_view Base = "base_card";
    static constexpr std::string_view Star = "star_player";
    static constexpr std::string_view RisingStar = "rising_star";
    static constexpr std::string_view GoalStopper = "goal_stopper";
    static constexpr std::string_view FansFavorite = "fans_favorite";
    static constexpr std::string_view ImpactSigning = "impact_signing";
    static constexpr std::string_view Master = "master";
    static constexpr std::string_view TopMaster = "top_master";
    static constexpr std::string_view Legend = "legend";
    static constexpr std::string_view Special = "special";
    static constexpr std::array All{Base,          Star,   RisingStar, GoalStopper, FansFavorite,
                                    ImpactSigning, Master, TopMaster,  Legend,      Special};
  };
};

// Whole texts are compared, so a card of "nordic_gold" isn't found by asking Card::IsCategory for
// Gold.
struct CardCategory {
  static constexpr std::string_view Default = "default";
  static constexpr std::string_view Core = "core";
  static constexpr std::string_view Fans = "fans";
  static constexpr std::string_view Gold = "gold";
  static constexpr std::string_view Online = "online";
  static constexpr std::string_view Power = "power";
  static constexpr std::string_view Rare = "rare";
  static constexpr std::string_view World = "world";
  static constexpr std::string_view NordicWorld = "nordic_world";
  static constexpr std::string_view NordicGold = "nordic_gold";
  static constexpr std::string_view Limited = "limited";
  static constexpr std::array All{Default, Core,  Fans,        Gold,       Online, Power,
                                  Rare,    World, NordicWorld, NordicGold, Limited};
};

// "default" is also a card category and "legend" also a sub-type, so the bare text doesn't tell
// which kind of value it is.
struct CardComboType {
  static constexpr std::string_view Default = "default";
  static constexpr std::string_view Affinity = "affinity";
  static constexpr std::string_view Legend = "legend";
};

struct PackType {
  static constexpr std::string_view Initial = "initial";
  static constexpr std::string_view Starter = "starter";
  static constexpr std::string_view Bonus = "bonus_reward";
  static constexpr std::string_view Basic = "basic";
  static constexpr std::string_view Standard = "standard";
  static constexpr std::string_view Premium = "premium";
  static constexpr std::string_view EvolutionStandard = "evolution_standard";
  // The text is "evolution_golden" although the name says premium, which matters when searching
  // data for it.
  static constexpr std::string_view EvolutionPremium = "evolution_golden";
  static constexpr std::string_view EvolutionDailyTask = "evolution_daily_task";
  // Called Types, where the structs above call their list All.
  static constexpr std::array Types{
      Initial,          Starter,           Bonus, Basic, Standard, Premium, EvolutionStandard,
      EvolutionPremium, EvolutionDailyTask};
};

}  // namespace Core::Models
