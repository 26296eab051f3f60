#include "engine/animation/Motion.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace {

// Rounded frame times may add up to slightly less than the intended time, which mustn't cost another frame.
constexpr double Rounding = 1e-6;

}  // namespace

Quaternion Between(const Quaternion& from, const Quaternion& to, float share) {
  Quaternion way = to * from.Inverse();
  // At exactly half a turn both directions are equally long and `w` is about 0, so the axis decides.
  bool isHalfTurn = std::abs(way.w) < 1e-4f;
  float sum = way.x + way.y + way.z;
  if (isHalfTurn ? sum > 0 : way.w < 0) way = {-way.x, -way.y, -way.z, -way.w};
  Vector3 axis{way.x, way.y, way.z};
  float angle = 2 * std::atan2(axis.Length(), way.w) * ToDegrees;
  return Quaternion::About(axis, angle * share) * from;
}

void Motion::MoveTo(double time) {
  if (std::exchange(rewinds, false) && begun) Rewind();
  position = time < Total() - Rounding ? time : Total();
  if (position < delay) {
    if (begun) Show(0);  // an ease of its sequence has gone back before the start
    return;
  }
  if (!begun) {
    begun = true;
    Begin();
  }
  if (position < Total()) {
    Show(Eased(ease, static_cast<float>((position - delay) / length)));
    return;
  }
  Show(1);
  if (HasEnded()) return;
  state = State::Complete;
  if (const auto call = completed) call();  // a copy, because it may replace itself or drop all tweens
}

void Motion::Restart() {
  position = 0;
  rewinds = true;
  state = State::Running;
}

void Motion::Stop() {
  if (HasEnded()) return;
  state = State::Stopped;
  if (const auto call = stopped) call();
}

void SequenceMotion::Add(double at, std::shared_ptr<Motion> motion) {
  motion->nested = true;
  motion->state = State::Running;
  Add({at, std::move(motion), nullptr});
}

void SequenceMotion::Add(double at, std::function<void()> call) { Add({at, nullptr, std::move(call)}); }

void SequenceMotion::Add(Part part) {
  length = std::max(length, part.at + (part.motion ? part.motion->Total() : 0));
  auto after = std::upper_bound(parts.begin(), parts.end(), part.at,
                                [](double at, const Part& other) { return at < other.at; });
  parts.insert(after, std::move(part));
}

// Once everything that the sequence moved is gone, it ends, because its calls would refer to that too.
bool SequenceMotion::IsAlive() const {
  bool moves = false;
  for (const Part& part : parts) {
    if (!part.motion) continue;
    if (part.motion->IsAlive()) return Motion::IsAlive();
    moves = true;
  }
  return !moves && Motion::IsAlive();
}

void SequenceMotion::Show(float share) {
  double now = share == 1 ? length : std::clamp(share, 0.0f, 1.0f) * length;
  // By index, because a call may append to the sequence.
  for (std::size_t i = 0; i < parts.size() && state != State::Stopped; ++i) {
    Part& part = parts[i];
    if (part.call) {
      if (now >= part.at - Rounding && !std::exchange(part.called, true)) std::function<void()>(part.call)();
      continue;
    }
    Motion& motion = *part.motion;
    if (motion.state == State::Stopped || !motion.IsAlive()) continue;
    double end = part.at + motion.Total();
    double time = now >= end ? motion.Total() : std::max(now - part.at, 0.0);
    bool isDue = now >= part.at && (!motion.begun || (now >= end && !motion.HasEnded()));
    if (isDue || time != motion.position) motion.MoveTo(time);
  }
}

// Backwards, so that a value that several tweens move returns to its first start value.
void SequenceMotion::Rewind() {
  for (auto part = parts.rbegin(); part != parts.rend(); ++part) {
    part->called = false;
    if (!part->motion || part->motion->state == State::Stopped) continue;
    if (part->motion->begun) part->motion->Rewind();
    part->motion->Restart();
    part->motion->rewinds = false;
  }
}
