/*
 * Prepares the server's data for the typed getters of the header and answers questions that take
 * more than one attribute. Update fills gaps with null, turns raw parts into their section types
 * and only then hands everything to the base model. The questions about cups filter the stored
 * list anew at each call.
 */
#include "core/models/GameConfig.h"

#include <array>

namespace Core::Models {

std::string Config::SponsorConfig::ImageForSection(SponsorSection section) const {
  // Indexed by SponsorSection, so both have to keep the same order: WorldClassic is 3 and picks
  // "world_classic". For a number above 6, at throws.
  static constexpr std::array<const char*, 7> Keys = {
      "",         "world_main",      "world_evolution",  "world_classic",
      "youtuber", "ranking_classic", "ranking_evolution"};
  return (*this)[Keys.at(static_cast<std::size_t>(section))].TextOr("");
}

bool GameConfig::HasCompletionPercentage() const {
  const auto notes = completion_percentage();
  return notes->multiple_markets() || notes->varies_per_market() || notes->card_amount_will_change();
}

namespace {

bool IsForEvolution(const std::shared_ptr<Config::CupsLobbyConfig>& cup) {
  return cup->game_type() == "evolution";
}
bool CanPlay(const std::shared_ptr<Config::CupsLobbyConfig>& cup) { return cup->can_play(); }

}  // namespace

// Leaves out evolution instead of asking for a classic type, so a game type that this code doesn't
// know counts as classic.
GameConfig::Cups GameConfig::CupsForClassic() const {
  return cups().FindAll([](const auto& cup) { return !IsForEvolution(cup); });
}
GameConfig::Cups GameConfig::CupsForEvolution() const { return cups().FindAll(IsForEvolution); }
bool GameConfig::CanPlayAnyClassicCups() const { return CupsForClassic().Find(CanPlay) != nullptr; }
bool GameConfig::CanPlayAnyEvoCups() const { return CupsForEvolution().Find(CanPlay) != nullptr; }

void GameConfig::Update(ApiObject data) {
  using namespace Config;
  for (const char* name : {"relevant_card_sub_types",
                           "relevant_team_uids",
                           "relevant_card_editions",
                           "relevant_card_collections",
                           "completion_percentage",
                           "evolution",
                           "iap",
                           "pro_league",
                           "youtubers",
                           "beginners_mode",
                           "lite_mode",
                           "geoq_tracking",
                           "brivantor_maps",
                           "head_to_head",
                           "reality",
                           "divisions",
                           "vips",
                           "codes",
                           "sponsoring",
                           "cups"}) {
    // An attribute that an update doesn't mention would keep its old value, so a missing name is
    // written as null to clear it. The sections matchmaking and challenge aren't in the list and
    // keep what they had.
    if (!data.Has(name)) data[name] = nullptr;
  }
  // The type given to Nest has to be the one that the getter in the header asks for under the same
  // name.
  for (const char* name : {"pro_league", "youtubers", "beginners_mode", "lite_mode", "geoq_tracking",
                           "brivantor_maps", "head_to_head", "divisions"}) {
    Nest<EnableFeatureFlag>(data, name);
  }
  Nest<GameSectionRestriction>(data, "matchmaking");
  Nest<GameSectionRestriction>(data, "challenge");
  Nest<CompletionPercentage>(data, "completion_percentage");
  Nest<EvolutionConfig>(data, "evolution");
  Nest<IapConfig>(data, "iap");
  Nest<RealityConfig>(data, "reality");
  Nest<VIPsConfig>(data, "vips");
  Nest<CodesConfig>(data, "codes");
  Nest<SponsorConfig>(data, "sponsoring");
  NestAll<CupsLobbyConfig>(data, "cups");
  Model::Update(std::move(data));
}

}  // namespace Core::Models
