/*
 * Shows time running out as a text of whole seconds, as the fill of an image, and as a wobble and
 * colour pulse. The text and the fill measure time by the clock and not by counting calls, so late
 * updates don't make them drift. CountDownHighlight keeps no countdown itself: it reads the share
 * passed from the CountdownHolder on the same object, and starts afresh once that share is back
 * near 0.
 */
#include "core/views/countdown/Countdowns.h"

#include <algorithm>
#include <cmath>

#include "base/Maths.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Object.h"

namespace Core::Views::Countdown {

void CountdownView::PostConstruct() {
  Beat->BeatSignal().AddListener(lifetime, this, &CountdownView::OnBeat);
  ui->CountdownLabel->SetText("");
}

void CountdownView::StartCountdown(int seconds) {
  startValue = seconds;
  counted = 0;
  lastUpdate = Runtime::Current().clock.RealTime();
  Show(seconds);
}

void CountdownView::OnBeat() {
  if (counted >= startValue) return;
  const double now = Runtime::Current().clock.RealTime();
  counted += now - std::exchange(lastUpdate, now);
  // Rounding up keeps a second on show until it has fully passed: with 10 to count and 2.3
  // counted, 7.7 shows as 8.
  Show(static_cast<int>(std::ceil(startValue - counted)));
}

void CountdownView::Show(int seconds) { ui->CountdownLabel->SetText(Localizer->Countdown(seconds)); }

void CountdownHolder::Wake() {
  if (Pause) pauseAnimation.emplace(*Pause);
  ShowProgress();
}

void CountdownHolder::Init(const std::shared_ptr<Models::Countdown>& countdown) {
  static const Models::Countdown none;
  Refill(countdown ? *countdown : none);
  ShowProgress();
  GetObject().SetActive(countdown != nullptr);
  if (!pauseAnimation || isPaused == pauseAnimation->IsIn()) return;
  isPaused ? pauseAnimation->In(1.0f) : pauseAnimation->Out(0.1f);
}

void CountdownHolder::Refill(const Models::Countdown& countdown) {
  total = static_cast<float>(countdown.total()) / 1000;
  left = leftAtLastFill = static_cast<float>(countdown.left()) / 1000;
  lastFill = Runtime::Current().clock.UnscaledTime();
  isPaused = countdown.paused();
}

void CountdownHolder::Update() {
  if (isPaused || left <= 0) return;
  left = leftAtLastFill - static_cast<float>(Runtime::Current().clock.UnscaledTime() - lastFill);
  ShowProgress();
}

void CountdownHolder::ShowProgress() {
  // With 10 in total and 4 left this is 0.6. A total of 0 gives 0 instead of a division by zero,
  // and a left that drops below 0 is capped at 1.
  normalizedTime = total <= 0 ? 0 : std::min(std::abs((total - left) / total), 1.0f);
  Progress->SetFill(normalizedTime);
}

void CountDownWobbleAnimator::Wobble(WobbleStates next) {
  if (std::exchange(state, next) != next) Animator->SetTrigger("wobble");
}

void CountDownHighlight::Update() {
  using enum CountDownWobbleAnimator::WobbleStates;
  constexpr float Begin = 0.01f, FirstWobbleEnd = 0.4f, ColorLerpStartTime = 0.5f;
  constexpr float OscillationSpeed = 5;

  const auto* holder = Get<CountdownHolder>();
  const float time = holder ? holder->NormalizedTime() : 0;
  if (time <= Begin) return Reset();
  hasStarted = true;
  if (time < FirstWobbleEnd) return Wobble(First_Wobble);
  if (time <= ColorLerpStartTime) return;

  // It begins at the base colour and swings faster as time runs out.
  const double now = Runtime::Current().clock.Time();
  // Setting the start ahead lets the sine begin at -1, where swing is 0 and the colour is the
  // base. At a share of 0.6 that is Pi / 2 / 3, about 0.52 seconds.
  if (!oscillationStart) oscillationStart = now + Pi / 2 / (OscillationSpeed * time);
  const float swing =
      std::sin(static_cast<float>(now - *oscillationStart) * time * OscillationSpeed) * 0.5f + 0.5f;
  Image->SetColor(Lerp(OscillationBaseColor.Get(), PeakColor(time), Clamp01(swing * time)));
  Wobble(Second_Wobble);
}

Color CountDownHighlight::PeakColor(float time) {
  const int last = OscillationPeakColors.Count() - 1;
  if (last < 1) return OscillationBaseColor;
  const float rest = (time - 0.5f) * 2;
  // The index moves by one at most in a call and stops at the last pair. With four colours, a
  // share of 0.7 gives a rest of 0.4, which is over 1 / 3, so index 0 becomes 1.
  if (rest > static_cast<float>(peakColorIndex + 1) / static_cast<float>(last)) {
    peakColorIndex = std::min(peakColorIndex + 1, last - 1);
  }
  return Lerp(OscillationPeakColors[peakColorIndex], OscillationPeakColors[peakColorIndex + 1],
              Clamp01(rest * static_cast<float>(last - peakColorIndex)));
}

void CountDownHighlight::Wobble(CountDownWobbleAnimator::WobbleStates state) {
  if (WobbleAnimator) WobbleAnimator->Wobble(state);
}

void CountDownHighlight::Reset() {
  // Update calls this in each frame before the start, and the flag lets only the first call after
  // a run do the work.
  if (!std::exchange(hasStarted, false)) return;
  oscillationStart.reset();
  peakColorIndex = 0;
  Image->SetColor(OscillationBaseColor);
  if (WobbleAnimator) WobbleAnimator->ResetWobbleState();
}

}  // namespace Core::Views::Countdown
