/*
 * Fills the popups with text, connects their buttons and closes them. A click, or a question
 * becoming obsolete, leads to `Hide`, which plays the way out, removes the object and then calls
 * `AfterHide`, where the close signal goes out. A question stores its answer before hiding, since
 * its `AfterHide` reads it.
 */
#include "framework/notifications/PopupViews.h"

#include "framework/sections/viewbased/Transition.h"
#include "framework/ui/EngineFactory.h"
#include "framework/ui/UIHelper.h"

namespace Qel::Notifications {

using UI::EngineFactory;

void AbstractNotificationView::Show() { GetInTransition()->Play(); }

void AbstractNotificationView::Hide() {
  if (open.Ended()) return;
  open.End();
  // If `lifetime` ends during the transition, none of this runs and no close signal is sent.
  GetOutTransition()->Play(lifetime, [this] {
    GetObject().SetActive(false);
    GetObject().Destroy();
    AfterHide();
  });
}

Queues::Step AbstractNotificationView::GetInTransition() {
  return Transition::Rising.In(*ui->Popup, *ui->Backdrop);
}

Queues::Step AbstractNotificationView::GetOutTransition() {
  return Transition::Rising.Out(*ui->Popup, *ui->Backdrop);
}

NotificationView& NotificationView::CreateInstance() {
  return EngineFactory::Create<NotificationView>("Qel/Notifications/Notification");
}

void NotificationView::Init(const std::string& text) {
  ui->MessageLabel->SetText(text);
  UIHelper::DetectClick(*ui->OkButton, {lifetime, [this] { Hide(); }});
}

ErrorView& ErrorView::CreateInstance() { return EngineFactory::Create<ErrorView>("Qel/Notifications/Error"); }

void ErrorView::Init(const std::string& message, const std::string& arg, const std::string& debug) {
  std::string text = message;
  // For "timeout" the keys are "timeout", then "errors.timeout"; the first one known wins. If
  // neither is, the message is shown as it came and `arg` goes unused.
  for (const std::string& key : {message, "errors." + message}) {
    if (!Babel->Has(key)) continue;
    text = Babel->Get(key, "arg", arg);
    break;
  }
  NotificationView::Init(text);
  ui->DebugLabel->SetText(debug);
  ui->DebugLabel->GetObject().SetActive(!debug.empty());
}

QuestionView& QuestionView::CreateInstance() {
  return EngineFactory::Create<QuestionView>("Qel/Notifications/Question");
}

void QuestionView::Init(const std::string& question, const std::optional<std::string>& yesText,
                        const std::optional<std::string>& noText) {
  ui->MessageLabel->SetText(question);
  // Only a missing label gets the default; an empty string is shown as it is.
  ui->YesLabel->SetText(yesText ? *yesText : Babel->Get("gen.yes"));
  ui->NoLabel->SetText(noText ? *noText : Babel->Get("gen.no"));
  UIHelper::DetectClick(*ui->YesButton, {lifetime, [this] { Answer(true); }});
  UIHelper::DetectClick(*ui->NoButton, {lifetime, [this] { Answer(false); }});
}

void QuestionView::Update() {
  if (isObsolete && isObsolete()) Answer(false);
}

void QuestionView::Answer(bool yes) {
  // The first answer stands: a question that becomes obsolete while sliding away after a yes still
  // reports yes.
  if (!answer) answer = yes;
  Hide();
}

}  // namespace Qel::Notifications
