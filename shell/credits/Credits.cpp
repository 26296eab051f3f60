#include "shell/credits/Credits.h"

#include "engine/inject/Context.h"
#include "framework/External.h"
#include "framework/sections/viewbased/CanvasGroupTransitions.h"
#include "framework/ui/UIHelper.h"

namespace Credits {

namespace Views {

using Qel::Sections::ViewBased::CanvasGroupTransitions;
using Qel::UI::UIHelper;

namespace {

constexpr Vector3 Down{0, -1, 0};
constexpr float SlideSeconds = 0.3f;

}  // namespace

void CreditsView::Init() {
  const auto& ui = *Get<CreditsMapping>();
  UIHelper::DetectPressDown(*ui.TermsButton, {lifetime, [this] { TermsSignal.Dispatch(); }});
  UIHelper::DetectPressDown(*ui.PrivacyButton, {lifetime, [this] { PrivacySignal.Dispatch(); }});
  UIHelper::DetectPressDown(*ui.ContactButton, {lifetime, [this] { ContactSignal.Dispatch(); }});
  const std::pair<Button*, const std::string&> links[] = {{ui.VeloraButton.Get(), ui.VeloraLink},
                                                          {ui.TarviskButton.Get(), ui.TarviskLink},
                                                          {ui.Partner1Button.Get(), ui.Partner1Link},
                                                          {ui.Partner2Button.Get(), ui.Partner2Link}};
  for (const auto& [button, link] : links) {
    if (button) UIHelper::DetectPressDown(*button, {lifetime, [this, &link] { LinkSignal.Dispatch(link); }});
  }
}

Qel::Queues::Step CreditsView::GetInTransition() {
  return CanvasGroupTransitions::Move::In(*Get<CreditsMapping>()->Dialog, Down, SlideSeconds);
}

Qel::Queues::Step CreditsView::GetOutTransition() {
  return CanvasGroupTransitions::Move::Out(*Get<CreditsMapping>()->Dialog, Down, SlideSeconds);
}

void CreditsMediator::Init(const Value&) {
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
        if (!url.empty()) Qel::External::OpenUrl(url);
      });
}

}  // namespace Views

void Bindings::Perform(::Context& context) {
  context.injector.Get<Qel::Sections::ISwitcher>()->Map<Views::CreditsView>(
      "Credits", "Credits/Sections/Section - Credits");
  context.mediation.Bind<Views::CreditsView>().To<Views::CreditsMediator>();
}

void RegisterCreditsTypes() { Class::Name<Views::CreditsMapping>("CreditsMapping"); }

}  // namespace Credits
