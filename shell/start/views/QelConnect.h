/*
 * Splits the connect screen into three parts: the mapping holds the template's buttons, the view
 * turns clicks into signals, and the mediator acts on them with the injected services. The view
 * knows none of those services, so a new button needs a field, a signal and a listener.
 */
#pragma once

#include "account/controllers/StrategyController.h"
#include "account/gigya/IEntry.h"
#include "account/views/DialogView.h"
#include "engine/ui/Button.h"
#include "framework/sections/viewbased/DialogSectionView.h"
#include "framework/sections/viewbased/SectionMediator.h"

// Where a guest chooses the account that he links.
namespace Start::Views {

// None is Optional, as the view's Init dereferences all three without a check.
struct QelConnectMapping : Account::Views::DialogMapping {
  Field<Button> CloseButton{this, "CloseButton"};
  Field<Button> WithSignup{this, "WithSignup"};
  Field<Button> WithCredentials{this, "WithCredentials"};
};

class QelConnectView : public Qel::Sections::ViewBased::DialogSectionView<QelConnectMapping> {
 public:
  Signal<> Cancel, WithSignup, WithCredentials;
  void Init() override;
};

class QelConnectMediator : public Qel::Sections::ViewBased::SectionMediator {
  void Init(const Value&) override;
  void Cancel();
  Injected<QelConnectView> View{this};
  Injected<Gigya::IEntry> IdentityService{this};
  Injected<Account::Controllers::IStrategyController> StrategyController{this};
  Injected<Account::Controllers::ISessionController> SessionController{this};
  Injected<Core::Services::ILevelLoader> LevelLoader{this};
};

}  // namespace Start::Views
