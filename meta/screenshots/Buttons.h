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
  // Otherwise a short notice follows, as a match wants it.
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

// The way to the gallery, for one who has taken a picture before this view was made.
class HubButtonConfigView : public Qel::Mediation::Mapped<HubButtonConfigMapping> {
  void PostConstruct() override;

  Injected<Qel::Sections::ISwitcher> Switcher{this};
  Injected<IScreenshotsService> Service{this};
};

}  // namespace IngameScreenshots::Views
