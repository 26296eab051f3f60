/*
 * Updaters that fade a colour, and a wrapper that reports when another updater ends. The colour
 * classes hand `Approach` a setter, the colour found at construction as the start, a target and a
 * speed; their alpha constructors make the target from that same current colour.
 * `WaitForUpdaterToFinish` passes each tick on to the updater it wraps and calls back once that
 * one stops.
 */
#pragma once

#include <utility>

#include "engine/render/Material.h"
#include "engine/ui/Graphic.h"
#include "framework/ui/approaching/Updaters.h"

namespace Qel::UI::Approaching {

class MaterialColor : public Approach<Color> {
 public:
  // The bound setter holds its own copy of the pointer, so the material lives at least as long as
  // the setter.
  MaterialColor(const std::shared_ptr<Material>& material, Color target, float speed)
      : Approach(std::bind_front(&Material::SetColor, material, Material::MainColor),
                 material->GetColor(Material::MainColor), target, speed) {}
  MaterialColor(const std::shared_ptr<Material>& material, float alpha, float speed)
      : MaterialColor(material, material->GetColor(Material::MainColor).WithAlpha(alpha), speed) {}
};

class EngineUIGraphicColor : public Approach<Color> {
 public:
  EngineUIGraphicColor(Graphic& graphic, Color target, float speed)
      : Approach(std::bind_front(&Graphic::SetColor, Ref(&graphic)), graphic.GetColor(), target, speed) {}
  EngineUIGraphicColor(Graphic& graphic, float alpha, float speed)
      : EngineUIGraphicColor(graphic, graphic.GetColor().WithAlpha(alpha), speed) {}
};

class WaitForUpdaterToFinish : public IUpdater {
 public:
  WaitForUpdaterToFinish(std::shared_ptr<IUpdater> updater, std::function<void()> done)
      : updater(std::move(updater)), done(std::move(done)) {}
  bool Tick(float deltaTime) override {
    const bool isRunning = updater->Tick(deltaTime);
    if (!isRunning) {
      // Emptied before the call, so neither a tick from within `done` nor one after the end
      // reports twice. An empty `done` is skipped.
      if (const auto call = std::exchange(done, nullptr)) call();
    }
    return isRunning;
  }

 private:
  std::shared_ptr<IUpdater> updater;
  std::function<void()> done;
};

class UpdaterExtensions {
 public:
  static std::shared_ptr<IUpdater> OnFinish(std::shared_ptr<IUpdater> updater, std::function<void()> done) {
    return std::make_shared<WaitForUpdaterToFinish>(std::move(updater), std::move(done));
  }
};

}  // namespace Qel::UI::Approaching
