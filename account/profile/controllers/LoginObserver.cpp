/*
 * Holds up the end of a login until the player's profile is complete. Begin asks for the status,
 * OnStatus shows the form or skips it, AfterForm shows the generator or skips it, and End calls
 * the hook's callback. Any step may be passed over, but each path must reach End, or the login
 * never goes on.
 */
#include "account/profile/controllers/LoginObserver.h"

#include <utility>

namespace Profile::Controllers {

void LoginObserver::PostConstruct() {
  PostLogin->Add(lifetime, [this](std::function<void()> done) { Begin(std::move(done)); });
  // These take effect only between AddAll in Begin and RemoveAll in End, so using the same
  // controllers at other times doesn't start this sequence.
  listeners.Register(ProfileController->ProfileStatusSignal, this, &LoginObserver::OnStatus)
      .Register(ProfileController->UpdateProfileSignal,
                [this](const std::shared_ptr<Models::UpdateResult>& result) {
                  // An unsuccessful result doesn't move on, so the player stays on the form.
                  if (result->success()) AfterForm();
                })
      .Register(ProfileController->ErrorSignal, this, &LoginObserver::OnError)
      .Register(UsernameGeneratorController->ErrorSignal, Core::Models::ShowErrors(*Notifier))
      .Register(UsernameGeneratorController->UpdateSignal, this, &LoginObserver::End);
}

void LoginObserver::Begin(std::function<void()> done) {
  onDone = std::move(done);
  hasStatus = false;
  listeners.AddAll();
  ProfileController->RetrieveProfileStatus();
}

void LoginObserver::OnStatus() {
  hasStatus = true;
  const auto& info = ProfileController->Info();
  if (!info->NeedsUpdate()) return AfterForm();
  Switcher->To("ProfileUpdate", info);
}

// Without a status there is no screen yet on which the player could try again.
void LoginObserver::OnError(const std::shared_ptr<Core::Models::Error>& error) {
  Core::Models::ShowError(*Notifier, error, {lifetime, [this] {
                                               if (!hasStatus) ProfileController->RetrieveProfileStatus();
                                             }});
}

void LoginObserver::AfterForm() {
  // The override is asked, and thereby reset, only if the server doesn't want the generator.
  // Otherwise it stays set for a later login.
  const bool wanted = ProfileController->Info()->needs_username_generator() ||
                      Overrides->ShouldForceUsernameGeneratorAndReset();
  if (!wanted) return End();
  Switcher->To("UsernameGenerator");
}

void LoginObserver::End() {
  listeners.RemoveAll();
  // Empties onDone before the call, so that a callback which leads to another Begin doesn't have
  // its new onDone wiped.
  std::exchange(onDone, {})();
}

}  // namespace Profile::Controllers
