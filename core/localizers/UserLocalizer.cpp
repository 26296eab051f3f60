/*
 * Chooses the name of a player and assembles the keys for badge tooltips. Titles start from `Text`
 * and may get the game mode added, depending on the configuration.
 */
#include "core/localizers/UserLocalizer.h"

#include <array>

namespace Core::Localizers {

std::string UserLocalizer::Label(const Models::User* user) const {
  if (!user) return "";
  const std::string key = "match.create_vs_ai.ais." + user->label() + ".label";
  // Only an AI player's name is translated; a person whose label happens to match a key keeps it.
  return user->ai() && Babel->Has(key) ? Babel->Get(key) : user->label();
}

std::string UserLocalizer::Text(Rank rank, const std::string& what) const {
  // In the order of `Rank`, whose value is the index. `Best` with "level_title" reads
  // "xp_progress.best_level_title".
  static constexpr std::array<const char*, 3> Ranks = {"current_", "best_", "season_"};
  return Babel->Get("xp_progress." + std::string(Ranks[static_cast<std::size_t>(rank)]) + what);
}

// The mode only counts for players who have several.
std::string UserLocalizer::Title(Rank rank, const std::string& what, std::string_view gameMode) const {
  const std::string title = Text(rank, what + "_title");
  auto& config = GameConfigController->Config();
  if (!config.evolution()->enabled() && !config.head_to_head()->enabled() && !config.reality()->enabled()) {
    return title;
  }
  // Any other mode, an empty one included, is shown as classic.
  const bool isOfItsOwn = gameMode == "evolution" || gameMode == "head_to_head" || gameMode == "reality";
  const std::string mode = Babel->Get("type.game." + std::string(isOfItsOwn ? gameMode : "classic"));
  return Babel->Get("xp_progress.title_with_game_mode", "title", title, "game_mode", mode);
}

}  // namespace Core::Localizers
