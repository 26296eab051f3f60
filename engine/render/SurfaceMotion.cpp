#include "engine/render/SurfaceMotion.h"

#include <algorithm>

#include "engine/render/Pose.h"
#include "engine/render/Surface.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Object.h"

namespace {

constexpr float PressTime = 0.06f, ReleaseTime = 0.14f;
constexpr float StripeTime = 0.4f;  // from one to the next
constexpr float ShineTime = 0.7f;
constexpr float SlideTime = 0.32f, SlideDelay = 0.04f, SlideWay = 1500;
constexpr float DropTime = 0.2f, DropGrowth = 0.06f;
constexpr float TurnTime = 0.25f, TurnAngle = 32;

// Among those that come in the same way beside it.
int TurnOf(const Surface& surface, Entrance entrance) {
  const Object* parent = surface.GetObject().Parent();
  if (!parent) return 0;
  int turn = 0;
  for (const Object* sibling : parent->Children()) {
    if (sibling == &surface.GetObject()) break;
    const auto* other = sibling->Get<Surface>();
    turn += other && other->GetEntrance() == entrance;
  }
  return turn;
}

}  // namespace

class SurfaceMotions {
 public:
  explicit SurfaceMotions(Runtime& runtime) {
    runtime.On(FrameStep::Tweens, runtime.lifetime, [this, &runtime] {
      std::erase_if(running, [&](SurfaceMotion* motion) { return !motion->Step(runtime.clock.Delta()); });
    });
  }
  ~SurfaceMotions() {
    for (SurfaceMotion* motion : running) motion->motions = nullptr;
  }
  std::vector<SurfaceMotion*> running;
};

void SurfaceMotion::Begin(Entrance entrance) {
  const Look& look = surface.GetLook();
  shiftFrom = shiftTo = look.shift;
  grows = turns = stripes = 0;
  comesFrom = {};
  if (look.foil) Go(shine, 0, 1, ShineTime, Ease::Linear);
  switch (entrance) {
    case Entrance::None:
      break;
    case Entrance::Slide: {
      const int turn = TurnOf(surface, entrance);
      const float way = turn % 2 == 0 ? SlideWay : -SlideWay;
      comesFrom = {way * Runtime::Current().System<Theme>().slope, way};
      Go(away, 1, 0, SlideTime, Ease::OutCubic, SlideDelay * static_cast<float>(turn));
      break;
    }
    case Entrance::Drop:
      grows = DropGrowth;
      Go(away, 1, 0, DropTime, Ease::OutCubic);
      break;
    case Entrance::Turn:
      turns = TurnAngle;
      Go(away, 1, 0, TurnTime, Ease::OutBack);
      break;
  }
  Follow();
}

void SurfaceMotion::Follow() {
  const Look& look = surface.GetLook();
  if (look.shift != shiftTo) {
    shiftFrom = Shift();
    shiftTo = look.shift;
    const bool pressed = surface.State() == LookState::Pressed;
    Go(given, 0, 1, pressed ? PressTime : ReleaseTime, pressed ? Ease::OutQuad : Ease::OutBack);
  }
  std::erase_if(ways, [this](const Way& way) { return way.value == &stripes; });
  if (look.stripesRun) Go(stripes, 0, 1, StripeTime, Ease::Linear, 0, true);
  Show();
}

void SurfaceMotion::End() {
  // A surface that is gone may have been pressed since it was disabled.
  if (motions) std::erase(std::exchange(motions, nullptr)->running, this);
  ways.clear();
  if (!Runtime::Exists() || surface.IsGone()) return;
  away = 0;
  given = shine = 1;
  Runtime::Current().System<Poses>().Set(surface.GetObject(), {});
}

void SurfaceMotion::Go(float& value, float from, float to, float seconds, Ease ease, float delay,
                       bool repeats) {
  std::erase_if(ways, [&](const Way& way) { return way.value == &value; });
  value = from;
  ways.push_back({&value, from, to, seconds, ease, -delay, repeats});
  if (motions) return;
  motions = &Runtime::Current().System<SurfaceMotions>();
  motions->running.push_back(this);
}

bool SurfaceMotion::Step(float seconds) {
  std::erase_if(ways, [seconds](Way& way) {
    way.passed += seconds;
    if (way.repeats && way.passed > way.seconds) way.passed = std::fmod(way.passed, way.seconds);
    const float share = std::clamp(way.passed / way.seconds, 0.0f, 1.0f);
    *way.value = share == 1 ? way.to : way.from + (way.to - way.from) * Eased(way.ease, share);
    return share == 1 && !way.repeats;
  });
  Show();
  if (ways.empty()) motions = nullptr;
  return motions;
}

void SurfaceMotion::Show() const {
  const Pose pose{Shift() + comesFrom * away, 1 + grows * away, turns * away};
  Runtime::Current().System<Poses>().Set(surface.GetObject(), pose);
  surface.Redraw();
}
