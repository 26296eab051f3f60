/*
 * Joins the identity service's answers to the game's own sign-in. A sign-in there leads to a login
 * or a link at the game server, and the PostLogin hook then holds the player back until no consent
 * is missing. At the next start a flag in the preferences decides whether the identity session
 * must be checked before the remembered token is used. Logout and a failed link clear both the
 * identity session and that flag. LoginObserver and ProfileUpdate hear the same screen signals, so
 * each listens only while its own screens are in use.
 */
#include "account/gigya/controllers/Observers.h"

#include "base/Json.h"
#include "core/config/AppConfig.h"
#include "engine/device/Preferences.h"
#include "engine/runtime/Runtime.h"

namespace Gigya::Controllers {

using Core::Models::Error;

void GigyaLoginObserver::PostConstruct() {
  GigyaController->AuthenticateSignal.AddListener(lifetime, this, &GigyaLoginObserver::OnAuthenticate);
  GigyaController->ErrorSignal.AddListener(lifetime, Core::Models::ShowErrors(*Notifier));
}

// A guest on his way to link an account must not be logged in as somebody else, so the strategy is
// asked first. The three values are copied, as the calls below may lead to a logout that replaces
// the session.
void GigyaLoginObserver::OnAuthenticate() {
  const auto& session = GigyaController->Session();
  const std::string uid = session.uid(), signature = session.uid_signature(),
                    time = session.signature_timestamp();
  if (StrategyController->IsConnecting()) {
    ConnectController->ConnectWithGigya(uid, signature, time);
  } else {
    LoginController->LoginViaGigya(uid, signature, time);
  }
}

void GigyaLoginHistory::PostConstruct() {
  GigyaController->AuthenticateSignal.AddListener(lifetime, this, &GigyaLoginHistory::Note);
}

void GigyaLoginHistory::Note() {
  const auto& session = GigyaController->Session();
  const ApiObject entry{{"loginProvider", session.provider()},
                        {"timestamp", session.signature_timestamp()},
                        {"website", AppConfig::Gigya::LoginHistoryWebsite},
                        {"device", DeviceService->Platform()}};
  // The entry travels as JSON text inside the data field, not as nested parameters.
  Authentication->Send("ds.store",
                       {{"data", Json::Write(entry)}, {"type", "websiteLoginHistory"}, {"oid", "auto"}});
}

void LoginObserver::PostConstruct() {
  PostLogin->Add(lifetime, [this](std::function<void()> done) { Begin(std::move(done)); });
  // These listeners are only prepared here; Begin switches them on. Together they form a loop: a
  // finished screen leads to Sync, the sync to GetStatus, and the status either opens the screen
  // again or ends the loop.
  listeners.Register(SyncController->StatusSignal, this, &LoginObserver::OnStatus)
      .Register(SyncController->SyncedSignal, [this] { SyncController->GetStatus(); })
      .Register(Authentication->ShowScreenSetSuccess, [this] { SyncController->Sync(); })
      .Register(Authentication->ShowScreenSetCancel, this, &LoginObserver::OnCancel)
      .Register(Authentication->ShowScreenSetError, [this](const std::shared_ptr<Error>& error) {
        // Asks again once the popup is closed: a screen that fails at once would otherwise open popups without end.
        Core::Models::ShowError(*Notifier, error, {lifetime, [this] { SyncController->GetStatus(); }});
      });
}

// The listeners go on before the question is asked, so even an immediate answer finds them. The
// hook waits until done is called.
void LoginObserver::Begin(std::function<void()> done) {
  onDone = std::move(done);
  listeners.AddAll();
  SyncController->GetStatus();
}

// With needs_optins true the consent screen opens and the listeners stay on. With false, or with
// the field missing, the login goes on.
void LoginObserver::OnStatus(const std::shared_ptr<Models::Status>& status) {
  if (status->needs_optins()) return GigyaController->OpenOptins();
  listeners.RemoveAll();
  // Empties onDone before calling it, so a new login begun from within the call can store its own
  // without losing it afterwards.
  std::exchange(onDone, {})();
}

// Doesn't call onDone: the login isn't continued but undone by a logout.
void LoginObserver::OnCancel() {
  listeners.RemoveAll();
  SessionController->Logout();
}

void LogoutObserver::PostConstruct() {
  // Calls done straight away, since the logout gives nothing to wait for. Leaving it out would
  // hold up LogoutSignal.
  PreLogout->Add(lifetime, [this](const std::function<void()>& done) {
    GigyaController->Logout();
    done();
  });
}

void ConnectFailureObserver::PostConstruct() {
  ConnectController->FailureSignal.AddListener(lifetime, [this] { GigyaController->Logout(); });
}

void AutoLoginObserver::PostConstruct() {
  PreCheckRememberMe->Add(lifetime, [this](std::function<void()> done) { CheckSession(std::move(done)); });
  PreLogout->Add(lifetime, [this](const std::function<void()>& done) {
    Forget();
    done();
  });
  // After a failed connect the player is still a guest, who has no identity session to resume at the next start.
  ConnectController->FailureSignal.AddListener(lifetime, this, &AutoLoginObserver::Forget);
  GigyaController->AuthenticateSignal.AddListener(lifetime, this, &AutoLoginObserver::Remember);
}

// Without the flag the player didn't come from the identity service, so the remembered token is
// left as it is. With it, an invalid session deletes the token before done is called, and what
// follows then finds none.
void AutoLoginObserver::CheckSession(std::function<void()> done) {
  if (Runtime::Current().System<Preferences>().GetInt(PersistenceKey) != 1) return done();
  logger.Log("Check for valid session before auto login");
  // Added before the check starts, so that a prompt answer isn't missed, and only once, as done
  // belongs to this one run.
  Authentication->SessionCheck.AddOnce(lifetime, [this, done = std::move(done)](bool isValid) {
    logger.Log("has valid session:", isValid);
    if (!isValid) RememberMe->DisableAutoLogin();
    done();
  });
  Authentication->CheckSession();
}

void AutoLoginObserver::Remember() {
  const auto& session = GigyaController->Session();
  logger.Log("authentication with active session? valid:", session.IsValid(),
             "verified:", session.is_verified());
  // An unverified sign-in also removes the flag of an earlier one. If isVerified is missing it
  // counts as false, so the next start makes no check.
  if (!session.IsValid() || !session.is_verified()) return Forget();
  Runtime::Current().System<Preferences>().SetInt(PersistenceKey, 1);
}

void AutoLoginObserver::Forget() { Runtime::Current().System<Preferences>().Delete(PersistenceKey); }

void ProfileUpdate::PostConstruct() {
  // Wraps a final step so that listening stops before the step runs. Otherwise this object would
  // go on reacting to screens that LoginObserver opens.
  const auto end = [this](auto then) {
    return [this, then] {
      listeners.RemoveAll();
      then();
    };
  };
  // Not wrapped in end: the sync that follows still has to be heard, and its answer is what loads
  // the sign-in scene.
  listeners.Register(Authentication->ShowScreenSetSuccess, [this] { SyncController->Sync(); })
      .Register(SyncController->SyncedSignal, end([this] { LevelLoader->LoadSignin(); }))
      .Register(Authentication->ShowScreenSetCancel, end([] {}))
      .Register(Authentication->ShowScreenSetError, end([] {}))
      .Register(Authentication->LoginRequired, end([this] {
                  Notifier->ShowNotification(Babel->Get("activation.activation_required.default.intro"));
                }))
      .Register(Authentication->ShowScreenSetLogout, end([this] { SessionController->Logout(); }));
}

// Listens first, then opens the page, so a screen that fails at once still ends the run.
void ProfileUpdate::Run() {
  listeners.AddAll();
  GigyaController->OpenProfile();
}

}  // namespace Gigya::Controllers
