/*
 * Prepares labels and rows for text that runs from right to left. At its start the text converter
 * decides whether to listen at all; from then on each change of its label is shaped, reversed and
 * written back. The layout converter acts just once.
 */
#include "framework/spare/RtlConverters.h"

#include <algorithm>

#include "base/text/Utf8.h"
#include "engine/spare/RightToLeft.h"
#include "engine/ui/LayoutGroup.h"

namespace Qel::I18n::Behaviours {
namespace {

bool IsHebrew(const Injected<IBabel>& babel) {
  return babel.IsFilled() && babel->CurrentLocale().QelValue == QelHebrewValue;
}

// Works on code points, not bytes: a Hebrew letter takes two bytes in UTF-8, and swapping those
// would break it.
std::string Reversed(const std::string& text) {
  std::u32string characters = ToCodePoints(text);
  std::ranges::reverse(characters);
  return FromCodePoints(characters);
}

}  // namespace

void RtlTextConverter::Start() {
  View::Start();
  label = Get<Label>();
  if (!label || !ConvertForHebrew || !(AutoDetectHebrew || IsHebrew(Babel))) return;
  Label::TextChanged.AddListener(lifetime, this, &RtlTextConverter::OnTextChanged);
  OnTextChanged(*label);  // it may have been laid out already
}

void RtlTextConverter::OnTextChanged(Label& changed) {
  // The signal reports other labels too. The last comparison stops the converter from reversing
  // its own output back.
  if (label != &changed || changed.Text().empty() || changed.Text() == lastConvertedText) return;
  // Without detection, Start has already made sure of the Hebrew locale, so each text counts.
  const bool rightToLeft = !AutoDetectHebrew || HasRightToLeft(changed.Text());
  SetDirection(rightToLeft);
  // Stored before SetText, so that a notice of that very change is recognised.
  lastConvertedText = rightToLeft ? Reversed(ShapeRightToLeft(changed.Text())) : changed.Text();
  changed.SetText(lastConvertedText);
  changed.Rebuild();
}

void RtlTextConverter::SetDirection(bool rightToLeft) {
  label->SetRightToLeft(rightToLeft);
  // The side where text of the other direction starts. Only that one is flipped; a centred label
  // stays centred.
  const TextAlign start = rightToLeft ? TextAlign::Left : TextAlign::Right;
  if (FlipTextAlignment && label->Align() == start) {
    label->SetAlign(rightToLeft ? TextAlign::Right : TextAlign::Left);
  }
}

void RtlLayoutConverter::Start() {
  View::Start();
  auto* row = Get<HorizontalLayoutGroup>();
  if (row && IsHebrew(Babel)) row->SetReversed(true);
}

}  // namespace Qel::I18n::Behaviours
