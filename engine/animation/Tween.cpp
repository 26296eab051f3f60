/*
 * Tweens are handles to a shared `Motion`, which holds all their state. Making, resuming or
 * restarting one hands its motion to the `Tweens` of the current runtime. The setters write
 * directly to the motion and need a tween that isn't empty. A sequence is a tween too, whose
 * motion contains those of other tweens.
 */
#include "engine/animation/Tween.h"

#include "engine/animation/Tweens.h"
#include "engine/runtime/Runtime.h"

Tween::Tween(std::shared_ptr<Motion> made) : motion(std::move(made)) {
  Runtime::Current().System<Tweens>().Add(motion);
}

Tween& Tween::SetEase(Ease ease) {
  motion->ease = ease;
  return *this;
}

Tween& Tween::SetDelay(float seconds) {
  motion->delay = seconds;
  return *this;
}

Tween& Tween::SetTarget(TweenTarget target) {
  motion->target = target;
  return *this;
}

Tween& Tween::EndWith(const Lifetime& lifetime) {
  motion->watch = lifetime.Watched();
  return *this;
}

Tween& Tween::OnComplete(std::function<void()> call) {
  motion->completed = std::move(call);
  return *this;
}

Tween& Tween::OnStopped(std::function<void()> call) {
  motion->stopped = std::move(call);
  return *this;
}

void Tween::Play() {
  if (motion->state != Motion::State::Paused) return;
  motion->state = Motion::State::Running;
  // `Pause` leaves the position alone, so the motion goes on from where it was.
  Runtime::Current().System<Tweens>().Add(motion);
}

void Tween::Pause() {
  if (motion->state == Motion::State::Running) motion->state = Motion::State::Paused;
}

void Tween::Restart() {
  motion->Restart();
  Runtime::Current().System<Tweens>().Add(motion);
}

void Tween::Complete() {
  // Works on a paused tween as well, and calls `OnComplete` before it returns.
  if (!motion->HasEnded() && motion->IsAlive()) motion->MoveTo(motion->Total());
}

void Tween::Stop() {
  if (motion) motion->Stop();
}

bool Tween::IsPlaying() const { return motion && motion->state == Motion::State::Running; }
bool Tween::IsComplete() const { return motion && motion->state == Motion::State::Complete; }

Sequence::Sequence() : Tween(std::make_shared<SequenceMotion>()) {}

SequenceMotion& Sequence::Line() const { return static_cast<SequenceMotion&>(*motion); }

Sequence& Sequence::Append(const Tween& tween) {
  // After a tween of 1 second, one of 0.5 seconds is appended at 1. Joining another of 2 seconds
  // starts it at 1 too and extends the sequence to 3.
  Line().lastStart = Line().length;
  return Join(tween);
}

Sequence& Sequence::Append(std::function<void()> call) {
  Line().lastStart = Line().length;
  // A call takes no time, so whatever is appended next starts at the same moment.
  Line().Add(Line().length, std::move(call));
  return *this;
}

Sequence& Sequence::Join(const Tween& tween) {
  Line().Add(Line().lastStart, tween.motion);
  return *this;
}

Sequence& Sequence::Insert(float seconds, const Tween& tween) {
  Line().Add(seconds, tween.motion);
  return *this;
}

Sequence& Sequence::Insert(float seconds, std::function<void()> call) {
  Line().Add(seconds, std::move(call));
  return *this;
}
