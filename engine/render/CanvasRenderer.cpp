#include "engine/render/CanvasRenderer.h"

#include <utility>

#include "engine/render/Camera.h"
#include "engine/render/Device.h"
#include "engine/render/Label.h"
#include "engine/render/Screen.h"
#include "engine/runtime/Runtime.h"
#include "engine/ui/Layout.h"

namespace {

constexpr std::size_t MostFramesInFlight = 2;
constexpr double HeadStart = 0.05;  // seconds that an animation may run before its first frame is shown

bool IsReady(const std::shared_future<void>& work) {
  return work.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

Vector2 SizeOf(const Texture& texture) {
  return {static_cast<float>(texture.Width()), static_cast<float>(texture.Height())};
}

}  // namespace

CanvasRenderer::CanvasRenderer(Runtime& runtime)
    : runtime(runtime), screen(runtime.System<Screen>()), builder(runtime, atlas) {
  runtime.On(FrameStep::Draw, runtime.lifetime, [this] { Draw(); });
}

void CanvasRenderer::Draw() {
  Device* device = screen.GetDevice();
  if (!device) return;
  if (firstFrame.valid() && IsReady(firstFrame)) {
    firstFrame = {};
    runtime.clock.GoOn();
  }
  // Changes during a pause aren't reported later, so everything is built again after it.
  if (runtime.IsPaused()) return builder.Reset();
  if (!frame || frame->Width() != screen.Width() || frame->Height() != screen.Height()) {
    frame = std::make_shared<Texture>("screen", screen.Width(), screen.Height());
  }
  const PixelRect all{0, 0, frame->Width(), frame->Height()};
  damage = damage.Unite(builder.Update(SizeOf(*frame))).Intersect(all);
  if (damage.Empty()) {
    device->Create(*atlas.NextPage());
    if (screen.WasExposed()) screen.Present(*frame);
    return;
  }
  screen.KeepAwake();
  if (CanDrawFrame()) DrawChanged();
}

void CanvasRenderer::DrawChanged() {
  screen.GetDevice()->Draw(builder.list, *frame, std::exchange(damage, {}), Color::Black);
  ++frames;
  Present();
}

// When the device falls behind, frames are skipped. Tests and tools need every frame, so there the game waits for the
// device.
bool CanvasRenderer::CanDrawFrame() {
  if (framesInFlight.size() >= MostFramesInFlight && !screen.IsWatched()) framesInFlight.front().wait();
  while (!framesInFlight.empty() && IsReady(framesInFlight.front())) framesInFlight.pop_front();
  return framesInFlight.size() < MostFramesInFlight;
}

// The first frame of a new screen may take long to draw. The clock waits for it, or the screen's entrance would be over
// before the player sees it.
void CanvasRenderer::Present() {
  screen.Present(*frame);
  framesInFlight.push_back(screen.GetDevice()->Do([] {}));
  const std::uint64_t now = runtime.System<DrawOrder>().Version();
  if (std::exchange(orderVersion, now) == now || !screen.IsWatched() || firstFrame.valid()) return;
  firstFrame = framesInFlight.back();
  runtime.clock.StandStillAfter(HeadStart);
}

Pixels CanvasRenderer::TakePicture() {
  Device* device = screen.GetDevice();
  return device && frame ? device->ReadPixels(*frame).get() : Pixels{};
}

std::shared_future<Pixels> CanvasRenderer::RequestPicture() {
  if (!screen.GetDevice() || !frame) return {};
  if (!damage.Empty() && !runtime.IsPaused()) DrawChanged();
  return screen.GetDevice()->ReadPixels(*frame);
}

void CanvasRenderer::Render(const Camera& camera) {
  Device* device = screen.GetDevice();
  if (!device || !camera.target) return;
  runtime.System<LayoutPass>().Run();
  Label::LayOutAll();
  DrawListBuilder builder(runtime, atlas, &camera);
  const PixelRect all{0, 0, camera.target->Width(), camera.target->Height()};
  builder.Update(SizeOf(*camera.target));
  device->Draw(builder.list, *camera.target, all, camera.background);
}
