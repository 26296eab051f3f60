/*
 * Moves the main camera between the recorded places of two others and checks position, field of
 * view and far plane on the way. The fixture makes each far plane twice the field of view, so 80
 * or 40 tells whose values were taken over. A movement runs only once it is played, and Advance()
 * supplies its time.
 */
#include "framework/camerahelper/CameraMan.h"

#include "tests/support/EngineTest.h"

using Qel::CameraHelper::CameraMan;

class CameraManTest : public EngineTest {
 protected:
  Camera& Add(const std::string& name, Vector3 position, float fieldOfView) {
    Camera& camera = *scene.Create(name).Add<Camera>();
    camera.GetTransform().SetPosition(position);
    camera.fieldOfView = fieldOfView;
    camera.farPlane = 2 * fieldOfView;
    return camera;
  }
  Camera& main = Add("Main", {}, 60);
  Camera& top = Add("Top", {0, 10, 0}, 40);
  Camera& near = Add("Near", {0, 0, 4}, 20);
};

TEST_F(CameraManTest, MovesBetweenRecordedPlaces) {
  CameraMan cameraMan({&top, &near}, main, &top);
  EXPECT_EQ(main.GetTransform().Position(), Vector3(0, 10, 0));
  EXPECT_EQ(main.farPlane, 80);
  top.GetTransform().SetPosition({7, 7, 7});  // too late

  bool done = false;
  cameraMan.FadeTo("Near", 1)->Play([&] { done = true; });
  Advance(0.5);
  EXPECT_FALSE(done);
  const float halfway = main.fieldOfView;
  EXPECT_LT(halfway, 40);
  EXPECT_GT(halfway, 20);

  // Another movement begins where the first one is stopped.
  auto back = cameraMan.FadeTo("Top", 1);
  // Nothing has played `back` yet. Asking for it has already stopped the first movement, so the
  // view keeps its halfway value.
  Advance(0.5);
  EXPECT_EQ(main.fieldOfView, halfway);
  back->Play([&] { done = true; });
  Advance(1.1);
  EXPECT_TRUE(done);
  EXPECT_EQ(main.GetTransform().Position(), Vector3(0, 10, 0));
  EXPECT_EQ(main.farPlane, 80);

  done = false;
  cameraMan.FadeTo("Top", 1)->Play([&] { done = true; });  // it is there
  EXPECT_TRUE(done);
  cameraMan.SetTo("Near")->Play();
  EXPECT_EQ(main.GetTransform().Position(), Vector3(0, 0, 4));
  EXPECT_EQ(main.farPlane, 40);
  EXPECT_THROW(cameraMan.SetTo("Nowhere"), std::out_of_range);
}
