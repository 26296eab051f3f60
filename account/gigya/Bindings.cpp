/*
 * Wires the identity service into a scene and connects it with the rest of the game. Perform fills
 * the injector, then hangs two commands on the start of the context: one for the observers that
 * react to sign-ins and logouts, one that reports them to tracking. Other modules come in through
 * IEntry, whose implementation passes each call on to the controller or the profile update. The
 * parts share one GigyaController, and with it one session and one set of signals.
 */
#include "account/gigya/Bindings.h"

#include "account/gigya/IEntry.h"
#include "account/gigya/controllers/Observers.h"
#include "account/gigya/services/AndroidGigyaAuthentication.h"
#include "account/gigya/standin/IdentityScreen.h"
#include "account/gigya/standin/IdentityService.h"
#include "core/ModuleBoot.h"
#include "core/tracking/Signals.h"
#include "engine/inject/Context.h"
#include "engine/runtime/Runtime.h"

namespace Gigya {

namespace {

// Keeps the rest of the game away from the controllers: a caller needs to know IEntry and nothing
// else.
class AppEntry : public Service, public IEntry {
 public:
  void EnterProfile() override { ProfileUpdater->Run(); }
  void EnterLogin() override { GigyaController->Login(); }
  void EnterSignup() override { GigyaController->Register(); }

 private:
  Injected<Controllers::IGigyaController> GigyaController{this};
  Injected<Controllers::ProfileUpdate> ProfileUpdater{this};
};

using BootCommand = Core::ModuleBoot<Controllers::GigyaLoginObserver, Controllers::GigyaLoginHistory,
                                     Controllers::AutoLoginObserver, Controllers::LoginObserver,
                                     Controllers::LogoutObserver, Controllers::ConnectFailureObserver>;

// Reports the start and the success of a sign-in or a registration. AuthenticateSignal doesn't say
// which of them it ends, so the last one begun is kept in category. For example, Register()
// reports Registration with Start, and the following AuthenticateSignal reports Registration with
// Success.
class TrackingCommand : public Command {
  using Event = Tracking::Models::AccountPayload;

  void Execute() override {
    Watch(GigyaController->LoginSignal, Event::TrackingCategory::Login);
    Watch(GigyaController->RegisterSignal, Event::TrackingCategory::Registration);
    GigyaController->AuthenticateSignal.AddListener(lifetime,
                                                    [this] { Report(Event::TrackingState::Success); });
  }
  // The listener copies what, because it runs long after this call has returned. It sets category
  // before reporting, so that Start already carries the new value.
  void Watch(Signal<>& begins, Event::TrackingCategory what) {
    begins.AddListener(lifetime, [this, what] {
      category = what;
      Report(Event::TrackingState::Start);
    });
  }
  void Report(Event::TrackingState state) {
    EventSignals->AccountEventSignal.Dispatch({category, Event::TrackingProvider::Gigya, state});
  }

  Injected<Tracking::Signals::EventSignals> EventSignals{this};
  Injected<Controllers::IGigyaController> GigyaController{this};
  // Counts as Login if a success arrives before either start signal.
  Event::TrackingCategory category = Event::TrackingCategory::Login;
};

}  // namespace

void Bindings::Perform(Context& context) {
  using namespace Controllers;
  Injector& injector = context.injector;
  Runtime::Current().System<StandIn::IdentityService>();
  injector.Bind<Services::IGigyaAuthentication>().To(Services::AndroidGigyaAuthentication::Create());
  // Has to be a singleton: observers read Session() from the instance whose signal woke them, and
  // a second instance would hold an empty session.
  injector.Bind<IGigyaController>().To<GigyaController>().AsSingleton();
  injector.Bind<IGigyaSyncController>().To<GigyaSyncController>().AsSingleton();
  injector.Bind<GigyaLoginObserver>().AsSingleton();
  injector.Bind<GigyaLoginHistory>().AsSingleton();
  injector.Bind<LoginObserver>().AsSingleton();
  injector.Bind<LogoutObserver>().AsSingleton();
  injector.Bind<ConnectFailureObserver>().AsSingleton();
  // Not in BootCommand's list, unlike the observers around it: AppEntry asks for it and calls
  // Run().
  injector.Bind<ProfileUpdate>().AsSingleton();
  injector.Bind<AutoLoginObserver>().AsSingleton();
  injector.Bind<IEntry>().To<AppEntry>().AsSingleton();
  context.commands.Bind(ContextEvent::Start).To<BootCommand>().To<TrackingCommand>();
}

void Bindings::NameTypes() { Class::Names<StandIn::IdentityMapping>(); }

}  // namespace Gigya
