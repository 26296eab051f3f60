#pragma once

#include <memory>

#include "engine/runtime/Routine.h"
#include "engine/scene/Component.h"

namespace Qel::Async {

// A routine that was started.
class ICoroutine {
 public:
  virtual ~ICoroutine() = default;
};

class ICoroutineStarter {
 public:
  virtual ~ICoroutineStarter() = default;
  virtual std::shared_ptr<ICoroutine> Add(Routine routine) = 0;
  virtual void Remove(const std::shared_ptr<ICoroutine>& routine) = 0;  // stops it
};

// The process-wide runner: its routines survive scene changes. It lives on the kept object "_CoroutineStarter".
class CoroutineStarter : public Component, public ICoroutineStarter {
 public:
  static CoroutineStarter& Instance();  // made at its first use

  std::shared_ptr<ICoroutine> Add(Routine routine) override;
  void Remove(const std::shared_ptr<ICoroutine>& routine) override;

 private:
  struct EngineCoroutine;
};

}  // namespace Qel::Async
