#pragma once

#include "engine/mediation/Mapped.h"
#include "engine/templates/Field.h"
#include "engine/ui/Button.h"
#include "framework/sections/ISwitcher.h"
#include "meta/screenshots/Screenshots.h"

namespace IngameScreenshots::Views {

struct ScreenshotButtonMapping : Qel::Mediation::ViewMapping {
  Field<::Button> Button{this, "Button"};
};

struct ScreenshotButtonConfigMapping : Qel::Mediation::ViewMapping {
  Field<ScreenshotButtonMapping> ButtonMapping{this, "ButtonMapping"};
  // Offers to share the picture. During a match this is off, and a short notice appears instead.
  Field<bool> DoShareAtOnce{this, "DoShareAtOnce", true};
};

// The button hides during the capture and is disabled until it is over.
class ScreenshotButtonConfigView : public Qel::Mediation::Mapped<ScreenshotButtonConfigMapping> {
 public:
  void Activate(bool shown) { GetObject().SetActive(shown); }

 private:
  void PostConstruct() override;
  void Take();

  Injected<ScreenshotSignals> Signals{this};
  Button* button = nullptr;
};

struct HubButtonConfigMapping : Qel::Mediation::ViewMapping {
  Field<ScreenshotButtonMapping> ButtonMapping{this, "ButtonMapping"};
};

// The button to the gallery. It is hidden if there was no picture yet when this view was created.
class HubButtonConfigView : public Qel::Mediation::Mapped<HubButtonConfigMapping> {
  void PostConstruct() override;

  Injected<Qel::Sections::ISwitcher> Switcher{this};
  Injected<IScreenshotsService> Service{this};
};

}  // namespace IngameScreenshots::Views
