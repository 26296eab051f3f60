/*
 * Plays the game at random with pointer, keyboard and window size, while the server is made to
 * refuse, delay or cut some of its answers. After `Begin` has seeded the random numbers and
 * started the program, `Play` repeats a round: perhaps a restart, one `Step`, some frames through
 * `Pass`, then the checks. Most steps take their goal from `Choose`, which weighs what `Targets`
 * finds within reach and learns from where the last touch led. `Pass` keeps the time that input
 * has been blocked, and `Play` fails on it.
 */
#include "tests/game/RandomPlayer.h"

#include <cmath>

#include "account/gigya/standin/IdentityScreen.h"
#include "backend/club/MatchPay.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/ui/BoxCollider.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/HitTest.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Keyboard.h"
#include "engine/ui/KeyboardFocus.h"
#include "engine/ui/Pointer.h"

namespace {

using Backend::Intervention;

constexpr double Patience = 45;  // seconds: longer than all attempts to connect

// What may stand in his way when the game starts. Each has a screen of its own.
const std::vector<std::pair<const char*, Intervention>>& Troubles() {
  // An entry is one trouble for one start, so a request that can go wrong in two ways stands here
  // twice.
  static const std::vector<std::pair<const char*, Intervention>> troubles{
      {"boot", {.cut = true}},
      {"boot",
       {.change =
            [](ValueDictionary& boot) {
              boot["game_over"] = ValueDictionary{{"title", "Full time"}, {"button_text", "Bye"}};
            }}},
      {"version", {.change = [](ValueDictionary& reply) { reply["version"] = "9.2"; }}},
      {"/assets/manifest.json", {.cut = true}},
      {"session/login_via_access_token", {.error = "session_ended"}},
      {"session/login_via_access_token",
       {.change =
            [](ValueDictionary& reply) {
              reply["notification"] = ValueDictionary{{"title", "Tonight"}, {"info", "The servers rest."}};
            }}},
      {"terms/status", {.change = [](ValueDictionary& reply) { reply["needs_terms"] = true; }}},
  };
  return troubles;
}

bool Listens(const Object& object) {
  return object.Get<IPointerClick>() || object.Get<IPointerDown>() || object.Get<IPointerDrag>() ||
         object.Get<BoxCollider>();
}

}  // namespace

void RandomPlayer::Begin(unsigned seed) {
  // Flushed, because after a crash the output is all that tells the last steps.
  std::cout << "His seed is " << seed << std::endl;
  // Both generators and `eventful` must be set before `Restart`, since `Start` hands `eventful` to
  // the new server and already lets frames pass.
  random.Seed(seed);
  Random::Shared().Seed(seed);
  eventful = true;
  Restart({});
}

// `Start` builds a new server each time, so the handlers below have to be attached again after it.
// The frames that `Start` itself plays run without them.
void RandomPlayer::Restart(const Answers& answers) {
  Start(answers);
  // He sees an admin's screens. The server obeys him there once he has an account.
  Server().events.On<Backend::DescribingMe>([this](const Backend::DescribingMe& event) {
    event.user["admin"] = true;
    if (const Value account = event.player.Fact("account"); !account.IsNull())
      Server().admin = account.As<std::string>();
  });
  // Now and then the server refuses what he asks for, answers late or breaks off.
  auto& onCommand = Server().realtime.onCommand;
  // The former handler is moved into the new one before the assignment replaces it, and is still
  // called for each command.
  onCommand = [this, usual = std::move(onCommand)](const auto& uid, const auto& command,
                                                   const auto& request) {
    if (random.Below(40) == 0)
      Server().interventions.Next(
          command, OneOf<Intervention>({{.error = "closed"}, {.delay = 1}, {.delay = 12}, {.cut = true}}));
    usual(uid, command, request);
  };
  Server().events.On<Backend::MatchEnded>([this](const Backend::MatchEnded& ended) {
    ++matches[std::string(NameOf(ended.match.mode)) + (ended.own.gaveUp ? ", given up" : ", to its end")];
  });
}

