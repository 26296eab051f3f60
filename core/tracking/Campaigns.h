#pragma once

#include <string>

#include "base/signals/Signal.h"
#include "core/models/Utm.h"
#include "engine/scene/Component.h"

namespace Tracking {

namespace Models {
// A source of campaigns: the address with which the app was opened, or the service of deep links.
enum class CampaignOrigin { App, DeepLink };
}  // namespace Models

namespace Services {

class ICampaignCollector {
 public:
  virtual ~ICampaignCollector() = default;
  virtual Core::Models::Utm Campaign() const = 0;
};

// A link may name an event that is to be reported.
class IDeferredTracking {
 public:
  virtual ~IDeferredTracking() = default;
  Signal<> DeferredEvent;
  virtual std::string EventName() const = 0;
  bool HasEvent() const { return !EventName().empty(); }  // of the latest link
};

// Reads the address with which the app was opened, again after each pause. There is one for the process.
class AppCampaignCollector : public Component, public ICampaignCollector {
 public:
  static AppCampaignCollector& Instance();

  Core::Models::Utm Campaign() const override { return campaign; }
  void UpdateFromApp();

  void Wake() override { UpdateFromApp(); }
  void OnPause(bool paused) override {
    if (!paused) UpdateFromApp();
  }

 private:
  Core::Models::Utm campaign;
};

// Reads the link that the player followed last while the program runs. There is one for the process.
class DeepLinkCampaignCollector : public Component, public ICampaignCollector, public IDeferredTracking {
 public:
  static DeepLinkCampaignCollector& Instance();

  Core::Models::Utm Campaign() const override { return campaign; }
  std::string EventName() const override { return eventName; }
  void Wake() override;

 private:
  void Receive(const std::string& link, const std::string& matchStrength);
  Core::Models::Utm campaign;
  std::string eventName;
};

// The campaign in the query of an address; empty when the address can't be read.
Core::Models::Utm ExtractCampaign(const std::string& address);
std::string DeferredEvent(const std::string& address);  // the name of an event to report, or empty

// Implemented by the app, read by analytics.
class IFriendsService {
 public:
  virtual ~IFriendsService() = default;
  virtual int NumberOfFriends() const = 0;
};
class IWorldService {
 public:
  virtual ~IWorldService() = default;
  virtual std::string CurrentWorld() const = 0;
};

}  // namespace Services
}  // namespace Tracking
