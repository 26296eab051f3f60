#include "tests/game/RandomPlayer.h"

#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/ui/BoxCollider.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"

namespace {

constexpr double Patience = 45;  // seconds: longer than all attempts to connect

bool Listens(const Object& object) {
  return object.Get<IPointerClick>() || object.Get<IPointerDown>() || object.Get<IPointerDrag>() ||
         object.Get<BoxCollider>();
}

}  // namespace

void RandomPlayer::Play(unsigned seed, int steps) {
  std::cout << "His seed is " << seed << std::endl;  // a crash leaves no other word of it
  random.Seed(seed);
  Random::Shared().Seed(seed);
  eventful = true;
  Start();
  for (int step = 0; step < steps; ++step) {
    if (program->runtime.HasQuit() || random.Below(2000) == 0) Start();
    places.insert(Place());
    Step();
    Pass(OneOf({0, 0, 1, 2, 5, 10, 20}));
    ASSERT_LT(blockedFor, Patience) << "input stays blocked at " << Place() << ", seed " << seed << ", step "
                                    << step;
    ASSERT_FALSE(HasErrorLines()) << "at " << Place() << ", seed " << seed << ", step " << step;
  }
}

void RandomPlayer::Step() {
  EventSystem& events = program->runtime.System<EventSystem>();
  const int lot = random.Below(1000);
  if (lot < 620) {
    const Vector2 place = lot < 580 ? Choose() : Anywhere();
    events.PointerMoved(place);
    events.PointerPressed(place);
    Pass(OneOf({0, 1, 1, 1, 3, 30}));
    if (random.Below(20) > 0) events.PointerReleased(place);
  } else if (lot < 760) {
    const Vector2 from = Choose();
    Drag(from, lot < 690 ? Choose() : Anywhere());
  } else if (lot < 790) {
    events.PointerMoved(Anywhere());
    events.Wheel({0, random.Between(-6, 6)});
  } else if (lot < 830) {
    events.Text(OneOf(
        {"a", "noa", "WELCOME", "7", " ", "ß😀", "שלום", "<b>{x}%s", "WWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWW"}));
  } else if (lot < 880) {
    events.KeyPressed({OneOf({Key::Tab, Key::Tab, Key::Return, Key::Escape, Key::Backspace, Key::Left,
                              Key::Down, Key::A, Key::V}),
                       random.Below(4) == 0, random.Below(4) == 0});
  } else if (lot < 890) {
    const auto [width, height] =
        OneOf<std::pair<int, int>>({{1920, 1440}, {1600, 900}, {2400, 1080}, {800, 900}, {320, 200}});
    program->runtime.System<Screen>().Resize(width, height);
  } else if (lot < 893) {
    Server().realtime.DropAll();
  } else {
    Pass(OneOf({10, 10, 40}), 0.1);
  }
}

void RandomPlayer::Drag(Vector2 from, Vector2 to) {
  EventSystem& events = program->runtime.System<EventSystem>();
  events.PointerMoved(from);
  events.PointerPressed(from);
  for (const float share : {0.1f, 0.5f, 1.0f}) {
    Pass(OneOf({1, 1, 10}));
    events.PointerMoved(from + (to - from) * share);
  }
  Pass(OneOf({0, 1, 10}));
  events.PointerReleased(to);
}

void RandomPlayer::Pass(int frames, double seconds) {
  for (; frames > 0; --frames) {
    program->journey.Frame(seconds);
    blockedFor = Find<Qel::Suspending::BlockPopupView>() ? blockedFor + seconds : 0;
  }
}

std::vector<RandomPlayer::Target> RandomPlayer::Targets() {
  EventSystem& events = program->runtime.System<EventSystem>();
  const std::string screen = Place();
  std::vector<Target> targets;
  const auto visit = [&](const auto& self, Object& object) -> void {
    if (!object.ActiveSelf()) return;
    if (Listens(object)) {
      const Vector2 place = Journey::CentreOf(object);
      const Object* hit = events.HitAt(place);
      if (hit && hit->IsBelow(object)) targets.push_back({screen + "/" + object.name, place});
    }
    for (Object* child : object.Children()) self(self, *child);
  };
  for (Object* root : program->runtime.System<Scene>().Roots()) visit(visit, *root);
  return targets;
}

// The less touched of two.
Vector2 RandomPlayer::Choose() {
  const std::vector<Target> targets = Targets();
  if (targets.empty()) return Anywhere();
  const int count = static_cast<int>(targets.size());
  const Target &one = targets[random.Below(count)], &other = targets[random.Below(count)];
  const Target& chosen = touches[one.name] <= touches[other.name] ? one : other;
  ++touches[chosen.name];
  return chosen.place;
}

Vector2 RandomPlayer::Anywhere() {
  const Screen& screen = program->runtime.System<Screen>();
  return {random.Between(0, static_cast<float>(screen.Width())),
          random.Between(0, static_cast<float>(screen.Height()))};
}
