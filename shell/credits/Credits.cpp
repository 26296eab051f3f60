/*
 * Sets up the credits page, whose view only turns presses into signals. The mediator decides what
 * they lead to: terms and privacy open inside the app through the web views, while the contact
 * form and the links go to an external URL.
 */
#include "shell/credits/Credits.h"

#include "core/config/AppConfig.h"
#include "engine/inject/Context.h"
#include "framework/External.h"
#include "framework/ui/UIHelper.h"

namespace Credits {

namespace Views {

// This page is to react when a button is pressed down. All others wait for the click, with `DetectClick`.
void CreditsView::Init() {
  UIHelper::DetectPressDown(*ui->TermsButton, {lifetime, TermsSignal});
  UIHelper::DetectPressDown(*ui->PrivacyButton, {lifetime, PrivacySignal});
  UIHelper::DetectPressDown(*ui->ContactButton, {lifetime, ContactSignal});
  // Stands in a general web site when the template leaves a link empty. The partners' links get no
  // such substitute.
  const auto orWebSite = [](const std::string& link, const std::string& site) {
    return link.empty() ? site : link;
  };
  const std::pair<Button*, std::string> links[] = {
      {ui->VeloraButton.Get(), orWebSite(ui->VeloraLink, AppConfig::WebViews::FallbackUrl())},
      {ui->TarviskButton.Get(), orWebSite(ui->TarviskLink, AppConfig::StudioWebsite())},
      {ui->Partner1Button.Get(), ui->Partner1Link},
      {ui->Partner2Button.Get(), ui->Partner2Link}};
  for (const auto& [button, link] : links) {
    // A template may lack some of these buttons, and those are skipped. The link is copied into
    // the lambda because the array is gone by the time of a press.
    if (button)
      UIHelper::DetectPressDown(*button, {lifetime, [this, link = link] { LinkSignal.Dispatch(link); }});
  }
}

void CreditsMediator::Init(const Value&) {
  // Keeps only the keys and looks up the texts at the press, so they fit the language of that
  // moment. The pointers refer to string literals, which last as long as the program.
  const auto page = [this](const char* url, const char* title) {
    return [this, url, title] { WebViewsEntry->EnterGenericUrl(Babel->Get(url), Babel->Get(title)); };
  };
  listeners
      .Register(View->TermsSignal,
                page("signup.terms.show.conditions_url", "signup.terms.show.conditions_of_use"))
      .Register(View->PrivacySignal, page("signup.terms.show.privacy_url", "signup.terms.show.privacy"))
      .Register(View->ContactSignal,
                [this] { Qel::External::OpenUrl(Babel->Get("credits.contact_form_url")); })
      .Register(View->LinkSignal, [](const std::string& url) {
        // A partner button without a link still sends its signal, with an empty string, and then
        // nothing opens.
        if (!url.empty()) Qel::External::OpenUrl(url);
      });
}

}  // namespace Views

void Bindings::Perform(::Context& context) {
  // Fetches the switcher while binding, so ISwitcher must have been bound in this context before,
  // as GlobalBindings::Perform does.
  context.injector.Get<Qel::Sections::ISwitcher>()->Map<Views::CreditsView>(
      "Credits", "Credits/Sections/Section - Credits");
  context.mediation.Bind<Views::CreditsView>().To<Views::CreditsMediator>();
}

void Bindings::NameTypes() { Class::Names<Views::CreditsMapping>(); }

}  // namespace Credits
