#pragma once

#include "framework/async/EngineDeferred.h"
#include "framework/async/ITiming.h"

namespace Qel::Async {

class Timing : public ITiming {
 public:
  using ITiming::After;
  using ITiming::Every;
  std::shared_ptr<IDeferred> After(float seconds, Callback callback) override {
    return Started(std::make_shared<EngineDeferred>(seconds, std::move(callback)));
  }
  std::shared_ptr<IDeferred> Every(float seconds, Callback callback) override {
    return Started(std::make_shared<EngineDeferred>(seconds, std::move(callback), true));
  }

 private:
  static std::shared_ptr<IDeferred> Started(std::shared_ptr<EngineDeferred> deferred) {
    deferred->Start();
    return deferred;
  }
};

}  // namespace Qel::Async
