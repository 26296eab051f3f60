/*
 * Turns the keys of a clip into writes on properties of living objects. The constructor looks up
 * the property of each track once and notes the value from which the fade starts. Each step then
 * moves the clock, writes the properties whose owner still exists and collects the names of the
 * calls that were passed. The clock of a looping clip runs on beyond its length, and the place
 * within the clip is derived from it anew in each step.
 */
#include "engine/animation/ClipPlayback.h"

#include <cmath>

#include "base/Log.h"
#include "base/Maths.h"

namespace {

constexpr double Rounding = 1e-5;

// Adds full turns to `angle`, so that it is at most half a turn away from `other`.
float Near(float angle, float other) { return angle + 360 * std::round((other - angle) / 360); }

}  // namespace

ClipPlayback::ClipPlayback(std::shared_ptr<const AnimationClip> played, Object& object, float fade)
    : clip(std::move(played)), fade(fade) {
  for (const AnimationClip::Track& track : clip->tracks) {
    Object* moved = track.of.empty() ? &object : object.Find(track.of);
    auto property = moved ? AnimatedProperty::Find(*moved, track.property) : std::nullopt;
    if (!property) {
      Log::Warning("\"" + object.name + "\" has no \"" + track.of + "\" with \"" + track.property +
                   "\" to animate.");
      continue;
    }
    Vector4 before = fade > 0 && property->read ? property->read() : Vector4();
    if (property->isAngle && !track.keys.empty()) {
      const Vector4& first = track.keys.front().value;
      // A fade from 350 degrees to a first key of 10 starts at -10 instead, so it turns by 20
      // degrees and not by 340.
      before = {Near(before.x, first.x), Near(before.y, first.y), Near(before.z, first.z)};
    }
    properties.push_back({&track, std::move(*property), before});
  }
}

std::vector<std::string> ClipPlayback::Advance(float seconds) {
  std::vector<std::string> due;
  if (!clip) return due;
  // Before the first step the clock counts as slightly negative, so that a call at time 0 is
  // passed too, even by a step of 0 seconds.
  const double before = shown ? time : -Rounding;
  time += seconds;
  // Rounded frame times may add up to slightly less than the clip's length.
  if (std::abs(time - clip->length) < Rounding) time = clip->length;
  shown = true;

  const bool loops = clip->loops && clip->length > 0;
  const double at = loops ? std::fmod(time, clip->length) : std::min<double>(time, clip->length);
  const float blend = time < fade ? static_cast<float>(time / fade) : 1;
  for (const Moving& moving : properties) {
    if (!moving.property.owner) continue;
    AnimationClip::Key key = ValueAt(*moving.track, static_cast<float>(at));
    if (blend < 1 && moving.property.read) key.value = LerpUnclamped(moving.before, key.value, blend);
    moving.property.write(key);
  }

  for (const AnimationClip::Call& call : clip->calls) {
    const auto passes = [&](double until) {
      return loops ? std::floor((until - call.time) / clip->length) : until >= call.time ? 1 : 0;
    };
    // Counts differ by more than one if a long step passes a call repeatedly. With a length of 2
    // and a call at 0.5, a step from 1.9 to 4.6 gives 2 - 0, for the calls at 2.5 and 4.5.
    for (double count = passes(time) - passes(before); count > 0; --count) due.push_back(call.name);
  }
  return due;
}

AnimationClip::Key ClipPlayback::ValueAt(const AnimationClip::Track& track, float at) const {
  // The first key later than `at`. Before the first key its value holds already, and after the
  // last key that one stays. Of two keys at the same time the later one counts, so the division
  // below never gets a span of 0.
  auto after = std::ranges::upper_bound(track.keys, at, {}, &AnimationClip::Key::time);
  if (after == track.keys.begin()) return *after;
  AnimationClip::Key key = *(after - 1);
  if (track.isStepped || after == track.keys.end()) return key;
  const float share = Eased(track.ease, (at - key.time) / (after->time - key.time));
  key.value = LerpUnclamped(key.value, after->value, share);
  return key;
}

float ClipPlayback::NormalizedTime() const {
  // A clip without length is at 0 until its first step and at 1 from then on. Without a clip the
  // result is 1.
  if (!clip || clip->length <= 0) return clip && !shown ? 0 : 1;
  return static_cast<float>(time / clip->length);
}
