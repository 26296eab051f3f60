#pragma once

#include "framework/sections/viewbased/SubSectionMediator.h"
#include "tournament/cups/controllers/CupController.h"

class Context;

// The screen "Cup", which shows a running cup around its matches. Its data is the cup's uid.
namespace Tournament::Views::Cup {

void Bind(Context& context);
void NameTypes();

// Base of the mediators of the screen's parts. They bind to the cup when the screen is prepared, because there is none
// before.
class SubMediator : public Qel::Sections::ViewBased::SubSectionMediator {
  void Init() final {
    earlyListeners.Register(StartController->CupReadySignal,
                            [this] { CupReady(*Repository->CupController); });
  }
  virtual void CupReady(Controllers::ICupController& cup) = 0;

  Injected<Controllers::ICupStartController> StartController{this};
  Injected<Controllers::ICupControllerRepository> Repository{this};
};

}  // namespace Tournament::Views::Cup
