/*
 * Sets up the web pages inside the game and acts on what they ask for. Perform binds the shared
 * signals, the sign-in rules, the screen and the entry that opens it. At the context's start,
 * BootCommand begins to listen: sign-in requests close the page and go on to the account
 * controllers, and tracking requests are passed to the screen signals.
 */
#include "account/webviews/Bindings.h"

#include "account/controllers/StrategyController.h"
#include "account/webviews/MobileAppEntry.h"
#include "account/webviews/views/WebViewScreen.h"
#include "engine/inject/Context.h"

namespace WebViews {

namespace {

// Does what pages ask for besides what the screen does itself.
class BootCommand : public Command {
  void Execute() override {
    Signals->LoginWithCredentials.AddListener(lifetime,
                                              [this](const std::string& login, const std::string& password) {
                                                // The page is told to close before the sign-in
                                                // begins, so that it doesn't stay in front of what
                                                // follows.
                                                Signals->Close.Dispatch();
                                                // The same choice as on the game's own sign-in form:
                                                // credentials given while a guest is linking an
                                                // account go to the connection.
                                                if (StrategyController->IsConnecting()) {
                                                  ConnectController->ConnectWithCredentials(login, password);
                                                } else {
                                                  LoginController->LoginViaCredentials(login, password);
                                                }
                                              });
    Signals->LoginWithAccessToken.AddListener(lifetime, [this](const std::string& accessToken) {
      Signals->Close.Dispatch();
      LoginController->LoginViaAccessToken(accessToken);
    });
    Signals->Track.AddListener(lifetime, ScreenSignals->WebviewScreenSignal);
  }

  Injected<Signals::WebViewSignals> Signals{this};
  Injected<Account::Controllers::ILoginController> LoginController{this};
  Injected<Account::Controllers::IConnectController> ConnectController{this};
  Injected<Account::Controllers::IStrategyController> StrategyController{this};
  Injected<Tracking::Signals::ScreenSignals> ScreenSignals{this};
};

}  // namespace

void Bindings::Perform(Context& context) {
  Injector& injector = context.injector;
  injector.Bind<Signals::WebViewSignals>().AsSingleton();
  // This has to be one shared object: MobileAppEntry stores the required registration address in
  // it, and MaySignIn reads it later. With separate instances that address would be lost.
  injector.Bind<LoginPages>().AsSingleton();
  // MobileAppEntry opens the screen by this name, "WebView".
  injector.Get<Qel::Sections::ISwitcher>()->Map<Views::WebViewView>("WebView",
                                                                    "WebViews/Sections/Section - WebView");
  context.mediation.Bind<Views::WebViewView>().To<Views::WebViewMediator>();
  injector.Bind<IEntry>().To<MobileAppEntry>().AsSingleton();
  context.commands.Bind(ContextEvent::Start).To<BootCommand>();
}

void Bindings::NameTypes() { Class::Names<Views::WebViewMapping, Views::Embedded::EmbeddedMapping>(); }

}  // namespace WebViews
