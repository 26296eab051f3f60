#pragma once

#include <functional>
#include <memory>

#include "base/Lifetime.h"
#include "engine/animation/Ease.h"
#include "engine/animation/TweenTarget.h"

class Motion;
class SequenceMotion;
template <class Value>
class ValueMotion;

// A value that moves over time, made by `Tweens` or as a `Sequence`. Copies are the same tween, and it runs
// whether or not anybody keeps one.
//
// A new tween runs, but writes nothing before the next tween step, so it can still be set up or paused. It
// reads its start value when it first moves. At the end it writes the exact end value and then calls
// `OnComplete`, once. When it is stopped, or what it moves is gone, the value stays where it is and
// `OnComplete` is never called.
class Tween {
 public:
  Tween() = default;
  explicit operator bool() const { return motion != nullptr; }
  bool operator==(const Tween&) const = default;

  Tween& SetEase(Ease ease);  // otherwise OutQuad; for a sequence Linear
  Tween& SetDelay(float seconds);
  Tween& SetTarget(TweenTarget target);           // otherwise what it moves; a sequence has none
  Tween& EndWith(const Lifetime& lifetime);       // stops when this ends
  Tween& OnComplete(std::function<void()> call);  // replaces an earlier one
  Tween& OnStopped(std::function<void()> call);   // it ended without completion

  void Play();  // after `Pause`
  void Pause();
  void Restart();   // from its start value, also after its end
  void Complete();  // now
  void Stop();      // does nothing for a tween that was never made

  bool IsPlaying() const;
  bool IsComplete() const;

 protected:
  friend class Tweens;
  friend class Sequence;
  explicit Tween(std::shared_ptr<Motion> motion);
  std::shared_ptr<Motion> motion;
};

// A tween whose start value can be given.
template <class Value>
class ValueTween : public Tween {
 public:
  ValueTween& From(Value value) {
    static_cast<ValueMotion<Value>&>(*motion).from = std::move(value);
    return *this;
  }

 private:
  friend class Tweens;
  explicit ValueTween(std::shared_ptr<ValueMotion<Value>> motion) : Tween(std::move(motion)) {}
};

// Tweens and calls on one time line. What is added to it no longer runs by itself and isn't reached by stopping its
// target; the sequence is, when it was given that target. Its ease bends the progress of the whole.
class Sequence : public Tween {
 public:
  Sequence();

  Sequence& Append(const Tween& tween);  // after everything so far
  Sequence& Append(std::function<void()> call);
  Sequence& Join(const Tween& tween);                   // beside what was appended last
  Sequence& Insert(float seconds, const Tween& tween);  // at a time from the start
  Sequence& Insert(float seconds, std::function<void()> call);

 private:
  SequenceMotion& Line() const;
};
