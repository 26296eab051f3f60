/*
 * Declares the two listeners that turn game signals into analytics, one mainly for named events
 * and one mainly for screen paths. Each registers its handlers in PostConstruct, keeps them in its
 * own Listeners and clears that list when the level loader signals LeaveLevel. They share no state
 * with each other; what they need beyond a payload comes from injected services.
 */
#pragma once

#include "core/services/LevelLoader.h"
#include "core/tracking/Signals.h"
#include "framework/sections/ISwitcher.h"
#include "meta/analytics/AbstractTrackingCase.h"
#include "meta/analytics/Collectors.h"

// The only listeners of the tracking signals, until their scene is left. Reports are built on the names that they use,
// so even the misspelt ones stay.
namespace Tracking::Trackers::Analytics::Observers {

class EventObserver : public AbstractTrackingCase {
  void PostConstruct() override;
  void RoutePlainEvents();
  void RouteSavedThings();

  void OnLaunch();
  void OnAccount(const Models::AccountPayload& account);
  void OnUserChange();
  void OnWorldChange();
  void OnServerInvokedCall(const std::shared_ptr<Models::ServerInvokedCallPayload>& call);
  void OnAchievement(const Models::AchievementPayload& achievement);
  void OnItemPurchase(const Models::ItemPurchasedPayload& item);
  void OnCode(const Models::CodeActivatePayload& code);
  void OnOcr(const Models::OcrPayload& scan);
  void OnQr(const Models::QrPayload& scan);
  void OnTrainingStart(const Models::TrainingPayload& training);
  void OnCupState(const Models::TournamentPayload& cup);
  void TrackMatch(const char* event, const Models::MatchStartPayload& match);
  // Without a win the event has no "tournament_win" parameter, which differs from passing false.
  void TrackCup(const char* event, const Models::TournamentPayload& cup, std::optional<bool> win = {});

  // The registered lambdas hold a plain pointer to this observer, so they must not outlive it.
  Listeners listeners;
  Injected<Signals::EventSignals> Events{this};
  Injected<Services::IDeferredTracking> DeferredTracking{this};
  Injected<Core::Services::ILevelLoader> LevelLoader{this};
  Injected<Qel::Sections::ISwitcher> Switcher{this};
  Injected<Services::IWorldService> WorldService{this};
  Injected<Collectors::IUserInformationCollector> UserInformationCollector{this};
};

class ScreenObserver : public AbstractTrackingCase {
  void PostConstruct() override;
  void OnCoinsBought(const Models::CoinsBoughtPayload& purchase);
  void OnMatchResult(const Models::MatchResultPayload& result);

  // Reports the path that `pathOf` makes of the signal's payload.
  template <class... Payload, class Function>
  void Route(Signal<Payload...>& signal, Function pathOf) {
    // Route returns long before the signal fires, so the lambda keeps a copy of pathOf. Whatever
    // pathOf captures by reference would have to live as long as the registration. A path built as
    // a temporary string lasts until TrackScreen returns.
    listeners.Register(signal,
                       [this, pathOf](const Payload&... payload) { TrackScreen(pathOf(payload...)); });
  }

  Listeners listeners;
  Injected<Qel::Sections::ISwitcher> Switcher{this};
  Injected<Signals::ScreenSignals> Screens{this};
  Injected<Core::Services::ILevelLoader> LevelLoader{this};
  Injected<Services::IWorldService> WorldService{this};
};

}  // namespace Tracking::Trackers::Analytics::Observers
