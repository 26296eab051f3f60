#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "base/Counted.h"
#include "base/Lifetime.h"
#include "base/Maths.h"
#include "base/Quaternion.h"
#include "engine/animation/Ease.h"
#include "engine/animation/TweenTarget.h"

// The implementation of a `Tween`: changes something over its own time.
class Motion : Counted<Motion> {
 public:
  enum class State : std::uint8_t { Running, Paused, Complete, Stopped };

  virtual ~Motion() = default;

  // Shows the state at this time since the start, including the delay, and completes at the end.
  void MoveTo(double time);
  void Advance(double seconds) { MoveTo(position + seconds); }
  void Restart();
  void Stop();  // calls `stopped`
  double Total() const { return delay + length; }
  bool HasBegun() const { return begun; }
  bool HasEnded() const { return state == State::Complete || state == State::Stopped; }
  virtual bool IsAlive() const { return watch.Alive(); }

  State state = State::Running;
  Ease ease = Ease::OutQuad;
  bool nested = false;       // part of a sequence, which moves it
  bool listed = false;       // contained in `Tweens`
  std::uint64_t number = 0;  // in order of creation
  double length = 0;
  double delay = 0;
  TweenTarget target;
  std::function<void()> completed;
  std::function<void()> stopped;
  Lifetime::Watch watch;

 protected:
  friend class SequenceMotion;
  virtual void Begin() = 0;            // reads the start value unless it is given
  virtual void Show(float share) = 0;  // 0 = start value, 1 = end value
  virtual void Rewind() { Show(0); }

 private:
  double position = 0;
  bool begun = false;
  bool rewinds = false;
};

// Interpolates; `share` may be below 0 or above 1.
template <class Value>
Value Between(const Value& from, const Value& to, float share) {
  return LerpUnclamped(from, to, share);
}
// Rotates the shorter way round; at exactly half a turn the angle decreases.
Quaternion Between(const Quaternion& from, const Quaternion& to, float share);

template <class Value>
class ValueMotion : public Motion {
 public:
  explicit ValueMotion(Value to) : to(std::move(to)) {}
  std::optional<Value> from;
  const Value to;

 protected:
  void Begin() override {
    if (!from) from = Read();
  }
  void Show(float share) override { Write(share == 1 ? to : Between(*from, to, share)); }
  virtual Value Read() const = 0;
  virtual void Write(const Value& value) = 0;
};

// `Owner` is a `Ref` or a shared pointer.
template <class Value, class Owner, class Get, class Set>
class PropertyMotion final : public ValueMotion<Value> {
 public:
  PropertyMotion(Owner owner, Get get, Set set, Value to)
      : ValueMotion<Value>(std::move(to)),
        owner(std::move(owner)),
        get(std::move(get)),
        set(std::move(set)) {}
  bool IsAlive() const override { return owner && Motion::IsAlive(); }

 private:
  Value Read() const override { return std::invoke(get, *owner); }
  void Write(const Value& value) override { std::invoke(set, *owner, value); }

  Owner owner;
  Get get;
  Set set;
};

class SequenceMotion final : public Motion {
 public:
  SequenceMotion() { ease = Ease::Linear; }
  void Add(double at, std::shared_ptr<Motion> motion);
  void Add(double at, std::function<void()> call);
  bool IsAlive() const override;
  double lastStart = 0;  // start time of what was appended last

 private:
  struct Part {
    double at;
    std::shared_ptr<Motion> motion;  // null for a call
    std::function<void()> call;
    bool called = false;
  };
  void Add(Part part);
  void Begin() override {}
  void Show(float share) override;
  void Rewind() override;

  std::vector<Part> parts;  // sorted by time
};
