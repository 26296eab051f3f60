/*
 * Builds the texts of the profile, mostly by joining a prefix and a value into a translation key
 * and looking that up in Babel. Counts pass through Number first, so they are formatted alike, and
 * a null model returns an empty text before anything is looked up.
 */
#include "social/userinfo/UserDetailsLocalizer.h"

namespace UserInfo::Localizers {

std::string UserDetailsLocalizer::CollectionProgress(const Models::UserDetailsInfo* details,
                                                     const std::string& collection) const {
  if (!details) return "";
  // A server that counts all cards as one sends no name.
  const std::string name = "type.collection." + (collection.empty() ? "all" : collection);
  const bool isOneOfSeveral = GameConfigController->Config().HasParallelCardCollection();
  const auto cards = details->CollectedCardsOfCollection(collection);
  // The line break stays even when the name is left out, which keeps the progress on the second
  // line. A collection that isn't among the player's own gives null cards and shows as amount 0
  // and 0 percent.
  return "<b>" + (isOneOfSeveral ? Babel->Get(name) + ":" : "") + "</b>\n" +
         Babel->Get("profile.binder_completion", "amount", Number(cards ? cards->collected() : 0),
                    "percentage", Number(cards ? cards->Percentage() : 0));
}

std::string UserDetailsLocalizer::Xp(Stats stats) const {
  return stats ? Babel->Get("type.xp", "value", Number(stats->xp_progress()->current_xp())) : "";
}

std::string UserDetailsLocalizer::GameMode(const std::string& gameMode) const {
  return gameMode.empty() ? "" : Babel->Get("profile.mode." + gameMode);
}

std::string UserDetailsLocalizer::Page(const Models::PageInfo* page) const {
  if (!page) return "";
  return page->HasNumberOfPages() ? TypeLocalizer->Pagination(page->current(), page->num_pages())
                                  : TypeLocalizer->Pagination(page->current());
}

std::string UserDetailsLocalizer::DetailPopupTitle(Models::DetailItemType type,
                                                   const std::string& seasonLabel) const {
  using enum Models::DetailItemType;
  // Every type not named here gets the title of the daily tasks, so a new type needs its own
  // branch. Achievement, for example, leads to the key "profile.season.achievements.title".
  const std::string list = type == Achievement   ? "achievements"
                           : type == PlayedMatch ? "matches"
                           : type == EnteredCode ? "codes"
                                                 : "daily_tasks";
  return Babel->Get("profile.season." + list + ".title", "season", seasonLabel);
}

}  // namespace UserInfo::Localizers
