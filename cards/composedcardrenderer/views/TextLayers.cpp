/*
 * Turns a card's data into text and writes it to the labels that a template names. The text views
 * get their strings from TextOf, may split or style them, and pass the result to Write. ValuesView
 * converts the card's numbers directly. ColorSetterView leaves the text alone and changes only its
 * colour, by the club's uid.
 */
#include "cards/composedcardrenderer/views/TextLayers.h"

#include <iterator>

namespace ComposedCardRenderer::Views {

namespace {

void Write(const Fields<Label>& labels, const std::string& text) {
  for (const Ref<Label>& label : labels) {
    // A list may hold references without a label behind them, and these are skipped.
    if (label) label->SetText(text);
  }
}

// In the order of `InfoStringTypes`, from `Name` on; the team isn't among them.
using Core::Models::AdditionalInfo;
// Pointers to the getters, indexed by the distance from Name: Goals is 10 places after it and
// finds the getter goals. The null entry keeps the place of Team, so the later entries stay in
// step with the enum.
constexpr std::string (AdditionalInfo::* Facts[])() const = {&AdditionalInfo::name,
                                                             &AdditionalInfo::surname,
                                                             nullptr,
                                                             &AdditionalInfo::year_of_birth,
                                                             &AdditionalInfo::height,
                                                             &AdditionalInfo::weight,
                                                             &AdditionalInfo::debut,
                                                             &AdditionalInfo::matches_played,
                                                             &AdditionalInfo::membership_since,
                                                             &AdditionalInfo::bonus_position,
                                                             &AdditionalInfo::goals,
                                                             &AdditionalInfo::statistics,
                                                             &AdditionalInfo::statistics_label,
                                                             &AdditionalInfo::trainer_tactic,
                                                             &AdditionalInfo::miscellaneous};

// Empty parts count.
std::vector<std::string> PartsOf(const std::string& text, const std::string& separators) {
  // Starts with one part, so an empty text still gives one empty part. "x--z" split at "-" gives
  // "x", "" and "z".
  std::vector<std::string> parts(1);
  for (const char character : text) {
    // Each character in separators splits on its own; they aren't matched as one string.
    if (separators.find(character) == separators.npos)
      parts.back() += character;
    else
      parts.emplace_back();
  }
  return parts;
}

}  // namespace

std::string TextOf(const CardRenderInfo& info, InfoStringTypes type) {
  if (type == InfoStringTypes::Label) return info.Label;
  if (type == InfoStringTypes::CardNumber) return info.CardNumber;
  // Must be answered before the table is used, because the entry for Team there is null and can't
  // be called.
  if (type == InfoStringTypes::Team) return info.TeamUid;
  const auto fact = static_cast<std::size_t>(type) - static_cast<std::size_t>(InfoStringTypes::Name);
  // Without AdditionalInfo the result is empty, which the views treat like a fact that the card
  // leaves blank.
  return info.AdditionalInfo && fact < std::size(Facts) ? (*info.AdditionalInfo.*Facts[fact])() : "";
}

void ValuesView::Render(const CardRenderInfo& info) {
  Write(ui->Attack, std::to_string(info.Values.Attack));
  Write(ui->Control, std::to_string(info.Values.GameControl));
  Write(ui->Defense, std::to_string(info.Values.Defense));
  Write(ui->Sum, std::to_string(info.Values.TotalSum));
  Write(ui->StarRating, std::to_string(info.Values.StarRating));
}

void TextView::Render(const CardRenderInfo& info) {
  const std::string text = TextOf(info, ui->InfoType);
  if (ui->Go) ui->Go->SetActive(!text.empty());
  if (!text.empty()) Write(ui->Texts, text);
}

void TextSplitterView::Render(const CardRenderInfo& info) {
  std::string text = TextOf(info, ui->InfoType);
  // Without separators or without chosen parts, the text is written whole.
  if (!ui->SplitSeparators->empty() && ui->SplitOutput.Count() > 0) {
    const std::vector<std::string> parts = PartsOf(text, ui->SplitSeparators);
    text.clear();
    for (const int part : ui->SplitOutput) {
      // Numbers outside the text's parts are passed over, so a text with fewer parts than the
      // template expects just comes out shorter.
      if (part >= 0 && part < static_cast<int>(parts.size())) text += parts[part];
    }
  }
  Write(ui->Texts, text);
}

std::string StyleTags::Style(const std::string& text) const {
  // Without an opening tag the closing one is left out too, so the text stays plain. An empty text
  // gets no tags at all.
  return text.empty() || StyleTag->empty() ? text : *StyleTag + text + *CloseTag;
}

void NameSurnameStylerView::Render(const CardRenderInfo& info) {
  const std::string name = TextOf(info, InfoStringTypes::Name),
                    surname = TextOf(info, InfoStringTypes::Surname);
  const bool hasAny = !name.empty() || !surname.empty();
  // Without the check, a card that has neither name would get a lone space.
  Write(ui->Texts, hasAny ? ui->NameStyleTags->Style(name) + " " + ui->SurNameStyleTags->Style(surname) : "");
}

void ColorSetterView::PostConstruct() {
  // Read here, before a Render can change it, because this is the colour that unlisted clubs fall
  // back to.
  usual = ui->TmpText->GetColor();
  // When a club is listed twice, the later entry wins.
  for (const ColorMapping& entry : ui->Colors) colors[entry.InfoKey] = entry.Color;
}

void ColorSetterView::Render(const CardRenderInfo& info) {
  const auto found = colors.find(info.TeamUid);
  ui->TmpText->SetColor(found == colors.end() ? usual : found->second);
}

}  // namespace ComposedCardRenderer::Views
