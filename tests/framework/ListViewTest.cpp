/*
 * Scrolls and changes lists of cups and checks which items the view shows. CupView writes the uid
 * of its cup into the tag of the slot, and Seen() works out from the place of each slot which item
 * should be there and compares the two. Show() has to come first, since it fills the collection
 * and creates the list. After scrolling or a change to the collection, Frames() lets the list
 * arrange its slots.
 */
#include "framework/ui/listview/RectTransformListView.h"

#include <gmock/gmock.h>

#include "framework/RegisterTypes.h"
#include "framework/models/IIdentificable.h"
#include "framework/models/Model.h"
#include "tests/support/UiTest.h"

using namespace Qel;
using namespace Qel::UI::ListView;
using Types::Range;

namespace {

struct Cup : Models::Model, Models::IIdentificable {
  explicit Cup(int number) : id(std::to_string(number)) {}
  std::string uid() const override { return id; }
  std::string id;
};

// Shows the cup's uid as the slot's tag.
struct CupView : RectTransformItemView<Cup> {
  // Counts how often slots are filled, which shows whether scrolling reuses them sparingly.
  static inline int fills = 0;
  void Fill(const std::shared_ptr<Cup>& cup, int) override {
    GetObject().tag = cup->uid();
    ++fills;
  }
  void Clear() override { GetObject().tag = ""; }
};

struct CupList : RectTransformListView<Cup> {
  RectTransformItemView<Cup>* AddItemView(RectTransformSlotView& slot) override {
    return slot.GetObject().Add<CupView>();
  }
};

}  // namespace

// A view of 600 × 1000 units with items of 300 × 200: two in a line, five lines, and a ring of twelve slots.
class ListViewTest : public UiTest {
 protected:
  static void SetUpTestSuite() {
    RegisterEngineTypes();
    RegisterFrameworkTypes();
  }

  Object& view = Open(R"(
    <List name="view" anchor="bottom left" size="600 1000" mapping="RectTransformListMapping" ItemWrapper="."
          SlotAndItemDimensions="300 200">
      <Template field="SlotAndItemPrefab"><Object size="300 200"/></Template>
    </List>)");
  EngineUIItemWrapper& wrapper = *view.Get<EngineUIItemWrapper>();
  std::shared_ptr<Models::EventCollection<Cup>> cups = std::make_shared<Models::EventCollection<Cup>>();
  CupList* list = nullptr;

  // Both ends are included, so Cups(0, 9) makes ten.
  static List<std::shared_ptr<Cup>> Cups(int from, int to) {
    List<std::shared_ptr<Cup>> made;
    for (int number = from; number <= to; ++number) made.Add(std::make_shared<Cup>(number));
    return made;
  }
  void Show(int count) {
    cups->AddRange(Cups(0, count - 1));
    list = view.Add<CupList>();
    list->InitCollection(cups);
    Frames();
    // Forgets the fills of the first layout, so that a test counts only its own.
    CupView::fills = 0;
  }
  Object& Content() { return view.Get<ScrollView>()->Content()->GetObject(); }
  void Scroll(float to) {
    Content().transform.SetAnchoredPosition({0, to});
    Frames();
  }
  float Scrolled() { return Content().transform.AnchoredPosition().y; }

  // The cups that can be seen, line by line, each at the place that belongs to its index.
  std::string Seen(float height = 1000) {
    std::map<int, std::string> seen;
    for (const Object* slot : Content().Children()) {
      if (!slot->ActiveSelf()) continue;
      const Vector2 place = slot->transform.AnchoredPosition();
      // Distance from the top of the view to the top of the slot. Slots are 200 high, so one at
      // -200 has just left the view and one at `height` hasn't entered it yet.
      const float below = -place.y - Scrolled();
      if (below <= -200 || below >= height) continue;
      const int index = static_cast<int>(std::lround(-place.y / 200) * 2 + std::lround(place.x / 300));
      EXPECT_EQ(seen.count(index), 0u) << "two slots show item " << index;
      seen[index] = slot->tag;
      EXPECT_EQ((*cups)[index] ? (*cups)[index]->uid() : "none", slot->tag);
    }
    if (seen.empty()) return "";
    EXPECT_EQ(seen.rbegin()->first - seen.begin()->first + 1, static_cast<int>(seen.size())) << "a gap";
    return seen.begin()->second + ".." + seen.rbegin()->second;
  }
};

