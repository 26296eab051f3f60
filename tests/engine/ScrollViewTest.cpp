/*
 * Drives a scroll view with pointer input, direct placement and a scroll bar, and compares where
 * its content ends up. The fixture builds one view with its content and collects the vertical
 * positions that Moved reports. Most effects need a frame, so the tests call Frames or Advance
 * between an input and the check of its result.
 */
#include "engine/ui/ScrollView.h"

#include "engine/ui/Button.h"
#include "tests/support/UiTest.h"

// A view of 500 × 400 units onto a content of 500 × 2000.
class ScrollViewTest : public UiTest {
 protected:
  // MakeContent parents its object to view, so view has to be declared, and thereby initialised,
  // before content.
  Object& view = Make<Graphic, ScrollView>("view", {100, 100, 500, 400});
  Object& content = MakeContent();
  ScrollView& scroll = *view.Get<ScrollView>();
  std::vector<float> positions;

  ScrollViewTest() {
    scroll.SetContent(&content);
    scroll.horizontal = false;
    Frames();
    // Added after the first frames, so that positions holds nothing from the setup.
    scroll.Moved.AddListener(runtime.lifetime, [this](Vector2 position) { positions.push_back(position.y); });
  }
  Object& MakeContent() {
    Object& object = scene.Create("content", &view);
    // With anchor and pivot at the top left, the offset is 0 at the top and 2000 - 400 = 1600 at
    // the bottom.
    object.transform.SetAnchors({0, 1}, {0, 1});
    object.transform.SetPivot({0, 1});
    object.transform.SetSizeDelta({500, 2000});
    return object;
  }
  float Offset() { return content.transform.AnchoredPosition().y; }
  void Drag(float from, float to) {
    Press({200, from});
    Move({200, from + 20});
    Move({200, to});
  }
};

TEST_F(ScrollViewTest, PositionRunsFromTopToBottom) {
  EXPECT_EQ(scroll.Position(), (Vector2{0, 1}));
  // The share counts from the bottom: (1 - 0.25) × 1600 = 1200.
  scroll.SetPosition({0, 0.25f});
  EXPECT_FLOAT_EQ(Offset(), 1200);
  content.transform.SetAnchoredPosition({0, 800});
  EXPECT_TRUE(positions.empty());
  Frames(5);  // told once for each frame with a movement
  EXPECT_EQ(positions, std::vector{0.5f});
}

TEST_F(ScrollViewTest, ContentFollowsTheDragAndRunsOn) {
  Press({200, 150});
  Move({200, 160});  // the drag begins here
  // The way counts from 160, where the drag began, so the offset becomes 100 and not 110.
  Move({200, 260});
  Frames();
  EXPECT_FLOAT_EQ(Offset(), 100);
  Move({200, 360});
  Frames();
  Release({200, 360});
  EXPECT_FLOAT_EQ(Offset(), 200);
  EXPECT_GT(scroll.velocity.y, 100);
  const float speed = scroll.velocity.y;
  Advance(1);
  EXPECT_NEAR(scroll.velocity.y, speed * 0.135f, speed * 0.01f);
  const float thrown = Offset();
  EXPECT_GT(thrown, 300);
  Press({200, 150});  // a finger stops it
  Release({200, 150});
  Frames(10);
  EXPECT_FLOAT_EQ(Offset(), thrown);
}

TEST_F(ScrollViewTest, ContentSpringsBackFromBeyondItsEnds) {
  Press({200, 450});
  Move({200, 440});
  Move({200, 240});
  // The finger has gone 200 beyond the top end, but the content follows only part of the way.
  EXPECT_LT(Offset(), -50);
  EXPECT_GT(Offset(), -150);  // it follows ever more slowly
  Release({200, 240});
  Frames();
  EXPECT_LT(Offset(), -20);
  Advance(1);
  EXPECT_NEAR(Offset(), 0, 1e-3);
  positions.clear();
  Frames(5);
  EXPECT_TRUE(positions.empty());

  // Without elasticity a single frame puts the content back at its end.
  scroll.elasticity = 0;
  content.transform.SetAnchoredPosition({0, 5000});
  Frames();
  EXPECT_FLOAT_EQ(Offset(), 1600);
}

TEST_F(ScrollViewTest, WheelStopsAtTheEnds) {
  Move({200, 200});
  pointer.Wheel({0, -3});
  // Three steps of 150 units each. Ten steps back would lead to -1050 but stop at 0.
  EXPECT_FLOAT_EQ(Offset(), 450);
  pointer.Wheel({0, 10});
  EXPECT_FLOAT_EQ(Offset(), 0);
}

TEST_F(ScrollViewTest, AttachedBarMirrorsThePositionAndMovesTheContent) {
  auto& bar = *Make<Graphic, ScrollBar>("bar", {600, 100, 20, 400}).Get<ScrollBar>();
  bar.SetDirection(ScrollBar::Direction::BottomToTop);
  scroll.SetVerticalBar(&bar);
  Frames();
  EXPECT_FLOAT_EQ(bar.Value(), 1);
  // The view shows 400 of 2000 units.
  EXPECT_FLOAT_EQ(bar.Size(), 0.2f);
  bar.Set(0.5f);
  EXPECT_FLOAT_EQ(Offset(), 800);
  // Content of 300 fits into the view of 400, so the bar has nothing to scroll and is hidden.
  content.transform.SetHeight(300);
  Frames();
  EXPECT_FALSE(bar.GetObject().ActiveSelf());
  scroll.SetVerticalBar(nullptr);
  bar.Set(0);
  EXPECT_EQ(scroll.Position().y, 1);
}

TEST_F(ScrollViewTest, ButtonInTheListClicksOnlyWithoutADrag) {
  auto& button = *Make<Graphic, Button>("button", {0, 0, 500, 2000}, content).Get<Button>();
  int clicks = 0;
  button.Clicked.AddListener(runtime.lifetime, [&] { ++clicks; });
  Click({200, 200});
  Press({200, 200});
  Move({200, 300});
  Release({200, 300});
  EXPECT_EQ(clicks, 1);
}
