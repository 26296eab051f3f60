/*
 * Reports which screen the player sees, as a path, when a section or one of its parts opens.
 * PostConstruct pairs each signal with a function that makes the path, either a short lambda or
 * one from TrackingScreenNames, and Route passes the result to TrackScreen. Signals that lead to
 * several screens, or to an event as well, are registered directly on the listener list.
 */
#include "meta/analytics/Observers.h"
#include "meta/analytics/TrackingScreenNames.h"

namespace Tracking::Trackers::Analytics::Observers {

using namespace Models;
using namespace TrackingScreenNames;

void ScreenObserver::PostConstruct() {
  auto& on = *Screens;
  // The lambdas below copy this function and call it when their signal fires. The path thus
  // follows the world of that moment and not the one at registration.
  const auto world = [this] { return WorldService->CurrentWorld(); };
  Route(Switcher->Signals.ToStart, [=](const std::string& section) { return OfSection(section, world()); });
  Route(on.WebviewScreenSignal, [](const std::string& askedByThePage) { return askedByThePage; });
  Route(on.WebScreenSignal, OfWebPage);
  Route(on.UserScreenSignal, [] { return "/friends/user_detail"; });
  Route(on.FriendsScreenSignal, [](FriendsPayload screen) {
    return screen == FriendsPayload::List ? "/friends" : "/friends/search_users";
  });
  // The start screen comes from MatchKind, which has none for an unknown match type, and so the
  // path is empty then.
  Route(on.MatchScreenSignal, [](const MatchStartPayload& match) {
    return Collectors::MatchKind(match.Tracking->match_type()).StartScreen;
  });
  Route(on.TournamentScreenSignal, [=](const TournamentPayload& cup) { return OfCup(cup.State, world()); });
  Route(on.SagaLevelScreenSignal, [=](const SagaPayload& level) {
    return OfSaga(level.Locked ? "level_locked" : "level_unlocked", world());
  });
  Route(on.SagaFriendsSignal, [=] { return OfSaga("friends_level_results", world()); });
  // The tournament test comes first: a new line-up for a tournament gives
  // "/classic/tournaments/lineup", not the path for creating one.
  Route(on.LineupScreenSignal, [](const LineupPayload& lineup) {
    return lineup.IsTournament ? "/classic/tournaments/lineup"
           : lineup.IsNew      ? "/classic/line_ups/create_new"
                               : "/classic/line_ups/edit";
  });
  Route(on.DeckbuildingScreenSignal, [](const DeckPayload& deck) {
    return deck.IsNew ? "/evolution/deck_building/create_new" : "/evolution/deck_building/edit";
  });
  Route(on.SwapRequestScreenSignal, [](const SwapRequestPayload& request) {
    return request.IsNew ? "/swap_requests/create_new" : "/swap_requests/edit";
  });
  // One shop section can stand for several screens, while Route makes exactly one path per signal,
  // so this one loops by itself.
  listeners
      .Register(on.TrackMarketplaceSignal,
                [this](const MarketplacePayload& section) {
                  for (const std::string_view path : OfShopSection(section)) TrackScreen(path);
                })
      .Register(on.CoinsBoughtScreenSignal, this, &ScreenObserver::OnCoinsBought)
      .Register(on.MatchResultScreenSignal, this, &ScreenObserver::OnMatchResult)
      .Register(LevelLoader->LeaveLevel, [this] { listeners.Clear(); })
      .AddAll();
}

// The purchase event holds both sides of the deal: the amount is the price paid in the given
// currency, and coins_purchased is the number of coins received.
void ScreenObserver::OnCoinsBought(const CoinsBoughtPayload& purchase) {
  TrackScreen("/store_hub/get_coins/success");
  TrackEvent(Event::Purchase, {{Parameter::Amount, purchase.ProductPrice},
                               {Parameter::Currency, purchase.Currency},
                               {Parameter::TransactionId, purchase.OrderId},
                               {"coins_purchased", purchase.ProductQuantity}});
}

// A result that isn't known counts as a draw.
void ScreenObserver::OnMatchResult(const MatchResultPayload& result) {
  const auto& tracking = *result.Tracking;
  const Collectors::MatchKind kind(tracking.match_type());
  // Missing flags become false. With SelfWon true and SelfLost absent, win, lose and draw are 1, 0
  // and 0; with both absent they are 0, 0 and 1.
  const bool won = result.SelfWon.value_or(false), lost = result.SelfLost.value_or(false);
  Parameters parameters{{"match_opponent", kind.OpponentType},
                        {"match_id", result.Match->uid()},
                        {"match_type", tracking.match_type()},
                        {"match_result", won    ? "W"
                                         : lost ? "L"
                                                : ""},
                        {"your_score", tracking.my_score()},
                        {"opponent_score", tracking.opponent_score()},
                        {"total_score", tracking.total_score()},
                        {"match_time", tracking.match_duration()},
                        {"match_win", int{won}},
                        {"match_lose", int{lost}},
                        {"match_draw", int{!won && !lost}},
                        {"match_completion_counter", 1}};
  // Only cup matches get these keys. Unlike the events at the start of a match, this one also
  // tells whether the cup is won, as 1 or 0.
  if (tracking.cup_type() != CupType::Unknown)
    parameters.insert(parameters.end(), {{"tournament_type", tracking.cup_type()},
                                         {"tournament_phase", tracking.cup_phase()},
                                         {"tournament_win", int{tracking.cup_won()}}});
  // For an unknown match type the end screen is empty, but match_end is still sent.
  TrackScreen(kind.EndScreen);
  TrackEvent("match_end", parameters);
}

}  // namespace Tracking::Trackers::Analytics::Observers
