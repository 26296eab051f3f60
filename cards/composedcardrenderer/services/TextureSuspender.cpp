#include "cards/composedcardrenderer/services/TextureSuspender.h"

namespace ComposedCardRenderer::Services {

namespace {

constexpr float Pause = 0.5f;

}  // namespace

void TextureSuspender::Delay(const void* delayer) {
  delayers.Add(delayer);
  if (wait) wait->Abort();
  wait = nullptr;
  if (!std::exchange(isLoading, true)) LoadingStartedSignal.Dispatch();
}

void TextureSuspender::Finish(const void* delayer) {
  if (!delayers.Remove(delayer) || !delayers.IsEmpty()) return;
  wait = Timing->After(lifetime, Pause, [this] { EndBurst(); });
}

void TextureSuspender::EndBurst() {
  wait = nullptr;
  isLoading = false;
  LoadingFinishedSignal.Dispatch();
}

}  // namespace ComposedCardRenderer::Services
