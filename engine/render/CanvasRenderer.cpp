#include "engine/render/CanvasRenderer.h"

#include <utility>

#include "engine/render/Camera.h"
#include "engine/render/Device.h"
#include "engine/render/Label.h"
#include "engine/render/Screen.h"
#include "engine/runtime/Runtime.h"
#include "engine/ui/Layout.h"

namespace {

constexpr std::size_t MostUnderway = 2;
constexpr double HeadStart = 0.05;  // seconds that an animation may run before its first picture is seen

bool IsReady(const std::shared_future<void>& work) {
  return work.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

Vector2 SizeOf(const Texture& texture) {
  return {static_cast<float>(texture.Width()), static_cast<float>(texture.Height())};
}

}  // namespace

CanvasRenderer::CanvasRenderer(Runtime& runtime)
    : runtime(runtime), screen(runtime.System<Screen>()), painting(runtime, atlas) {
  runtime.On(FrameStep::Draw, runtime.lifetime, [this] { Draw(); });
}

void CanvasRenderer::Draw() {
  Device* device = screen.GetDevice();
  if (!device) return;
  if (opening.valid() && IsReady(opening)) {
    opening = {};
    runtime.clock.GoOn();
  }
  if (runtime.IsPaused()) return painting.Forget();  // nobody sees it, and what changes now isn't told again
  if (!picture || picture->Width() != screen.Width() || picture->Height() != screen.Height()) {
    picture = std::make_shared<Texture>("screen", screen.Width(), screen.Height());
  }
  const PointRect all{0, 0, picture->Width(), picture->Height()};
  changed = changed.Unite(painting.Update(SizeOf(*picture))).Intersect(all);
  if (changed.Empty()) {
    if (screen.LostPicture()) screen.Show(*picture);
    return;
  }
  screen.KeepAwake();
  if (HasRoom()) DrawChanged();
}

void CanvasRenderer::DrawChanged() {
  screen.GetDevice()->Draw(painting.list, *picture, std::exchange(changed, {}), Color::Black);
  ++pictures;
  Show();
}

// A device that is behind misses pictures; where nobody watches, every one is waited for.
bool CanvasRenderer::HasRoom() {
  if (underway.size() >= MostUnderway && !screen.IsWatched()) underway.front().wait();
  while (!underway.empty() && IsReady(underway.front())) underway.pop_front();
  return underway.size() < MostUnderway;
}

// The first picture of what has just appeared may take long, and its way in must not be over by then.
void CanvasRenderer::Show() {
  screen.Show(*picture);
  underway.push_back(screen.GetDevice()->Do([] {}));
  const std::uint64_t now = runtime.System<DrawOrder>().Version();
  if (std::exchange(arrangement, now) == now || !screen.IsWatched() || opening.valid()) return;
  opening = underway.back();
  runtime.clock.StandStillAfter(HeadStart);
}

Pixels CanvasRenderer::TakePicture() {
  Device* device = screen.GetDevice();
  return device && picture ? device->Read(*picture).get() : Pixels{};
}

std::shared_future<Pixels> CanvasRenderer::OrderPicture() {
  if (!screen.GetDevice() || !picture) return {};
  if (!changed.Empty() && !runtime.IsPaused()) DrawChanged();
  return screen.GetDevice()->Read(*picture);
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
