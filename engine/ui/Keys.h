#pragma once

#include <string_view>

// The keys that the program knows by themselves; all others only matter through the text that they write.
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
  PageUp,
  PageDown,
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

// Implemented by what takes the keyboard while its object is selected.
class IKeyboard {
 public:
  virtual ~IKeyboard() = default;
  virtual void OnKey(const KeyEvent& event) = 0;
  virtual void OnText(std::string_view /*text*/) {}  // what the keyboard has written, UTF-8
  // Keys besides Return that the control uses itself. The others may move the focus, turn a page or scroll.
  virtual bool Keeps(Key /*key*/) const { return false; }
  virtual bool HidesFocus() const { return false; }  // while something else shows what the keys act on
};