TEST_F(ListViewTest, LinesThatLeaveTheViewAreUsedAgain) {
  Show(100);
  EXPECT_EQ(Content().Children().size(), 12u);
  // A hundred items in pairs make 50 lines of 200 units.
  EXPECT_EQ(Content().transform.Size(), (Vector2{600, 10000}));
  EXPECT_EQ(Seen(), "0..9");
  Scroll(100);
  EXPECT_EQ(Seen(), "0..11");
  EXPECT_EQ(CupView::fills, 0);  // the spare line was ready
  Scroll(200);
  EXPECT_EQ(Seen(), "2..11");
  Scroll(201);
  EXPECT_EQ(Seen(), "2..13");
  EXPECT_EQ(CupView::fills, 2);
  EXPECT_EQ(wrapper.ActiveRange(), Range(2, 13));
  Scroll(-80);  // pulled beyond the start
  EXPECT_EQ(Seen(), "0..9");
}

TEST_F(ListViewTest, TenThousandEntriesNeedNoMoreSlots) {
  Show(10000);
  view.Get<ScrollView>()->velocity = {0, 9000};
  for (int frame = 0; frame < 200; ++frame) {
    Frames();
    Seen();
  }
  EXPECT_GT(Scrolled(), 3000);
  // 5000 lines of 200 units less the 1000 of the view.
  Scroll(999000);  // the very end, in one leap
  EXPECT_EQ(Seen(), "9990..9999");
  list->ScrollBack();
  Frames();
  EXPECT_EQ(Seen(), "0..9");
  EXPECT_EQ(Content().Children().size(), 12u);
}

TEST_F(ListViewTest, WindowStaysWithItsItemsWhenTheCollectionChanges) {
  Show(25);
  Scroll(1000);
  EXPECT_EQ(Seen(), "10..19");
  cups->Remove((*cups)[3]);  // "10" is at 9 now: its line stays in view
  Frames();
  EXPECT_EQ(Seen(), "9..18");
  EXPECT_EQ(Scrolled(), 800);
  cups->Insert(0, std::make_shared<Cup>(100));
  Frames();
  EXPECT_EQ(Seen(), "8..17");
  cups->Reset(Cups(50, 51));
  Frames();
  EXPECT_EQ(Seen(), "50..51");
  EXPECT_EQ(Scrolled(), 0);
  cups->Clear();
  Frames();
  EXPECT_EQ(Seen(), "");
  EXPECT_EQ(wrapper.ActiveRange(), Range::Empty);
  cups->Add(std::make_shared<Cup>(7));
  Frames();
  EXPECT_EQ(Seen(), "7..7");
}

TEST_F(ListViewTest, ItemsInSightKeepTheirSlotsWhenTheCollectionChanges) {
  Show(100);
  Scroll(500);
  const auto slotOf = [&](const char* uid) {
    return *std::ranges::find(Content().Children(), uid, [](const Object* slot) { return slot->tag; });
  };
  const Object* const focused = slotOf("8");
  // These are new objects with the same uids: items are recognised by uid, and "8" stays in its
  // slot.
  cups->Reset(Cups(0, 99));
  EXPECT_EQ(slotOf("8"), focused);
  // Without the first two, "8" moves from index 8 to 6, one line up, and takes its slot along.
  cups->Reset(Cups(2, 99));
  EXPECT_EQ(slotOf("8"), focused);
}

TEST_F(ListViewTest, ListFollowsItsEnd) {
  Show(25);
  // 25 items need 13 lines, 2600 units, so 1600 is the end. Three more make 14 lines, and the list
  // follows to 1800.
  Scroll(1600);
  EXPECT_EQ(Seen(), "16..24");
  cups->AddRange(Cups(25, 27));
  Frames(2);
  EXPECT_EQ(Seen(), "18..27");
  Scroll(0);
  cups->AddRange(Cups(28, 40));
  Frames(2);
  EXPECT_EQ(Seen(), "0..9");
}

