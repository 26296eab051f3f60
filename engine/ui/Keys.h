#pragma once

// The keys that the program knows by themselves; all others only matter through the text they write.
enum class Key {
  None,
  Tab,
  Return,
  Escape,
  Backspace,
  Delete,
  Left,
  Right,
  Up,
  Down,
  Home,
  End,
  A,  // with Control: select all, copy, paste, cut
  C,
  V,
  X,
};

struct KeyEvent {
  Key key = Key::None;
  bool shift = false;
  bool control = false;
};

// Implemented by what takes the keyboard while it is selected.
class IKeyboard {
 public:
  virtual ~IKeyboard() = default;
  virtual void OnKey(const KeyEvent& event) = 0;
  virtual void OnText(std::string_view text) = 0;  // written by the keyboard, UTF-8
};
