/*
 * Gives the mapping classes of the account, web view, identity, terms and profile screens the
 * names by which template files can refer to them. It is a flat list of independent calls, one for
 * each class.
 */
#include "account/RegisterTypes.h"

#include "account/gigya/standin/IdentityScreen.h"
#include "account/profile/views/UpdateProfile.h"
#include "account/profile/views/UsernameGenerator.h"
#include "account/termsandconditions/views/TermsAndConditions.h"
#include "account/views/AutoLogin.h"
#include "account/views/Login.h"
#include "account/views/LoginNotification.h"
#include "account/views/PasswordReset.h"
#include "account/webviews/views/WebViewScreen.h"

void RegisterAccountTypes() {
  // Each text is the bare class name without its namespace, so two mappings with the same bare
  // name in different namespaces would clash. Bindings::NameTypes names these first four as well,
  // without giving a text.
  Class::Name<Account::Views::AutoLoginMapping>("AutoLoginMapping");
  Class::Name<Account::Views::LoginMapping>("LoginMapping");
  Class::Name<Account::Views::LoginNotificationMapping>("LoginNotificationMapping");
  Class::Name<Account::Views::PasswordResetMapping>("PasswordResetMapping");
  Class::Name<WebViews::Views::WebViewMapping>("WebViewMapping");
  // The nested namespace is dropped too: WebViews::Views::Embedded::EmbeddedMapping becomes plain
  // "EmbeddedMapping". Renaming the class doesn't change the text.
  Class::Name<WebViews::Views::Embedded::EmbeddedMapping>("EmbeddedMapping");
  Class::Name<Gigya::StandIn::IdentityMapping>("IdentityMapping");
  Class::Name<TermsAndConditions::Views::TermsAndConditionsMapping>("TermsAndConditionsMapping");
  Class::Name<TermsAndConditions::Views::LinkedTermMapping>("LinkedTermMapping");
  Class::Name<TermsAndConditions::Views::CorvanTermMapping>("CorvanTermMapping");
  Class::Name<Profile::Views::UpdateProfileMapping>("UpdateProfileMapping");
  Class::Name<Profile::Views::ValidationErrorMapping>("ValidationErrorMapping");
  Class::Name<Profile::Views::StringInputMapping>("StringInputMapping");
  Class::Name<Profile::Views::CountryInputMapping>("CountryInputMapping");
  Class::Name<Profile::Views::ClubInputMapping>("ClubInputMapping");
  Class::Name<Profile::Views::CheckboxInputMapping>("CheckboxInputMapping");
  Class::Name<Profile::Views::UsernameGeneratorMapping>("UsernameGeneratorMapping");
  Class::Name<Profile::Views::UsernameOptionMapping>("UsernameOptionMapping");
}
