#pragma once

#include "base/signals/Signal.h"
#include "core/controllers/RealtimeControllers.h"
#include "engine/inject/Context.h"

namespace Evolution::Controllers {

class ICardController {
 public:
  virtual ~ICardController() = default;
  Signal<> Loaded;
};

// This game has no evolution cards, so they are loaded as soon as the server has told what the game offers.
class CardController : public Service, public ICardController {
  void PostConstruct() override {
    GameConfigController->ConfigSignal.AddListener(lifetime, [this] { Loaded.Dispatch(); });
  }
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
};

}  // namespace Evolution::Controllers

namespace Evolution {

struct Bindings {
  static void Perform(Context& context) {
    context.injector.Bind<Controllers::ICardController>().To<Controllers::CardController>().AsSingleton();
  }
};

}  // namespace Evolution
