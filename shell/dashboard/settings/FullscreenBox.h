/*
 * Puts a fullscreen button on the home screen and switches the mode when it is pressed. The view
 * only reports the press through its signal; the mediator reads and changes the screen. HomeView
 * adds this box only if its template has a place for it.
 */
#pragma once

#include "engine/mediation/Mapped.h"
#include "engine/render/Screen.h"
#include "engine/runtime/Runtime.h"
#include "engine/templates/Field.h"
#include "engine/ui/Button.h"
#include "framework/sections/viewbased/SubSectionMediator.h"
#include "framework/ui/UIHelper.h"
#include "shell/services/Host.h"

// The box at home that fills the screen, for hosts without a way of their own to do so.
namespace Dashboard::FullscreenBox {

struct FullscreenBoxMapping : Qel::Mediation::ViewMapping {
  Field<Button> FullscreenButton{this, "FullscreenButton"};
};

class FullscreenBoxView
    : public Qel::Mediation::Mapped<FullscreenBoxMapping, Qel::Sections::ViewBased::SubSectionView> {
 public:
  Signal<> ToggleFullscreen;
  void Init() override {
    Button& button = *ui->FullscreenButton;
    // Without browser support the button is hidden, so the signal has no source.
    button.GetObject().SetActive(BrowserCompatibility->SupportsFullscreen());
    // The signal comes with the press, not with the finished click. Browsers grant fullscreen only
    // in answer to a user's gesture.
    UIHelper::DetectPressDown(button, {lifetime, ToggleFullscreen});
  }

 private:
  Injected<Utils::Browser::IBrowserCompatibility> BrowserCompatibility{this};
};

class FullscreenBoxMediator : public Qel::Sections::ViewBased::SubSectionMediator {
  void Init() override {
    listeners.Register(View->ToggleFullscreen, [] {
      Screen& screen = Runtime::Current().System<Screen>();
      // The new mode is derived from the screen's state at the press, so no flag of its own can
      // drift from it.
      screen.SetFullScreen(!screen.IsFullScreen());
    });
  }
  Injected<FullscreenBoxView> View{this};
};

}  // namespace Dashboard::FullscreenBox
