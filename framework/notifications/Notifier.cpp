/*
 * Puts each popup into a queue as a function that creates, fills and shows its view when its turn
 * comes. Closing the view answers the caller and then moves the queue on, so a popup that never
 * signals its closing holds up those behind it.
 */
#include "framework/notifications/Notifier.h"

#include "engine/runtime/Runtime.h"
#include "framework/notifications/PopupViews.h"

namespace Qel::Notifications {

template <class PopupView, class Fill, class Answer>
void Notifier::Enqueue(Fill fill, Answer answer) {
  // `fill` and `answer` are copied, because the popup may open long after this call has returned.
  PopupQueue->Enqueue({lifetime, [this, fill, answer] {
                         auto& view = PopupView::CreateInstance();
                         // Connected before `Show`, so an early closing isn't missed. `given` is
                         // whatever the signal carries, such as the bool of a question.
                         view.CloseSignal.AddOnce(lifetime, [this, answer](const auto&... given) {
                           Guarded([&] { answer(given...); });
                           PopupQueue->Next();
                         });
                         fill(view);
                         view.Show();
                       }});
}

void Notifier::ShowNotification(std::string notificationText, Callback<> onExit) {
  Enqueue<NotificationView>([=](NotificationView& view) { view.Init(notificationText); }, onExit);
}

void Notifier::ShowError(std::string messageText, std::string messageArg, std::string debugText,
                         Callback<> onExit) {
  Enqueue<ErrorView>([=](ErrorView& view) { view.Init(messageText, messageArg, debugText); }, onExit);
}

void Notifier::ShowQuestion(std::string questionText, std::optional<std::string> yesButtonLabel,
                            std::optional<std::string> noButtonLabel, Callback<> onYes, Callback<> onNo) {
  // One living callback is enough to keep the question open, and without an `onYes` it never
  // counts as obsolete.
  const auto fill = [=](QuestionView& view) {
    view.Init(questionText, yesButtonLabel, noButtonLabel);
    // The question closes when its caller ends first, for example a match that ends while it asks "Give up?".
    view.isObsolete = [=] { return onYes && !onYes.Alive() && !onNo.Alive(); };
  };
  Enqueue<QuestionView>(fill, [=](bool answer) { (answer ? onYes : onNo)(); });
}

}  // namespace Qel::Notifications
