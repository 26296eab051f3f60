/*
 * Joins overlapping and closely following loads into one burst. Delay notes a load and cancels a
 * running pause; the Finish that empties the list starts the pause, and EndBurst closes the burst.
 */
#include "cards/composedcardrenderer/services/TextureSuspender.h"

#include "engine/runtime/Runtime.h"

namespace ComposedCardRenderer::Services {

namespace {

// The pause is real time, because the game's own lags behind while it loads.
constexpr float Pause = 0.5f, Step = 0.05f;

}  // namespace

void TextureSuspender::Delay(const void* delayer) {
  delayers.Add(delayer);
  if (wait) wait->Abort();
  wait = nullptr;
  if (!std::exchange(isLoading, true)) LoadingStartedSignal.Dispatch();
}

void TextureSuspender::Finish(const void* delayer) {
  if (!delayers.Remove(delayer) || !delayers.IsEmpty()) return;
  const Clock& clock = Runtime::Current().clock;
  wait = Timing->Every(lifetime, Step, [this, &clock, due = clock.UnscaledTime() + Pause] {
    if (clock.UnscaledTime() >= due) EndBurst();
  });
}

void TextureSuspender::EndBurst() {
  std::exchange(wait, nullptr)->Abort();
  // Cleared before the signal, so that a listener already finds the service idle and a Delay from
  // it opens a new burst.
  isLoading = false;
  LoadingFinishedSignal.Dispatch();
}

}  // namespace ComposedCardRenderer::Services
