#include "collection/binder/Bindings.h"

#include "collection/binder/BurnCardService.h"
#include "core/tracking/Signals.h"
#include "engine/inject/Context.h"

namespace VirtualBinder {

using namespace Controllers;

namespace {

class BootCommand : public Command {
  void Execute() override {
    RealtimeApi->SchemaFascade.AddSchemaProvider(std::make_shared<Schemas::BinderSchemas>());
  }
  Injected<Qel::Remote::IRealtimeApi> RealtimeApi{this};
  // They listen from now on.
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
  injector.Bind<IBinderController>().To<BinderController>().AsSingleton();
  injector.Bind<IOwnedCardsController>().To<OwnedCardsController>().AsSingleton();
  injector.Bind<Localizers::IVirtualBinderLocalizer>().To<Localizers::VirtualBinderLocalizer>().AsSingleton();
  injector.Bind<Services::BurnCardService>().AsSingleton();

  context.commands.Bind(ContextEvent::Start).To<BootCommand>().To<TrackingCommand>();
}

}  // namespace VirtualBinder
