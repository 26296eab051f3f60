#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/inject/Context.h"
#include "engine/journey/Journey.h"
#include "engine/render/CanvasRenderer.h"
#include "engine/render/Screen.h"
#include "engine/resources/Resources.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "engine/templates/Template.h"
#include "engine/ui/Canvas.h"

// Moves the object's upper left corner to this distance from its parent's.
inline void PlaceAt(Object& object, Vector2 corner) {
  object.transform.SetAnchors({0, 1}, {0, 1});
  object.transform.SetPivot({0, 1});
  object.transform.SetAnchoredPosition({corner.x, -corner.y});
}

// Lets `fill` put widgets on the night background, and saves a picture of them after the given seconds.
template <class SheetContext>
void DrawSheet(const std::string& file, double seconds, const std::function<void(Object& canvas)>& fill) {
  const auto time = std::make_shared<ManualTime>();
  RuntimeOptions options;
  options.headless = false;
  options.time = time;
  Runtime runtime(options);
  runtime.System<Screen>().Open("sheet", 2560, 1440, Screen::Kind::Hidden);
  runtime.System<CanvasRenderer>();
  Object& canvas = runtime.System<Scene>().Create("Canvas");
  canvas.tag = "Sections";
  canvas.Add<Canvas>()->SetDesignSize({2560, 1440});
  Template::Copy(Resources::Current().Load<Template>("Main/Night"), &canvas);
  canvas.Add<ContextRoot<SheetContext>>();
  fill(canvas);
  Journey journey(runtime, time);
  journey.Wait(seconds);
  journey.Do("picture " + file);
}
