/*
 * Wires the terms screen into a context. Perform gives the switcher a section for the view, binds
 * the controller and the login observer as singletons, pairs the view with its mediator and has
 * BootCommand run when the context starts.
 */
#include "account/termsandconditions/Bindings.h"

#include "account/termsandconditions/controllers/LoginObserver.h"
#include "account/termsandconditions/views/TermsAndConditions.h"
#include "core/ModuleBoot.h"
#include "engine/inject/Context.h"

namespace TermsAndConditions {

namespace {

struct BootCommand
    : Core::ModuleBoot<Controllers::ITermsAndConditionsController, Controllers::LoginObserver> {
  BootCommand() : ModuleBoot("TermsAndConditions") {}
};

}  // namespace

void Bindings::Perform(Context& context) {
  using namespace Controllers;
  using namespace Views;
  Injector& injector = context.injector;
  // The first string is the name that LoginObserver passes to the switcher, so the two have to
  // change together.
  injector.Get<Qel::Sections::ISwitcher>()->Map<TermsAndConditionsView>(
      "TermsAndConditions", "TermsAndConditions/Sections/Section - TermsAndConditions");
  injector.Bind<ITermsAndConditionsController>().To<TermsAndConditionsController>().AsSingleton();
  injector.Bind<LoginObserver>().AsSingleton();
  context.mediation.Bind<TermsAndConditionsView>().To<TermsAndConditionsMediator>();
  context.commands.Bind(ContextEvent::Start).To<BootCommand>();
}

void Bindings::NameTypes() {
  Class::Names<Views::TermsAndConditionsMapping, Views::LinkedTermMapping, Views::CorvanTermMapping>();
}

}  // namespace TermsAndConditions
