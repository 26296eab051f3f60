/*
 * Keeps an overlay over part of the screen while the current user has the guest flag, and switches
 * to the StartConnect section on a click. The view turns the click into a signal and sets its
 * object on or off; the mediator reads the user and decides when.
 */
#pragma once

#include "core/controllers/IUserController.h"
#include "engine/mediation/Mapped.h"
#include "engine/ui/Button.h"
#include "framework/sections/ISwitcher.h"
#include "framework/sections/viewbased/SubSectionMediator.h"
#include "framework/ui/UIHelper.h"

// Covers a part of a screen for as long as the player is a guest, and leads him to an account.
namespace Shared::Views::GuestOverlay {

struct GuestOverlayMapping : Qel::Mediation::ViewMapping {
  Field<Button> ConnectButton{this, "ConnectButton"};
};

class GuestOverlayView
    : public Qel::Mediation::Mapped<GuestOverlayMapping, Qel::Sections::ViewBased::SubSectionView> {
 public:
  Signal<> Connect;
  void Init() override {
    UIHelper::DetectClick(*ui->ConnectButton, {lifetime, Connect});
    SetVisible(false);
  }
  void SetVisible(bool visible) { GetObject().SetActive(visible); }
};

class GuestOverlayMediator : public Qel::Sections::ViewBased::SubSectionMediator {
  void Init() override {
    listeners
        .Register(UserController->Me()->ChangeSignal,
                  [this](const Qel::Models::ChangedAttributes& changed) {
                    if (changed.Contains("guest")) Follow();
                  })
        .Register(View->Connect, [this] { Switcher->To("StartConnect"); });
    // The listener above hears later changes alone, so the state at the start is applied here.
    // Without this call a guest would see no overlay, as the view's Init hides it.
    Follow();
  }
  void Follow() { View->SetVisible(UserController->Me()->guest()); }

  Injected<GuestOverlayView> View{this};
  Injected<Core::Controllers::IUserController> UserController{this};
  Injected<Qel::Sections::ISwitcher> Switcher{this};
};

}  // namespace Shared::Views::GuestOverlay
