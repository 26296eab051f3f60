#include "framework/hardware/ApplicationLifecycle.h"

#include "engine/scene/Scene.h"

namespace Qel::Hardware {

ApplicationLifecycle& ApplicationLifecycle::Instance() {
  constexpr auto Name = "_ApplicationLifecycle";
  Scene& scene = Scene::Current();
  if (Object* object = scene.Find(Name)) return *object->Get<ApplicationLifecycle>();
  Object& object = scene.Create(Name);
  object.KeepAcrossScenes();
  return *object.Add<ApplicationLifecycle>();
}

void ApplicationLifecycle::OnPause(bool paused) {
  logger.Log([&] { return std::string("Pause: ") + (paused ? "True" : "False"); });
  (paused ? PauseSignal : ResumeSignal).Dispatch();
}

}  // namespace Qel::Hardware
