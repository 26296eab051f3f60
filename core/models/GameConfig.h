/*
 * Answers what the player may do and see, out of data that the server sends. GameConfig holds
 * plain settings itself and hands out sections, which are small models of their own. Update turns
 * the raw parts into these section types, and Section gives an object with nothing but defaults
 * when one is absent, so calls such as evolution()->max_decks() can be chained. The defaults
 * written in the getters are therefore what applies before the server has sent anything.
 */
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "framework/models/Model.h"

namespace Core::Models {

// The parts of the game configuration.
namespace Config {

using Qel::Models::Model;

// A feature is off until the server switches it on; sections with more to tell derive from this.
struct EnableFeatureFlag : Model {
  bool enabled() const { return Val("enabled", false); }
};

// Even an absent section answers 6 decks, so ask enabled() and don't conclude from max_decks that
// the mode is on.
struct EvolutionConfig : EnableFeatureFlag {
  int max_decks() const { return Val("max_decks", 6); }
  std::string tutorial_video_url() const { return Val("tutorial_video_url", ""); }
};

// Nothing here parses the dates, so they can be shown but not compared as points in time. An empty
// text means that no date is given.
struct RealityConfig : EnableFeatureFlag {
  std::string last_update() const { return Val("last_update", ""); }  // dates as the server writes them
  std::string next_update() const { return Val("next_update", ""); }
  bool hasLastUpdate() const { return !last_update().empty(); }
  bool hasNextUpdate() const { return !next_update().empty(); }
};

// Both permissions to purchase are false by default, so nothing can be bought without this
// section. They are separate attributes, and neither follows from the other here.
struct IapConfig : Model {
  bool can_purchase() const { return Val("can_purchase", false); }
  std::string cant_purchase_reason() const { return Val("cant_purchase_reason", ""); }
  bool requires_parental_consent() const { return Val("requires_parental_consent", false); }
  bool can_purchase_coins() const { return Val("can_purchase_coins", false); }
};

// Playing is forbidden until the server allows it. A cup's entrance inherits this.
struct GameSectionRestriction : Model {
  bool can_play() const { return Val("can_play", false); }
  std::string cant_play_reason() const { return Val("cant_play_reason", ""); }
};

// promoted is true by default while enabled is false, so promoted alone doesn't show that the
// feature is on.
struct VIPsConfig : EnableFeatureFlag {
  bool promoted() const { return Val("promoted", true); }
  bool can_challenge() const { return Val("can_challenge", false); }
};

struct CodesConfig : Model {
  std::string brivantor_token() const { return Val("brivantor_token", ""); }
};

// What the ranking by completion has to explain.
struct CompletionPercentage : Model {
  // Any one of these three is enough for GameConfig::HasCompletionPercentage.
  bool multiple_markets() const { return Val("multiple_markets", false); }
  bool varies_per_market() const { return Val("varies_per_market", false); }
  bool card_amount_will_change() const { return Val("card_amount_will_change", false); }
};

// These are plain C strings. Compare them with the std::string from style(), because == between
// two pointers compares addresses and not texts.
struct CupsLobbyStyle {
  static constexpr const char *Default = "default", *Region = "region", *Kids = "kids";
};

// The entrance to a lobby of cups.
struct CupsLobbyConfig : GameSectionRestriction {
  std::string room_name() const { return Val("room_name", ""); }
  // The default decides where a cup without a game type is listed: "unlimited" isn't "evolution",
  // so CupsForClassic takes it.
  std::string game_type() const { return Val("game_type", "unlimited"); }
  std::string title() const { return Val("title", ""); }
  std::string info() const { return Val("info", ""); }
  std::string style() const { return Val("style", CupsLobbyStyle::Default); }
};

// The addresses of sponsors' pictures.
struct SponsorConfig : Model {
  // ImageForSection uses these numbers, 0 to 6, as places in its array of keys. A new section
  // needs its key at the same place there.
  enum class SponsorSection {
    NONE,
    WorldMain,
    WorldEvolution,
    WorldClassic,
    Youtuber,
    RankingClassic,
    RankingEvolution
  };
  std::string ImageForSection(SponsorSection section) const;
};

}  // namespace Config

// Which modes and features the server gives this player. An update that leaves out a mode or feature switches it off;
// numbers, links and restrictions stay.
class GameConfig : public Qel::Models::Model {
 public:
  using Texts = std::vector<std::string>;
  using Cups = List<std::shared_ptr<Config::CupsLobbyConfig>>;

