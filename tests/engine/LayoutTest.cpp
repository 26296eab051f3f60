/*
 * Checks where layout groups and fitters put objects and how large they make them. A test builds a
 * small tree, sets spacing, padding or stretch, lets Frames run the layout and compares rectangles
 * with a worked result; RebuildNow does the same for one group without a frame. Places count from
 * the parent's lower left corner with y upwards, so the top child has the highest y.
 */
#include "engine/render/Label.h"
#include "engine/ui/AspectFitter.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/SizeFitter.h"
#include "tests/support/UiTest.h"

class LayoutTest : public UiTest {
 protected:
  // Takes the lower left corner of the object into its parent's space and subtracts the parent's
  // own corner, so the result doesn't depend on where the parent's origin lies. The place is
  // rounded, the size is not.
  static Rect PlaceOf(const Object& object) {
    const Vector3 corner = object.Parent()->transform.ToLocal(object.transform.WorldCorners()[0]);
    const Vector2 place = Vector2(corner) - object.Parent()->transform.LocalRect().Corner();
    return {std::round(place.x), std::round(place.y), object.transform.Width(), object.transform.Height()};
  }
};

TEST_F(LayoutTest, ColumnPlacesActiveChildrenFromTheTop) {
  Object& column = Make<VerticalLayoutGroup>("column", {0, 0, 400, 600});
  Object& a = Make("a", {0, 0, 100, 100}, column);
  Object& hidden = Make("hidden", {0, 0, 100, 100}, column);
  Object& b = Make("b", {0, 0, 200, 50}, column);
  hidden.SetActive(false);
  auto& group = *column.Get<VerticalLayoutGroup>();
  group.SetSpacing(10);
  // Left 20 and top 30: 600 - 30 - 100 puts a at 470, and 470 - 10 - 50 puts b at 410. The content
  // is 20 + 200 wide and 30 + 100 + 10 + 50 high.
  group.SetPadding({20, 30, 0, 0});
  group.SetAlignment({0, 1});
  Frames();
  EXPECT_EQ(PlaceOf(a), (Rect{20, 470, 100, 100}));
  EXPECT_EQ(PlaceOf(b), (Rect{20, 410, 200, 50}));
  EXPECT_EQ(group.ContentSize(), (Vector2{220, 190}));

  hidden.SetActive(true);  // counts in the same frame, as does what goes
  a.SetActive(false);
  a.Destroy();
  Frames();
  EXPECT_EQ(PlaceOf(hidden), (Rect{20, 470, 100, 100}));
  column.transform.SetHeight(1000);
  group.SetReversed(true);
  group.RebuildNow();
  // Reversed, b is first from the top: 1000 - 30 - 50.
  EXPECT_EQ(PlaceOf(b), (Rect{20, 920, 200, 50}));
}

TEST_F(LayoutTest, RowSharesOutWhatIsLeft) {
  Object& row = Make<HorizontalLayoutGroup>("row", {0, 0, 500, 100});
  Object& label = Make<LayoutElement>("label", {0, 0, 10, 40}, row);
  Object& value = Make("value", {0, 0, 120, 40}, row);
  label.Get<LayoutElement>()->SetStretch(1);
  row.Get<HorizontalLayoutGroup>()->SetStretchesAcross(true);
  Frames();
  // The label takes 500 - 120 and ignores its own width of 10; both grow across to the full height
  // of 100.
  EXPECT_EQ(PlaceOf(label), (Rect{0, 0, 380, 100}));
  EXPECT_EQ(PlaceOf(value), (Rect{380, 0, 120, 100}));
  row.transform.SetWidth(300);
  Frames();
  EXPECT_EQ(PlaceOf(label), (Rect{0, 0, 180, 100}));
}

