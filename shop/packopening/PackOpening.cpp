/*
 * Takes a "Pack.Opened" message from the server through to a popup on the screen. The controller
 * copies the payload into an `IPackOpening` and puts it in the popup queue. When its turn comes,
 * the presenter hands it to the view and returns a promise, which `FinishedSignal` resolves. Only
 * then does the controller call `Next`, so the promise must resolve or the queue stands still.
 */
#include "shop/packopening/PackOpening.h"

#include <deque>

#include "core/ModuleBoot.h"
#include "core/controllers/base/ApiController.h"
#include "core/schemas/SchemaObjects.h"
#include "engine/inject/Context.h"
#include "framework/notifications/PopupQueue.h"
#include "framework/ui/EngineFactory.h"
#include "shop/packopening/PackOpeningView.h"

namespace PackOpening {

namespace {

constexpr const char* Opened = "Pack.Opened";

struct PackOpeningSchemas : Qel::Remote::Smartfox::Schema::Base::SchemaProviderAdapter {
  PackOpeningSchemas() {
    using namespace Core::Schemas::SchemaObjects;
    const BasicSchema Card{{"card_id", Integer}, {"amount", Integer}, {"burned_for", Integer}};
    DescriptionFor(Opened).Response(
        {{"pack_type", String}, {"cards", ArrayOf(Card)}, {"is_reward", Boolean}});
  }
};

class PackOpeningPresenter : public Service, public IPackOpeningPresenter {
  void PostConstruct() override {
    Signals->FinishedSignal.AddListener(lifetime, [this] {
      if (queuedResolve.empty()) return;
      // Copied and popped before it is resolved, because a listener may ask for the next pack at
      // once and so push to this same queue.
      const auto oldest = queuedResolve.front();
      queuedResolve.pop_front();
      oldest.Resolve();
    });
  }
  Promise<> ReceivePack(IPackOpening info, VerticalPositions::Positions position) override {
    // Made for the first pack and reused for the later ones.
    if (!view) view = &Qel::UI::EngineFactory::Create<Views::PackOpeningView>("PackOpening");
    return Promise<>([&](Promise<>::Resolver resolver) {
      queuedResolve.push_back(resolver);
      view->SetPosition(position);
      view->ReceivePack(std::move(info));
    });
  }

  Injected<PackOpeningSignals> Signals{this};
  Ref<Views::PackOpeningView> view;
  std::deque<Promise<>::Resolver> queuedResolve;
};

class PackOpeningController : public Core::Controllers::Base::ApiController {
  void PostConstruct() override { Listen(Opened, &PackOpeningController::OnOpened); }
  void OnOpened(const ServerEvent& event) {
    const auto* cards = event.o.Get("cards").If<ValueList>();
    // Without a list of cards there is no popup and no signal.
    if (!cards) return;
    IPackOpening pack;
    if (const auto* type = event.o.Get("pack_type").If<std::string>()) pack.PackType = *type;
    for (const Value& payload : *cards) {
      const auto card = Make<Qel::Models::Model>(payload.As<ValueDictionary>());
      // A field that is absent becomes -1. The view shows an amount above 1 and a burn value above
      // 0, so -1 hides both.
      pack.Cards.push_back({card->Val("card_id", -1), card->Val("amount", -1), card->Val("burned_for", -1)});
    }
    // The pack is captured by value, since its turn may come after this event is gone.
    Popups->Enqueue(
        {lifetime,
         [this, pack] {
           Presenter->ReceivePack(pack, VerticalPositions::Positions::Center).Then(lifetime, [this] {
             Popups->Next();
           });
         }},
        event.o.Get("is_reward") == Value(true));
    // Goes out once the pack is queued, without waiting for its promise.
    Signals->ReceivePackSignal.Dispatch();
  }

  Injected<Qel::Notifications::IPopupQueue> Popups{this};
  Injected<IPackOpeningPresenter> Presenter{this};
  Injected<PackOpeningSignals> Signals{this};
};

using BootCommand = Core::ModuleBoot<PackOpeningSchemas, PackOpeningController>;

}  // namespace

void Bindings::Perform(::Context& context) {
  context.injector.Bind<IPackOpeningPresenter>().To<PackOpeningPresenter>().AsSingleton();
  context.injector.Bind<PackOpeningController>().AsSingleton();
  context.injector.Bind<PackOpeningSignals>().AsSingleton();
  context.mediation.Bind<Views::PackOpeningView>().To<Views::PackOpeningMediator>();
  context.commands.Bind(ContextEvent::Start).To<BootCommand>();
}

void Bindings::NameTypes() { Class::Names<Views::PackOpeningMapping, Views::PackCardMapping>(); }

}  // namespace PackOpening
