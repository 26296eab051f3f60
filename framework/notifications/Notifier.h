#pragma once

#include <optional>
#include <string>

#include "base/signals/Callback.h"
#include "engine/inject/Injected.h"
#include "framework/notifications/PopupQueue.h"

namespace Qel::Notifications {

// The three standard popups. Each waits for its turn; the callback runs once it has closed, before the next one opens.
//
//   notifier->ShowQuestion(text, {}, {}, {this, &Editor::Delete});
class INotifier {
 public:
  virtual ~INotifier() = default;
  virtual void ShowNotification(std::string notificationText, Callback<> onExit = {}) = 0;
  // The message is a key of a text, with or without its prefix "errors.", or else the text itself. `messageArg`
  // stands for its placeholder "arg".
  virtual void ShowError(std::string messageText, std::string messageArg = {}, std::string debugText = {},
                         Callback<> onExit = {}) = 0;
  // Without labels the buttons say yes and no.
  virtual void ShowQuestion(std::string questionText, std::optional<std::string> yesButtonLabel,
                            std::optional<std::string> noButtonLabel, Callback<> onYes,
                            Callback<> onNo = {}) = 0;
};

class Notifier : public Service, public INotifier {
 public:
  void ShowNotification(std::string notificationText, Callback<> onExit) override;
  void ShowError(std::string messageText, std::string messageArg, std::string debugText,
                 Callback<> onExit) override;
  void ShowQuestion(std::string questionText, std::optional<std::string> yesButtonLabel,
                    std::optional<std::string> noButtonLabel, Callback<> onYes, Callback<> onNo) override;

 private:
  // Shows a popup of this class when its turn comes, and answers when it has closed.
  template <class PopupView, class Fill, class Answer>
  void Enqueue(Fill fill, Answer answer);

  Injected<IPopupQueue> PopupQueue{this};
};

}  // namespace Qel::Notifications