// `stepsDone` goes on from call to call: `Play(50)` and then `Play(100)` end at 150. A failed
// check returns at once, with the number of the failing step still in place.
void RandomPlayer::Play(int steps) {
  for (const int last = stepsDone + steps; stepsDone < last; ++stepsDone) {
    const bool isStopped = Place().starts_with("Main,");  // perhaps for good
    // A program that has quit is always started again. Otherwise the chance is 1 in 20 while the
    // scene is "Main" and 1 in 1000 elsewhere, but none in a marathon.
    if (program->runtime.HasQuit() || (!isMarathon && random.Below(isStopped ? 20 : 1000) == 0)) {
      // Half of the restarts bring a trouble: with 7 entries the lot runs from 0 to 13, and 7 or
      // more means a plain start.
      const int lot = random.Below(2 * static_cast<int>(Troubles().size()));
      Restart(lot < static_cast<int>(Troubles().size()) ? Answers{Troubles()[lot]} : Answers{});
    }
    // Drawn anew at each step on the home screen and kept until he is back there. While it holds,
    // `Targets` leaves out "Surrender", so that matches can reach their end.
    if (Place() == Home) isLoyal = random.Below(4) > 0;
    // No button leads to this form, but whoever names it may open it.
    if (Place() == StartScreen && random.Below(20) == 0) Get<Qel::Sections::ISwitcher>()->To("Login");
    ++places[Place()];
    Step();
    Pass(OneOf({0, 0, 1, 2, 5, 10, 20}));
    ASSERT_LT(blockedFor, Patience) << "input stays blocked at " << Place() << ", step " << stepsDone;
    ASSERT_FALSE(HasErrorLines()) << "at " << Place() << ", step " << stepsDone;
  }
}

void RandomPlayer::Step() {
  KeyboardFocus& focus = program->runtime.System<KeyboardFocus>();
  Pointer& pointer = program->runtime.System<Pointer>();
  Keyboard& keyboard = program->runtime.System<Keyboard>();
  // Always the same password, because a random one would never open an account again.
  if (const auto* sheet = Find<Gigya::StandIn::IdentityMapping>(); sheet && random.Below(10) == 0) {
    sheet->Account->SetText(OneOf({"noa", "mira"}));
    sheet->Password->SetText("kick-off");
  }
  const Object* selected = focus.Selected();
  // With an input field selected, one step in five becomes 800, which falls into the writing
  // branch below.
  const bool writes = selected && selected->Get<InputField>() && random.Below(5) == 0;
  const int lot = writes ? 800 : random.Below(1000);
  if (lot < 760) {
    const Target target = lot < 720 ? Choose() : Target{.place = Anywhere()};
    // What takes drags is dragged 7 times in 10, anything else once in 10.
    if (random.Below(10) < (target.moves ? 7 : 1)) return Drag(target.place);
    pointer.Move(target.place);
    pointer.Press(target.place);
    Pass(OneOf({0, 1, 1, 1, 3, 30}));
    // One press in twenty is left held down into the following steps.
    if (random.Below(20) > 0) pointer.Release(target.place);
  } else if (lot < 790) {
    pointer.Move(Anywhere());
    pointer.Wheel({0, random.Between(-6, 6)});
  } else if (lot < 830) {
    keyboard.Write(OneOf(
        {"a", "noa", "WELCOME", "7", " ", "ß😀", "שלום", "<b>{x}%s", "WWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWW"}));
  } else if (lot < 880) {
    keyboard.Press({OneOf({Key::Tab, Key::Tab, Key::Return, Key::Escape, Key::Backspace, Key::Left, Key::Down,
                           Key::A, Key::V}),
                    random.Below(4) == 0, random.Below(4) == 0});
  } else if (lot < 890 && !isMarathon) {
    // In a marathon these lots fall through to the waiting branch at the end.
    const auto [width, height] =
        OneOf<std::pair<int, int>>({{1920, 1440}, {1600, 900}, {2400, 1080}, {800, 900}, {320, 200}});
    program->runtime.System<Screen>().Resize(width, height);
  } else if (lot >= 890 && lot < 893) {
    Server().realtime.DropAll();
  } else {
    Pass(OneOf({10, 10, 40}), 0.1);
  }
}

void RandomPlayer::Drag(Vector2 from) {
  Pointer& pointer = program->runtime.System<Pointer>();
  // Taken before the press, so that `Destination` can tell what has shown up since.
  const std::vector<Target> before = Targets();
  pointer.Move(from);
  pointer.Press(from);
  Pass(OneOf({1, 1, 10}));
  // Upwards, as y grows from the bottom here. `Destination` looks only after this first pull,
  // while the thing is still held.
  pointer.Move(from + Vector2{0, 60});
  Pass(OneOf({1, 10}));
  const Vector2 to = Destination(from, before);
  for (const float share : {0.5f, 1.0f}) {
    pointer.Move(from + (to - from) * share);
    Pass(OneOf({0, 1, 10}));
  }
  pointer.Release(to);
}

