#include <benchmark/benchmark.h>

#include <array>
#include <filesystem>
#include <fstream>

#include "engine/RegisterTypes.h"
#include "engine/resources/Resources.h"
#include "engine/runtime/Routines.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "engine/templates/Elements.h"
#include "engine/templates/Field.h"

// The bare scene, without graphics: what a frame, a copy and a routine cost by themselves.

namespace {

struct Bystander : Component {
  void SetText(const std::string& value) { text = value; }
  std::string text;
};

struct ListMapping : Component {
  Fields<Bystander> Items{this, "Items"};
};

// 1,000 objects: 100 rows of 9 elements.
std::vector<Object*> MakeRows(Scene& scene) {
  std::vector<Object*> rows;
  for (int i = 0; i < 100; ++i) {
    Object& row = scene.Create("row");
    rows.push_back(&row);
    for (int k = 0; k < 9; ++k) scene.Create("element", &row).Add<Bystander>();
  }
  return rows;
}

void FrameAtRest(benchmark::State& state) {
  Runtime runtime;
  MakeRows(runtime.System<Scene>());
  runtime.Frame();
  for (auto _ : state) runtime.Frame();
}
BENCHMARK(FrameAtRest)->Unit(benchmark::kMicrosecond);

// Fifty rows move, and the places of all that lies in them are read.
void FrameWithMovement(benchmark::State& state) {
  Runtime runtime;
  const auto rows = MakeRows(runtime.System<Scene>());
  float way = 0;
  for (auto _ : state) {
    ++way;
    for (int i = 0; i < 50; ++i) rows[i]->transform.SetAnchoredPosition({way, 0});
    runtime.Frame();
    for (const Object* row : rows) {
      for (const Object* element : row->Children())
        benchmark::DoNotOptimize(element->transform.LocalToWorld());
    }
  }
}
BENCHMARK(FrameWithMovement)->Unit(benchmark::kMicrosecond);

class TemplateFile {
 public:
  TemplateFile() {
    [[maybe_unused]] static const bool once = [] {
      RegisterEngineTypes();
      Class::Name<ListMapping>("BenchMapping");
      Elements::Add<Bystander>("Bystander");
      Elements::Setting("bench-text", &Bystander::SetText);
      return true;
    }();
    std::filesystem::create_directories(folder);
    std::ofstream file(folder / "List.xml");
    file << "<Object mapping='BenchMapping'>";
    for (int i = 0; i < 199; ++i)
      file
          << "<Bystander field='Items' anchor='top left' position='0 -40' size='400 96' bench-text='Entry'/>";
    file << "</Object>";
  }
  ~TemplateFile() { std::filesystem::remove_all(folder); }
  const std::filesystem::path folder = std::filesystem::temp_directory_path() / "brivantor-bench";
};

void OpenTemplate(benchmark::State& state) {
  const TemplateFile file;
  Runtime runtime({.resources = file.folder});
  for (auto _ : state) {
    Object& copy = Template::Copy(Resources::Current().Load<Template>("List"));
    state.PauseTiming();
    copy.Destroy();
    Resources::Current().UnloadUnused();
    runtime.Frame();
    runtime.Frame();
    state.ResumeTiming();
  }
}
BENCHMARK(OpenTemplate)->Unit(benchmark::kMicrosecond);

void CopyTemplate(benchmark::State& state) {
  const TemplateFile file;
  Runtime runtime({.resources = file.folder});
  const auto list = Resources::Current().Load<Template>("List");
  for (auto _ : state) {
    Object& copy = Template::Copy(list);
    state.PauseTiming();
    copy.Destroy();
    runtime.Frame();
    state.ResumeTiming();
  }
}
BENCHMARK(CopyTemplate)->Unit(benchmark::kMicrosecond);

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
