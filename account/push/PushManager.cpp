#include "account/push/PushManager.h"

#include <utility>

#include "engine/device/NativeBridge.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"

namespace Push::Services {

namespace {

NativeBridge& Bridge() { return Runtime::Current().System<NativeBridge>(); }

}  // namespace

AndroidPushManager& AndroidPushManager::Instance() {
  Scene& scene = Scene::Current();
  if (Object* object = scene.Find(Name)) return *object->Get<AndroidPushManager>();
  Object& object = scene.Create(Name);
  object.KeepAcrossScenes();
  return *object.Add<AndroidPushManager>();
}

void AndroidPushManager::Wake() {
  Bridge().Receive(*this, "OnRegistered", [this](const std::string& token) { OnRegistered(token); });
}

void AndroidPushManager::ClearAllNotifications() {
  logger.Log("ClearAllNotifications");
  Bridge().Class(BridgeClass).Call("ClearAllNotifications");
}

void AndroidPushManager::RegisterForRemoteNotifications(Registered done) {
  logger.Log("RegisterForRemoteNotifications");
  registeredCallback = std::move(done);
  Bridge().Class(BridgeClass).Call("Register");
}

void AndroidPushManager::OnRegistered(const std::string& token) {
  logger.Log("OnRegistered:");
  if (registeredCallback) std::exchange(registeredCallback, {})(TokenType, token);
}

}  // namespace Push::Services
