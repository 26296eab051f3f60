#include "social/rankings/RankingLocalizer.h"

namespace Rankings::Localizers {

std::string RankingLocalizer::RankingTypeLabel(const std::string& type) const {
  const std::string key = "rankings.index.navigation." + type + "_ranking";
  return Babel->Has(key) ? Babel->Get(key) : type;
}

std::string RankingLocalizer::Rank(const Models::Ranking& ranking) const {
  return TypeLocalizer->HumanNumber(ranking.rank());
}

std::string RankingLocalizer::RankingCompletionTitle(const std::string& collection) const {
  return collection.empty() ? "" : Babel->Get("type.collection." + collection);
}

std::string RankingLocalizer::RankingCompletionLabel(const Models::Ranking& ranking,
                                                     const std::string& collection) const {
  const auto cards = ranking.user_details()->CollectedCardsOfCollection(collection);
  if (!cards) return "";
  return cards->HasCompleted() ? cards->completed_at() : TypeLocalizer->Percentage(cards->Percentage());
}

IRankingLocalizer::Figures RankingLocalizer::RankingFigures(const Models::Ranking& ranking) const {
  const auto details = ranking.user_details();
  const auto stats = WorldResolver->InEvolution()    ? details->stats_evo()
                     : WorldResolver->InHeadToHead() ? details->stats_h2h()
                     : WorldResolver->InReality()    ? details->stats_reality()
                                                     : details->stats_classic();
  if (!stats) return {};
  const auto text = [this](int number) { return TypeLocalizer->HumanNumber(number); };
  return {.matchesWon = text(stats->challenges_won()),
          .matchesDraw = text(stats->challenges_draw()),
          .matchesLost = text(stats->challenges_lost()),
          .cupsFirst = text(stats->cups_first()),
          .cupsSecond = text(stats->cups_second()),
          .cupScore = text(stats->cup_score()),
          .xp = text(stats->xp_progress()->current_xp())};
}

std::string RankingCompletionLocalizer::Localize(const Core::Models::GameConfig& config) const {
  const auto completion = config.completion_percentage();
  if (!completion->card_amount_will_change()) return "";
  return Babel->Get(!completion->multiple_markets() ? "rankings.completion_hint.can_change_single_market"
                    : !completion->varies_per_market()
                        ? "rankings.completion_hint.can_change_multiple_markets"
                        : "rankings.completion_hint.can_change_multiple_markets_different_num_cards");
}

}  // namespace Rankings::Localizers
