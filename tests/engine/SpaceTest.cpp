/*
 * Checks that elements inside a Space are hit at the screen point where the main camera shows
 * them, whatever the window's width and the placement of the object around them. World points go
 * through the camera to the screen and from there into the hit test. A last step checks that a
 * press is cut short once something covers its target.
 */
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/ui/Graphic.h"
#include "tests/support/UiTest.h"

namespace {

struct Pressed : Component, IPointerDown, IPointerUp {
  std::vector<bool> ends;  // whether each was cut short
  void OnPointerDown(const PointerEvent&) override {}
  void OnPointerUp(const PointerEvent&) override {
    ends.push_back(Runtime::Current().System<Pointer>().IsCutShort());
  }
};

using SpaceTest = UiTest;

TEST_F(SpaceTest, WhatLiesInTheWorldIsHitWhereTheMainCameraSeesIt) {
  Object& eye = scene.Create("Eye");
  eye.tag = Camera::MainTag;
  eye.transform.SetPosition({0, 2, -2});
  eye.transform.SetLocalEulerAngles({45, 0, 0});
  const Camera& camera = *eye.Add<Camera>();
  Object& screen = Open(R"(<Object position="300 100" rotation="20" scale="2">
    <Space order="-8">
      <Canvas order="-4"><Plain name="Lifted" position="0.5 0" depth="0.2" rotation="90 0 0" scale="0.001" size="100 100"/></Canvas>
      <Plain name="Card" position="0.5 0" depth="0.1" rotation="90 0 0" scale="0.001" size="400 400"/>
    </Space>
  </Object>)");
  const auto at = [&](Vector3 point) { return Vector2(camera.WorldToScreen(point)); };
  const auto hit = [&](Vector3 point) {
    return hits.At(at(point)).object ? hits.At(at(point)).object->name : "";
  };

  // Narrower windows show the same width of the scene as one of 4:3.
  for (const int width : {1600, 1200, 900, 500}) {
    runtime.System<Screen>().Resize(width, 900);
    screen.transform.SetAnchoredPosition({static_cast<float>(width), 0});
    runtime.Frame();
    // At 1200 × 900 the point lies at 0.844 of the width, and narrower windows keep that share.
    // The wider 1600 shows more of the scene, so it moves in to 0.758.
    EXPECT_NEAR(at({1.5f, 0, 0}).x / static_cast<float>(width), width == 1600 ? 0.758f : 0.844f, 0.001f);
    // Card is 400 × 0.001 = 0.4 wide around 0.5 and so ends at 0.7, between these two points.
    EXPECT_EQ(hit({0.68f, 0, -0.08f}), "Card");
    EXPECT_EQ(hit({0.72f, 0, -0.08f}), "");
    // Card covers this point too, but Lifted is in the canvas of the higher order.
    EXPECT_EQ(hit({0.5f, 0, 0.2f}), "Lifted");
  }

  // A reference into the component, so it shows what later presses add.
  const auto& ends = scene.Find("Card")->Add<Pressed>()->ends;
  Click(at({0.5f, 0, 0}));
  Press(at({0.5f, 0, 0}));
  Make<Graphic>("Popup", {-10, -10, 9000, 9000});
  runtime.Frame();
  EXPECT_EQ(ends, (std::vector{false, true}));
}

}  // namespace
