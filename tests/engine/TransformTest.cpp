/*
 * Checks the arithmetic of Transform: rectangles from anchors, pivot and offsets, world placement
 * through a chain of parents, changes of parent, and the notices that components get. Each test
 * builds a small tree, sets values and reads the results back at once; only the destruction of an
 * object waits for a frame. Expected values are worked out by hand, and places are measured from
 * the parent's pivot, which is its centre in these tests.
 */
#include <gmock/gmock.h>

#include "tests/support/EngineTest.h"

namespace {

// Compares within the rounding of a few float steps.
MATCHER_P2(IsAt, x, y, "") { return std::abs(arg.x - x) < 1e-3f && std::abs(arg.y - y) < 1e-3f; }

}  // namespace

using TransformTest = EngineTest;

TEST_F(TransformTest, RectangleFollowsItsAnchors) {
  Object& screen = scene.Create("screen");
  screen.transform.SetSize({2000, 1000});
  Transform& rect = scene.Create("rect", &screen).transform;

  struct Case {
    const char* name;
    Vector2 anchorMin, anchorMax, pivot, position, sizeDelta;
    Vector2 expectedPlace, expectedSize;
  };
  // For "top left" the anchor is the parent's corner at (-1000, 500), and adding (48, -48) gives
  // (-952, 452). For "fill" the anchors span the whole parent and the size delta is added: 2000 -
  // 96 = 1904 by 1000 - 48 = 952.
  const Case cases[] = {
      {"centre", {0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, 0.5f}, {10, 20}, {300, 100}, {10, 20}, {300, 100}},
      {"top left", {0, 1}, {0, 1}, {0, 1}, {48, -48}, {300, 100}, {-952, 452}, {300, 100}},
      {"fill", {0, 0}, {1, 1}, {0.5f, 0.5f}, {0, 0}, {-96, -48}, {0, 0}, {1904, 952}},
      {"bottom bar", {0, 0}, {1, 0}, {0.5f, 0}, {0, 0}, {0, 120}, {0, -500}, {2000, 120}},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.name);
    rect.SetAnchors(c.anchorMin, c.anchorMax);
    rect.SetPivot(c.pivot);
    rect.SetSizeDelta(c.sizeDelta);
    rect.SetAnchoredPosition(c.position);
    EXPECT_THAT(rect.LocalPosition(), IsAt(c.expectedPlace.x, c.expectedPlace.y));
    EXPECT_THAT(rect.Size(), IsAt(c.expectedSize.x, c.expectedSize.y));
  }
  // A change above reaches it at once, on inactive objects too.
  screen.SetActive(false);
  screen.transform.SetSize({1000, 400});
  // The rectangle still has the values of the last case, so it keeps its height of 120 at the
  // bottom edge, now 400 / 2 = 200 below the centre.
  EXPECT_THAT(rect.Size(), IsAt(1000, 120));
  EXPECT_THAT(rect.LocalPosition(), IsAt(0, -200));
}

TEST_F(TransformTest, SidesAndOffsetsCanBeSetAlone) {
  Object& screen = scene.Create("screen");
  screen.transform.SetSize({1000, 1000});
  Transform& rect = scene.Create("rect", &screen).transform;
  rect.SetAnchors({0, 0.5f}, {1, 0.5f});
  rect.SetPivot({0, 1});
  rect.SetOffsetMin({100, -50});
  rect.SetOffsetMax({-200, 70});
  // The anchors span 1000 in width and nothing in height: 1000 - 100 - 200 = 700 and 70 + 50 =
  // 120.
  EXPECT_THAT(rect.Size(), IsAt(700, 120));
  // The pivot is the top left corner, 100 to the right of the parent's edge at -500.
  EXPECT_THAT(rect.LocalPosition(), IsAt(-400, 70));
  EXPECT_THAT(rect.OffsetMin(), IsAt(100, -50));
  rect.SetWidth(500);
  rect.SetHeight(40);
  EXPECT_THAT(rect.Size(), IsAt(500, 40));
  EXPECT_THAT(rect.AnchorMax(), IsAt(1, 0.5f));
  // A new width or height grows from the pivot, so the top left corner has not moved.
  EXPECT_THAT(rect.AnchoredPosition(), IsAt(100, 70));
}

