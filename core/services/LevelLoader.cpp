#include "core/services/LevelLoader.h"

#include "engine/animation/Tweens.h"
#include "engine/runtime/CoroutineStarter.h"
#include "engine/scene/Scene.h"

namespace Core::Services {

namespace {

// Runs on after its scene has ended, so it owns the input blocker that it releases.
Routine LoadScene(std::string name, std::shared_ptr<Qel::Suspending::ISuspender> suspender) {
  const void* const holder = suspender.get();
  suspender->DelayForSwitch(holder);
  co_await Scene::Current().Load(name);
  suspender->Finish(holder);
}

}  // namespace

void EngineLevelLoader::Load(const std::string& scene) {
  if (std::exchange(hasLoaded, true)) {
    return logger.Warn(
        "This scene is being left already. Its level loader can't be used again once another scene has been "
        "loaded.");
  }
  Tweens::StopAll();
  LeaveLevel.Dispatch();
  Qel::Async::CoroutineStarter::Instance().Add(LoadScene(scene, Suspender.Shared()));
}

}  // namespace Core::Services
