/*
 * Declares the screen for signing in, registering, consenting and viewing the profile, together
 * with the mapping of its layout. Callers use only Open and hand over two callbacks; the rest runs
 * inside the screen until AfterHide calls one of them.
 */
#pragma once

#include <functional>
#include <string>

#include "engine/mediation/Mapped.h"
#include "engine/ui/InputField.h"
#include "framework/notifications/Notifier.h"
#include "framework/notifications/PopupViews.h"
#include "framework/remote/IActionApi.h"
#include "framework/suspending/ISuspender.h"

namespace Gigya::StandIn {

struct IdentityMapping : Qel::Notifications::AbstractNotificationMapping {
  Field<Label> Title{this, "Title"};
  Field<Label> Text{this, "Text"};
  Field<Object> Credentials{this, "Credentials"};
  Field<InputField> Account{this, "Account"};
  Field<InputField> Password{this, "Password"};
  Field<Button> Confirm{this, "Confirm"};
  Field<Button> Cancel{this, "Cancel"};
};

// Asks for an account and its password, or only for a consent. It stays open until the service's own side has let the
// player in.
class IdentityScreen
    : public Qel::Mediation::Mapped<IdentityMapping, Qel::Notifications::AbstractNotificationView> {
 public:
  // The order is bound to the table of names in Init, which uses the value as an index, so both
  // must change together.
  enum class Kind { Login, Register, Optins, Profile };
  struct Answers {
    std::function<void(const ApiObject& session)> confirmed;  // empty after a consent
    std::function<void()> cancelled;
  };
  static void Open(Kind kind, const std::string& account, Answers answers);

 private:
  void Init(Kind kind, const std::string& account);
  void AskForCredentials(const std::string& action);
  void OnAnswer(const ServerEvent& answer);
  void Confirm(const ApiObject& session);
  void AfterHide() override;

  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Qel::Remote::IActionApi> Api{this};
  Injected<Qel::Suspending::ISuspender> Suspender{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
  Answers answers;
  // No value means cancelled. An empty object is a value and means confirmed, as after a consent.
  std::optional<ApiObject> confirmed;
};

}  // namespace Gigya::StandIn
