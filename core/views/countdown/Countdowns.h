#pragma once

#include <memory>
#include <optional>

#include "core/localizers/TimeLocalizer.h"
#include "core/models/Countdown.h"
#include "engine/animation/Animator.h"
#include "engine/mediation/Mapped.h"
#include "engine/render/Label.h"
#include "engine/runtime/EngineBeat.h"
#include "engine/templates/Field.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "framework/ui/animation/CanvasGroupAnimations.h"

namespace Core::Views::Countdown {

struct CountdownMapping : Qel::Mediation::ViewMapping {
  Field<Label> CountdownLabel{this, "CountdownLabel"};
};

// Counts whole seconds down in a text.
class CountdownView : public Qel::Mediation::Mapped<CountdownMapping> {
 public:
  void PostConstruct() override;
  void StartCountdown(int seconds);

 private:
  void OnBeat();
  void Show(int seconds);
  Injected<Qel::Timing::IBeat> Beat{this, Qel::Timing::BeatType::BySecond};
  Injected<Localizers::ITimeLocalizer> Localizer{this};
  int startValue = 0;
  double counted = 0, lastUpdate = 0;  // a float would round the largest start value up, out of its range
};

// Fills an image as the time of a `Models::Countdown` runs out.
class CountdownHolder : public Component {
 public:
  Field<Image> Progress{this, "Progress"};
  Field<CanvasGroup> Pause{this, "Pause", Optional};  // shown while the countdown stands still

  void Init(const std::shared_ptr<Models::Countdown>& countdown);  // none hides it
  float Total() const { return total; }                            // in seconds
  float Left() const { return left; }
  float NormalizedTime() const { return normalizedTime; }  // the share that has passed, 0 to 1

  void Wake() override;
  void Update() override;

 private:
  void Refill(const Models::Countdown& countdown);
  void ShowProgress();

  float total = 0, left = 0, leftAtLastFill = 0;
  double lastFill = 0;
  float normalizedTime = 0;
  bool isPaused = false;
  std::optional<Qel::UI::Animation::Pop> pauseAnimation;
};

// Plays the trigger "wobble", once for each state.
class CountDownWobbleAnimator : public Component {
 public:
  enum class WobbleStates { Start, First_Wobble, Second_Wobble };
  Field<::Animator> Animator{this, "Animator"};

  void Wobble(WobbleStates next);
  void ResetWobbleState() { state = WobbleStates::Start; }

 private:
  WobbleStates state = WobbleStates::Start;
};

// Makes the countdown on the same object wobble, and its picture pulse through the peak colours as the end comes near.
class CountDownHighlight : public Component {
 public:
  Field<Graphic> Image{this, "Image"};
  Field<Color> OscillationBaseColor{this, "OscillationBaseColor", Color::White};
  Fields<Color> OscillationPeakColors{this, "OscillationPeakColors"};  // at least two
  Field<CountDownWobbleAnimator> WobbleAnimator{this, "WobbleAnimator", Optional};

  void Update() override;

 private:
  void Reset();
  void Wobble(CountDownWobbleAnimator::WobbleStates state);
  Color PeakColor(float time);

  std::optional<double> oscillationStart;
  int peakColorIndex = 0;
  bool hasStarted = false;
};

}  // namespace Core::Views::Countdown
