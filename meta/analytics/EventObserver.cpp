/*
 * Turns signals raised elsewhere in the game into analytics events with fixed names and
 * parameters. PostConstruct registers every handler in one listener list: first the signals
 * without a payload, then saved and deleted things, then those that need logic of their own. From
 * then on control comes in from the signals, and each handler filters its payload and hands the
 * rest to TrackEvent, TrackScreen or TrackUserProperties. The handlers keep no state between
 * signals, so each report rests on the payload or on what a service answers at that moment.
 */
#include "meta/analytics/Observers.h"
#include "meta/analytics/TrackingScreenNames.h"

namespace Tracking::Trackers::Analytics::Observers {

using namespace Models;

// The two Route helpers only register and leave AddAll to the end of this chain, so they have to
// run before it. A new signal belongs in RoutePlainEvents if it has no payload and a fixed name;
// otherwise it goes here with a lambda or a handler.
void EventObserver::PostConstruct() {
  auto& on = *Events;
  RoutePlainEvents();
  RouteSavedThings();
  listeners.Register(on.Launch, this, &EventObserver::OnLaunch)
      .Register(on.AccountEventSignal, this, &EventObserver::OnAccount)
      .Register(on.UserEventSignal, this, &EventObserver::OnUserChange)
      .Register(on.WorldChange, this, &EventObserver::OnWorldChange)
      .Register(on.ServerInvokedCall, this, &EventObserver::OnServerInvokedCall)
      .Register(on.AchievementReceived, this, &EventObserver::OnAchievement)
      .Register(on.ItemPurchasedEventSignal, this, &EventObserver::OnItemPurchase)
      .Register(on.CodeActivateEventSignal, this, &EventObserver::OnCode)
      .Register(on.OcrScan, this, &EventObserver::OnOcr)
      .Register(on.QrScan, this, &EventObserver::OnQr)
      .Register(on.TrainingStartEventSignal, this, &EventObserver::OnTrainingStart)
      .Register(on.TournamentStateEvent, this, &EventObserver::OnCupState)
      .Register(on.TournamentSurrenderEventSignal,
                [this](const TournamentPayload& cup) { TrackCup("tournament_give_up", cup); })
      .Register(on.MatchStartEventSignal,
                [this](const MatchStartPayload& match) { TrackMatch("match_start", match); })
      .Register(on.MatchSurrenderEventSignal,
                [this](const MatchStartPayload& match) { TrackMatch("match_surrender", match); })
      .Register(
          on.ShopPurchase,
          [this](const ShopPurchasePayload& item) { TrackScreen(TrackingScreenNames::OfPurchase(item)); })
      .Register(on.FriendshipSearch,
                [this](const FriendshipSearchPayload& search) {
                  TrackEvent(Event::Search, {{Parameter::SearchTerm, search.Term}});
                })
      .Register(on.DailyTasks, [this] { TrackEvent("daily_task", {{"daily_task_selected", "missions"}}); })
      .Register(
          on.YoutubersViewDetails,
          [this](const std::string& uid) { TrackEvent("influencer_details", {{"influencer_id", uid}}); })
      .Register(
          on.YoutubersPickFavorite,
          [this](const std::string& uid) { TrackEvent("influencer_favourite", {{"influencer_id", uid}}); })
      .Register(DeferredTracking->DeferredEvent, [this] { TrackEvent(DeferredTracking->EventName()); })
      .Register(LevelLoader->LeaveLevel, [this] { listeners.Clear(); })
      .AddAll();
}

// Adding a row is enough to report one more signal, as long as it carries no payload. A signal
// with a payload doesn't fit the table's type and needs its own registration.
void EventObserver::RoutePlainEvents() {
  auto& on = *Events;
  // The pairs hold references, so the loop registers on the signals of Events themselves and not
  // on copies.
  const std::pair<Signal<>&, const char*> events[] = {
      {on.LogoutEventSignal, "logout"},
      {on.FriendshipRequestSend, "friend_request_sent"},
      {on.FriendshipRequestDecline, "friend_request_removed"},
      {on.FriendshipRequestAccept, "friend_request_accepted"},
      {on.FriendshipRemove, "friend_removed"},
      {on.UserChallenge, "challenge_a_friend"},
      {on.UserChallengeAccepted, "challenge_accepted"},
      {on.EmblemSave, "emblem_saved"},
      {on.ScreenshotTake, "screenshot_taken"},
      {on.ScreenshotShare, "screenshot_shared"},
      {on.ScreenshotDelete, "screenshot_deleted"},
      {on.SwapRequestDelete, "swap_request_deleted"},
      {on.SwapClaimed, "swap_received"},
      {on.UsernameGeneratorReshuffle, "username_generator_reshuffled"},
      {on.UsernameGeneratorConfirm, "username_generator_confirmed"}};
  // The table is gone when a signal fires, so the lambda keeps its own copy of the name pointer.
  // That pointer leads to a string literal, which lives as long as the program.
  for (const auto& [signal, name] : events)
    listeners.Register(signal, [this, name = name] { TrackEvent(name); });
}

// Saving an existing line-up isn't reported.
void EventObserver::RouteSavedThings() {
  // Save signals fire for new and for changed things alike, and IsNew tells them apart. Deletions
  // need no such test and always go out.
  auto& on = *Events;
  listeners
      .Register(on.LineupSave,
                [this](const LineupPayload& lineup) {
                  // Saving a new line-up sends lineup_created with its id; saving the same one
                  // again with IsNew false sends nothing.
                  if (lineup.IsNew) TrackEvent("lineup_created", {{"lineup_id", lineup.LineupId}});
                })
      .Register(on.LineupDelete,
                [this](const LineupPayload& lineup) {
                  TrackEvent("lineup_deleted", {{"lineup_id", lineup.LineupId}});
                })
      .Register(on.DeckSave,
                [this](const DeckPayload& deck) {
                  // Decks follow the rule for line-ups: only the first save counts as a creation.
                  if (deck.IsNew) TrackEvent("deck_created", {{"deck_id", deck.DeckUid}});
                })
      .Register(on.DeckDelete,
                [this](const DeckPayload& deck) { TrackEvent("deck_deleted", {{"deck_id", deck.DeckUid}}); })
      .Register(on.SwapRequestSave, [this](const SwapRequestPayload& request) {
        // This event carries no id, unlike those of line-ups and decks. The deletion of a swap
        // request is in RoutePlainEvents, since its signal has no payload.
        if (request.IsNew) TrackEvent("swap_request_created");
      });
}

void EventObserver::OnLaunch() {
  TrackEvent(Event::AppOpen);
  TrackEvent(Event::CampaignDetails);
}

// Attempts that didn't succeed are dropped first, so neither event counts them. After that, each
// category other than Login is reported as a sign-up.
void EventObserver::OnAccount(const AccountPayload& account) {
  if (account.State != AccountPayload::TrackingState::Success) return;
  if (account.Category == AccountPayload::TrackingCategory::Login) return TrackEvent(Event::Login);
  // Only the guest provider is told apart; all others share the second label.
  const bool isGuest = account.Provider == AccountPayload::TrackingProvider::Guest;
  TrackEvent(Event::SignUp, {{Parameter::Method, isGuest ? "guest" : "gigya"}});
}

// The values are collected anew on each signal. A collector that knows nothing returns a default
// UserInformation, and then all six properties are passed on as empty texts rather than left out.
void EventObserver::OnUserChange() {
  const auto user = UserInformationCollector->Collect();
  TrackUserProperties({{"country", user.Country},
                       {"ranking", user.Ranking},
                       {"level", user.Level},
                       {"collection_completition", user.CollectionCompletion},
                       {"friends", user.FriendsNumber},
                       {"kids_mode", user.BeginnersMode}});
}

// The path of the home section depends on the world, so a change of world there means another
// screen although the section stays the same. In other sections, or with no current section,
// nothing is reported. On the home section, a change to "evolution" reports
// "/evolution/menu_main".
void EventObserver::OnWorldChange() {
  const auto section = Switcher->Current();
  if (section && section->Name == TrackingScreenNames::HomeSection)
    TrackScreen(TrackingScreenNames::OfHome(WorldService->CurrentWorld()));
}

// Of all server calls only these two are let through. The call's own name becomes the event name,
// so changing either constant also changes what reports receive.
void EventObserver::OnServerInvokedCall(const std::shared_ptr<ServerInvokedCallPayload>& call) {
  const std::string event = call->Event();
  if (event == ServerInvokedCallEventType::UserCreated || event == ServerInvokedCallEventType::UserConfirmed)
    TrackEvent(event);
}

// Each achievement sends the unlock, and one that brings coins sends a second event for the
// currency, with the achievement's type as the item name.
void EventObserver::OnAchievement(const AchievementPayload& achievement) {
  TrackEvent(Event::UnlockAchievement, {{Parameter::AchievementId, achievement.Type}});
  // This asks whether an amount is there, not how large it is: a present amount of 0 is still
  // reported as earned.
  if (!achievement.Coins) return;
  TrackEvent(Event::EarnVirtualCurrency, {{Parameter::VirtualCurrencyName, "coins"},
                                          {Parameter::Amount, *achievement.Coins},
                                          {Parameter::ItemName, achievement.Type}});
}

void EventObserver::OnItemPurchase(const ItemPurchasedPayload& item) {
  // The event below counts coins spent, so an item paid for with money must not reach it.
  if (item.ViaMoney) return;
  TrackEvent(Event::SpendVirtualCurrency, {{Parameter::VirtualCurrencyName, "coins"},
                                           {Parameter::Amount, item.CoinPrice},
                                           {Parameter::ItemName, item.ItemName}});
}

void EventObserver::OnCode(const CodeActivatePayload& code) {
  // A failed code sends just its source, without the card fields. Any other activation type counts
  // as a success.
  if (code.ActivationType == CodeActivationType::Failed)
    return TrackEvent("redeem_code_ko", {{"source", code.Source}});
  TrackEvent("redeem_code_ok",
             {{"card_id", code.CardIdOrCode}, {"card_type", code.CardType}, {"source", code.Source}});
}

// Each state maps to one event, and a value outside these four would send nothing.
void EventObserver::OnOcr(const OcrPayload& scan) {
  switch (scan.State) {
    using enum OcrPayload::OcrState;
    case Predicted:
      return TrackEvent("code_predicted", {{"predicted_string", scan.Prediction}});
    case Confirmed:
      // Both texts go out, so that reports can compare what was predicted with what was confirmed.
      return TrackEvent("code_confirmed",
                        {{"predicted_string", scan.Prediction}, {"modified_string", scan.Confirmation}});
    case Cancelled:
      return TrackEvent("scan_cancelled");
    case Closed:
      return TrackEvent("scan_ended");
  }
}

void EventObserver::OnQr(const QrPayload& scan) {
  // Every state other than Cancelled is taken as a detection and sends the detected text.
  if (scan.State == QrPayload::QrState::Cancelled) return TrackEvent("qr_scan_cancelled");
  TrackEvent("qr_code_detected", {{"detected_string", scan.Detection}});
}

void EventObserver::OnTrainingStart(const TrainingPayload& training) {
  TrackScreen("/classic/training/start");
  TrackEvent("training_start", {{"training_id", training.TrainingId}});
}

// Only joining and ending are events. The state in between is left to ScreenObserver, which
// reports a screen for it. Win is passed on at the end only, so a join never carries a result.
void EventObserver::OnCupState(const TournamentPayload& cup) {
  if (cup.State == TournamentTrackingState::Join) TrackCup("tournament_join", cup);
  if (cup.State == TournamentTrackingState::Ended) TrackCup("tournament_end", cup, cup.Win);
}

void EventObserver::TrackCup(const char* event, const TournamentPayload& cup, std::optional<bool> win) {
  Parameters parameters{{"tournament_type", cup.TournamentType}, {"tournament_phase", cup.TournamentPhase}};
  // An empty value leaves the key out, while false is sent as 0. Reports can thus tell a lost cup
  // from an event that has no result yet, such as tournament_give_up.
  if (win) parameters.push_back({"tournament_win", int{*win}});
  TrackEvent(event, parameters);
}

// Shared by match_start and match_surrender, so both have the same parameters. The payload must
// carry both Tracking and Match, because they are dereferenced without a test.
void EventObserver::TrackMatch(const char* event, const MatchStartPayload& match) {
  const auto& tracking = *match.Tracking;
  // The key with three p's belongs to these two events, while match_end uses "match_opponent". A
  // report across all three has to read both keys.
  Parameters parameters{{"match_oppponent", Collectors::MatchKind(tracking.match_type()).OpponentType},
                        {"match_id", match.Match->uid()},
                        {"match_type", tracking.match_type()}};
  // A match outside a cup sends three parameters, and a cup match sends five.
  if (tracking.cup_type() != CupType::Unknown)
    parameters.insert(parameters.end(),
                      {{"tournament_type", tracking.cup_type()}, {"tournament_phase", tracking.cup_phase()}});
  TrackEvent(event, parameters);
}

}  // namespace Tracking::Trackers::Analytics::Observers
