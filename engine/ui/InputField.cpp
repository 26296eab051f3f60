/*
 * Keeps a line of UTF-8 text with a caret and an anchor, and lets keys, typed text, the clipboard
 * and the pointer change them. The player's edits go through `Replace` and movements through
 * `Mark`; both end in `Show`, which updates the labels, restarts the blinking and slides the line
 * until the caret is inside the window. Offsets are bytes of the real text, and `ShownOffset`
 * translates them for the label, which has dots instead if the field is masked. `InputMark` draws
 * the caret and the highlight from the same state.
 */
#include "engine/ui/InputField.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "base/text/Characters.h"
#include "base/text/Utf8.h"
#include "engine/render/Label.h"
#include "engine/render/Mesh.h"
#include "engine/render/Screen.h"
#include "engine/render/Surface.h"
#include "engine/render/Theme.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Clip.h"

namespace {

constexpr float BlinkTime = 0.5f;
// Takes three bytes in UTF-8, so offsets in a masked label are multiples of three.
constexpr std::string_view MaskDot = "•";

// The character that begins at or before the offset.
std::ptrdiff_t TurnOf(const std::vector<std::size_t>& bounds, std::size_t offset) {
  // The bounds are sorted and include the end of the text. With bounds 0, 1 and 3, offset 2 gives
  // 1, the character that begins at byte 1.
  return std::upper_bound(bounds.begin(), bounds.end(), offset) - bounds.begin() - 1;
}

// Moves by whole characters and stops at both ends of the text. A step of 0 takes an offset inside
// a character back to where that begins.
std::size_t Stepped(std::string_view text, std::size_t offset, int step) {
  const auto bounds = CharacterBounds(text);
  const auto last = static_cast<std::ptrdiff_t>(bounds.size()) - 1;
  return bounds[std::clamp<std::ptrdiff_t>(TurnOf(bounds, offset) + step, 0, last)];
}

// Written or pasted text on one line, without anything that can't be seen.
std::string OnOneLine(std::string_view written) {
  std::string line;
  // Text that isn't valid UTF-8 gives an empty line. Line breaks at the end are dropped first, or
  // a copied line would end in a space.
  if (!IsUtf8(written)) return line;
  while (!written.empty() && (written.back() == '\n' || written.back() == '\r')) written.remove_suffix(1);
  // Bytes from 128 up belong to longer characters and must stay; the cast keeps them from being
  // negative where `char` is signed. A carriage return is dropped, so a Windows line break gives
  // one space.
  for (const char letter : written) {
    if (letter == '\n' || letter == '\t') {
      line += ' ';
    } else if (static_cast<unsigned char>(letter) >= ' ' && letter != 127) {
      line += letter;
    }
  }
  return line;
}

}  // namespace

// The caret, and the highlight behind selected text.
class InputMark : public Graphic {
 public:
  Ref<InputField> field;

  void Build(Mesh& mesh, const Rect&) override {
    if (!field || !field->IsSelected()) return;
    const Theme& theme = Runtime::Current().System<Theme>();
    const auto [from, to] = std::minmax({field->caret, field->anchor});
    const Rect start = field->label->CaretRect(field->ShownOffset(from));
    const Rect end = field->label->CaretRect(field->ShownOffset(to));
    if (from != to) mesh.AddRect({start.x, start.y, end.x - start.x, start.height}, theme.GetColor("sky"));
    // Only the caret blinks; the highlight has been added by now.
    if (!field->isCaretSeen) return;
    const Rect& caret = field->caret == from ? start : end;
    // Half of the sideways shift between bottom and top: a slope of 0.2 and a height of 40 give 4.
    // At the end of the text, adding it puts the lower left corner exactly at the caret's place;
    // elsewhere, taking off 4 centres the stroke, which is 8 wide.
    const float lean = theme.slope * caret.height / 2;
    // Between two characters it leans over both, behind the last one it keeps clear of it.
    const float x = field->caret == field->text.size() ? caret.x + lean : caret.x - 4;
    const std::array<Vector2, 4> stroke{
        {{x - lean, caret.y}, {x + lean, caret.Top()}, {x + lean + 8, caret.Top()}, {x - lean + 8, caret.y}}};
    mesh.AddShape(stroke, theme.GetColor("vermilion"));
  }
};

