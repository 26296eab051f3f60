#include "account/termsandconditions/Bindings.h"

#include "account/termsandconditions/controllers/LoginObserver.h"
#include "account/termsandconditions/views/TermsAndConditions.h"
#include "engine/inject/Context.h"
#include "framework/logging/Logger.h"

namespace TermsAndConditions {

namespace {

// Its fields make the injector create the module's observers, which listen from then on.
class BootCommand : public Command {
  void Execute() override { Qel::Logging::Logger("TermsAndConditions").Log("Booting TermsAndConditions"); }
  Injected<Controllers::ITermsAndConditionsController> Controller{this};
  Injected<Controllers::LoginObserver> Login{this};
};

}  // namespace

void Bindings::Perform(Context& context) {
  using namespace Controllers;
  using namespace Views;
  Injector& injector = context.injector;
  injector.Get<Qel::Sections::ISwitcher>()->Map<TermsAndConditionsView>(
      "TermsAndConditions", "TermsAndConditions/Sections/Section - TermsAndConditions");
  injector.Bind<ITermsAndConditionsController>().To<TermsAndConditionsController>().AsSingleton();
  injector.Bind<LoginObserver>().AsSingleton();
  context.mediation.Bind<TermsAndConditionsView>().To<TermsAndConditionsMediator>();
  context.commands.Bind(ContextEvent::Start).To<BootCommand>();
}

void Bindings::NameTypes() {
  Class::Name<Views::TermsAndConditionsMapping>("TermsAndConditionsMapping");
  Class::Name<Views::LinkedTermMapping>("LinkedTermMapping");
  Class::Name<Views::CorvanTermMapping>("CorvanTermMapping");
}

}  // namespace TermsAndConditions
