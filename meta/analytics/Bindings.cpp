/*
 * Binds the observers and collectors for analytics and creates the observers when the context
 * starts. Perform sets up a collector for an unknown user, which PerformDashboard then replaces,
 * so the second relies on the first.
 */
#include "meta/analytics/Bindings.h"

#include "engine/inject/Context.h"
#include "engine/runtime/Runtime.h"
#include "meta/analytics/Observers.h"

namespace Tracking::Trackers::Analytics {

using namespace Collectors;

namespace {

// The injector creates the observers for these fields, and they listen from then on.
class BootCommand : public Command {
  void Execute() override { Runtime::Current().System<::Analytics>().logLevel = Log::Level::Warning; }
  Injected<Observers::ScreenObserver> ScreenObserver{this};
  Injected<Observers::EventObserver> EventObserver{this};
};

}  // namespace

void Bindings::Perform(Context& context) {
  context.injector.Bind<Observers::ScreenObserver>().AsSingleton();
  context.injector.Bind<Observers::EventObserver>().AsSingleton();
  context.injector.Bind<IUserInformationCollector>().To<UnknownUserInformationCollector>().AsSingleton();
  // Bound to an existing shared instance, not to one created for this context, so each context
  // that is set up here gets the same object.
  context.injector.Bind<Services::IDeferredTracking>().To(Services::DeepLinkCampaignCollector::Instance());
  context.commands.Bind(ContextEvent::Start).To<BootCommand>();
}

void Bindings::PerformDashboard(Context& context) {
  // Perform has already bound this interface, so the old binding is removed before the new one is
  // made.
  context.injector.Unbind<IUserInformationCollector>();
  context.injector.Bind<IUserInformationCollector>().To<LoggedInUserInformationCollector>().AsSingleton();
}

}  // namespace Tracking::Trackers::Analytics