TEST_F(TransformTest, WorldFollowsTheWholeChain) {
  Object& canvas = scene.Create("canvas");
  canvas.transform.SetLocalScale({0.1f, 0.1f, 0.1f});
  canvas.transform.SetPosition({5, 0, 0});
  Object& turned = scene.Create("turned", &canvas);
  turned.transform.SetLocalEulerAngles({0, 0, 90});
  Object& leaf = scene.Create("leaf", &turned);
  leaf.transform.SetSize({20, 10});
  leaf.transform.SetLocalPosition({100, 0, 0});

  // The turn by 90 degrees takes (100, 0) to (0, 100), the scale makes it (0, 10), and the canvas
  // adds 5.
  EXPECT_THAT(leaf.transform.Position(), IsAt(5, 10));
  EXPECT_THAT(leaf.transform.Up(), IsAt(-1, 0));
  EXPECT_NEAR(leaf.transform.Rotation().Euler().z, 90, 1e-3);
  const auto corners = leaf.transform.WorldCorners();
  // The lower left corner is (-10, -5) in the leaf. Turned it is (5, -10), scaled (0.5, -1), and
  // added to (5, 10) it gives (5.5, 9).
  EXPECT_THAT(corners[0], IsAt(5.5f, 9));
  EXPECT_THAT(corners[1], IsAt(4.5f, 9));
  EXPECT_THAT(corners[2], IsAt(4.5f, 11));
  EXPECT_THAT(leaf.transform.ToLocal({5, 10, 0}), IsAt(0, 0));

  canvas.transform.SetPosition({0, 0, 0});
  EXPECT_THAT(leaf.transform.Position(), IsAt(0, 10));
  leaf.transform.SetPosition({1, 1, 0});
  // The way back: (1, 1) divided by the scale of 0.1 is (10, 10), and turning it by -90 degrees
  // gives (10, -10).
  EXPECT_THAT(leaf.transform.LocalPosition(), IsAt(10, -10));
}

TEST_F(TransformTest, NewParentKeepsLocalValuesOrTheWorldPlacement) {
  Object& near = scene.Create("near");
  near.transform.SetPosition({10, 0, 0});
  Object& far = scene.Create("far");
  far.transform.SetPosition({100, 0, 0});
  far.transform.SetLocalEulerAngles({0, 0, 90});
  far.transform.SetLocalScale({2, 2, 2});
  Object& child = scene.Create("child", &near);
  child.transform.SetLocalPosition({1, 2, 0});

  // With true the child stays where it is in the world, so its local values have to make up for
  // the turn and the double scale of far.
  child.SetParent(&far, true);
  EXPECT_THAT(child.transform.Position(), IsAt(11, 2));
  EXPECT_THAT(child.transform.Up(), IsAt(0, 1));
  EXPECT_THAT(child.transform.Scale(), IsAt(1, 1));
  child.transform.SetLocalPosition({1, 2, 0});
  // Without the flag the local position (1, 2) is kept and counts from near: 10 + 1 = 11.
  child.SetParent(&near);
  EXPECT_THAT(child.transform.Position(), IsAt(11, 2));
}

TEST_F(TransformTest, ComponentsHearOfChangesOnceUntilTheyRead) {
  // Counts the notices of one object. It only counts and reads nothing, as reading would make the
  // next change be told again.
  struct Listener : Component {
    void OnMoved() override { ++moves; }
    void OnResized() override { ++sizes; }
    void OnChildrenChanged() override { ++children; }
    int moves = 0, sizes = 0, children = 0;
  };
  Object& top = scene.Create("top");
  Object& fixed = scene.Create("fixed", &top);
  Object& filling = scene.Create("filling", &top);
  filling.transform.SetAnchors({0, 0}, {1, 1});
  auto* const group = top.Add<Listener>();
  auto* const still = fixed.Add<Listener>();
  auto* const stretched = filling.Add<Listener>();
  // Reading size and world placement makes later changes be told again. The counters are cleared
  // afterwards, so a test step starts from zero.
  const auto read = [&] {
    for (Object* object : {&top, &fixed, &filling}) {
      object->transform.Size();
      object->transform.LocalToWorld();
    }
    for (Listener* listener : {group, still, stretched})
      listener->moves = listener->sizes = listener->children = 0;
  };
  read();
  top.transform.SetLocalPosition({1, 0, 0});
  top.transform.SetLocalPosition({2, 0, 0});
  // Two moves without a read between them are told once. The child hears of it as well, because
  // its place in the world has changed.
  EXPECT_EQ(group->moves, 1);
  EXPECT_EQ(still->moves, 1);
  EXPECT_EQ(still->sizes, 0);

  read();
  top.transform.SetSize({100, 100});
  // Its anchors are in one point, so the parent's size does not matter to it, while filling spans
  // the parent and grows with it.
  EXPECT_EQ(still->sizes, 0);
  EXPECT_EQ(stretched->sizes, 1);

  read();
  fixed.transform.SetHeight(20);
  // A parent hears when a child changes its size, is switched off or is destroyed.
  EXPECT_EQ(group->children, 1);
  fixed.SetActive(false);
  EXPECT_EQ(group->children, 2);
  fixed.Destroy();
  // Destroy takes effect by the end of a frame, so the third notice is looked for after one.
  Frames();
  EXPECT_EQ(group->children, 3);
}
