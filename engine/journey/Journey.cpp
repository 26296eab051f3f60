/*
 * Turns the lines of a script into input for a running program and moves that program on, frame by
 * frame. `Do` trims a line, looks up its first word in a table of steps and hands that step the
 * rest as text. Steps for the pointer and the keyboard end with a frame, so the program has
 * handled one before the next comes. A target that isn't a point is looked up in the scene and
 * becomes a screen position, which has to pass a hit test first.
 */
#include "engine/journey/Journey.h"

#include <algorithm>
#include <array>
#include <chrono>
#include <cmath>
#include <fstream>
#include <thread>

#include "base/Clock.h"
#include "base/text/Case.h"
#include "engine/device/Desktop.h"
#include "engine/render/Camera.h"
#include "engine/render/CanvasRenderer.h"
#include "engine/render/Label.h"
#include "engine/render/Screen.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/HitTest.h"
#include "engine/ui/Keyboard.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/PressGuard.h"

namespace {

constexpr double FrameTime = 1.0 / 60;
// Real time, not the journey's, that `Frame` waits for work to end.
constexpr auto Patience = std::chrono::seconds(30);

// Names match with their case. The count has to follow the entries: too small doesn't compile, and
// too large leaves entries with an empty name, which "Shift+" would match.
constexpr std::array<std::pair<std::string_view, Key>, 17> KeyNames{{
    {"Tab", Key::Tab},
    {"Return", Key::Return},
    {"Escape", Key::Escape},
    {"Backspace", Key::Backspace},
    {"Delete", Key::Delete},
    {"Left", Key::Left},
    {"Right", Key::Right},
    {"Up", Key::Up},
    {"Down", Key::Down},
    {"Home", Key::Home},
    {"End", Key::End},
    {"PageUp", Key::PageUp},
    {"PageDown", Key::PageDown},
    {"A", Key::A},
    {"C", Key::C},
    {"V", Key::V},
    {"X", Key::X},
}};

// Takes modifiers off the front up to each plus, so "Shift+Control+A" sets both flags and leaves
// "A" for the table. "Shift+" leaves an empty name, which is an error.
KeyEvent ReadKey(std::string_view text) {
  KeyEvent event;
  for (std::size_t plus; (plus = text.find('+')) != text.npos; text.remove_prefix(plus + 1)) {
    const std::string_view held = text.substr(0, plus);
    if (held != "Shift" && held != "Control") throw JourneyError("there is no key " + std::string(held));
    (held == "Shift" ? event.shift : event.control) = true;
  }
  const auto found =
      std::find_if(KeyNames.begin(), KeyNames.end(), [&](const auto& name) { return name.first == text; });
  if (found == KeyNames.end()) throw JourneyError("there is no key " + std::string(text));
  event.key = found->second;
  return event;
}

template <class T>
std::optional<T> Read(const std::string& text) {
  try {
    T value{};
    ReadValue(text, value);
    return value;
  } catch (const ValueError&) {
    return {};
  }
}

template <class T>
T Want(const std::string& text, const char* expected) {
  if (const std::optional<T> value = Read<T>(text)) return *value;
  throw JourneyError(std::string("expected ") + expected);
}

// A script names what it means, so it needs no time to see it. At a bare point it is as late as a player's hand.
void Press(Runtime& runtime, Vector2 place, const std::string& target) {
  double& reactionTime = runtime.System<PressGuard>().reactionTime;
  const double usual = reactionTime;
  if (!Read<Vector2>(target)) reactionTime = 0;
  runtime.System<Pointer>().Move(place);
  runtime.System<Pointer>().Press(place);
  // The value belongs to the runtime's own `PressGuard`, so a later press at a bare point needs it
  // back.
  reactionTime = usual;
}

}  // namespace

struct Journey::Step {
  std::string_view name;
  void (*act)(Journey& journey, const std::string& rest);
};

Journey::Journey(Runtime& runtime, std::shared_ptr<ManualTime> time)
    : runtime(runtime), time(std::move(time)) {}

