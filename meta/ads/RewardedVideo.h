/*
 * Shows a button for watching a video along with an indicator of whether one is available. The
 * view passes clicks on through the WatchVideo signal and gets the availability through
 * UpdateAvailable. NullBindings binds nothing and only names the mapping.
 */
#pragma once

#include "engine/mediation/Mapped.h"
#include "engine/templates/Field.h"
#include "engine/ui/Button.h"
#include "framework/sections/viewbased/SubSectionMediator.h"
#include "framework/ui/UIHelper.h"

class Context;

// Coins for watching a video. It is switched off: nothing drives the view, and the store shows its template as it is.
namespace Ads {

namespace Views::RewardedVideo {

class IRewardedVideoView {
 public:
  virtual ~IRewardedVideoView() = default;
  Signal<> WatchVideo;
  virtual void UpdateAvailable(bool available) = 0;
};

struct RewardedVideoMapping : Qel::Mediation::ViewMapping {
  Field<Button> WatchVideoButton{this, "WatchVideoButton"};
  Field<Object> AvailableIndicator{this, "AvailableIndicator"},
      NotAvailableIndicator{this, "NotAvailableIndicator"};
};

class RewardedVideoView
    : public Qel::Mediation::Mapped<RewardedVideoMapping, Qel::Sections::ViewBased::SubSectionView>,
      public IRewardedVideoView {
 public:
  // Starts as not available, so the button can't be used until UpdateAvailable(true) is called.
  void Init() override {
    UpdateAvailable(false);
    UIHelper::DetectClick(*ui->WatchVideoButton, {lifetime, WatchVideo});
  }
  // Changes all three together, so exactly one indicator is active and the button works only along
  // with the available one.
  void UpdateAvailable(bool available) override {
    ui->AvailableIndicator->SetActive(available);
    ui->NotAvailableIndicator->SetActive(!available);
    ui->WatchVideoButton->SetInteractable(available);
  }
};

}  // namespace Views::RewardedVideo

// The name is still needed although nothing is bound, because the template remains in use.
struct NullBindings {
  static void Perform(::Context&) {}
  static void NameTypes() { Class::Names<Views::RewardedVideo::RewardedVideoMapping>("Ads"); }
};

}  // namespace Ads
