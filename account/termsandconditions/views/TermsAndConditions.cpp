/*
 * Shows the terms a player has to accept and sends his answer on. The view builds the linked
 * sentences once in Init, and PrepareFor then shows those that the status asks for. A pressed link
 * travels from the label through LinkSignal and OnLink to the mediator, which opens the browser or
 * falls back to the embedded page. Accept gathers the answer, and the mediator hands it to the
 * controller.
 */
#include "account/termsandconditions/views/TermsAndConditions.h"

#include "framework/External.h"
#include "framework/ui/DialogHelper.h"
#include "framework/ui/RichText.h"
#include "framework/ui/UIHelper.h"

namespace TermsAndConditions::Views {

void LinkedTermView::PostConstruct() {
  Label& label = *ui->Label;
  label.SetText("");
  label.Get<Qel::UI::RichTextLinkedText>()->ClickSignal.AddListener(lifetime, LinkSignal);
}

void LinkedTermView::Fill(const char* textKey,
                          std::initializer_list<std::pair<const char*, const char*>> labelKeysById) {
  // Each id is both the placeholder's name in the text and the id of the link put there:
  // "privacy_link" replaces %{privacy_link} and comes back through LinkSignal when pressed.
  Dictionary<std::string, std::string> links;
  for (const auto& [id, labelKey] : labelKeysById) {
    links[id] = Qel::UI::RichTextLinkBuilder(id, Babel->Get(labelKey)).WithUnderline().ToString();
  }
  ui->Label->SetText(Babel->Get(textKey, links));
}

void TermsAndConditionsView::Init() {
  auto& general = *ui->GeneralTerms->AddView<LinkedTermView>();
  general.Fill("signup.terms.show.intro_mobile", {{ConditionsId, "signup.terms.show.conditions_of_use"},
                                                  {PrivacyId, "signup.terms.show.privacy"}});
  auto& contest = *ui->ContestTerms->AddView<LinkedTermView>();
  contest.Fill("signup.optins.contest_mobile", {{ContestId, "signup.optins.btn_contest"}});
  for (auto* term : {&general, &contest}) {
    term->LinkSignal.AddListener(lifetime, this, &TermsAndConditionsView::OnLink);
  }
  UIHelper::DetectClick(*ui->AcceptButton, {lifetime, [this] { Accept(); }});
  Page = ui->DocumentPage->AddView<WebViews::Views::Embedded::EmbeddedView>();
  UIHelper::DetectClick(*ui->CloseDocumentButton, {lifetime, [this] { CloseDocument(); }});
}

void TermsAndConditionsView::PrepareFor(const Models::Status& status, bool isApple) {
  ui->GeneralTerms->SetActiveSelf(status.needs_terms());
  ui->ContestTerms->SetActiveSelf(status.needs_contest());
  ui->AppleTerms->SetActive(isApple && status.needs_contest());
  ui->CorvanTerms->SetActiveSelf(status.needs_corvan_guest());
  // This comes last because the dialog's height depends on which terms were just made active in
  // the holder.
  Qel::UI::DialogHelper::Resize(ui->Dialog->GetTransform(), ui->DialogBaseHeight, *ui->TermsHolder);
}

void TermsAndConditionsView::OnLink(const std::string& id) {
  constexpr std::pair<std::string_view, const char*> Targets[] = {
      {ConditionsId, "signup.terms.show.conditions_url"},
      {PrivacyId, "signup.terms.show.privacy_url"},
      {ContestId, "signup.optins.contest_url"},
  };
  // An id that isn't in the table opens nothing. A new link needs an entry here as well as in
  // Init.
  for (const auto& [link, target] : Targets) {
    if (id == link) OpenBrowserSignal.Dispatch(Babel->Get(target));
  }
}

void TermsAndConditionsView::ShowDocument(const std::string& url) {
  ui->Document->SetActive(true);
  Page->Show(url);
}

void TermsAndConditionsView::CloseDocument() {
  Page->Clear();
  ui->Document->SetActive(false);
}

void TermsAndConditionsView::Accept() {
  const CorvanTermMapping& corvan = *ui->CorvanTerms;
  Models::Acceptance acceptance;
  // The checkbox counts only while its term is shown. Unticked gives false, but a hidden term
  // leaves CorvanGuest empty, so the controller sends nothing about it.
  if (corvan.ActiveSelf()) acceptance.CorvanGuest = corvan.Checkbox->IsOn();
  AcceptSignal.Dispatch(acceptance);
}

void TermsAndConditionsMediator::Init(const Value& data) {
  listeners
      .Register(View->OpenBrowserSignal,
                [this](const std::string& url) {
                  // The inner lambda copies url, since the outer parameter is only a reference and
                  // may be gone by the time the fallback runs.
                  Qel::External::OpenUrl(url, {lifetime, [=, this] { View->ShowDocument(url); }});
                })
      .Register(View->Page->FailedSignal,
                [this] {
                  View->CloseDocument();
                  Notifier->ShowError("download.failure");
                })
      .Register(View->AcceptSignal,
                [this](const Models::Acceptance& acceptance) { Controller->AcceptTerms(acceptance); });
  View->PrepareFor(*data.As<TermsAndConditionsPayload>().Status, DeviceService->Platform() == "iOS");
}

}  // namespace TermsAndConditions::Views
