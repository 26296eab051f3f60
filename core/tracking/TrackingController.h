/*
 * Declares the parts of tracking that sit in a scene: its bindings, the controller that talks with
 * the game server and a view for buttons. Both the controller and the view get the shared
 * `EventSignals` injected and only raise signals, without knowing who listens.
 */
#pragma once

#include "core/controllers/base/ApiController.h"
#include "core/tracking/Signals.h"
#include "engine/mediation/View.h"
#include "engine/templates/Field.h"

// Declared only, since a reference needs no more; this spares users of the header the include.
class Context;

namespace Tracking {

namespace Bindings {
void Perform(Context& context);  // every scene
}

namespace Controllers {

// Passes on what the game server wants reported.
class TrackingController : public Core::Controllers::Base::ApiController {
  void PostConstruct() override;
  void OnClientReady(const ServerEvent& event) {
    // Tells the server that tracking can take its calls. After a failed "ClientReady" nothing is
    // sent.
    if (!event.IsError()) Api->Send("Tracking.Ready");
  }
  void OnInvoke(const ServerEvent& event);
  Injected<Signals::EventSignals> EventSignals{this};
};

}  // namespace Controllers

namespace Behaviours {

// Reports the clicks of the button on its object.
class TrackClick : public Qel::Mediation::View {
 public:
  enum class ClickEvent { CloseButton, SurveyButton, Announcement_OpenUrl, Announcement_Close };
  // A button whose template sets no value reports as a close button.
  Field<ClickEvent> TrackEvent{this, "TrackEvent", ClickEvent::CloseButton};

 private:
  void PostConstruct() override;
  Injected<Signals::EventSignals> EventSignals{this};
};

// Links each event to its name as text. A new `ClickEvent` needs an entry here and a case in
// `TrackClick::PostConstruct`.
constexpr auto NamesOf(TrackClick::ClickEvent) {
  using enum TrackClick::ClickEvent;
  return NamedValues<TrackClick::ClickEvent>({{"CloseButton", CloseButton},
                                              {"SurveyButton", SurveyButton},
                                              {"Announcement_OpenUrl", Announcement_OpenUrl},
                                              {"Announcement_Close", Announcement_Close}});
}

}  // namespace Behaviours
}  // namespace Tracking
