/*
 * Drives buttons, toggles, sliders and scroll bars with a simulated pointer and checks what they
 * tell their listeners and looks. Each test places a control in a known rectangle, attaches
 * listeners that record the calls, and then clicks, drags or sets values from code. The recorded
 * lists show both the values and the calls that must not happen, such as those for a value that
 * stays the same.
 */
#include <gmock/gmock.h>

#include "engine/render/Theme.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Cursor.h"
#include "engine/ui/ScrollBar.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "tests/support/UiTest.h"

using testing::ElementsAre;
using testing::FloatEq;

namespace {

struct StateWitness : Component, IControlLook {
  std::vector<LookState> states;
  void ShowState(LookState state) override { states.push_back(state); }
};

}  // namespace

using ControlTest = UiTest;

TEST_F(ControlTest, ButtonCallsEachListenerUntilItIsRemoved) {
  auto& button = *Make<Graphic, Button>("button", {0, 0, 100, 100}).Get<Button>();
  std::string calls;
  Lifetime screen;
  button.Clicked.AddListener(screen, [&] {
    calls += 'a';
    throw std::runtime_error("first listener failed");
  });
  // Kept as an object so that it can be named again for removal. Added twice it is called twice,
  // and one removal takes away both.
  const Qel::Signals::Listener<> twice([&] { calls += 'b'; });
  button.Clicked.AddListener(runtime.lifetime, twice);
  button.Clicked.AddListener(runtime.lifetime, twice);
  Click({50, 50});
  // The first listener throws after writing its letter; the error is logged and the others are
  // still called.
  EXPECT_EQ(calls, "abb");
  EXPECT_TRUE(TakeLog("first listener failed"));
  screen.End();
  Click({50, 50});
  EXPECT_EQ(calls, "abbbb");
  button.Clicked.RemoveListener(twice);
  Click({50, 50});
  EXPECT_EQ(calls, "abbbb");
}

TEST_F(ControlTest, ControlIsUsableOnlyWithItsSwitchAndAllGroupsAbove) {
  Object& panel = Make<CanvasGroup>("panel", {0, 0, 100, 100});
  Object& object = Make<Graphic, Button>("button", {0, 0, 100, 100}, panel);
  auto& button = *object.Get<Button>();
  auto& look = *Make<StateWitness>("label", {0, 0, 10, 10}, object).Get<StateWitness>();
  int clicks = 0;
  button.Clicked.AddListener(runtime.lifetime, [&] { ++clicks; });

  Click({50, 50});
  // The look sits on a child of the button and is told as well: one click shows the pointer
  // arriving, the press and the release.
  EXPECT_THAT(look.states, ElementsAre(LookState::Highlighted, LookState::Pressed, LookState::Highlighted));
  panel.Get<CanvasGroup>()->SetInteractable(false);
  Click({50, 50});
  EXPECT_EQ(button.State(), LookState::Disabled);
  EXPECT_EQ(CursorFor(pointer.Now()), Cursor::Arrow);
  // The pointer hasn't moved since the click, yet the cursor changes as soon as the group is
  // usable again.
  panel.Get<CanvasGroup>()->SetInteractable(true);
  EXPECT_EQ(CursorFor(pointer.Now()), Cursor::Hand);
  Move({500, 50});
  EXPECT_EQ(CursorFor(pointer.Now()), Cursor::Arrow);
  EXPECT_EQ(button.State(), LookState::Rest);
  button.SetInteractable(false);
  Click({50, 50});
  button.SetInteractable(true);
  EXPECT_EQ(clicks, 1);
  Click({50, 50});
  EXPECT_EQ(clicks, 2);
}

TEST_F(ControlTest, ToggleTellsOnlyRealChanges) {
  auto& toggle = *Make<Graphic, Toggle>("toggle", {0, 0, 100, 100}).Get<Toggle>();
  std::vector<bool> changes;
  toggle.Changed.AddListener(runtime.lifetime, [&](bool on) { changes.push_back(on); });
  Click({50, 50});
  toggle.Set(true);
  toggle.SetSilently(false);
  toggle.Set(true);
  // The click and the last Set are told. The first Set finds the toggle on already, and the silent
  // one changes it without a word.
  EXPECT_THAT(changes, ElementsAre(true, true));
  EXPECT_EQ(toggle.State(), LookState::On);
}

TEST_F(ControlTest, SliderStaysBetweenNoneAndAllAndFollowsThePointer) {
  Object& object = Make<Graphic, Slider>("slider", {100, 100, 200, 50});
  Object& fill = Make("fill", {0, 0, 0, 0}, object);
  auto& slider = *object.Get<Slider>();
  slider.SetFill(&fill);
  std::vector<float> changes;
  slider.Changed.AddListener(runtime.lifetime, [&](float value) {
    changes.push_back(value);
    slider.Set(value);  // as views do; it must not go round in circles
  });
  slider.Set(2);
  slider.Set(1);
  Press({200, 110});
  Move({250, 300});
  Move({9000, 0});
  Release({9000, 0});
  // Set(2) is cut to 1, and Set(1) then changes nothing. The slider runs from x = 100 to 300, so
  // 200 gives 0.5, 250 gives 0.75, and a pointer far beyond its end gives 1. Height plays no part
  // while dragging.
  EXPECT_THAT(changes, ElementsAre(1, FloatEq(0.5f), FloatEq(0.75f), 1));
  EXPECT_EQ(fill.transform.Width(), 200);
  slider.SetInteractable(false);
  Click({110, 110});
  EXPECT_EQ(slider.Value(), 1);
}

TEST_F(ControlTest, ScrollBarMovesWithItsHandle) {
  Object& object = Make<Graphic, ScrollBar>("bar", {0, 0, 20, 1000});
  Object& handle = Make("handle", {0, 0, 0, 0}, object);
  auto& bar = *object.Get<ScrollBar>();
  bar.SetHandle(&handle);
  bar.SetDirection(ScrollBar::Direction::TopToBottom);
  bar.SetSize(0.2f);
  EXPECT_FLOAT_EQ(handle.transform.WorldCorners()[1].y, object.transform.WorldCorners()[1].y);
  std::vector<float> changes;
  bar.Changed.AddListener(runtime.lifetime, [&](float value) { changes.push_back(value); });
  Press({10, 900});  // on the handle: nothing moves yet
  Move({10, 500});
  Release({10, 500});
  Click({10, 180});  // beside it: it comes
  bar.Set(1);
  // The handle takes 200 of 1000, which leaves a path of 800. Dragging it down by 400 gives 0.5.
  // The click at 180 brings the middle of the handle there, 720 below its first place at 900,
  // which gives 0.9.
  EXPECT_THAT(changes, ElementsAre(FloatEq(0.5f), FloatEq(0.9f), 1));
}
