#pragma once

#include "engine/inject/Injected.h"
#include "framework/notifications/Notifier.h"
#include "framework/ui/tooltip/TooltipArea.h"

namespace Services::Tooltip {

// Shows tooltips as popups, because touch screens have no hovering pointer.
class MobileTooltipPresenter : public Service, public Qel::UI::Tooltip::ITooltipPresenter {
 public:
  void Show(const Qel::UI::Tooltip::TooltipInfo& content) override {
    Notifier->ShowNotification(
        content.HasDescription() ? "<b>" + content.Title + "</b>\n" + content.Description : content.Title);
  }
  void Hide() override {}

 private:
  Injected<Qel::Notifications::INotifier> Notifier{this};
};

}  // namespace Services::Tooltip
