/*
 * Plays a surface's own animations by moving a few numbers over time and turning them into a pose
 * for drawing. `Begin` and `Follow` start tracks through `Animate`, which enters the motion in the
 * shared list of `SurfaceMotions`; the list calls `Step` each frame until no track is left.
 * `Begin`, `Follow` and `Step` finish with `Show`, which hands the pose to `Poses` and asks for a
 * redraw. `End` leaves the list and puts the values at rest.
 */
#include "engine/render/SurfaceMotion.h"

#include <algorithm>

#include "engine/render/Pose.h"
#include "engine/render/Surface.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Object.h"

namespace {

constexpr float PressTime = 0.06f, ReleaseTime = 0.14f;
constexpr float StripeTime = 0.4f;  // from one stripe to the next
constexpr float ShineTime = 0.7f;
constexpr float SlideTime = 0.32f, SlideDelay = 0.04f, SlideDistance = 1500;
constexpr float DropTime = 0.2f, DropGrowth = 0.06f;
constexpr float TurnTime = 0.25f, TurnAngle = 32;

// How many siblings before this surface have the same entrance; they come in one after another.
int IndexInRow(const Surface& surface, Entrance entrance) {
  const Object* parent = surface.GetObject().Parent();
  if (!parent) return 0;
  int index = 0;
  for (const Object* sibling : parent->Children()) {
    if (sibling == &surface.GetObject()) break;
    const auto* other = sibling->Get<Surface>();
    // A sibling without a surface adds 0. The third of three sliding rows gets index 2, so it
    // waits 0.08 seconds and comes from the same side as the first.
    index += other && other->GetEntrance() == entrance;
  }
  return index;
}

}  // namespace

class SurfaceMotions {
 public:
  explicit SurfaceMotions(Runtime& runtime) {
    runtime.On(FrameStep::Tweens, runtime.lifetime, [this, &runtime] {
      // `Step` must not erase from `running` while the list is being filtered. It returns false to
      // be dropped.
      std::erase_if(running, [&](SurfaceMotion* motion) { return !motion->Step(runtime.clock.Delta()); });
    });
  }
  ~SurfaceMotions() {
    // A motion may outlive this list. Without the pointer, its `End` doesn't reach into a
    // destroyed one.
    for (SurfaceMotion* motion : running) motion->motions = nullptr;
  }
  std::vector<SurfaceMotion*> running;
};

void SurfaceMotion::Begin(Entrance entrance) {
  const Look& look = surface.GetLook();
  // With both ends equal, `Shift` gives the look's shift whatever the progress, so a surface
  // doesn't appear with a press animation.
  shiftFrom = shiftTo = look.shift;
  grows = turns = stripes = 0;
  comesFrom = {};
  if (look.foil) Animate(shine, 0, 1, ShineTime, Ease::Linear);
  switch (entrance) {
    case Entrance::None:
      break;
    case Entrance::Slide: {
      const int index = IndexInRow(surface, entrance);
      const float distance = index % 2 == 0 ? SlideDistance : -SlideDistance;
      comesFrom = {distance * Runtime::Current().System<Theme>().slope, distance};
      Animate(remainingEntrance, 1, 0, SlideTime, Ease::OutCubic, SlideDelay * static_cast<float>(index));
      break;
    }
    case Entrance::Drop:
      grows = DropGrowth;
      Animate(remainingEntrance, 1, 0, DropTime, Ease::OutCubic);
      break;
    case Entrance::Turn:
      turns = TurnAngle;
      Animate(remainingEntrance, 1, 0, TurnTime, Ease::OutBack);
      break;
  }
  Follow();
}

void SurfaceMotion::Follow() {
  const Look& look = surface.GetLook();
  if (look.shift != shiftTo) {
    // Starts from where the surface is now, so that a release in the middle of a press doesn't
    // jump. `Shift` must be read before `shiftTo` changes.
    shiftFrom = Shift();
    shiftTo = look.shift;
    const bool pressed = surface.State() == LookState::Pressed;
    Animate(shiftProgress, 0, 1, pressed ? PressTime : ReleaseTime, pressed ? Ease::OutQuad : Ease::OutBack);
  }
  std::erase_if(tracks, [this](const Track& track) { return track.value == &stripes; });
  if (look.stripesRun) Animate(stripes, 0, 1, StripeTime, Ease::Linear, 0, true);
  Show();
}

void SurfaceMotion::End() {
  // Also for destroyed surfaces, because one may have started an animation after it was disabled.
  if (motions) std::erase(std::exchange(motions, nullptr)->running, this);
  tracks.clear();
  if (!Runtime::Exists()) return;
  Poses& poses = Runtime::Current().System<Poses>();
  if (surface.IsGone()) return poses.Forget(surface.GetObject());
  remainingEntrance = 0;
  shiftProgress = shine = 1;
  poses.Set(surface.GetObject(), {});
}

void SurfaceMotion::Animate(float& value, float from, float to, float seconds, Ease ease, float delay,
                            bool repeats) {
  std::erase_if(tracks, [&](const Track& track) { return track.value == &value; });
  value = from;
  // Time starts below zero by the delay. `Step` clamps it, so the value stays at `from` until the
  // delay is over.
  tracks.push_back({&value, from, to, seconds, ease, -delay, repeats});
  if (motions) return;
  motions = &Runtime::Current().System<SurfaceMotions>();
  motions->running.push_back(this);
}

bool SurfaceMotion::Step(float seconds) {
  std::erase_if(tracks, [seconds](Track& track) {
    track.passed += seconds;
    // Keeps the remainder, so that stripes run evenly: 0.5 seconds of 0.4 become 0.1, a quarter of
    // the way.
    if (track.repeats && track.passed > track.seconds) track.passed = std::fmod(track.passed, track.seconds);
    const float share = std::clamp(track.passed / track.seconds, 0.0f, 1.0f);
    *track.value = share == 1 ? track.to : track.from + (track.to - track.from) * Eased(track.ease, share);
    return share == 1 && !track.repeats;
  });
  Show();
  if (tracks.empty()) motions = nullptr;
  return motions;
}

void SurfaceMotion::Show() const {
  const Pose pose{Shift() + comesFrom * remainingEntrance, 1 + grows * remainingEntrance,
                  turns * remainingEntrance};
  Runtime::Current().System<Poses>().Set(surface.GetObject(), pose);
  surface.Redraw();
}
