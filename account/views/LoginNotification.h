#pragma once

#include "account/controllers/SessionController.h"
#include "account/views/DialogView.h"
#include "engine/mediation/Mapped.h"
#include "engine/render/Label.h"
#include "engine/ui/Button.h"
#include "framework/sections/viewbased/SectionMediator.h"
#include "framework/ui/UIHelper.h"

// What the server tells the player after he has signed in.
namespace Account::Views {

struct LoginNotificationMapping : DialogMapping {
  Field<Label> TitleLabel{this, "TitleLabel"};
  Field<Label> NotificationTextLabel{this, "NotificationTextLabel"};
  Field<Button> OKButton{this, "OKButton"};
};

class LoginNotificationView : public Qel::Mediation::Mapped<LoginNotificationMapping, DialogView> {
 public:
  Signal<> OKSignal;
  void Init() override { UIHelper::DetectClick(*ui->OKButton, {lifetime, OKSignal}); }
  void UpdateView(const std::string& title, const std::string& notificationText) {
    ui->TitleLabel->SetText(title);
    ui->NotificationTextLabel->SetText(notificationText);
  }
};

// The screen's data is the function that OK calls. It has to lead on, because the screen doesn't close by itself.
class LoginNotificationMediator : public Qel::Sections::ViewBased::SectionMediator {
  void Init(const Value& next) override {
    listeners.Register(View->OKSignal, next.As<std::function<void()>>());
    const auto& notice = SessionController->Current().Notification;
    View->UpdateView(notice.title(), notice.info());
  }
  Injected<LoginNotificationView> View{this};
  Injected<Controllers::ISessionController> SessionController{this};
};

}  // namespace Account::Views
