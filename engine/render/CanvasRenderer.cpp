#include "engine/render/CanvasRenderer.h"

#include <utility>

#include "engine/render/Camera.h"
#include "engine/render/Device.h"
#include "engine/render/Label.h"
#include "engine/render/Screen.h"
#include "engine/runtime/Runtime.h"
#include "engine/ui/Layout.h"

namespace {

Vector2 SizeOf(const Texture& texture) {
  return {static_cast<float>(texture.Width()), static_cast<float>(texture.Height())};
}

}  // namespace

CanvasRenderer::CanvasRenderer(Runtime& runtime)
    : runtime(runtime), screen(runtime.System<Screen>()), painting(runtime, atlas) {
  runtime.On(FrameStep::Draw, [this] { Draw(); });
  runtime.On(FrameStep::Present, [this] { Show(); });
}

void CanvasRenderer::Draw() {
  Device* device = screen.GetDevice();
  if (!device) return;
  if (runtime.IsPaused()) return painting.Forget();  // nobody sees it, and what changes now isn't told again
  if (!picture || picture->Width() != screen.Width() || picture->Height() != screen.Height()) {
    picture = std::make_shared<Texture>("screen", screen.Width(), screen.Height());
  }
  const PointRect changed = painting.Update(SizeOf(*picture));
  if (changed.Empty()) return;
  device->Draw(painting.list, *picture, changed, Color::Black);
  ++pictures;
  isNew = true;
}

void CanvasRenderer::Show() {
  const bool wanted = std::exchange(isNew, false) || screen.LostPicture();
  if (wanted && picture) screen.Show(*picture);
}

Pixels CanvasRenderer::TakePicture() {
  Device* device = screen.GetDevice();
  return device && picture ? device->Read(*picture) : Pixels{};
}

void CanvasRenderer::Render(const Camera& camera) {
  Device* device = screen.GetDevice();
  if (!device || !camera.target) return;
  runtime.System<LayoutPass>().Run();
  Label::SetAllNow();
  Painting seen(runtime, atlas, &camera);
  const PointRect all{0, 0, camera.target->Width(), camera.target->Height()};
  seen.Update(SizeOf(*camera.target));
  device->Draw(seen.list, *camera.target, all, camera.background);
}
