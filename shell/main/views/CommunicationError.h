/*
 * Shows a retry button, and on a click starts the checks over. The view reports the click and the
 * mediator does the switching.
 */
#pragma once

#include "engine/mediation/Mapped.h"
#include "engine/templates/Field.h"
#include "engine/ui/Button.h"
#include "framework/sections/viewbased/SectionMediator.h"
#include "framework/ui/UIHelper.h"

// The server can't be reached. The player decides when to try again.
namespace Main::Views {

struct CommunicationErrorMapping : Qel::Mediation::ViewMapping {
  Field<Button> RetryButton{this, "RetryButton"};
};

class CommunicationErrorView
    : public Qel::Mediation::Mapped<CommunicationErrorMapping, Qel::Sections::ViewBased::SectionView> {
 public:
  Signal<> RetrySignal;
  void Init() override { UIHelper::DetectClick(*ui->RetryButton, {lifetime, RetrySignal}); }
};

class CommunicationErrorMediator : public Qel::Sections::ViewBased::SectionMediator {
  void Init(const Value&) override {
    // Both checks can lead here, but a retry goes back to the first: after a failed boot
    // configuration the version is asked for again too.
    listeners.Register(View->RetrySignal, [this] { Switcher->RootAndTo("VersionCheck"); });
  }
  Injected<CommunicationErrorView> View{this};
};

}  // namespace Main::Views
