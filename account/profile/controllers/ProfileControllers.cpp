/*
 * Sends the profile module's requests and turns the answers into models and signals. Each
 * controller registers its handlers in PostConstruct, under the same action names that it asks
 * with, and its requests return before there is an answer. Handlers that report errors do so
 * through ErrorSignal and then stop, so models keep their former values.
 */
#include "account/profile/controllers/ProfileControllers.h"

#include "base/Log.h"
#include "framework/models/Shape.h"

namespace Profile::Controllers {

using Core::Models::GetError;

namespace {

constexpr const char *Status = "user_profile/status", *Submit = "user_profile/update",
                     *Setup = "registration/setup", *Retrieve = "username_generator/retrieve",
                     *Choose = "username_generator/update";

// Anything but a list gives an empty result. An entry that doesn't fit is dropped and the others
// stay, so one bad country doesn't cost the player the whole choice.
template <class T>
List<std::shared_ptr<T>> ReadAll(const Value& value) {
  List<std::shared_ptr<T>> models;
  if (const auto* entries = value.If<ValueList>()) {
    for (const Value& entry : *entries) {
      // Both values must be text: {"id": "ES", "name": "Spain"} is taken, while a number as the
      // name is logged and left out.
      if (!Qel::Models::Misfit(entry, ApiObject{{"id", ""}, {"name", ""}}).empty()) {
        Log::Warning("A choice for the profile has a value of the wrong kind: " + ToText(entry));
      } else if (const auto* data = entry.If<ApiObject>()) {
        models.Add(Make<T>(*data));
      }
    }
  }
  return models;
}

}  // namespace

void ProfileController::PostConstruct() {
  ListenForAnswer(Status, &ProfileController::OnStatus);
  ListenForAnswer(Submit, &ProfileController::OnUpdate);
}

void ProfileController::RetrieveProfileStatus() { Ask(Status); }

void ProfileController::UpdateProfile(const Dictionary<std::string, std::string>& fields) {
  ApiObject request;
  for (const auto& [name, value] : fields) request[name] = value;
  Ask(Submit, Client->ClientInfo(request));
}

void ProfileController::OnStatus(const ServerEvent& event) {
  if (const auto error = GetError(event)) return ErrorSignal.Dispatch(error);
  // Updated before the signal, because LoginObserver reads Info as soon as it hears it.
  info->Update(event.o);
  ProfileStatusSignal.Dispatch();
}

void ProfileController::OnUpdate(const ServerEvent& event) {
  if (const auto error = GetError(event)) return ErrorSignal.Dispatch(error);
  // No error doesn't mean the change was accepted: listeners still have to look at success() in
  // the result.
  UpdateProfileSignal.Dispatch(Make<Models::UpdateResult>(event.o));
}

void ProfileSetupController::PostConstruct() { ListenForAnswer(Setup, &ProfileSetupController::OnSetup); }

void ProfileSetupController::Load() {
  // Countries serve as the mark that the setup is loaded, so later calls cost no request. If the
  // answer brought none, the next call asks again.
  if (Countries.IsEmpty()) Ask(Setup);
}

void ProfileSetupController::OnSetup(const ServerEvent& event) {
  // A reply without a country gives an empty text.
  CurrentCountry = event.o.Get("country").TextOr("");
  Countries.Reset(ReadAll<Models::CountryInfo>(event.o.Get("countries")));
  Clubs.Reset(ReadAll<Models::ClubInfo>(event.o.Get("clubs")));
}

void UsernameGeneratorController::PostConstruct() {
  ListenForAnswer(Retrieve, &UsernameGeneratorController::OnRetrieve);
  ListenForAnswer(Choose, &UsernameGeneratorController::OnUpdate);
}

void UsernameGeneratorController::Request(int amount) { Ask(Retrieve, {{"amount", amount}}); }

void UsernameGeneratorController::Update(const std::string& username) {
  Ask(Choose, {{"username", username}});
}

void UsernameGeneratorController::OnRetrieve(const ServerEvent& event) {
  if (const auto error = GetError(event)) return ErrorSignal.Dispatch(error);
  // Stored first, so that listeners to RetrieveSignal find the new names in info.
  info.Update(event.o);
  RetrieveSignal.Dispatch();
}

void UsernameGeneratorController::OnUpdate(const ServerEvent& event) {
  if (const auto error = GetError(event)) return ErrorSignal.Dispatch(error);
  // The content of the answer isn't used. The signal alone tells that the name was taken, and
  // during a login it leads LoginObserver to its End.
  UpdateSignal.Dispatch();
}

}  // namespace Profile::Controllers
