#pragma once

#include "engine/mediation/View.h"
#include "engine/render/Label.h"
#include "engine/templates/Field.h"
#include "framework/i18n/IBabel.h"

namespace Qel::I18n::Behaviours {

// The only language of ours that runs from right to left.
inline constexpr std::string_view QelHebrewValue = "he";

// Turns the text of the label on its object round whenever it changes, so that it reads from right to left: under the
// Hebrew locale, or wherever such characters come up. The mode is chosen when it starts.
class RtlTextConverter : public Mediation::View {
 public:
  Field<bool> AutoDetectHebrew{this, "AutoDetectHebrew", false};  // only texts that need it, under any locale
  Field<bool> ConvertForHebrew{this, "ConvertForHebrew", true};   // false switches the component off
  Field<bool> FlipTextAlignment{this, "FlipTextAlignment", true};

  void Start() override;

 private:
  void OnTextChanged(Label& changed);
  void SetDirection(bool rightToLeft);

  Injected<IBabel> Babel{this};
  Ref<Label> label;
  std::string lastConvertedText;
};

// Lets a row of elements begin at the right under the Hebrew locale.
class RtlLayoutConverter : public Mediation::View {
 public:
  void Start() override;

 private:
  Injected<IBabel> Babel{this};
};

}  // namespace Qel::I18n::Behaviours