void InputField::Wake() {
  Scene& scene = GetObject().GetScene();
  const auto* surface = Get<Surface>();
  const float padding = surface && surface->GetStyle() ? surface->GetStyle()->padding : 0;
  const auto makeInside = [&scene](const char* name, Object& parent, float margin) -> Object& {
    Object& object = scene.Create(name, &parent);
    // Anchored to both corners, the object follows its parent's size, and the negative delta takes
    // off one margin for each side.
    object.transform.SetAnchors({0, 0}, {1, 1});
    object.transform.SetSizeDelta({-2 * margin, 0});
    return object;
  };
  const auto makeLabel = [](Object& object) {
    auto* made = object.Add<PlainLabel>();
    made->SetAlign(TextAlign::Left);
    made->SetOverflow(TextOverflow::Show);
    // Hits pass through the label, so that the pointer meets the field itself.
    made->SetCatchesHits(false);
    return made;
  };
  Object& window = makeInside("Window", GetObject(), padding);
  window.Add<Clip>();
  hintLabel = makeLabel(makeInside("Hint", window, 0));
  hintLabel->SetColor(Color::White.WithAlpha(0.5f));
  line = &makeInside("Text", window, 0);
  auto* mark = line->Add<InputMark>();
  mark->field = this;
  mark->SetCatchesHits(false);
  label = makeLabel(*line);
  // Text, hint and mask may have been set already, but `Show` does nothing until the label exists.
  Show();
}

void InputField::SetText(std::string value) {
  if (text == value) return;
  SetSilently(std::move(value));
  Changed.Raise(text);
}

void InputField::SetSilently(std::string value) {
  text = std::move(value);
  // The caret stays where it was as far as the new text allows, always at the beginning of a
  // character or at the end.
  caret = Stepped(text, std::min(caret, text.size()), 0);
  anchor = caret;
  Show();
}

void InputField::SetHint(std::string value) {
  hint = std::move(value);
  Show();
}

void InputField::SetMasked(bool value) {
  masked = value;
  Show();
}

void InputField::SetLimit(int characters) { limit = characters; }

void InputField::Mark(std::size_t from, std::size_t to) {
  anchor = Stepped(text, std::min(from, text.size()), 0);
  caret = Stepped(text, std::min(to, text.size()), 0);
  Show();
}

std::string InputField::Shown() const {
  if (!masked) return text;
  std::string dots;
  // Stops at 1 because the last bound is the end of the text: three characters have four bounds
  // and give three dots.
  for (std::size_t count = CharacterBounds(text).size(); count > 1; --count) dots += MaskDot;
  return dots;
}

std::size_t InputField::ShownOffset(std::size_t offset) const {
  // The third character of a masked text is shown at 2 * 3 = 6, however many bytes come before it
  // in the real text.
  return masked ? MaskDot.size() * static_cast<std::size_t>(TurnOf(CharacterBounds(text), offset)) : offset;
}

// Brings the labels up to date, and the caret into the window.
void InputField::Show() {
  if (!label) return;
  label->SetText(Shown());
  hintLabel->SetText(text.empty() ? hint : "");
  // Each change restarts the blinking, so the caret stays visible while the player types or moves
  // it.
  restedSince = GetObject().GetScene().runtime.clock.UnscaledTime();
  isCaretSeen = true;

  Transform& lineTransform = line->transform;
  const float width = lineTransform.Width();
  float shift = lineTransform.AnchoredPosition().x;
  if (!IsSelected() || label->NaturalSize().x <= width) {
    shift = 0;
  } else {
    const float at = label->CaretRect(ShownOffset(caret)).x - lineTransform.LocalRect().x;
    // Keeps `at + shift` between 0 and the width, and moves the line no further than needed. With
    // a width of 100 and the caret at 130, a shift of 0 becomes -30; if the caret then goes back
    // to 50, -30 still fits and stays.
    shift = std::clamp(shift, -at, width - at);
  }
  lineTransform.SetAnchoredPosition({shift, 0});
  line->Get<InputMark>()->MarkChanged();
}

void InputField::Update() {
  if (!IsSelected()) return;
  const double rested = GetObject().GetScene().runtime.clock.UnscaledTime() - restedSince;
  // Seen in the first half of each second: after 1.2 seconds the remainder is 0.2, so it shows,
  // and after 0.7 it doesn't.
  const bool isSeen = std::fmod(rested, 2 * BlinkTime) < BlinkTime;
  if (isSeen == isCaretSeen) return;
  isCaretSeen = isSeen;
  line->Get<InputMark>()->MarkChanged();
}

LookState InputField::UsableState() const {
  return IsSelected() ? LookState::Focus : Selectable::UsableState();
}

void InputField::OnSelected() {
  Selectable::OnSelected();
  // With everything marked, the first text typed replaces the old one.
  Mark(0, text.size());
}

