/*
 * Gathers the signals that connect the features to analytics, so that neither side has to know the
 * other. One struct holds actions and the other holds screens. `Bindings::Perform` binds both as
 * singletons, and that matters: a signal raised on a separate instance would not reach the
 * listeners. The signal says what happened, and its payload, if it has one, adds the details.
 */
#pragma once

#include <memory>
#include <string>

#include "base/signals/Signal.h"
#include "core/tracking/Payloads.h"
#include "core/tracking/Words.h"

// What players do and which screens they see. Features raise these; only analytics listens.
namespace Tracking::Signals {

struct EventSignals {
  Signal<> Launch;
  // Raised by `TrackClick`, as are the survey and announcement signals below.
  Signal<> CloseButtonEventSignal;
  Signal<Models::CodeActivatePayload> CodeActivateEventSignal;
  Signal<Models::ItemPurchasedPayload> ItemPurchasedEventSignal;
  // Starting and surrendering carry the same payload, so a listener can tell them apart only by
  // the signal it subscribed to.
  Signal<Models::MatchStartPayload> MatchStartEventSignal, MatchSurrenderEventSignal;
  Signal<Models::TournamentPayload> TournamentStateEvent, TournamentSurrenderEventSignal;
  Signal<Models::TrainingPayload> TrainingStartEventSignal;
  Signal<Models::AchievementPayload> AchievementReceived;
  Signal<> SurveyButtonEventSignal, AnnouncementCloseEventSignal, AnnouncementLinkEventSignal;
  Signal<Models::ShopPurchasePayload> ShopPurchase;
  Signal<Models::AccountPayload> AccountEventSignal;
  Signal<> UserEventSignal, LogoutEventSignal;
  Signal<> FriendshipRequestSend, FriendshipRequestDecline, FriendshipRequestAccept, FriendshipRemove;
  Signal<Models::FriendshipSearchPayload> FriendshipSearch;
  Signal<> UserChallenge, UserChallengeAccepted;
  // Carries a bare text instead of a payload struct.
  Signal<std::string> YoutubersPickFavorite, YoutubersViewDetails;
  Signal<Models::LineupPayload> LineupSave, LineupDelete;
  Signal<Models::DeckPayload> DeckSave, DeckDelete;
  Signal<Models::OcrPayload> OcrScan;
  Signal<Models::QrPayload> QrScan;
  Signal<> EmblemSave, VirtualBinderBurnEvent, DailyTasks;
  Signal<> ScreenshotTake, ScreenshotShare, ScreenshotDelete;
  Signal<> WorldChange;
  // Passed as a shared pointer because the payload is a model around the server's data.
  // `TrackingController::OnInvoke` raises it once for each call in the server's list.
  Signal<std::shared_ptr<Models::ServerInvokedCallPayload>> ServerInvokedCall;
  Signal<Models::SwapRequestPayload> SwapRequestSave;
  Signal<> SwapRequestDelete, SwapClaimed;
  Signal<> UsernameGeneratorReshuffle, UsernameGeneratorConfirm;
};

struct ScreenSignals {
  // Takes a free text, whereas `WebScreenSignal` below is limited to the pages listed in
  // `WebviewPayload`.
  Signal<std::string> WebviewScreenSignal;
  Signal<Models::CoinsBoughtPayload> CoinsBoughtScreenSignal;
  Signal<Models::MatchResultPayload> MatchResultScreenSignal;
  // Has the payload of `MatchStartEventSignal` but reports the screen, not the start, so raising
  // one doesn't replace the other.
  Signal<Models::MatchStartPayload> MatchScreenSignal;
  Signal<Models::TournamentPayload> TournamentScreenSignal;
  Signal<Models::LineupPayload> LineupScreenSignal;
  Signal<Models::MarketplacePayload> TrackMarketplaceSignal;
  Signal<Models::DeckPayload> DeckbuildingScreenSignal;
  Signal<Models::WebviewPayload> WebScreenSignal;
  Signal<Models::FriendsPayload> FriendsScreenSignal;
  Signal<> UserScreenSignal;
  Signal<Models::SagaPayload> SagaLevelScreenSignal;
  Signal<> SagaFriendsSignal;
  Signal<Models::SwapRequestPayload> SwapRequestScreenSignal;
};

}  // namespace Tracking::Signals
