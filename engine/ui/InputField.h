#pragma once

#include <string>

#include "engine/ui/ControlEvent.h"
#include "engine/ui/Selectable.h"

class Label;

// A line of text that the player edits. A click, real or simulated, or being selected starts editing.
class InputField : public Selectable, public IPointerClick, public IPointerDrag, public IKeyboard {
 public:
  ControlEvent<const std::string&> Changed;     // with each edit, and when code sets a different text
  ControlEvent<const std::string&> Submitted;   // Return
  ControlEvent<const std::string&> Deselected;  // the keyboard goes elsewhere

  const std::string& Text() const { return text; }
  void SetText(std::string value);  // an equal text raises nothing
  void SetSilently(std::string value);

  void SetMasked(bool value);       // shows a dot for each character
  void SetLimit(int letters);       // 0 = none
  void SetHint(std::string value);  // shown while the field is empty
  void SetLabel(Ref<Label> value);

  bool IsEditing() const { return editing; }
  // Caret and selection as positions between characters, for the look; the selection runs from anchor to
  // caret.
  int Caret() const { return caret; }
  int Anchor() const { return anchor; }
  void SelectAll();

  void OnPointerClick(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnKey(const KeyEvent& event) override;
  void OnText(std::string_view text) override;

 private:
  Ref<Label> label;
  std::string text, hint;
  int caret = 0, anchor = 0, limit = 0;
  bool editing = false, masked = false;
};