void InputField::OnDeselected() {
  Selectable::OnDeselected();
  Mark(caret, caret);
  Deselected.Raise(text);
}

void InputField::MarkAt(const PointerEvent& event, bool fromAnchor) {
  if (!IsSelected()) return;
  // The point is in the line's own space, so a line that has been slid needs no correction.
  const auto point = Ray::Through(event.position, event.pressCamera.Get()).Meet(line->transform);
  if (!point) return;
  std::size_t offset = label->TextOffsetAt(*point);
  // Dividing by the dot's size gives the number of the character: offset 6 is the third one, whose
  // real offset is then looked up. Behind the last dot it gives the last bound, the end of the
  // text.
  if (masked) offset = CharacterBounds(text).at(offset / MaskDot.size());
  Mark(fromAnchor ? anchor : offset, offset);
}

void InputField::OnPointerDown(const PointerEvent& event) {
  Selectable::OnPointerDown(event);
  MarkAt(event, false);
}

void InputField::OnPointerClick(const PointerEvent&) {
  if (IsUsable()) Select();
}

void InputField::OnDrag(const PointerEvent& event) { MarkAt(event, true); }

void InputField::OnText(std::string_view written) {
  if (IsUsable()) Replace(OnOneLine(written));
}

void InputField::Replace(std::string_view with) {
  // The list form returns copies, so `from` stays valid when caret and anchor change below.
  const auto [from, to] = std::minmax({caret, anchor});
  std::string changed = text.substr(0, from) + text.substr(to);
  if (limit > 0) {
    // Counted after the marked text is taken out, so replacing frees room. With a limit of 5 and
    // four characters left there are five bounds, and 6 - 5 = 1 more fits. Text set by code may
    // exceed the limit; the room is then negative and nothing is added.
    const std::ptrdiff_t room = limit + 1 - std::ssize(CharacterBounds(changed));
    const auto bounds = CharacterBounds(with);
    with = with.substr(0, bounds[std::clamp<std::ptrdiff_t>(room, 0, std::ssize(bounds) - 1)]);
  }
  changed.insert(from, with);
  caret = anchor = from + with.size();
  // Typing the same text over what was marked still moves the caret, but is no change to report.
  if (changed == text) return Show();
  text = std::move(changed);
  Show();
  Changed.Raise(text);
}

void InputField::OnKey(const KeyEvent& event) {
  if (!IsUsable()) return;
  if (event.key == Key::Return) return Submitted.Raise(text);
  if (event.control) return Edit(event);
  const bool isMarked = caret != anchor;
  // With Shift the anchor stays and the marked part grows or shrinks; without it both ends meet at
  // the new place.
  const auto move = [&](std::size_t to) { Mark(event.shift ? anchor : to, to); };
  switch (event.key) {
    case Key::Left:
      // Without Shift an arrow first leaves the marked part on its own side: from 2 to 5, Left
      // goes to 2 and Right to 5.
      return move(isMarked && !event.shift ? std::min(caret, anchor) : Stepped(text, caret, -1));
    case Key::Right:
      return move(isMarked && !event.shift ? std::max(caret, anchor) : Stepped(text, caret, 1));
    case Key::Home:
      return move(0);
    case Key::End:
      return move(text.size());
    case Key::Backspace:
    case Key::Delete:
      // Marks the neighbouring character for `Replace` to remove. At the end of the text in that
      // direction the anchor equals the caret, and nothing goes.
      if (!isMarked) anchor = Stepped(text, caret, event.key == Key::Delete ? 1 : -1);
      return Replace({});
    default:
      return;
  }
}

// It has one line only.
bool InputField::Keeps(Key key) const {
  // The keys refused here go on from `Keyboard::Press` to `UnhandledKeys` even while the field has
  // the focus.
  return key != Key::Escape && key != Key::Up && key != Key::Down && key != Key::PageUp &&
         key != Key::PageDown;
}

// With Control held.
void InputField::Edit(const KeyEvent& event) {
  Screen& screen = GetObject().GetScene().runtime.System<Screen>();
  const auto [from, to] = std::minmax({caret, anchor});
  switch (event.key) {
    case Key::A:
      return Mark(0, text.size());
    case Key::V:
      return Replace(OnOneLine(screen.Clipboard()));
    case Key::C:
    case Key::X:
      // Leaves the clipboard as it was if nothing is marked. Masked text can be neither copied nor
      // cut.
      if (masked || from == to) return;
      screen.SetClipboard(text.substr(from, to - from));
      if (event.key == Key::X) Replace({});
      return;
    default:
      return;
  }
}
