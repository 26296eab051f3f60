#include "framework/build/EngineBuildPresenter.h"

#include "engine/device/Machine.h"
#include "engine/render/Label.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"

namespace Qel::Build {
namespace {

constexpr auto Name = "EngineBuildPresenter";
constexpr int AboveEverything = 100;

// The label stays through all changes of scene.
Label& Corner(Scene& scene) {
  if (Object* object = scene.Find(Name)) return *object->GetInChildren<Label>(true);
  Object& canvas = scene.Create(Name);
  canvas.KeepAcrossScenes();
  canvas.Add<Canvas>()->SetSortingOrder(AboveEverything);

  Object& object = scene.Create("Label", &canvas);
  object.transform.SetAnchors({1, 0}, {1, 0});
  object.transform.SetPivot({1, 0});
  object.transform.SetSizeDelta({200, 30});
  Label& label = *object.Add<Label>();
  label.SetAlign(TextAlign::Right);
  label.SetVerticalAlign(TextVerticalAlign::Middle);
  label.SetSize(24);
  label.SetColor(Color::White);
  label.SetCatchesHits(false);
  return label;
}

}  // namespace

void EngineBuildPresenter::Init(const AppBuildConfig& config) {
  Label& label = Corner(Scene::Current());
  label.GetObject().SetActive(config.IsDevelopment);
  label.SetText(config.Name + "/" + Runtime::Current().System<Machine>().appVersion);
}

}  // namespace Qel::Build
