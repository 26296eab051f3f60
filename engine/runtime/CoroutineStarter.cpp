#include "engine/runtime/CoroutineStarter.h"

#include <stdexcept>

#include "engine/scene/Scene.h"

namespace Qel::Async {

struct CoroutineStarter::EngineCoroutine : ICoroutine {
  explicit EngineCoroutine(RoutineHandle handle) : handle(std::move(handle)) {}
  RoutineHandle handle;
};

CoroutineStarter& CoroutineStarter::Instance() {
  static constexpr const char* ObjectName = "_CoroutineStarter";
  Scene& scene = Scene::Current();
  if (const Object* const object = scene.Find(ObjectName)) {
    if (auto* const starter = object->Get<CoroutineStarter>()) return *starter;
  }
  Object& object = scene.Create(ObjectName);
  object.KeepAcrossScenes();
  return *object.Add<CoroutineStarter>();
}

std::shared_ptr<ICoroutine> CoroutineStarter::Add(Routine routine) {
  return std::make_shared<EngineCoroutine>(Run(std::move(routine)));
}

void CoroutineStarter::Remove(const std::shared_ptr<ICoroutine>& routine) {
  const auto started = std::dynamic_pointer_cast<EngineCoroutine>(routine);
  if (!started) throw std::invalid_argument("The routine must be one that the engine has started.");
  started->handle.Stop();
}

}  // namespace Qel::Async
