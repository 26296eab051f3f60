/*
 * Wires the album and the list of owned cards into the application. Perform maps the two sections
 * to their views, binds the shared services, pairs each view with its mediator and lets the
 * controllers register themselves. The commands bound here run later, at the context's start, when
 * TrackingCommand connects burning to the tracking signals.
 */
#include "collection/binder/Bindings.h"

#include "collection/binder/views/Album.h"
#include "collection/binder/views/BinderBox.h"
#include "collection/binder/views/OwnedCards.h"
#include "core/tracking/Signals.h"
#include "engine/inject/Context.h"

namespace VirtualBinder {

using namespace Controllers;
using namespace Views;
using namespace Views::BinderBox;
using namespace Views::BinderSelection;
using namespace Views::BindersNavigation;
using namespace Views::CardCategoryOverview;
using namespace Views::OwnedCards;

namespace {

// Forwards the controller's signal, which is raised only after the server has accepted a burn. A
// press, a declined question or a refusal is thus not tracked.
class TrackingCommand : public Command {
  void Execute() override {
    BinderController->CardBurnedSignal.AddListener(lifetime, EventSignals->VirtualBinderBurnEvent);
  }
  Injected<Tracking::Signals::EventSignals> EventSignals{this};
  Injected<IBinderController> BinderController{this};
};

}  // namespace

void Bindings::Perform(Context& context) {
  Injector& injector = context.injector;
  const auto switcher = injector.Get<Qel::Sections::ISwitcher>();
  switcher->Map<VirtualBinderView>("Binder", "VirtualBinder/Sections/Section - VirtualBinder");
  switcher->Map<OwnedCardsView>("CardExplorer", "VirtualBinder/Sections/Section - OwnedCards");

  // A singleton, since whoever raises one of these signals and whoever listens must hold the same
  // object.
  injector.Bind<BinderSignals>().AsSingleton();
  injector.Bind<Localizers::IVirtualBinderLocalizer>().To<Localizers::VirtualBinderLocalizer>().AsSingleton();
  // Each instance listens for burned cards and shows a notice, so a second one would announce
  // every burn twice.
  injector.Bind<Services::BurnCardService>().AsSingleton();

  context.mediation.Bind<VirtualBinderView>().To<VirtualBinderMediator>();
  context.mediation.Bind<BinderSelectionView>().To<BinderSelectionMediator>();
  context.mediation.Bind<BindersNaviView>().To<BindersNaviMediator>();
  context.mediation.Bind<BinderBoxView>().To<BinderBoxMediator>();
  context.mediation.Bind<CardCategoryOverviewView>().To<CardCategoryOverviewMediator>();
  context.mediation.Bind<OwnedCardsView>().To<OwnedCardsMediator>();

  Controllers::Bind(context);
  context.commands.Bind(ContextEvent::Start).To<TrackingCommand>();
}

// Needs no context, so it doesn't depend on Perform.
void Bindings::NameTypes() {
  Class::Names<VirtualBinderMapping, BinderItemMapping, Percentage::PercentageMapping,
               PageNavigation::PageIndexNaviMapping, PageNavigation::PageIndexMapping, BinderSelectionMapping,
               BinderSelectionEntryMapping, BindersNaviMapping, BindersNaviEntryMapping, BinderBoxMapping,
               CardCategoryOverviewMapping, CardCategoryOverviewItemMapping, OwnedCardsMapping>();
}

}  // namespace VirtualBinder
