#pragma once

#include <string>
#include <string_view>

#include "engine/ui/ControlEvent.h"
#include "engine/ui/Keys.h"
#include "engine/ui/Selectable.h"

class Label;

// A line of text that the player edits while the field is selected. A click, real or simulated, selects it.
class InputField : public Selectable, public IPointerClick, public IPointerDrag, public IKeyboard {
 public:
  ControlEvent<std::string> Changed;     // with each edit, and when code sets a different text
  ControlEvent<std::string> Submitted;   // Return
  ControlEvent<std::string> Deselected;  // the keyboard goes elsewhere

  const std::string& Text() const { return text; }
  void SetText(std::string value);  // an equal text raises nothing
  void SetSilently(std::string value);

  void SetHint(std::string value);  // shown while the field is empty
  void SetMasked(bool value);       // a dot for each character, and nothing to copy
  void SetLimit(int characters);    // that can be typed; 0 = no limit

  // With `typesAhead` the field goes on taking keys while an object with this tag covers it: for a field whose own
  // requests block input.
  static constexpr std::string_view BlockerTag = "InputBlocker";
  bool typesAhead = false;

  // What is marked, as offsets in the text: from the anchor to the caret.
  std::size_t Caret() const { return caret; }
  void Mark(std::size_t from, std::size_t to);

  void Wake() override;
  void Update() override;
  void OnPointerDown(const PointerEvent& event) override;
  void OnPointerClick(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnKey(const KeyEvent& event) override;
  bool Keeps(Key key) const override;
  bool HidesFocus() const override { return true; }  // its caret shows it
  void OnText(std::string_view written) override;

 protected:
  LookState UsableState() const override;
  void OnSelected() override;
  void OnDeselected() override;

 private:
  friend class InputMark;
  std::string Shown() const;
  std::size_t ShownOffset(std::size_t offset) const;
  void MarkAt(const PointerEvent& event, bool fromAnchor);
  void Replace(std::string_view with);  // what is marked
  void Edit(const KeyEvent& event);
  void Show();

  std::string text, hint;
  Ref<Object> line;  // the text, behind a window that may be smaller
  Ref<Label> label, hintLabel;
  std::size_t caret = 0, anchor = 0;
  double restedSince = 0;  // the caret blinks from then on
  int limit = 0;
  bool masked = false;
  bool isCaretSeen = false;
};
