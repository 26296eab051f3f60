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

class BootCommand : public Command {
  void Execute() override {
    RealtimeApi->SchemaFascade.AddSchemaProvider(std::make_shared<Schemas::BinderSchemas>());
  }
  Injected<Qel::Remote::IRealtimeApi> RealtimeApi{this};
  // The injector creates these for their fields, and they listen from then on.
  Injected<IBinderController> BinderController{this};
  Injected<IOwnedCardsController> OwnedCardsController{this};
};

class TrackingCommand : public Command {
  void Execute() override {
    BinderController->CardBurnedSignal.AddListener(
        lifetime, [this] { EventSignals->VirtualBinderBurnEvent.Dispatch(); });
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

  injector.Bind<IBinderController>().To<BinderController>().AsSingleton();
  injector.Bind<IOwnedCardsController>().To<OwnedCardsController>().AsSingleton();
  injector.Bind<BinderSignals>().AsSingleton();
  injector.Bind<Localizers::IVirtualBinderLocalizer>().To<Localizers::VirtualBinderLocalizer>().AsSingleton();
  injector.Bind<Services::BurnCardService>().AsSingleton();

  context.mediation.Bind<VirtualBinderView>().To<VirtualBinderMediator>();
  context.mediation.Bind<BinderSelectionView>().To<BinderSelectionMediator>();
  context.mediation.Bind<BindersNaviView>().To<BindersNaviMediator>();
  context.mediation.Bind<BinderBoxView>().To<BinderBoxMediator>();
  context.mediation.Bind<CardCategoryOverviewView>().To<CardCategoryOverviewMediator>();
  context.mediation.Bind<OwnedCardsView>().To<OwnedCardsMediator>();

  context.commands.Bind(ContextEvent::Start).To<BootCommand>().To<TrackingCommand>();
}

void Bindings::NameTypes() {
  Class::Name<VirtualBinderMapping>("VirtualBinderMapping");
  Class::Name<BinderItemMapping>("BinderItemMapping");
  Class::Name<Percentage::PercentageMapping>("PercentageMapping");
  Class::Name<PageNavigation::PageIndexNaviMapping>("PageIndexNaviMapping");
  Class::Name<PageNavigation::PageIndexMapping>("PageIndexMapping");
  Class::Name<BinderSelectionMapping>("BinderSelectionMapping");
  Class::Name<BinderSelectionEntryMapping>("BinderSelectionEntryMapping");
  Class::Name<BindersNaviMapping>("BindersNaviMapping");
  Class::Name<BindersNaviEntryMapping>("BindersNaviEntryMapping");
  Class::Name<BinderBoxMapping>("BinderBoxMapping");
  Class::Name<CardCategoryOverviewMapping>("CardCategoryOverviewMapping");
  Class::Name<CardCategoryOverviewItemMapping>("CardCategoryOverviewItemMapping");
  Class::Name<OwnedCardsMapping>("OwnedCardsMapping");
}

}  // namespace VirtualBinder