// A zone, or what has shown up since he took it, is likely where a thing belongs.
Vector2 RandomPlayer::Destination(Vector2 from, const std::vector<Target>& before) {
  std::vector<Target> places = Targets(), likely = places;
  // Names carry the screen in front, so after a change of screen everything counts as new.
  std::erase_if(likely, [&](const Target& it) {
    return !it.name.ends_with("Zone") && std::ranges::count(before, it.name, &Target::name);
  });
  // Of ten lots, 0 to 2 go straight to 60% of the height, 3 to 7 to a likely place if there is
  // one, 8 to any target and 9 to any point.
  const int lot = random.Below(10);
  if (lot < 3) return {from.x, program->runtime.System<Screen>().Height() * 0.6f};
  if (lot < 8 && !likely.empty()) places = likely;
  if (lot == 9 || places.empty()) return Anywhere();
  return places[random.Below(static_cast<int>(places.size()))].place;
}

void RandomPlayer::Pass(int frames, double seconds) {
  // A marathon covers the same time in fewer, longer frames of at most 0.25 seconds: 10 frames of
  // 0.1 become 4 of 0.25.
  if (isMarathon && frames > 0) {
    const double all = frames * seconds;
    frames = static_cast<int>(std::ceil(all / 0.25));
    seconds = all / frames;
  }
  for (; frames > 0; --frames) {
    program->journey.Frame(seconds);
    played += seconds;
    // A single frame without the popup sets this back to zero, so only an unbroken block adds up.
    blockedFor = Find<Qel::Suspending::BlockPopupView>() ? blockedFor + seconds : 0;
  }
}

std::vector<RandomPlayer::Target> RandomPlayer::Targets() {
  HitTest& hits = program->runtime.System<HitTest>();
  const Screen& window = program->runtime.System<Screen>();
  const std::string screen = Place();
  std::vector<Target> targets;
  const auto visit = [&](const auto& self, Object& object) -> void {
    // Leaves out the children as well.
    if (!object.ActiveSelf()) return;
    if (Listens(object) && !(isLoyal && object.name == "Surrender")) {
      const Vector2 place = Journey::CentreOf(object);
      const bool isSeen =
          place.x >= 0 && place.y >= 0 && place.x < window.Width() && place.y < window.Height();
      const Object* hit = isSeen ? hits.At(place).object : nullptr;
      // An object whose centre is covered by something from another branch of the tree is no
      // target.
      if (hit && hit->IsBelow(object))
        targets.push_back({screen + "/" + object.name, place, object.Get<IPointerDrag>() != nullptr});
    }
    for (Object* child : object.Children()) self(self, *child);
  };
  for (Object* root : program->runtime.System<Scene>().Roots()) visit(visit, *root);
  return targets;
}

// The most promising of a few. What he touched last is worth the place that he is at now, and what he can do there.
RandomPlayer::Target RandomPlayer::Choose() {
  const std::vector<Target> targets = Targets();
  if (targets.empty()) return {.place = Anywhere()};
  const auto promiseOf = [&](const Target& it) { return promise.try_emplace(it.name, 1).first->second; };
  const double best = promiseOf(std::ranges::max(targets, {}, promiseOf));
  // Settled only now, because the effect of the last touch shows in the present targets. At a
  // place counted 10 times the first term is 10 / 20 = 0.5; with a best promise of 1 the second is
  // 0.7 and wins. Promise thus passes back along a path, losing 30% a step.
  promise[touched] = std::max(10.0 / (10 + places[Place()]), 0.7 * best);
  const auto any = [&] { return targets[random.Below(static_cast<int>(targets.size()))]; };
  // The best of three draws, which may repeat, favours promising targets yet leaves the others a
  // chance.
  const Target chosen = std::ranges::max({any(), any(), any()}, {}, promiseOf);
  touched = chosen.name;
  return chosen;
}

Vector2 RandomPlayer::Anywhere() {
  const Screen& screen = program->runtime.System<Screen>();
  return {random.Between(0, static_cast<float>(screen.Width())),
          random.Between(0, static_cast<float>(screen.Height()))};
}
