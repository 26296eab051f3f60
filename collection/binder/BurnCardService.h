#pragma once

#include <optional>

#include "collection/binder/Controllers.h"
#include "collection/binder/Localizer.h"

namespace VirtualBinder::Services {

// Gives up a copy of a card for coins, if the player says yes, and tells him what it has brought.
class BurnCardService : public Service {
 public:
  Signal<> CardBurnedSignal;  // once the notice is queued

  void BurnCard(int cardId, int burnValue) {
    question.emplace();  // a question that still waits behind a banner would sell another copy
    Notifier->ShowQuestion(Localizer->BurnCardPopupLabel(burnValue), {}, {},
                           {*question, [this, cardId] { Controller->BurnCard(cardId); }});
  }

 private:
  void PostConstruct() override {
    Controller->CardBurnedSignal.AddListener(
        lifetime, [this](const std::shared_ptr<Models::BurnedCard>& card) {
          Notifier->ShowNotification(Localizer->BurnCardSuccesfulNotification(*card));
          CardBurnedSignal.Dispatch();
        });
  }

  Injected<Localizers::IVirtualBinderLocalizer> Localizer{this};
  Injected<Controllers::IBinderController> Controller{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
  std::optional<Lifetime> question;  // of the latest press
};

}  // namespace VirtualBinder::Services
