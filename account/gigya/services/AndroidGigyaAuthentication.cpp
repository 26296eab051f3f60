/*
 * Passes sign-in requests to the phone's side and turns the messages that come back into signals.
 * Requests leave through Call as an operation name with text arguments, the parameters written as
 * JSON. Nothing comes back from the call itself, so a result reaches the game only through the
 * handlers that Wake registers on the bridge. Wake must therefore have run before an answer
 * arrives.
 */
#include "account/gigya/services/AndroidGigyaAuthentication.h"

#include "base/Json.h"
#include "base/Log.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"

namespace Gigya::Services {

namespace {

// Empty unless it is a JSON object. What can't be read may hold a signature, so it isn't logged.
ApiObject ReadObject(const std::string& text) {
  try {
    // Both text that doesn't parse and JSON of another kind, such as a list, end up in the catch
    // below.
    return Json::Parse(text).As<ApiObject>();
  } catch (const std::exception&) {
    return {};
  }
}

}  // namespace

AndroidGigyaAuthentication& AndroidGigyaAuthentication::Create() {
  return *Scene::Current().Create(ObjectName).Add<AndroidGigyaAuthentication>();
}

void AndroidGigyaAuthentication::Wake() {
  auto& bridge = Runtime::Current().System<NativeBridge>();
  const auto on = [&](const char* message, auto act) { bridge.Receive(*this, message, std::move(act)); };
  const auto signal = [&](const char* message, Signal<>& raised) {
    // The handler runs long after Wake has returned, so it captures the member signal and none of
    // the local helpers.
    on(message, [&raised](const std::string&) { raised.Dispatch(); });
  };
  // The bare text becomes the "error" value of a model, so listeners get the same type as for a
  // server error.
  const auto failure = [&](const char* message, Failure& raised) {
    on(message,
       [&raised](const std::string& text) { raised.Dispatch(Make<Core::Models::Error>({{"error", text}})); });
  };
  on("OnCheckSessionValid", [this](const std::string&) { SessionCheck.Dispatch(true); });
  on("OnCheckSessionInvalid", [this](const std::string&) { SessionCheck.Dispatch(false); });
  on("OnLoginSuccess", [this](const std::string& text) {
    Log::Info("GIGYA: OnLoginSuccess");
    // Unreadable text still counts as a success, and listeners then get a session without values.
    LoginSuccess.Dispatch(Make<Models::GigyaSession>(ReadObject(text)));
  });
  failure("OnLoginError", LoginError);
  signal("OnLoginCancel", LoginCancel);
  signal("OnShowScreenSetSuccess", ShowScreenSetSuccess);
  failure("OnShowScreenSetError", ShowScreenSetError);
  signal("OnShowScreenSetCancel", ShowScreenSetCancel);
  signal("OnShowScreenSetLogout", ShowScreenSetLogout);
  signal("OnLoginRequired", LoginRequired);
  on("OnSendSuccess", [this](const std::string& text) { SendSuccess.Dispatch(ReadObject(text)); });
  failure("OnSendError", SendError);
}

void AndroidGigyaAuthentication::LoginOrRegister(const std::string& screenSet, const Parameters& parameters) {
  // The receiver reads arguments by position: the screen set is 0 and the JSON is 1.
  Call("Login", {screenSet, Json::Write(parameters)});
}
void AndroidGigyaAuthentication::ShowScreenSet(const std::string& screenSet, const Parameters& parameters) {
  Call("ShowScreenSet", {screenSet, Json::Write(parameters)});
}
void AndroidGigyaAuthentication::Send(const std::string& method, const Parameters& parameters) {
  Call("Send", {method, Json::Write(parameters)});
}

void AndroidGigyaAuthentication::Call(const char* operation, const NativeArguments& arguments) {
  Runtime::Current().System<NativeBridge>().Class(BridgeClass).Call(operation, arguments);
}

}  // namespace Gigya::Services