TEST_F(LayoutTest, GridFillsRowsWithAsManyCellsAsFit) {
  Object& object = Make<GridLayoutGroup>("grid", {0, 0, 350, 500});
  auto& grid = *object.Get<GridLayoutGroup>();
  grid.SetCellSize({100, 50});
  grid.SetGap({10, 20});
  grid.SetPadding({20, 30, 10, 0});  // three cells fit exactly
  std::vector<Object*> cells;
  for (int i = 0; i < 5; ++i) cells.push_back(&Make("cell", {0, 0, 1, 1}, object));
  cells[1]->SetActive(false);
  Frames();
  // The hidden cell leaves no gap: cell 3 is third in the row at 20 + 2 * 110, and cell 4 starts
  // the next at 420 - 20 - 50.
  EXPECT_EQ(PlaceOf(*cells[0]), (Rect{20, 420, 100, 50}));
  EXPECT_EQ(PlaceOf(*cells[3]), (Rect{240, 420, 100, 50}));
  EXPECT_EQ(PlaceOf(*cells[4]), (Rect{20, 350, 100, 50}));
  EXPECT_EQ(grid.ContentSize(), (Vector2{350, 150}));

  object.transform.SetWidth(340);  // two columns, in the middle
  Frames();
  // Two columns take 210 of the 310 inside the padding; half of the remaining 100 plus 20 gives
  // 70.
  EXPECT_EQ(PlaceOf(*cells[3]), (Rect{70, 350, 100, 50}));
  object.transform.SetWidth(40);
  Frames();
  // 20 + 100 + 10 wide, wider than the grid itself, and 30 + 4 * 50 + 3 * 20 high.
  EXPECT_EQ(grid.ContentSize(), (Vector2{130, 290})) << "one column at least";
}

// An inner group that grows makes everything around it grow, all in one pass.
TEST_F(LayoutTest, OuterSizesFollowInnerOnes) {
  Object& outer = Make<VerticalLayoutGroup, SizeFitter>("outer", {0, 0, 400, 0});
  Object& inner = Make<VerticalLayoutGroup, SizeFitter>("inner", {0, 0, 400, 0}, outer);
  Object& next = Make("next", {0, 0, 100, 50}, outer);
  for (int i = 0; i < 3; ++i) Make("row", {0, 0, 100, 100}, inner);
  Frames();
  EXPECT_EQ(inner.transform.Height(), 300);
  EXPECT_EQ(outer.transform.Height(), 350);
  EXPECT_EQ(PlaceOf(next).y, 0);
}

TEST_F(LayoutTest, ColumnMakesRoomForAGrowingText) {
  Object& column = Make<VerticalLayoutGroup, SizeFitter>("column", {0, 0, 600, 0});
  Object& news = Make<Label, SizeFitter>("news", {0, 0, 600, 0}, column);
  auto& label = *news.Get<Label>();
  label.SetWraps(true);
  label.SetText("Short");
  Frames();
  // Measured rather than fixed, since the height of a line depends on the font.
  const float line = column.transform.Height();
  EXPECT_GT(line, 20);
  label.SetText("This week a whole cup waits for every collector who has a team of his own");
  Frames();
  EXPECT_GT(column.transform.Height(), 2 * line);
  EXPECT_EQ(column.transform.Height(), news.transform.Height());
}

TEST_F(LayoutTest, AspectFitterKeepsTheShape) {
  Object& frame = Make("frame", {0, 0, 400, 300});
  Object& picture = Make<AspectFitter>("picture", {0, 0, 100, 100}, frame);
  auto& fitter = *picture.Get<AspectFitter>();
  fitter.SetRatio(2);
  Frames();
  EXPECT_EQ(picture.transform.Size(), (Vector2{100, 50}));
  fitter.SetFit(AspectFitter::Fit::Inside);
  Frames();
  EXPECT_EQ(picture.transform.Size(), (Vector2{400, 200}));
  fitter.SetFit(AspectFitter::Fit::Outside);
  Frames();
  // Outside covers the frame, so the height of 300 decides; at a height of 150 the width decides
  // and gives 400 by 200.
  EXPECT_EQ(picture.transform.Size(), (Vector2{600, 300}));
  frame.transform.SetHeight(150);
  Frames();
  EXPECT_EQ(picture.transform.Size(), (Vector2{400, 200}));
}
