/*
 * Sets up the sign-in scene: the shared bindings first, then its two sections, the mediators of
 * their views, the modules that act after a sign-in, and last the commands for the context's
 * start.
 */
#include "shell/start/StartContext.h"

#include "account/profile/Bindings.h"
#include "account/push/Bindings.h"
#include "account/termsandconditions/Bindings.h"
#include "framework/sections/ISwitcher.h"
#include "shell/GlobalBindings.h"
#include "shell/commands/SceneCommands.h"
#include "shell/services/PlayerServices.h"
#include "shell/start/views/QelConnect.h"
#include "shell/start/views/QelStart.h"

namespace Start {

void Context::MapBindings() {
  GlobalBindings::Perform(*this);

  // Fetched from the injector, so the switcher has to be bound by now.
  const auto switcher = injector.Get<Qel::Sections::ISwitcher>();
  switcher->Map<Views::QelStartView>("QelStart", "Signin/Sections/Section - QelStart--BeginnersMode");
  switcher->Map<Views::QelConnectView>("QelConnect", "Signin/Sections/Section - QelConnect--BeginnersMode");

  mediation.Bind<Views::QelStartView>().To<Views::QelStartMediator>();
  mediation.Bind<Views::QelConnectView>().To<Views::QelConnectMediator>();
  mediation.Bind<Views::LoginOrSignupView>().To<Views::LoginOrSignupMediator>();

  // After a sign-in the steps of these modules run in the order of their bindings.
  Profile::Bindings::Perform(*this);
  injector.Bind<Profile::Services::IPlugin>().To<Services::ProfilePlugin>().AsSingleton();
  TermsAndConditions::Bindings::Perform(*this);
  Push::Bindings::Perform(*this);

  // Static, because an array can only be a template argument by its address if it has static
  // storage.
  static constexpr char First[] = "AutoLogin";
  commands.Bind(ContextEvent::Start).To<Shell::SwitchCommand<First>>().To<Shell::TrackingCommand<>>();
}

// A mapping that a template names has to be listed here or by its module.
void NameTypes() {
  Class::Name<Root>("Start.Root");
  Class::Names<Views::QelStartMapping, Views::LoginOrSignupMapping, Views::QelConnectMapping>();
  Profile::Bindings::NameTypes();
  TermsAndConditions::Bindings::NameTypes();
}

}  // namespace Start
