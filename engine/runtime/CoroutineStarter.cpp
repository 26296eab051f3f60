/*
 * Runs routines on a single component whose object outlives scene changes, and gives callers an
 * opaque token for stopping them. The component is created at the first request and found through
 * the runtime afterwards; stopping unwraps the token again.
 */
#include "engine/runtime/CoroutineStarter.h"

#include <stdexcept>

#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"

namespace Qel::Async {

struct CoroutineStarter::EngineCoroutine : ICoroutine {
  explicit EngineCoroutine(RoutineHandle handle) : handle(std::move(handle)) {}
  RoutineHandle handle;
};

CoroutineStarter& CoroutineStarter::Instance() {
  // Held as a system of the runtime, not as a static, so a new runtime in the same process begins
  // with an empty reference.
  struct Known {
    explicit Known(Runtime&) {}
    Ref<CoroutineStarter> starter;
  };
  Runtime& runtime = Runtime::Current();
  Ref<CoroutineStarter>& starter = runtime.System<Known>().starter;
  if (!starter) {
    Object& object = runtime.System<Scene>().Create("_CoroutineStarter");
    object.KeepAcrossScenes();
    starter = object.Add<CoroutineStarter>();
  }
  return *starter;
}

std::shared_ptr<ICoroutine> CoroutineStarter::Add(Routine routine) {
  // Objects that are destroyed at the end of the program may still ask for the runner.
  if (!GetObject().ActiveInHierarchy()) return std::make_shared<EngineCoroutine>(RoutineHandle());
  return std::make_shared<EngineCoroutine>(Run(std::move(routine)));
}

void CoroutineStarter::Remove(const std::shared_ptr<ICoroutine>& routine) {
  const auto started = std::dynamic_pointer_cast<EngineCoroutine>(routine);
  // Null fails the cast as well, so it throws, too.
  if (!started) throw std::invalid_argument("The routine must be one that the engine has started.");
  started->handle.Stop();
}

}  // namespace Qel::Async