const Journey::Step* Journey::FindStep(std::string_view name) {
  using Rest = const std::string&;
  static constexpr std::array<Step, 11> Steps{{
      {"wait", [](Journey& journey, Rest rest) { journey.Wait(Want<double>(rest, "seconds")); }},
      {"click",
       [](Journey& journey, Rest rest) {
         // `press` runs a frame of its own, so the program sees the button down before it comes
         // up.
         FindStep("press")->act(journey, rest);
         FindStep("release")->act(journey, rest);
       }},
      {"press",
       [](Journey& journey, Rest rest) {
         const Vector2 place = journey.PlaceOf(rest);
         Press(journey.runtime, place, rest);
         journey.Frame();
       }},
      {"release",
       [](Journey& journey, Rest) {
         Pointer& pointer = journey.runtime.System<Pointer>();
         // Releases wherever the pointer is now, so after `press` and `move` a drag ends at the
         // last place.
         pointer.Release(pointer.Now().position);
         journey.Frame();
       }},
      {"move",
       [](Journey& journey, Rest rest) {
         journey.runtime.System<Pointer>().Move(journey.PlaceOf(rest));
         journey.Frame();
       }},
      {"wheel",
       [](Journey& journey, Rest rest) {
         journey.runtime.System<Pointer>().Wheel({0, Want<float>(rest, "a number")});
         journey.Frame();
       }},
      {"type",
       [](Journey& journey, Rest rest) {
         journey.runtime.System<Keyboard>().Write(rest);
         journey.Frame();
       }},
      {"key",
       [](Journey& journey, Rest rest) {
         journey.runtime.System<Keyboard>().Press(ReadKey(rest));
         journey.Frame();
       }},
      {"size",
       [](Journey& journey, Rest rest) {
         const Vector2 size = Want<Vector2>(rest, "width and height");
         journey.runtime.System<Screen>().Resize(static_cast<int>(size.x), static_cast<int>(size.y));
         journey.Frame();
       }},
      {"link",
       [](Journey& journey, Rest rest) {
         Desktop& desktop = journey.runtime.System<Desktop>();
         // Stored before the signal goes out, so a listener that reads the address finds the new
         // one.
         desktop.SetOpenedAddress(rest);
         desktop.LinkReceived.Dispatch(rest, "exact");
         journey.Frame();
       }},
      {"picture", [](Journey& journey, Rest rest) { journey.WritePicture(rest); }},
  }};
  const auto found =
      std::find_if(Steps.begin(), Steps.end(), [name](const Step& step) { return step.name == name; });
  return found == Steps.end() ? nullptr : &*found;
}

void Journey::Do(std::string_view text) {
  // A blank line gives `npos` here, which `min` turns into the line's length, leaving nothing.
  // Below, `npos` + 1 is 0, with the same result. The '\r' goes too, for scripts with Windows line
  // ends.
  text = text.substr(std::min(text.find_first_not_of(" \t"), text.size()));
  text = text.substr(0, text.find_last_not_of(" \t\r") + 1);
  if (text.empty() || text.front() == '#') return;
  // One space ends the name: "wait 0.5" splits at 4 into "wait" and "0.5". Further spaces belong
  // to the rest, so `type` can write leading blanks but no trailing ones. "release" has no space,
  // and its rest is empty.
  const std::size_t end = std::min(text.find(' '), text.size());
  const Step* step = FindStep(text.substr(0, end));
  try {
    if (!step) throw JourneyError("there is no such step");
    step->act(*this, std::string(text.substr(std::min(end + 1, text.size()))));
  } catch (const JourneyError& error) {
    throw JourneyError("\"" + std::string(text) + "\": " + error.what());
  }
}

// The first step that throws ends the run; what came before it stays done.
void Journey::DoAll(std::string_view steps) {
  while (!steps.empty()) {
    const std::size_t end = std::min(steps.find('\n'), steps.size());
    Do(steps.substr(0, end));
    steps.remove_prefix(std::min(end + 1, steps.size()));
  }
}

