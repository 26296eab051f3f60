/*
 * Declares the layers that write on a card, each with a mapping that names its labels and says
 * what goes into them. InfoStringTypes lists the facts that can be written, and TextOf fetches one
 * of them as a string. Plain, split and styled texts share the ITextView interface, whereas values
 * and colours are rendered through classes of their own. Views that keep something from the
 * template read it in PostConstruct, which therefore has to run before Render.
 */
#pragma once

#include <map>
#include <string>

#include "cards/composedcardrenderer/views/LayerView.h"
#include "engine/render/Label.h"
#include "engine/templates/Values.h"

// What is written on a card.
namespace ComposedCardRenderer::Views {

struct ValuesMapping : Qel::Mediation::ViewMapping {
  // Each value can go to several labels or to none, so a template lists only those that it shows.
  Fields<Label> Attack{this, "Attack", Optional};
  Fields<Label> Control{this, "Control", Optional};
  Fields<Label> Defense{this, "Defense", Optional};
  Fields<Label> Sum{this, "Sum", Optional};
  Fields<Label> StarRating{this, "StarRating", Optional};
};

class ValuesView : public LayerView<ValuesMapping> {
 public:
  void Render(const CardRenderInfo& info);
};

// The order matters: from Name on, TextOf uses the distance from Name as an index into its table
// of getters. A value put in between needs an entry at the same place there, and one at the end
// needs an entry at the table's end.
enum class InfoStringTypes {
  Label,
  CardNumber,
  Name,
  Surname,
  Team,
  YearOfBirth,
  Height,
  Weight,
  Debut,
  MatchesPlayed,
  MemberSince,
  BonusPosition,
  Goals,
  Statistics,
  StatisticsLabel,
  TrainerTactic,
  Miscellaneous
};
// Pairs each value with its name as text. The order is free here, unlike in the enum, but a new
// value needs its own line.
constexpr auto NamesOf(InfoStringTypes) {
  using enum InfoStringTypes;
  return NamedValues<InfoStringTypes>({{"Label", Label},
                                       {"CardNumber", CardNumber},
                                       {"Name", Name},
                                       {"Surname", Surname},
                                       {"Team", Team},
                                       {"YearOfBirth", YearOfBirth},
                                       {"Height", Height},
                                       {"Weight", Weight},
                                       {"Debut", Debut},
                                       {"MatchesPlayed", MatchesPlayed},
                                       {"MemberSince", MemberSince},
                                       {"BonusPosition", BonusPosition},
                                       {"Goals", Goals},
                                       {"Statistics", Statistics},
                                       {"StatisticsLabel", StatisticsLabel},
                                       {"TrainerTactic", TrainerTactic},
                                       {"Miscellaneous", Miscellaneous}});
}
std::string TextOf(const CardRenderInfo& info, InfoStringTypes type);  // empty when the card doesn't tell

struct TextMapping : Qel::Mediation::ViewMapping {
  Field<InfoStringTypes> InfoType{this, "InfoType", InfoStringTypes::Label};
  // Switched off by TextView when the text is empty, and on again when there is one. Without it
  // only the labels change.
  Field<Object> Go{this, "Go", Optional};
  Fields<Label> Texts{this, "Texts"};
};

// Lets a caller render a text layer without knowing whether it is plain, split or styled. The
// virtual destructor allows deletion through this type.
class ITextView {
 public:
  virtual ~ITextView() = default;
  virtual void Render(const CardRenderInfo& info) = 0;
};

// Hides its object when the card has no such text.
class TextView : public LayerView<TextMapping>, public ITextView {
 public:
  void Render(const CardRenderInfo& info) override;
};

// Parts of a text in another order: with the separators "-" and the parts 2 and 0, "x-y-z" becomes "zx".
struct TextSplitterMapping : TextMapping {
  // A set of characters, not a word: with "-/" the text "a-b/c" has three parts. When empty,
  // nothing is split.
  Field<std::string> SplitSeparators{this, "SplitSeparators", std::string()};
  // Counted from 0 and joined in this order with nothing in between. A number may occur twice, and
  // its part is then written twice.
  Fields<int> SplitOutput{this, "SplitOutput", Optional};
};

class TextSplitterView : public LayerView<TextSplitterMapping>, public ITextView {
 public:
  void Render(const CardRenderInfo& info) override;
};

struct StyleTags : Record {
  // Decides whether there is any styling: when it is empty, Style returns the text unchanged and
  // ignores CloseTag.
  Field<std::string> StyleTag{this, "StyleTag", std::string()};
  Field<std::string> CloseTag{this, "CloseTag", std::string()};
  std::string Style(const std::string& text) const;
};

// Name and surname in one text, each in its own style.
struct NameSurnameStylerMapping : TextMapping {
  Field<StyleTags> NameStyleTags{this, "NameStyleTags"};
  Field<StyleTags> SurNameStyleTags{this, "SurNameStyleTags"};
};

class NameSurnameStylerView : public LayerView<NameSurnameStylerMapping>, public ITextView {
 public:
  void Render(const CardRenderInfo& info) override;
};

enum class InfoColorSetterTypes { Team };
constexpr auto NamesOf(InfoColorSetterTypes) {
  return NamedValues<InfoColorSetterTypes>({{"Team", InfoColorSetterTypes::Team}});
}

struct ColorMapping : Record {
  // Compared with the card's TeamUid, so it has to be spelled exactly like it.
  Field<std::string> InfoKey{this, "InfoKey"};
  Field<::Color> Color{this, "Color", ::Color::White};
};

struct ColorSetterMapping : Qel::Mediation::ViewMapping {
  Field<InfoColorSetterTypes> InfoType{this, "InfoType", InfoColorSetterTypes::Team};
  Field<Label> TmpText{this, "TmpText"};
  // Read once in PostConstruct. Later changes to the list don't reach the view.
  Fields<ColorMapping> Colors{this, "Colors"};
};

// Writes a text in the colour of the card's club. For clubs that aren't listed it keeps the template's colour.
class ColorSetterView : public LayerView<ColorSetterMapping> {
 public:
  void PostConstruct() override;
  void Render(const CardRenderInfo& info);

 private:
  // The template's list, keyed by club for the lookup in Render.
  std::map<std::string, Color> colors;
  // The label's colour from before the first Render. It is put back for unlisted clubs, so the
  // colour of the previous card doesn't stay.
  Color usual;
};

}  // namespace ComposedCardRenderer::Views
