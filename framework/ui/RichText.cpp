/*
 * Builds the tagged text of links and makes the links in a label react to pointer and keys.
 * Pointer and key events mostly just note the state, and LateUpdate turns that state into colours.
 * Clicks and the Return key don't wait for it: they dispatch the link's id at once. A new text
 * resets the pointer's state, since link numbers hold only for the text they came from.
 */
#include "framework/ui/RichText.h"

#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "engine/ui/KeyboardFocus.h"
#include "engine/ui/Pointer.h"

namespace Qel::UI {

std::string RichTextLinkBuilder::ToString() const {
  std::string text;
  // The link is innermost and each style wraps what is there, so bold ends up outside underline.
  RichTextBuilder::SurroundWithHyperlink(text, id, label);
  if (underline) RichTextBuilder::SurroundWithUnderline(text);
  if (italic) RichTextBuilder::SurroundWithItalic(text);
  if (strikethrough) RichTextBuilder::SurroundWithStrikethrough(text);
  if (bold) RichTextBuilder::SurroundWithBold(text);
  return text;
}

void RichTextLinkedText::Wake() {
  text = Get<Label>();
  text->SetRichText(true);
  text->SetCatchesHits(true);
}

void RichTextLinkedText::OnEnable() {
  // The signal is shared by all labels, which is why the handler first checks whose text has
  // changed.
  Label::TextChanged.AddListener(lifetime, this, &RichTextLinkedText::OnTextChanged);
  // Paints the links of a text that was set before the listener was there.
  OnTextChanged(*text);
}

void RichTextLinkedText::OnDisable() {
  Label::TextChanged.RemoveListener(this, &RichTextLinkedText::OnTextChanged);
}

void RichTextLinkedText::OnTextChanged(Label& changed) {
  if (text != &changed) return;
  // The old number may lie beyond the new links, and LateUpdate would paint it. The choice by keys
  // is kept, so its users bring it into range themselves.
  coloredLink = -1;
  isHovering = isDown = false;
  for (int link = 0; link < static_cast<int>(changed.Links().size()); ++link) Paint(link, DefaultColor);
}

void RichTextLinkedText::Paint(int link, const Color& color) {
  const Label::Link& span = text->Links()[link];
  for (int i = span.firstCluster; i < span.firstCluster + span.clusterCount; ++i)
    text->Clusters()[i].paint = color;
  text->ShowClusters();
}

// Only what looks different is painted, so a pointer at rest costs nothing.
void RichTextLinkedText::LateUpdate() {
  const KeyboardFocus& focus = GetObject().GetScene().runtime.System<KeyboardFocus>();
  const Pointer& pointer = GetObject().GetScene().runtime.System<Pointer>();
  int link = -1;
  // A choice by keys goes before the link under the pointer while this object has the focus.
  if (focus.Selected() == &GetObject() && chosenLink < std::ssize(text->Links())) {
    link = chosenLink;
  } else if (isHovering || isDown) {
    link = text->FindLink(pointer.Now().position, eventCamera.Get()).value_or(-1);
  }
  const Color& color = isDown ? PressColor : HoverColor;
  // Without a link the colour doesn't matter, so a press beside the links paints nothing.
  if (link == coloredLink && (link < 0 || color == shownColor)) return;
  // The old link is restored only when another one, or none, takes its place; a mere change of
  // colour paints over it.
  if (coloredLink >= 0 && coloredLink != link) Paint(coloredLink, DefaultColor);
  if (link >= 0) Paint(link, color);
  coloredLink = link;
  shownColor = color;
}

void RichTextLinkedText::OnPointerEnter(const PointerEvent& event) {
  // Kept because LateUpdate looks for the link without an event that could name the camera.
  eventCamera = event.enterCamera;
  isHovering = true;
}

void RichTextLinkedText::OnPointerClick(const PointerEvent& event) {
  eventCamera = event.pressCamera;
  if (const auto link = text->FindLink(event.position, eventCamera.Get()))
    ClickSignal.Dispatch(std::string(text->Links()[*link].id));
}

void RichTextLinkedText::OnKey(const KeyEvent& event) {
  const int count = static_cast<int>(text->Links().size());
  if (count == 0) return;
  // Adding the count keeps the sum from going negative: with 3 links, Left from 0 gives (0 + 3 -
  // 1) % 3 = 2. The remainder also brings a choice from a longer, earlier text back into range.
  chosenLink = (chosenLink + count + (event.key == Key::Right) - (event.key == Key::Left)) % count;
  if (event.key == Key::Return) ClickSignal.Dispatch(std::string(text->Links()[chosenLink].id));
}

bool RichTextLinkedText::Keeps(Key key) const {
  return (key == Key::Left || key == Key::Right) && text->Links().size() > 1;
}

}  // namespace Qel::UI
