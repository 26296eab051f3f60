#include <benchmark/benchmark.h>

#include <string>

#include "engine/RegisterTypes.h"
#include "engine/runtime/Routines.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "engine/templates/TemplateReader.h"
#include "engine/ui/DrawOrder.h"
#include "engine/ui/Graphic.h"

// What a player feels of the scene itself: frames of a full screen at rest and in motion, and opening a
// screen. All without drawing.

namespace {

// Panels with a picture, a label and a button each; all together `count` elements.
std::string ScreenFile(int count) {
  std::string file = "<Canvas name='Screen'>";
  for (int i = 0; i < count / 4; ++i) {
    file += R"(
      <Panel anchor="top left" position="48 -48" size="800 160">
        <Plain anchor="left" position="24 0" size="96 96" color="#FF5429"/>
        <Label anchor="fill" margin="144 0 400 0" align="left" text="Mira Sol"/>
        <Button anchor="right" position="-24 0" size="340 112" text="Visit"/>
      </Panel>)";
  }
  return file + "</Canvas>";
}

struct Screen {
  explicit Screen(int count) {
    RegisterEngineTypes();
    file = std::make_unique<XmlFile>("bench.xml", ScreenFile(count));
    content = TemplateReader::Read(*file, "bench");
    // What the renderer asks before it draws: what has changed, and where that is now.
    runtime.On(FrameStep::Draw, runtime.lifetime, [this] {
      auto& order = runtime.System<DrawOrder>();
      for (const int index : order.Changed())
        benchmark::DoNotOptimize(order.Entries()[index].graphic->GetTransform().WorldCorners());
    });
  }
  Runtime runtime;
  std::unique_ptr<XmlFile> file;
  std::shared_ptr<Template> content;
};

void FrameAtRest(benchmark::State& state) {
  const auto screen = std::make_unique<Screen>(1000);
  Template::Copy(screen->content);
  for (int i = 0; i < 3; ++i) screen->runtime.Frame();
  for (auto _ : state) screen->runtime.Frame();
}
BENCHMARK(FrameAtRest)->Unit(benchmark::kMicrosecond);

void FrameWithFiftyMoving(benchmark::State& state) {
  const auto screen = std::make_unique<Screen>(1000);
  const auto panels = Template::Copy(screen->content).Children();
  float x = 0;
  for (auto _ : state) {
    x = x < 1000 ? x + 1 : 0;
    // A button and a label in each of 25 panels.
    for (int i = 0; i < 25; ++i) {
      for (int child : {1, 2}) panels[i]->Children()[child]->transform.SetAnchoredPosition({x, 0});
    }
    screen->runtime.Frame();
  }
}
BENCHMARK(FrameWithFiftyMoving)->Unit(benchmark::kMicrosecond);

void OpenScreen(benchmark::State& state, bool isFirst) {
  const auto screen = std::make_unique<Screen>(200);
  for (auto _ : state) {
    Object& copy = Template::Copy(
        isFirst ? TemplateReader::Read(XmlFile("bench.xml", ScreenFile(200)), "bench") : screen->content);
    state.PauseTiming();
    copy.Destroy();
    screen->runtime.Frame();
    state.ResumeTiming();
  }
}
BENCHMARK_CAPTURE(OpenScreen, first, true)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(OpenScreen, later, false)->Unit(benchmark::kMicrosecond);

Routine Walk() {
  while (true) co_await NextFrame();
}

void ThousandRoutines(benchmark::State& state) {
  Runtime runtime;
  for (int i = 0; i < 1000; ++i) runtime.System<Routines>().Start(Walk(), runtime.lifetime);
  for (auto _ : state) runtime.Frame();
}
BENCHMARK(ThousandRoutines)->Unit(benchmark::kMicrosecond);

}  // namespace
