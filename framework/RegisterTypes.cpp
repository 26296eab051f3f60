#include "framework/RegisterTypes.h"

#include "engine/scene/Class.h"
#include "framework/notifications/PopupViews.h"
#include "framework/suspending/BlockPopupView.h"

namespace {

void RegisterPopupTypes() {
  Class::Name<Qel::Notifications::NotificationMapping>("NotificationMapping");
  Class::Name<Qel::Notifications::ErrorMapping>("ErrorMapping");
  Class::Name<Qel::Notifications::QuestionMapping>("QuestionMapping");
  Class::Name<Qel::Suspending::BlockPopupMapping>("BlockPopupMapping");
}

}  // namespace

void RegisterFrameworkTypes() {
  [[maybe_unused]] static const bool once = [] {
    RegisterI18nTypes();
    RegisterEffectTypes();
    RegisterPopupTypes();
    RegisterUiKitTypes();
    return true;
  }();
}
