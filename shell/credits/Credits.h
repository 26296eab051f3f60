#pragma once

#include "account/webviews/IEntry.h"
#include "engine/mediation/ViewMapping.h"
#include "engine/templates/Field.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/i18n/IBabel.h"
#include "framework/sections/viewbased/DialogSectionView.h"
#include "framework/sections/viewbased/SectionMediator.h"

class Context;

// Who is behind the game, and what the player agrees to when he plays it.
namespace Credits {

namespace Views {

struct CreditsMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<Button> TermsButton{this, "TermsButton"};
  Field<Button> PrivacyButton{this, "PrivacyButton"};
  Field<Button> ContactButton{this, "ContactButton"};
  Field<Button> VeloraButton{this, "VeloraButton"};
  Field<Button> TarviskButton{this, "TarviskButton"};
  Field<Button> Partner1Button{this, "Partner1Button", Optional};
  Field<Button> Partner2Button{this, "Partner2Button", Optional};
  Field<std::string> VeloraLink{this, "VeloraLink", ""};    // empty = the game's web site
  Field<std::string> TarviskLink{this, "TarviskLink", ""};  // empty = the studio's
  Field<std::string> Partner1Link{this, "Partner1Link", ""};
  Field<std::string> Partner2Link{this, "Partner2Link", ""};
};

class CreditsView : public Qel::Sections::ViewBased::DialogSectionView<CreditsMapping> {
 public:
  Signal<> TermsSignal, PrivacySignal, ContactSignal;
  Signal<std::string> LinkSignal;  // with the address, which is empty for a partner without one
  void Init() override;
};

class CreditsMediator : public Qel::Sections::ViewBased::SectionMediator {
  void Init(const Value&) override;
  Injected<CreditsView> View{this};
  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<WebViews::IEntry> WebViewsEntry{this};
};

}  // namespace Views

struct Bindings {
  static void Perform(::Context& context);
  static void NameTypes();
};

}  // namespace Credits