void Journey::Wait(double seconds) {
  // Rounds up, so that no frame is longer than 1/60 s, and shares the time evenly: 0.02 s is 1.2
  // frames, hence 2 of 0.01 s. The small subtraction keeps a rounding error from adding a frame to
  // a whole number, such as 30 for 0.5 s. Zero seconds still run one frame.
  const int frames = std::max(1, static_cast<int>(std::ceil(seconds / FrameTime - 1e-6)));
  for (int i = 0; i < frames; ++i) Frame(seconds / frames);
}

void Journey::Frame(double seconds) {
  if (!time) {
    std::this_thread::sleep_for(std::chrono::duration<double>(seconds));
    return runtime.Frame();
  }
  // Work under way has to end before the journey's time moves, or the result would depend on how
  // fast it was. The limit needs a steady clock, as `time` stands still during this loop.
  const auto start = std::chrono::steady_clock::now();
  while (runtime.IsBusy()) {
    if (std::chrono::steady_clock::now() - start > Patience) throw JourneyError("something doesn't end");
    std::this_thread::sleep_for(std::chrono::microseconds(50));
  }
  time->Pass(seconds);
  runtime.Frame();
}

Vector2 Journey::CentreOf(const Object& object) {
  const auto* canvas = object.GetInParents<Canvas>();
  const Vector2 middle = object.transform.LocalRect().Centre();
  return WorldToScreen(object.transform.ToWorld(middle), canvas ? canvas->WorldCamera() : Camera::Main());
}

Vector2 Journey::PlaceOf(const std::string& target) const {
  const Screen& screen = runtime.System<Screen>();
  // Scripts count y from the top and the screen from the bottom: at a height of 600, "300 200"
  // becomes 300, 400. A bare point skips the hit test.
  if (const std::optional<Vector2> point = Read<Vector2>(target))
    return {point->x, screen.Height() - point->y};
  Object* object = FindTarget(target);
  if (!object) throw JourneyError("nothing of that name or text can be seen");
  const Vector2 place = CentreOf(*object);
  const Object* hit = runtime.System<HitTest>().At(place).object;
  if (!hit)
    throw JourneyError("it can't be hit at " + std::to_string(std::lround(place.x)) + " " +
                       std::to_string(std::lround(screen.Height() - place.y)));
  // A hit on a parent or child of the element counts too, since a label found by its text may lie
  // inside the button that takes the press.
  if (!hit->IsBelow(*object) && !object->IsBelow(*hit)) {
    const auto* canvas = hit->GetInParents<Canvas>();
    throw JourneyError("it is covered by " + hit->name + (canvas ? " of " + canvas->GetObject().name : ""));
  }
  return place;
}

Object* Journey::FindTarget(const std::string& target) const {
  const Scene& scene = runtime.System<Scene>();
  // An object's name goes before a label's text, so a label is found only when no object has that
  // name.
  if (Object* object = scene.Find(target)) return object;
  for (Label* label : scene.FindAll<Label>()) {
    if (EqualIgnoringCase(label->Text(), target)) return &label->GetObject();
  }
  return nullptr;
}

void Journey::WritePicture(const std::string& file) {
  // Lets the effects of earlier steps reach the picture.
  Frame();
  const Pixels picture = runtime.System<CanvasRenderer>().TakePicture();
  if (picture.Empty()) throw JourneyError("there is no picture: the program runs without a way to draw");
  const std::vector<std::byte> png = picture.EncodePng();
  std::ofstream out(file, std::ios::binary);
  out.write(reinterpret_cast<const char*>(png.data()), static_cast<std::streamsize>(png.size()));
  // Closed before the check, because buffered bytes may fail only when they are flushed. A file
  // that couldn't be opened is noticed here as well.
  out.close();
  if (!out) throw JourneyError("the file can't be written");
}
