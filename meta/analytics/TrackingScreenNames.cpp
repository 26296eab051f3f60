/*
 * Translates sections, worlds, shop items and states into the paths under which screens are
 * reported. The data sits in constant tables of key and path, which Find searches, and the public
 * functions decide which table applies and what to fall back on. A key that no table knows ends as
 * an empty path, not as an error. Nothing here changes at run time, and most results are views of
 * literals, so callers may keep them.
 */
#include "meta/analytics/TrackingScreenNames.h"

#include <algorithm>
#include <span>

namespace Tracking::Trackers::Analytics::TrackingScreenNames {

namespace {

// One row of a table. No row has an empty path, so an empty result from Find can only mean that
// the key is missing.
struct Path {
  std::string_view key, path;
};

// By section. The blank in "FeaturedChannel " is part of its name.
constexpr Path SharedScreensMap[] = {{"QelStart", "/landing"},
                                     {"Login", "/login"},
                                     {"UsernameGenerator", "/username_generator"},
                                     {"RedeemCode", "/activate_card"},
                                     {"CodeObjectiveSingleItem", "/activate_card/success"},
                                     {"CodeObjectiveMultipleItems", "/activate_card/success"},
                                     {"ShopHub", "/store_hub"},
                                     {"GetCoins", "/store_hub/get_coins"},
                                     {"Binder", "/virtual_binder"},
                                     {"CardExplorer", "/virtual_binder/card_explorer"},
                                     {"CardCategoriesOverview", "/virtual_binder/card_categories_overview"},
                                     {"UserInfo", "/profile"},
                                     {"EditEmblem", "/profile/edit_emblem"},
                                     {"Credits", "/credits"},
                                     {"Settings", "/settings"},
                                     {"Hub", "/influencer"},
                                     {"FeaturedChannel ", "/influencer/velora_video_channel"},
                                     {"SupporterRanking", "/influencer/hotness_ranking"},
                                     {"YoutuberInfo", "/influencer/channel_detail"},
                                     {"IngameScreenshots.Hub", "/screenshot_gallery"},
                                     {"SwapMarket.SwapRequests", "/swap_requests"},
                                     {"SwapMarket.Receive", "/swap_received"}};

// This world has a home and nothing else of its own. Its other sections have a path only if the
// shared table lists them, since it doesn't borrow from the classic table.
constexpr Path NoneScreensMap[] = {{"World.Home", "/menu_main"}};

// This table also serves "head_to_head" and "reality" for sections that they don't list, so a row
// added here can give those worlds a path too.
constexpr Path ClassicScreensMap[] = {
    {"World.Home", "/classic/menu_main"},        {"ManageLineups", "/classic/line_ups"},
    {"CardTraining", "/classic/training"},       {"MatchEvent", "/classic/play_area/match_of_the_day"},
    {"SagaWorldmap", "/classic/play_area/saga"}, {"Rankings", "/classic/ranking"},
    {"GameLobby", "/classic/play_area"},         {"CreateAIMatch", "/classic/play_area/train_vs_ai"},
    {"PreMatch", "/classic/play_area/1vs1/pre"}, {"CupsLobby", "/classic/tournaments"}};

// Nothing is borrowed from the classic table here: "ManageLineups" in this world has no path. A
// section must have its own row to be reported.
constexpr Path EvolutionScreensMap[] = {
    {"World.Home", "/evolution/menu_main"},        {"SagaWorldmap", "/evolution/play_area/saga"},
    {"DecksList", "/evolution/deck_building"},     {"Rankings", "/evolution/ranking"},
    {"GameLobby", "/evolution/play_area"},         {"CreateAIMatch", "/evolution/play_area/train_vs_ai"},
    {"PreMatch", "/evolution/play_area/1vs1/pre"}, {"CupsLobby", "/evolution/tournaments"}};

// There are no rows for cups or the saga, because OfSection finds them in the classic table:
// "CupsLobby" gives "/classic/tournaments".
constexpr Path HeadToHeadScreensMap[] = {{"World.Home", "/h2h/menu_main"},
                                         {"Rankings", "/h2h/ranking"},
                                         {"GameLobby", "/h2h/play_area"},
                                         {"CreateAIMatch", "/h2h/play_area/train_vs_ai"},
                                         {"PreMatch", "/h2h/play_area/1vs1/pre"}};

// Missing sections are looked up in the classic table, as for "head_to_head".
constexpr Path RealityScreensMap[] = {{"World.Home", "/real_data/menu_main"},
                                      {"Rankings", "/real_data/ranking"},
                                      {"GameLobby", "/real_data/play_area"},
                                      {"CreateAIMatch", "/real_data/play_area/train_vs_ai"},
                                      {"PreMatch", "/real_data/play_area/1vs1/pre"}};

// By item type, in the order in which they are reported.
constexpr Path ShopSections[] = {{"player", "/store_hub/master"},
                                 {"modification", "/store_hub/bonus"},
                                 {"training", "/store_hub/training_and_penalty"},
                                 {"penalty", "/store_hub/training_and_penalty"},
                                 {"virtual_pack", "/store_hub/virtual_pack"},
                                 {"exclusive", "/store_hub/exclusive"},
                                 {"vip", "/store/vip"},
                                 {"limited", "/store/limited"},
                                 {"evolution", "/store_hub/evolution"}};

// By item type. "virtual_pack" and "evolution" are absent because OfPurchase looks those up by sub
// type.
constexpr Path GenericScreenSuccess[] = {{"player", "/store_hub/master/success"},
                                         {"stadium", "/store_hub/bonus/success"},
                                         {"trainer", "/store_hub/bonus/success"},
                                         {"modification", "/store_hub/bonus/success"},
                                         {"training", "/store_hub/training_and_penalty/success"},
                                         {"penalty", "/store_hub/training_and_penalty/success"},
                                         {"exclusive", "/store_hub/exclusive/success"},
                                         {"limited", "/store/limited/success"},
                                         {"vip", "/store/vip/success"}};

// By sub type.
constexpr Path VirtualPackScreenSuccess[] = {{"basic", "/store_hub/virtual_pack/success"},
                                             {"premium", "/store_hub/virtual_pack_premium/success"},
                                             {"standard", "/store_hub/standard_pack/success"}};

// By sub type, both for single cards of a rareness and for packs.
constexpr Path EvolutionScreenSuccess[] = {
    {"rareness_common", "/store_hub/evolution/common_card/success"},
    {"rareness_uncommon", "/store_hub/evolution/uncommon_card/success"},
    {"rareness_epic", "/store_hub/evolution/epic_card/success"},
    {"rareness_legendary", "/store_hub/evolution/legendary_card/success"},
    {"evolution_standard", "/store_hub/evolution/standard_pack/success"},
    {"evolution_golden", "/store_hub/evolution/golden_pack/success"}};

// The key must match exactly, including case and blanks, and the first matching row wins. The
// returned view points to a literal in the table, not to the key, so it outlives the caller's
// text.
std::string_view Find(std::span<const Path> paths, std::string_view key) {
  const auto found = std::ranges::find(paths, key, &Path::key);
  return found == paths.end() ? "" : found->path;
}

// An unknown world yields an empty span, and OfHome relies on this to recognise one. Each known
// world must therefore keep at least one row.
std::span<const Path> ScreensOf(std::string_view world) {
  if (world == "none") return NoneScreensMap;
  if (world == "classic") return ClassicScreensMap;
  if (world == "evolution") return EvolutionScreensMap;
  if (world == "head_to_head") return HeadToHeadScreensMap;
  if (world == "reality") return RealityScreensMap;
  return {};
}

}  // namespace

// Looks in the shared table, then in the world's, then for two worlds in the classic one, and
// stops at the first hit. "GameLobby" in "reality" gives "/real_data/play_area", while "CupsLobby"
// there is found only in the last step and gives "/classic/tournaments".
std::string_view OfSection(std::string_view section, std::string_view world) {
  // Shared sections go first, so a row with the same key in a world's table would never be
  // reached.
  std::string_view path = Find(SharedScreensMap, section);
  if (path.empty()) path = Find(ScreensOf(world), section);
  // Only these two worlds borrow classic paths. For the others a section that isn't listed stays
  // without a path.
  if (path.empty() && (world == "head_to_head" || world == "reality"))
    path = Find(ClassicScreensMap, section);
  return path;
}

std::string_view OfHome(std::string_view world) {
  // OfSection alone would return an empty path for an unknown world, so the classic one stands in.
  // "none" is a known world with a row of its own and keeps "/menu_main".
  return OfSection(HomeSection, ScreensOf(world).empty() ? "classic" : world);
}

std::string_view OfWebPage(Models::WebviewPayload page) {
  switch (page) {
    using enum Models::WebviewPayload;
    case News:
      return "/news";
    case ClassicRules:
      return "/classic/rules";
    case HeadToHeadRules:
      return "/h2h/rules";
    case RealityRules:
      return "/real_data/rules";
    case EvolutionRules:
      return "/evolution/rules";
    case Survey:
      return "/survey";
  }
  // Reached only by a value outside the enumerators above.
  return "";
}

// The two spellings are those that reports know.
std::string_view OfCup(Models::TournamentTrackingState state, std::string_view world) {
  // Only two sets of cup paths exist, so each world other than "evolution" shares the classic
  // ones, including "head_to_head" and "reality".
  const bool isEvolution = world == "evolution";
  switch (state) {
    using enum Models::TournamentTrackingState;
    case Join:
      return isEvolution ? "/evolution/tournaments/join" : "/classic/tournaments/join";
    case InBetween:
      return isEvolution ? "/evolution/tournaments/in_between" : "/classic/tournaments/inbetween";
    case Ended:
      return isEvolution ? "/evolution/tournaments/finish" : "/classic/tournaments/finish";
  }
  return "";
}

// Puts the screen under the path of the saga map. "level_locked" in "head_to_head" gives
// "/classic/play_area/saga/level_locked". The result is joined from parts, so it is a string of
// its own and not a view of a table.
std::string OfSaga(std::string_view screen, std::string_view world) {
  // Both the classic and the evolution table must keep their "SagaWorldmap" row; without it the
  // path would shrink to "/level_locked".
  return std::string(OfSection("SagaWorldmap", world == "evolution" ? world : "classic")) + "/" +
         std::string(screen);
}

// Going through the table rather than the section's items fixes the order and ignores types that
// the table doesn't list. Items of "penalty" and "player" give "/store_hub/master" first, then
// "/store_hub/training_and_penalty".
std::vector<std::string_view> OfShopSection(const Models::MarketplacePayload& section) {
  std::vector<std::string_view> paths;
  // Several items of one type add its path once. "training" and "penalty" are two types with the
  // same path, so a section with both yields that path twice.
  for (const auto& [type, path] : ShopSections)
    if (std::ranges::count(section.ItemTypes, type)) paths.push_back(path);
  return paths;
}

// Packs and evolution items have a success screen per sub type: "virtual_pack" with "premium"
// gives "/store_hub/virtual_pack_premium/success". An unlisted sub type gives an empty path and
// doesn't fall through to the generic table.
std::string_view OfPurchase(const Models::ShopPurchasePayload& item) {
  if (item.ItemType == "virtual_pack") return Find(VirtualPackScreenSuccess, item.SubType);
  if (item.ItemType == "evolution") return Find(EvolutionScreenSuccess, item.SubType);
  return Find(GenericScreenSuccess, item.ItemType);
}

}  // namespace Tracking::Trackers::Analytics::TrackingScreenNames
