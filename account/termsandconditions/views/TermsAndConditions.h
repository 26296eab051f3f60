#pragma once

#include <initializer_list>
#include <utility>

#include "account/termsandconditions/controllers/TermsAndConditionsController.h"
#include "account/webviews/views/WebViewScreen.h"
#include "engine/mediation/Mapped.h"
#include "engine/render/Label.h"
#include "engine/templates/Field.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/Toggle.h"
#include "framework/sections/viewbased/DialogSectionView.h"
#include "framework/sections/viewbased/SectionMediator.h"

namespace TermsAndConditions::Views {

// A sentence with links in it. The label carries a `RichTextLinkedText`.
struct LinkedTermMapping : Qel::Mediation::ViewMapping {
  Field<::Label> Label{this, "Label"};
};
struct CorvanTermMapping : Qel::Mediation::ViewMapping {
  Field<Toggle> Checkbox{this, "Checkbox"};
};
struct TermsAndConditionsMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<int> DialogBaseHeight{this, "DialogBaseHeight", 395};  // without any terms
  Field<VerticalLayoutGroup> TermsHolder{this, "TermsHolder"};
  Field<Button> AcceptButton{this, "AcceptButton"};
  Field<LinkedTermMapping> GeneralTerms{this, "GeneralTerms"};
  Field<LinkedTermMapping> ContestTerms{this, "ContestTerms"};
  Field<Object> AppleTerms{this, "AppleTerms"};  // for devices whose maker demands this notice
  Field<CorvanTermMapping> CorvanTerms{this, "CorvanTerms"};
  // Shows a document in the game when no browser can be opened.
  Field<Object> Document{this, "Document"};
  Field<WebViews::Views::Embedded::EmbeddedMapping> DocumentPage{this, "DocumentPage"};
  Field<Button> CloseDocumentButton{this, "CloseDocumentButton"};
};

class LinkedTermView : public Qel::Mediation::Mapped<LinkedTermMapping> {
 public:
  Signal<std::string> LinkSignal;  // with the id of a pressed link
  // The text names the links by their ids: "Read our %{privacy_link}."
  void Fill(const char* textKey, std::initializer_list<std::pair<const char*, const char*>> labelKeysById);

 private:
  void PostConstruct() override;
  Injected<Qel::I18n::IBabel> Babel{this};
};

// Shows exactly the terms that the player has to accept.
class TermsAndConditionsView
    : public Qel::Sections::ViewBased::DialogSectionView<TermsAndConditionsMapping,
                                                         Transition{.fades = true, .in = 0.2f, .out = 0.1f}> {
 public:
  static constexpr const char *ConditionsId = "conditions_link", *PrivacyId = "privacy_link",
                              *ContestId = "contest_link";

  Signal<std::string> OpenBrowserSignal;
  Signal<Models::Acceptance> AcceptSignal;
  void Init() override;
  void PrepareFor(const Models::Status& status, bool isApple);
  void ShowDocument(const std::string& url);
  void CloseDocument();
  Ref<WebViews::Views::Embedded::EmbeddedView> Page;

 private:
  void OnLink(const std::string& id);
  void Accept();
  Injected<Qel::I18n::IBabel> Babel{this};
};

class TermsAndConditionsMediator : public Qel::Sections::ViewBased::SectionMediator {
  void Init(const Value& data) override;
  Injected<TermsAndConditionsView> View{this};
  Injected<Controllers::ITermsAndConditionsController> Controller{this};
  Injected<Qel::Hardware::IDeviceService> DeviceService{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
};

}  // namespace TermsAndConditions::Views
