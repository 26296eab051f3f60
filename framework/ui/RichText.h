#pragma once

#include <string>
#include <string_view>

#include "base/signals/Signal.h"
#include "engine/render/Label.h"
#include "engine/templates/Field.h"
#include "engine/ui/Keys.h"
#include "engine/ui/PointerEvent.h"

namespace Qel::UI {

// Puts tags around a whole text.
class RichTextBuilder {
 public:
  static void SurroundWithUnderline(std::string& text) { Surround(text, "<u>", "</u>"); }
  static void SurroundWithBold(std::string& text) { Surround(text, "<b>", "</b>"); }
  static void SurroundWithItalic(std::string& text) { Surround(text, "<i>", "</i>"); }
  static void SurroundWithStrikethrough(std::string& text) { Surround(text, "<s>", "</s>"); }
  static void SurroundWithColor(std::string& text, const std::string& color) {
    Surround(text, "<color=" + color + ">", "</color>");
  }
  // The label stands before what the text holds already.
  static void SurroundWithHyperlink(std::string& text, const std::string& id, const std::string& label) {
    Surround(text, "<link=" + id + ">" + label, "</link>");
  }

 private:
  static void Surround(std::string& text, std::string_view start, std::string_view end) {
    text.insert(0, start).append(end);
  }
};

// One link with its styles: `RichTextLinkBuilder("terms", label).WithUnderline().ToString()`.
class RichTextLinkBuilder {
 public:
  RichTextLinkBuilder(std::string id, std::string label) : id(std::move(id)), label(std::move(label)) {}

  RichTextLinkBuilder& WithUnderline() { return Set(underline); }
  RichTextLinkBuilder& WithItalic() { return Set(italic); }
  RichTextLinkBuilder& WithStrikethrough() { return Set(strikethrough); }
  RichTextLinkBuilder& WithBold() { return Set(bold); }
  std::string ToString() const;

 private:
  RichTextLinkBuilder& Set(bool& style) {
    style = true;
    return *this;
  }
  std::string id, label;
  bool underline = false, italic = false, strikethrough = false, bold = false;
};

// Makes the links in the label on its object react to the pointer. Of the keys, Left and Right choose one and Return
// follows it.
class RichTextLinkedText : public Component,
                           public IPointerClick,
                           public IPointerEnter,
                           public IPointerExit,
                           public IPointerDown,
                           public IPointerUp,
                           public IKeyboard {
 public:
  Signal<std::string> ClickSignal;  // with the link's id

  Field<Color> DefaultColor{this, "DefaultColor", Color{0, 0, 1}};
  Field<Color> HoverColor{this, "HoverColor", Color{0, 0, 0}};
  Field<Color> PressColor{this, "PressColor", Color{1, 0, 0}};

  void Wake() override;
  void OnEnable() override;
  void OnDisable() override;
  void LateUpdate() override;
  void OnPointerClick(const PointerEvent& event) override;
  void OnPointerEnter(const PointerEvent& event) override;
  void OnPointerExit(const PointerEvent&) override { isHovering = false; }
  void OnPointerDown(const PointerEvent&) override { isDown = true; }
  void OnPointerUp(const PointerEvent&) override { isDown = false; }
  void OnKey(const KeyEvent& event) override;
  bool Keeps(Key key) const override;

 private:
  void OnTextChanged(Label& changed);
  void Paint(int link, const Color& color);

  Ref<Label> text;
  Ref<Camera> eventCamera;
  int coloredLink = -1;  // that shows the hover or press colour
  int chosenLink = 0;    // by keys
  Color shownColor;
  bool isHovering = false;
  bool isDown = false;
};

}  // namespace Qel::UI
