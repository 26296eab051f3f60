/*
 * Binds the header's services, views and mediators, and has the Start event run the boot command
 * for the controller and the actions. Once the controller is constructed it calls Prepare on the
 * presenter, which creates the view.
 */
#include "meta/appheader/Bindings.h"

#include "core/ModuleBoot.h"
#include "engine/inject/Context.h"
#include "framework/ui/EngineFactory.h"
#include "meta/appheader/AppHeaderActions.h"
#include "meta/appheader/AppHeaderView.h"

namespace AppHeader {

namespace {

// Lets the controller ask for a header while knowing only the interface, not the view class.
class AppHeaderPresenter : public IAppHeaderPresenter {
  void Prepare() override { Qel::UI::EngineFactory::Create<Views::AppHeaderView>("AppHeader"); }
};

using BootCommand = Core::ModuleBoot<Controllers::IAppHeaderController, Controllers::IAppHeaderActions>;

}  // namespace

void Bindings::Perform(Context& context) {
  Injector& injector = context.injector;
  injector.Bind<IAppHeaderPresenter>().To<AppHeaderPresenter>().AsSingleton();
  injector.Bind<Controllers::IAppHeaderController>().To<Controllers::AppHeaderController>().AsSingleton();
  injector.Bind<Controllers::IAppHeaderActions>().To<Controllers::AppHeaderActions>().AsSingleton();
  // Has to be a single object: the halves raise taps on it and the mediator listens to it, so with
  // separate ones no tap would arrive.
  injector.Bind<Views::AppHeaderSignals>().AsSingleton();
  context.mediation.Bind<Views::AppHeaderView>().To<Views::AppHeaderMediator>();
  context.mediation.Bind<Views::RightView>().To<Views::RightMediator>();
  context.commands.Bind(ContextEvent::Start).To<BootCommand>();
}

void Bindings::NameTypes() {
  Class::Names<Views::AppHeaderMapping>();
  Class::Name<Views::LeftMapping>("AppHeaderLeftMapping");
  Class::Name<Views::RightMapping>("AppHeaderRightMapping");
}

}  // namespace AppHeader
