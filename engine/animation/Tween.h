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

// Changes a value over time. Made by `Tweens` or as a `Sequence`. Copies refer to the same tween, which runs whether or
// not a copy is kept.
//
// A new tween runs at once, but writes nothing before the next tween step, so it can still be set up or paused. It
// reads its start value when it first writes. At the end it writes the exact end value and then calls `OnComplete`,
// once. When it is stopped, or the object it changes is destroyed, the value stays as it is and `OnComplete` isn't
// called.
class Tween {
 public:
  Tween() = default;
  explicit operator bool() const { return motion != nullptr; }
  bool operator==(const Tween&) const = default;

  Tween& SetEase(Ease ease);  // default: OutQuad, for a sequence Linear
  Tween& SetDelay(float seconds);
  // The target by which `Tweens::Stop` finds this tween. By default it is the object that the tween changes, for a
  // sequence none.
  Tween& SetTarget(TweenTarget target);
  Tween& EndWith(const Lifetime& lifetime);       // stops the tween when the lifetime ends
  Tween& OnComplete(std::function<void()> call);  // replaces an earlier callback
  Tween& OnStopped(std::function<void()> call);   // called when the tween ends before completion

  void Play();  // after `Pause`
  void Pause();
  void Restart();   // from its start value, even after it has ended
  void Complete();  // jumps to the end
  void Stop();      // does nothing on an empty tween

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

// Tweens and calls on a common time line. A tween that was added no longer runs by itself, and `Tweens::Stop` with its
// target doesn't stop it; the sequence can get a target of its own. The sequence's ease applies to the time line as a
// whole.
class Sequence : public Tween {
 public:
  Sequence();

  Sequence& Append(const Tween& tween);  // after everything so far
  Sequence& Append(std::function<void()> call);
  Sequence& Join(const Tween& tween);                   // starts together with what was appended last
  Sequence& Insert(float seconds, const Tween& tween);  // starts at this time of the sequence
  Sequence& Insert(float seconds, std::function<void()> call);

 private:
  SequenceMotion& Line() const;
};