  // Returned by value; the two limits 3000 and 3200 apply when the server names none.
  std::vector<int> card_sum_restrictions() const {
    return Val("card_sum_restrictions", std::vector{3000, 3200});
  }
  int initial_lineup_cards() const { return Val("initial_lineup_cards", 0); }
  int cards_necessary_for_valid_lineup() const { return Val("cards_necessary_for_valid_lineup", 14); }
  int max_lineups() const { return Val("max_lineups", 5); }
  int cup_join_minutes() const { return Val("cup_join_minutes", 10); }
  std::string tutorial_video_url() const { return Val("tutorial_video_url", ""); }
  std::string online_store_url() const { return Val("online_store_url", ""); }
  bool hasTutorialVideoUrl() const { return !tutorial_video_url().empty(); }
  bool hasOnlineStoreUrl() const { return !online_store_url().empty(); }
  // Logging out and scanning codes are allowed by default, so here the server has to forbid, where
  // features wait to be switched on.
  bool can_logout() const { return Val("can_logout", true); }
  bool can_scan_codes() const { return Val("can_scan_codes", true); }
  const Texts& relevant_card_sub_types() const { return Get<Texts>("relevant_card_sub_types"); }
  const Texts& relevant_team_uids() const { return Get<Texts>("relevant_team_uids"); }
  const Texts& relevant_card_editions() const { return Get<Texts>("relevant_card_editions"); }
  const Texts& relevant_card_collections() const { return Get<Texts>("relevant_card_collections"); }
  const Texts& relevant_card_categories() const { return Get<Texts>("relevant_card_categories"); }

  auto completion_percentage() const {
    return Section<Config::CompletionPercentage>("completion_percentage");
  }
  auto evolution() const { return Section<Config::EvolutionConfig>("evolution"); }
  auto iap() const { return Section<Config::IapConfig>("iap"); }
  auto pro_league() const { return Section<Config::EnableFeatureFlag>("pro_league"); }
  auto youtubers() const { return Section<Config::EnableFeatureFlag>("youtubers"); }
  auto beginners_mode() const { return Section<Config::EnableFeatureFlag>("beginners_mode"); }
  auto lite_mode() const { return Section<Config::EnableFeatureFlag>("lite_mode"); }
  auto geoq_tracking() const { return Section<Config::EnableFeatureFlag>("geoq_tracking"); }
  auto brivantor_maps() const { return Section<Config::EnableFeatureFlag>("brivantor_maps"); }
  auto head_to_head() const { return Section<Config::EnableFeatureFlag>("head_to_head"); }
  auto divisions() const { return Section<Config::EnableFeatureFlag>("divisions"); }
  auto reality() const { return Section<Config::RealityConfig>("reality"); }
  auto vips() const { return Section<Config::VIPsConfig>("vips"); }
  auto codes() const { return Section<Config::CodesConfig>("codes"); }
  auto sponsoring() const { return Section<Config::SponsorConfig>("sponsoring"); }
  auto matchmaking() const { return Section<Config::GameSectionRestriction>("matchmaking"); }
  auto challenge() const { return Section<Config::GameSectionRestriction>("challenge"); }

  // A single entry leaves nothing to choose between, so one edition gives false and two give true.
  // The next two questions count in the same way.
  bool HasMultipleCardEditions() const { return relevant_card_editions().size() > 1; }
  bool HasParallelCardCollection() const { return relevant_card_collections().size() > 1; }
  bool HasCardCategories() const { return relevant_card_categories().size() > 1; }
  bool HasCompletionPercentage() const;

  // The whole list. The two filters below build new lists, but these hold the same cup objects and
  // not copies of them.
  const Cups& cups() const { return Get<Cups>("cups"); }
  Cups CupsForClassic() const;
  Cups CupsForEvolution() const;
  // False as well when there are no cups of that kind at all.
  bool CanPlayAnyClassicCups() const;
  bool CanPlayAnyEvoCups() const;

  void Update(ApiObject data) override;

 private:
  // A section that the server leaves out has nothing but defaults.
  template <class T>
  std::shared_ptr<T> Section(TextKey name) const {
    // There is one empty object for each section type, not for each name, so the eight plain
    // feature flags share one. It has to stay untouched, because an update to it would change
    // every absent section of that type.
    static const auto empty = Make<T>();
    return Val(name, empty);
  }
};

}  // namespace Core::Models
