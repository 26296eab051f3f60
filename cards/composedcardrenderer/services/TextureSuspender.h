#pragma once

#include "base/collections/List.h"
#include "base/signals/Signal.h"
#include "engine/inject/Injected.h"
#include "framework/async/ITiming.h"

namespace ComposedCardRenderer::Services {

// Tells when a burst of loads begins and when it is over.
class ITextureSuspender {
 public:
  virtual ~ITextureSuspender() = default;
  Signal<> LoadingStartedSignal;
  Signal<> LoadingFinishedSignal;  // half a second after the last load, if no other has begun by then
  virtual void Delay(const void* delayer) = 0;
  virtual void Finish(const void* delayer) = 0;  // ends one of its delays, if it has any
  virtual bool IsIdle() const = 0;               // no burst is under way
};

class TextureSuspender : public Service, public ITextureSuspender {
 public:
  void Delay(const void* delayer) override;
  void Finish(const void* delayer) override;
  bool IsIdle() const override { return !isLoading; }

 private:
  void EndBurst();

  Injected<Qel::Async::ITiming> Timing{this};
  List<const void*> delayers;
  std::shared_ptr<Qel::Async::IDeferred> wait;  // after the last load
  bool isLoading = false;                       // from the first signal to the second
};

}  // namespace ComposedCardRenderer::Services
