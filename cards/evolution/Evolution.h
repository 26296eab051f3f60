#pragma once

#include <memory>

#include "base/signals/Signal.h"
#include "core/controllers/RealtimeControllers.h"
#include "engine/inject/Context.h"
#include "engine/mediation/ViewMapping.h"

// The evolution mode is switched off. Other modules still ask it about cards, so these services know no card, and the
// views draw nothing.
namespace Evolution {

namespace Models {
struct CardInfo : Qel::Models::Model {
  std::string title;
};
}  // namespace Models

namespace Localizers {
struct CardLocalizer {};
}  // namespace Localizers

namespace Controllers {

class ICardController {
 public:
  virtual ~ICardController() = default;
  Signal<> Loaded;
  virtual std::shared_ptr<Models::CardInfo> Get(int id) const = 0;  // or none
};

// With nothing to load, it is done as soon as the server has told what the game offers.
class CardController : public Service, public ICardController {
  void PostConstruct() override { GameConfigController->ConfigSignal.AddListener(lifetime, Loaded); }
  std::shared_ptr<Models::CardInfo> Get(int) const override { return nullptr; }
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
};

}  // namespace Controllers

namespace Views::Shared {

struct EvoCardInfoMapping : Qel::Mediation::ViewMapping {};
struct EvoHandCardMapping : Qel::Mediation::ViewMapping {};
struct EvoCardInfoView : Qel::Mediation::View {
  void Render(const std::shared_ptr<Models::CardInfo>&) {}
};
struct EvoHandCardView : Qel::Mediation::View {
  void Render(const std::shared_ptr<Models::CardInfo>&) {}
};

}  // namespace Views::Shared

struct Bindings {
  static void Perform(Context& context) {
    context.injector.Bind<Controllers::ICardController>().To<Controllers::CardController>().AsSingleton();
    context.injector.Bind<Localizers::CardLocalizer>().AsSingleton();
  }
};

}  // namespace Evolution
