/*
 * Measures a frame in which a list of 10,000 players scrolls, and a single move of the pointer
 * over that list. Both benchmarks start from a Ranking, which reads a screen from XML, copies it
 * into the scene and gives its scroll view a PlayerList with the players. The list asks
 * AddItemView for the view of a slot, and Fill writes the player into it. Time stands still unless
 * the benchmark moves it on.
 */
#include <benchmark/benchmark.h>

#include <memory>
#include <string>

#include "base/Clock.h"
#include "engine/RegisterTypes.h"
#include "engine/render/Label.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "engine/templates/TemplateReader.h"
#include "engine/ui/Pointer.h"
#include "framework/RegisterTypes.h"
#include "framework/models/IIdentificable.h"
#include "framework/models/Model.h"
#include "framework/ui/listview/RectTransformListView.h"

// A long list under the player's finger, without drawing.

namespace {

using namespace Qel;

struct Player : Models::Model, Models::IIdentificable {
  explicit Player(int number) : id(std::to_string(number)) {}
  std::string uid() const override { return id; }
  std::string id;
};

struct PlayerView : UI::ListView::RectTransformItemView<Player> {
  void Fill(const std::shared_ptr<Player>& player, int) override {
    // The template has to contain an object called "Name" with a Label, since both results are
    // used at once.
    GetObject().Find("Name")->Get<Label>()->SetText("Player " + player->id);
  }
  void Clear() override {}
};

struct PlayerList : UI::ListView::RectTransformListView<Player> {
  UI::ListView::RectTransformItemView<Player>* AddItemView(
      UI::ListView::RectTransformSlotView& slot) override {
    // The view sits on the slot's own object, so that Fill searches only below that slot.
    return slot.GetObject().Add<PlayerView>();
  }
};

struct Ranking {
  Ranking() {
    // Both registrations come before the reading, which has to know the types behind the XML
    // names.
    RegisterEngineTypes();
    RegisterFrameworkTypes();
    // A list 1300 high with rows of 130 shows ten full rows at a time.
    const XmlFile file("bench.xml", R"(
      <Canvas>
        <List mapping="RectTransformListMapping" ItemWrapper="." size="1200 1300" SlotAndItemDimensions="1200 130">
          <Template field="SlotAndItemPrefab">
            <Surface style="row" size="1200 130">
              <Label name="Place" anchor="left" size="100 130"/>
              <Label name="Name" anchor="fill" margin="140 0 0 0"/>
            </Surface>
          </Template>
        </List>
      </Canvas>)");
    Object& screen = Template::Copy(TemplateReader::Read(file, "bench"));
    view = screen.GetInChildren<ScrollView>();
    auto players = std::make_shared<Models::EventCollection<Player>>();
    List<std::shared_ptr<Player>> all;
    for (int number = 0; number < 10000; ++number) all.Add(std::make_shared<Player>(number));
    // The players are added in one go and before the list gets the collection, so it starts with
    // the full number instead of following 10,000 additions.
    players->AddRange(all);
    view->GetObject().Add<PlayerList>()->InitCollection(players);
    // The first frame has the work of building the screen, so it runs before the measurement.
    runtime.Frame();
  }
  // Has to stay above the runtime, whose initializer uses it: members are initialized in the order
  // of their declaration.
  std::shared_ptr<ManualTime> time = std::make_shared<ManualTime>();
  Runtime runtime{RuntimeOptions{.time = time}};
  ScrollView* view = nullptr;
};

// One line further in each frame: one slot is bound to another item.
void ScrollTenThousand(benchmark::State& state) {
  Ranking ranking;
  Transform& content = *ranking.view->Content();
  float scrolled = 0;
  for (auto _ : state) {
    // The rows are 1,300,000 high together. The first value past the limit is 1,000,090, and the
    // next round starts at the top again, so the end is never reached.
    scrolled = scrolled < 1000000 ? scrolled + 130 : 0;
    content.SetAnchoredPosition({0, scrolled});
    ranking.time->Pass(1.0 / 60);
    ranking.runtime.Frame();
  }
}
BENCHMARK(ScrollTenThousand)->Unit(benchmark::kMicrosecond);

void MovePointer(benchmark::State& state) {
  Ranking ranking;
  Pointer& pointer = ranking.runtime.System<Pointer>();
  float x = 0;
  // Assigns x inside the argument: it climbs to 1900 and falls back to 0, so each call gets a new
  // position.
  for (auto _ : state) pointer.Move({x = x < 1900 ? x + 1 : 0, 700});
}
BENCHMARK(MovePointer)->Unit(benchmark::kMicrosecond);

}  // namespace
