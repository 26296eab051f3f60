#pragma once

#include <string>

#include "base/signals/Callback.h"

class Button;
class InputField;
class Object;
class Toggle;

namespace Qel::UI {

// Wires controls to callbacks. Each call adds one more listener, so a control that is wired twice calls twice.
//
//   UIHelper::DetectClick(*ui->LoginButton, {this, &LoginView::OnLogin});
//   UIHelper::DetectClick(*ui->LoginButton, {lifetime, LoginSignal});
class UIHelper {
 public:
  // A button that can't be used doesn't call.
  static void DetectClick(Button& button, const Callback<>& callback);
  // Detects clicks on any object; it needs something that catches hits.
  static void DetectClick(Object& object, const Callback<>& callback);
  static void DetectClick(Toggle& toggle, const Callback<>& callback);

  static void DetectPress(Object& object, const Callback<bool>& callback);  // true = down, false = up
  static void DetectPressDown(Button& button, const Callback<>& callback);
  static void DetectDoubleClick(Button& button, const Callback<>& callback);
  // Press and hold explores (true when it begins, false when it ends), a quick tap acts.
  static void DetectExplore(Object& object, const Callback<bool>& explore, const Callback<>& action = {});

  static void DetectToggle(Toggle& toggle, const Callback<bool>& callback);
  static void DetectInputChange(InputField& field, const Callback<std::string>& callback);
  static void DetectInputSubmit(InputField& field, const Callback<std::string>& callback);
  static void DetectInputBlur(InputField& field, const Callback<std::string>& callback);
};

}  // namespace Qel::UI

using Qel::UI::UIHelper;
