/*
 * Sets up tracking for a scene and feeds the signals from two sources. `Perform` binds the
 * signals, the controller and the campaign collectors, and has the boot command run when the
 * context starts. From then on the controller turns messages of the server into signals, while
 * `TrackClick` does the same for clicks on buttons.
 */
#include "core/tracking/TrackingController.h"

#include "core/ModuleBoot.h"
#include "core/schemas/SchemaObjects.h"
#include "core/tracking/Campaigns.h"
#include "engine/inject/Context.h"
#include "engine/ui/Button.h"

namespace Tracking {

namespace {

struct TrackingSchemas : Qel::Remote::Smartfox::Schema::Base::SchemaProviderAdapter {
  TrackingSchemas() {
    using namespace Core::Schemas::SchemaObjects;
    DescriptionFor("Tracking.Ready");
    // Describes the shape that `OnInvoke` reads: a list "calls" of objects, each with a text
    // "event". Change the two together.
    DescriptionFor("Tracking.Invoke").Response({{"calls", ArrayOf({{"event", String}})}});
  }
};

using BootCommand = Core::ModuleBoot<TrackingSchemas, Controllers::TrackingController>;

}  // namespace

void Bindings::Perform(Context& context) {
  context.injector.Bind<Signals::ScreenSignals>().AsSingleton();
  context.injector.Bind<Signals::EventSignals>().AsSingleton();
  context.injector.Bind<Controllers::TrackingController>().AsSingleton();
  // Both collectors have the same interface, so the origin serves as the key that tells them
  // apart. `Instance` creates the collector in the first scene and finds it again in later ones.
  context.injector.Bind<Services::ICampaignCollector>(Models::CampaignOrigin::App)
      .To(Services::AppCampaignCollector::Instance());
  context.injector.Bind<Services::ICampaignCollector>(Models::CampaignOrigin::DeepLink)
      .To(Services::DeepLinkCampaignCollector::Instance());
  context.commands.Bind(ContextEvent::Start).To<BootCommand>();
}

void Controllers::TrackingController::PostConstruct() {
  Listen("ClientReady", &TrackingController::OnClientReady);
  Listen("Tracking.Invoke", &TrackingController::OnInvoke);
}

void Controllers::TrackingController::OnInvoke(const ServerEvent& event) {
  const auto* calls = event.o.Get("calls").If<Qel::Remote::ApiCollection>();
  // A message without a list of calls raises nothing.
  if (!calls) return;
  for (const Value& call : *calls) {
    EventSignals->ServerInvokedCall.Dispatch(Make<Models::ServerInvokedCallPayload>(call.As<ApiObject>()));
  }
}

void Behaviours::TrackClick::PostConstruct() {
  // The lifetime removes the listener with the view; the lambda would otherwise keep a dangling
  // `this`.
  Get<Button>()->Clicked.AddListener(lifetime, [this] {
    // Read at each click, not once at setup. There is no default case, so a compiler can warn when
    // a new `ClickEvent` isn't handled.
    switch (TrackEvent.Get()) {
      case ClickEvent::CloseButton:
        return EventSignals->CloseButtonEventSignal.Dispatch();
      case ClickEvent::SurveyButton:
        return EventSignals->SurveyButtonEventSignal.Dispatch();
      case ClickEvent::Announcement_OpenUrl:
        return EventSignals->AnnouncementLinkEventSignal.Dispatch();
      case ClickEvent::Announcement_Close:
        return EventSignals->AnnouncementCloseEventSignal.Dispatch();
    }
  });
}

}  // namespace Tracking