TEST_F(ListViewTest, AListThatFittedItsViewIsNotAtItsEnd) {
  Show(10);
  // Ten items fill the view exactly, so its start is also its end. The new line must not pull the
  // list down.
  cups->Add(std::make_shared<Cup>(10));
  Frames(2);
  EXPECT_EQ(Seen(), "0..9");
  Scroll(200);
  EXPECT_EQ(Seen(), "2..10");
  cups->ChangeSignal.Dispatch();
  for (const float to : {100.0f, 200.0f, 0.0f}) {
    Scroll(to);
    Seen();
  }
  EXPECT_EQ(Seen(), "0..9");
  cups->Reset(Cups(0, 3));
  cups->AddRange(Cups(4, 40));
  Frames(2);
  EXPECT_EQ(Seen(), "0..9");
}

TEST_F(ListViewTest, AShortListShowsEveryRowThatJoinsIt) {
  Show(3);
  // "0" moves from index 0 to 2. If the view stayed with it, the new first line would be hidden,
  // although nine items in five lines fit.
  cups->Reset(Cups(-2, 6));
  Frames(2);
  EXPECT_EQ(Seen(), "-2..6");
}

TEST_F(ListViewTest, ScrollBarBelongsToTheList) {
  Object& track = Make<Graphic, ScrollBar>("bar", {600, 0, 20, 1000});
  auto& bar = *track.Get<ScrollBar>();
  view.Get<ScrollView>()->SetVerticalBar(&bar);
  Show(100);
  // The view shows 1000 of 10000 units, a tenth, which makes the handle 0.05 + 0.09 = 0.14 long.
  EXPECT_FLOAT_EQ(bar.Size(), 0.05f + 0.9f * 0.1f);
  EXPECT_EQ(bar.GetDirection(), ScrollBar::Direction::TopToBottom);
  bar.Set(1);  // one viewport for each change, so that nothing is skipped
  EXPECT_EQ(Scrolled(), 1000);
  Frames();
  EXPECT_EQ(Seen(), "10..19");
  list->CleanUp();
  list->InitCollection(cups);
  // The bar must still follow after the list was cleaned up and started again; 9000 is the end.
  Scroll(9000);
  EXPECT_EQ(bar.Value(), 1);
  // Five items take three lines, 600 units, so there is nothing to scroll and the bar hides.
  cups->Reset(Cups(0, 4));
  Frames();
  EXPECT_FALSE(track.ActiveSelf());
}

TEST_F(ListViewTest, LargerWindowShowsMoreLines) {
  Show(100);
  Scroll(1000);
  view.transform.SetHeight(1600);
  Frames(2);
  EXPECT_EQ(Seen(1600), "10..25");
  EXPECT_EQ(wrapper.ActiveRange(), Range(10, 25));
  view.transform.SetHeight(600);
  Frames(2);
  EXPECT_EQ(Seen(600), "10..15");
  Scroll(1300);
  EXPECT_EQ(Seen(600), "12..19");
}

TEST(RangeCalc, TellsWhereAWindowLies) {
  using Qel::Types::Range;
  using Qel::UI::ListView::RangeCalc;
  const Range all(0, 20);
  // A window that touches an end gives 0 or 1. Otherwise its centre counts: 4 to 6 has its centre
  // at 5, and 5 / 20 is 0.25.
  EXPECT_EQ(RangeCalc::CenterAt(all, {0, 9}), 0);
  EXPECT_EQ(RangeCalc::CenterAt(all, {4, 6}), 0.25f);
  EXPECT_EQ(RangeCalc::CenterAt(all, {11, 20}), 1);
  EXPECT_EQ(RangeCalc::CenterAt(all, Range::Empty), 0);
  EXPECT_EQ(RangeCalc::PercentageOf({1, 20}, 5), 0.25f);
  EXPECT_EQ(RangeCalc::PercentageOf(Range::Empty, 5), 0);
}

TEST_F(ListViewTest, AListWithoutItsMappingSaysWhatItLacks) {
  const auto fill = [&] { scene.Create("List").Add<CupList>()->InitCollection(cups); };
  EXPECT_THAT(fill, testing::ThrowsMessage<InvalidOperationError>(
                        "RectTransformListView is missing a RectTransformListMapping"));
}

TEST_F(ListViewTest, IndicatorShowsThatThereIsNothing) {
  Object& indicator = Make("nothing", {0, 0, 10, 10});
  view.Get<RectTransformListMapping>()->EmptyCollectionIndicator = &indicator;
  Show(0);
  EXPECT_TRUE(indicator.ActiveSelf());
  // No Frames() follows, because the indicator has to react to the collection at once.
  cups->AddRange(Cups(0, 2));
  EXPECT_FALSE(indicator.ActiveSelf());
}
