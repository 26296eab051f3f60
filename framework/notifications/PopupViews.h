#pragma once

#include <functional>
#include <optional>
#include <string>

#include "base/signals/Signal.h"
#include "engine/mediation/Mapped.h"
#include "engine/render/Label.h"
#include "engine/templates/Field.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/i18n/IBabel.h"
#include "framework/queues/IQueueable.h"

// The popups of the notifier.
namespace Qel::Notifications {

struct AbstractNotificationMapping : Mediation::ViewMapping {
  Field<CanvasGroup> Backdrop{this, "Backdrop"};
  Field<CanvasGroup> Popup{this, "Popup"};
};

struct NotificationMapping : AbstractNotificationMapping {
  Field<Button> OkButton{this, "OkButton"};
  Field<Label> MessageLabel{this, "MessageLabel"};
};

struct ErrorMapping : NotificationMapping {
  Field<Label> DebugLabel{this, "DebugLabel"};
};

struct QuestionMapping : AbstractNotificationMapping {
  Field<Button> YesButton{this, "YesButton"};
  Field<Button> NoButton{this, "NoButton"};
  Field<Label> MessageLabel{this, "MessageLabel"};
  Field<Label> YesLabel{this, "YesLabel"};
  Field<Label> NoLabel{this, "NoLabel"};
};

// A dialog over a backdrop. It slides in, and is destroyed once it has slid away.
class AbstractNotificationView : public Qel::Mediation::Mapped<AbstractNotificationMapping> {
 public:
  void Show();

 protected:
  void Hide();  // only the first call counts, so that a second tap can't change the answer
  virtual void AfterHide() {}
  virtual Queues::Step GetInTransition();
  virtual Queues::Step GetOutTransition();

  Lifetime open;  // ends with `Hide`; what the popup must no longer do while it slides away dies with it
};

class NotificationView : public Qel::Mediation::Mapped<NotificationMapping, AbstractNotificationView> {
 public:
  static NotificationView& CreateInstance();
  Signal<> CloseSignal;
  void Init(const std::string& text);

 private:
  void AfterHide() override { CloseSignal.Dispatch(); }
};

class ErrorView : public Qel::Mediation::Mapped<ErrorMapping, NotificationView> {
 public:
  static ErrorView& CreateInstance();
  void Init(const std::string& message, const std::string& arg, const std::string& debug);

 private:
  Injected<I18n::IBabel> Babel{this};
};

class QuestionView : public Qel::Mediation::Mapped<QuestionMapping, AbstractNotificationView> {
 public:
  static QuestionView& CreateInstance();
  Signal<bool> CloseSignal;  // the answer
  void Init(const std::string& question, const std::optional<std::string>& yesText,
            const std::optional<std::string>& noText);
  void Update() override;

  std::function<bool()> isObsolete;  // once this is true, the question closes as if it were answered with no

 private:
  void Answer(bool yes);
  void AfterHide() override { CloseSignal.Dispatch(*answer); }
  Injected<I18n::IBabel> Babel{this};
  std::optional<bool> answer;
};

}  // namespace Qel::Notifications
