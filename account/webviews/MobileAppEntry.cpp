/*
 * Opens pages on the game's web screen. The named entries pick an address and a title key, Enter
 * reports the visit if asked to and translates the title, and EnterGenericUrl switches to the
 * screen with both.
 */
#include "account/webviews/MobileAppEntry.h"

#include "account/webviews/views/WebViewScreen.h"
#include "framework/network/UriBuilder.h"

namespace WebViews {

void MobileAppEntry::EnterGenericUrl(const std::string& url, const std::string& title) {
  Switcher->To("WebView", Value::Of(Models::WebViewPayload{title, url}));
}

void MobileAppEntry::Enter(const char* titleKey, const std::string& url, std::optional<Payload> reported) {
  if (reported) ScreenSignals->WebScreenSignal.Dispatch(*reported);
  EnterGenericUrl(url, Babel->Get(titleKey));
}

void MobileAppEntry::EnterSignup() {
  Qel::Network::UriBuilder page(Config->HasWebSignup() ? Config->web_signup()->url()
                                                       : AppConfig::WebViews::FallbackUrl());
  page.AddParam("locale", Babel->CurrentLocale().QelValue);
  if (SessionController->IsLoggedIn())
    page.AddParam("access_token", SessionController->Current().access_token());
  Enter("signup.credentials.show.title", page.ToString());
}

void MobileAppEntry::EnterSignup(const std::string& specialSignupUrl) {
  // This must precede the opening: MaySignIn accepts the page's host only once it is stored.
  LoginPages->SetRequiredRegistration(specialSignupUrl);
  Enter("signup.credentials.show.title", specialSignupUrl);
}

void MobileAppEntry::EnterSurvey() {
  // Without an address from the server the player gets a notice, and no visit is reported.
  if (!Pages().HasSurveyUrl()) return Notifier->ShowNotification(Babel->Get("coming_soon.title"));
  Enter("survey.title", Pages().survey_url(), Payload::Survey);
}

}  // namespace WebViews
