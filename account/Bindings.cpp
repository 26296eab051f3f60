/*
 * Wires the account module into a scene's context. Perform maps section names to views, fills the
 * injector, pairs the views with mediators and attaches two commands to the context's start event.
 * BootCommand then brings controllers and observers to life through its injected fields and hands
 * a remembered token to the session, while TrackingCommand turns a guest sign-in and a logout into
 * tracking signals. The session object is held through the Runtime, not the context, so that
 * scenes can share it.
 */
#include "account/Bindings.h"

#include "account/Message.h"
#include "account/controllers/AutoLoginFlow.h"
#include "account/controllers/Observers.h"
#include "account/controllers/PasswordResetController.h"
#include "account/controllers/RememberMeController.h"
#include "account/controllers/StrategyController.h"
#include "account/views/AutoLogin.h"
#include "account/views/Login.h"
#include "account/views/LoginNotification.h"
#include "account/views/PasswordReset.h"
#include "account/views/StartConnect.h"
#include "core/tracking/Signals.h"
#include "engine/inject/Context.h"
#include "engine/runtime/Runtime.h"

namespace Account {

namespace {

std::shared_ptr<Models::Session> GlobalSession() {
  struct Shared {
    explicit Shared(Runtime&) {}
    std::shared_ptr<Models::Session> session = std::make_shared<Models::Session>();
  };
  return Runtime::Current().System<Shared>().session;
}

// Its fields make the injector create the module's observers, which listen from then on.
class BootCommand : public Command {
  void Execute() override {
    // RememberMeController loads its stored token in PostConstruct, so it can be copied here.
    // Without a token the session keeps what it has. ConnectController later sends the session's
    // token with its requests.
    const auto& remember = RememberMe->Remember();
    if (remember.HasAccessToken()) Session->Set("access_token", remember.access_token());
  }
  Injected<Models::Session> Session{this, Models::Session::GLOBAL};
  // C++ initialises fields in the order of their declaration. This one stands ahead of
  // ConnectController, which needs the session to have taken in a reply before its own listener
  // runs.
  Injected<Controllers::ISessionController> SessionController{this};
  Injected<Controllers::LoginNotificationController> LoginNotification{this};
  Injected<Controllers::ILoginController> LoginController{this};
  Injected<Controllers::IRememberMeController> RememberMe{this};
  Injected<Controllers::IConnectController> ConnectController{this};
  Injected<Controllers::IStrategyController> StrategyController{this};
  Injected<Controllers::LoginFailureObserver> LoginFailure{this};
  Injected<Controllers::ConnectFailureObserver> ConnectFailure{this};
  Injected<Controllers::RequireRegistrationObserver> RequireRegistration{this};
  Injected<Controllers::RequireMergeObserver> RequireMerge{this};
  Injected<Controllers::LogoutObserver> Logout{this};
};

class TrackingCommand : public Command {
  void Execute() override {
    using Event = Tracking::Models::AccountPayload;
    Api->dispatcher.AddSubscriber(
        lifetime, Message::Mobile::Session::LoginViaDevice, [this](const ServerEvent& event) {
          if (event.IsError()) return;
          EventSignals->AccountEventSignal.Dispatch({Event::TrackingCategory::Login,
                                                     Event::TrackingProvider::Guest,
                                                     Event::TrackingState::Success});
        });
    // The action has to call done, or the hook can't go on. The signal goes out first, ahead of
    // whatever the logout does next.
    PreLogout->Add(lifetime, [this](const std::function<void()>& done) {
      EventSignals->LogoutEventSignal.Dispatch();
      done();
    });
  }
  Injected<Qel::Remote::IActionApi> Api{this};
  Injected<Tracking::Signals::EventSignals> EventSignals{this};
  Injected<Qel::Hooks::IHook> PreLogout{this, Core::Hooks::HookMoment::PreLogout};
};

}  // namespace

void Bindings::Perform(Context& context) {
  using namespace Controllers;
  using namespace Views;
  Injector& injector = context.injector;

  // The first text is the key for switching: LoginNotificationController asks for
  // "LoginNotification" and gets LoginNotificationView. Change a key here and at its callers
  // together.
  const auto switcher = injector.Get<Qel::Sections::ISwitcher>();
  switcher->Map<AutoLoginView>("AutoLogin", "Account/Sections/Section - AutoLogin");
  switcher->Map<LoginView>("Login", "Account/Sections/Section - Login");
  switcher->Map<LoginNotificationView>("LoginNotification", "Account/Sections/Section - LoginNotification");
  switcher->Map<PasswordResetView>("PasswordReset", "Account/Sections/Section - PasswordReset");
  switcher->Map<StartConnectView>("StartConnect", "Account/Sections/Section - StartConnect");

  // Binds an existing object instead of letting the injector make one, so the state survives a
  // change of scene. Users must ask with the same GLOBAL name.
  injector.Bind<Models::Session>(Models::Session::GLOBAL).To(GlobalSession());
  injector.Bind<LoginNotificationController>().AsSingleton();
  // The interfaces carry signals, so listeners and dispatchers must share one instance: a listener
  // on another LoginController would miss FailedLoginSignal.
  injector.Bind<ILoginController>().To<LoginController>().AsSingleton();
  injector.Bind<ISessionController>().To<SessionController>().AsSingleton();
  injector.Bind<IRememberMeController>().To<RememberMeController>().AsSingleton();
  injector.Bind<IPasswordResetController>().To<PasswordResetController>().AsSingleton();
  injector.Bind<IConnectController>().To<ConnectController>().AsSingleton();
  // A single instance matters here too: Disable removes only the listener of the object it is
  // called on, which must be the one BootCommand created.
  injector.Bind<LoginFailureObserver>().AsSingleton();
  injector.Bind<ConnectFailureObserver>().AsSingleton();
  injector.Bind<RequireRegistrationObserver>().AsSingleton();
  injector.Bind<RequireMergeObserver>().AsSingleton();
  injector.Bind<LogoutObserver>().AsSingleton();
  injector.Bind<IStrategyController>().To<StrategyController>().AsSingleton();
  injector.Bind<IAutoLoginFlow>().To<AutoLoginFlow>().AsSingleton();

  context.mediation.Bind<LoginView>().To<LoginMediator>();
  context.mediation.Bind<AutoLoginView>().To<AutoLoginMediator>();
  context.mediation.Bind<LoginNotificationView>().To<LoginNotificationMediator>();
  context.mediation.Bind<PasswordResetView>().To<PasswordResetMediator>();
  context.mediation.Bind<StartConnectView>().To<StartConnectMediator>();

  context.commands.Bind(ContextEvent::Start).To<BootCommand>().To<TrackingCommand>();
}

void Bindings::NameTypes() {
  Class::Names<Views::AutoLoginMapping, Views::LoginMapping, Views::LoginNotificationMapping,
               Views::PasswordResetMapping>();
}

}  // namespace Account
