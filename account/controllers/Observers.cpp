/*
 * Puts the merge question to the player and holds back the steps after a sign-in while a server
 * notice is shown.
 */
#include "account/controllers/Observers.h"

namespace Account::Controllers {

void RequireMergeObserver::PostConstruct() {
  ConnectController->RequireMergeSignal.AddListener(lifetime, this, &RequireMergeObserver::Ask);
}

void RequireMergeObserver::Ask(const std::shared_ptr<Models::MergeInfo>& merge) {
  Notifier->ShowQuestion(Babel->Get("connect.merge.question"), Babel->Get("connect.merge.proceed"),
                         Babel->Get("connect.merge.cancel"),
                         {lifetime, [=, this] { ConnectController->MergeWithToken(merge->merge_token()); }},
                         {this, &RequireMergeObserver::Abort});
}

void RequireMergeObserver::Abort() {
  // Declining takes the path of a failed link, so ConnectFailureObserver shows the text.
  ConnectController->FailureSignal.Dispatch(
      Make<Core::Models::Error>({{"error", Babel->Get("connect.merge.aborted")}}));
}

void LoginNotificationController::PostConstruct() {
  PostLogin->Prepend(lifetime, [this](std::function<void()> done) {
    const auto& notice = SessionController->Current().Notification;
    if (!notice.HasTitle() || !notice.HasInfo()) return done();
    // Passes done to the section, so the hook waits until it is called there.
    Switcher->To("LoginNotification", Value::Of(std::move(done)));
  });
}

}  // namespace Account::Controllers
