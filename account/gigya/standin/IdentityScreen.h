#pragma once

#include <functional>
#include <string>

#include "engine/mediation/Mapped.h"
#include "engine/ui/InputField.h"
#include "framework/notifications/PopupViews.h"

namespace Gigya::StandIn {

struct IdentityMapping : Qel::Notifications::AbstractNotificationMapping {
  Field<Label> Title{this, "Title"};
  Field<Label> Text{this, "Text"};
  Field<InputField> Account{this, "Account"};
  Field<Button> Confirm{this, "Confirm"};
  Field<Button> Cancel{this, "Cancel"};
};

// Asks for an account, or only for a consent.
class IdentityScreen
    : public Qel::Mediation::Mapped<IdentityMapping, Qel::Notifications::AbstractNotificationView> {
 public:
  enum class Kind { Login, Register, Optins, Profile };
  struct Answers {
    std::function<void(const std::string& account)> confirmed;
    std::function<void()> cancelled;
  };
  static void Open(Kind kind, Answers answers);

 private:
  void Init(Kind kind);
  void Confirm();
  void AfterHide() override;

  Injected<Qel::I18n::IBabel> Babel{this};
  Answers answers;
  bool asksForAccount = false, isConfirmed = false;
};

}  // namespace Gigya::StandIn
