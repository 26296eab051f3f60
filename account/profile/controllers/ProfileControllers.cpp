#include "account/profile/controllers/ProfileControllers.h"

#include "base/Log.h"
#include "framework/models/Shape.h"

namespace Profile::Controllers {

using Core::Models::GetError;
using Qel::Remote::ApiObject;
using Qel::Remote::ServerEvent;

namespace {

constexpr const char *Status = "user_profile/status", *Setup = "registration/setup",
                     *Retrieve = "username_generator/retrieve", *Choose = "username_generator/update";

template <class T>
List<std::shared_ptr<T>> ReadAll(const Value& value) {
  List<std::shared_ptr<T>> models;
  if (const auto* entries = value.If<ValueList>()) {
    for (const Value& entry : *entries) {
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

void ApiController::Ask(const char* action, const ApiObject& data) {
  Suspender->Delay(this, false);
  Api->Send(action, data);
}

void ApiController::On(const char* action, std::function<void(const ServerEvent&)> handler) {
  Api->dispatcher.AddSubscriber(lifetime, action,
                                [this, handler = std::move(handler)](const ServerEvent& event) {
                                  Suspender->Finish(this);
                                  handler(event);
                                });
}

void ProfileTeller::UpdateProfile(const Dictionary<std::string, std::string>& fields) {
  ApiObject data = ClientInfo();
  for (const auto& [name, value] : fields) data[name] = value;
  Api->Send(Update, data);
}

void ProfileController::PostConstruct() {
  On(Status, [this](const ServerEvent& event) {
    if (const auto error = GetError(event)) return ErrorSignal.Dispatch(error);
    info->Update(event.o);
    ProfileStatusSignal.Dispatch();
  });
  On(ProfileTeller::Update, [this](const ServerEvent& event) {
    if (const auto error = GetError(event)) return ErrorSignal.Dispatch(error);
    UpdateProfileSignal.Dispatch(Make<Models::UpdateResult>(event.o));
  });
}

void ProfileController::RetrieveProfileStatus() { Ask(Status); }

void ProfileController::UpdateProfile(const Dictionary<std::string, std::string>& fields) {
  Suspender->Delay(this, false);
  Teller->UpdateProfile(fields);
}

void ProfileSetupController::PostConstruct() {
  On(Setup, [this](const ServerEvent& event) {
    const auto* country = event.o.Get("country").If<std::string>();
    CurrentCountry = country ? *country : "";
    Countries.Reset(ReadAll<Models::CountryInfo>(event.o.Get("countries")));
    Clubs.Reset(ReadAll<Models::ClubInfo>(event.o.Get("clubs")));
  });
}

void ProfileSetupController::Load() {
  if (Countries.IsEmpty()) Ask(Setup);
}

void UsernameGeneratorController::PostConstruct() {
  On(Retrieve, [this](const ServerEvent& event) {
    if (const auto error = GetError(event)) return ErrorSignal.Dispatch(error);
    info.Update(event.o);
    RetrieveSignal.Dispatch();
  });
  On(Choose, [this](const ServerEvent& event) {
    if (const auto error = GetError(event)) return ErrorSignal.Dispatch(error);
    UpdateSignal.Dispatch();
  });
}

void UsernameGeneratorController::Request(int amount) { Ask(Retrieve, {{"amount", amount}}); }

void UsernameGeneratorController::Update(const std::string& username) {
  Ask(Choose, {{"username", username}});
}

}  // namespace Profile::Controllers
