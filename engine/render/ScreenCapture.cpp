/*
 * Collects requests for a picture of the frame and answers them together at the frame's Capture
 * step. There the main thread only starts the work: a background task waits for the pixels and
 * makes them opaque, and its result or failure then settles each promise. A separate function
 * resamples a finished picture to another size.
 */
#include "engine/render/ScreenCapture.h"

#include <algorithm>

#include "engine/render/CanvasRenderer.h"
#include "engine/render/Screen.h"
#include "engine/runtime/Background.h"

ScreenCapture::ScreenCapture(Runtime& runtime) : runtime(runtime) {
  runtime.On(FrameStep::Capture, runtime.lifetime, [this] { Capture(); });
}

Promise<ScreenCapture::Shot> ScreenCapture::Take() {
  return Promise<Shot>([this](auto resolver) { waiting.push_back(resolver); });
}

void ScreenCapture::Capture() {
  constexpr std::uint32_t Opaque = 0xFF000000;
  const Screen& screen = runtime.System<Screen>();
  // The list is emptied before the loop, so a request that arrives meanwhile waits for the next
  // frame and can't disturb the iteration.
  for (const auto& resolver : std::exchange(waiting, {})) {
    const auto coming =
        screen.GetDevice() ? runtime.System<CanvasRenderer>().RequestPicture() : std::shared_future<Pixels>();
    // The size is copied here, because the task mustn't read the screen while the main thread may
    // resize it.
    Background([coming, width = screen.Width(), height = screen.Height()] {
      Pixels picture = coming.valid() ? coming.get() : Pixels{width, height};
      // Without a device the picture has no pixels yet, and this fills it with zeros, which the
      // next step turns into opaque black.
      picture.rgba.resize(std::size_t(picture.width) * picture.height);
      for (std::uint32_t& pixel : picture.rgba) pixel |= Opaque;
      return std::make_shared<const Pixels>(std::move(picture));
    })
        .Then(
            runtime.lifetime, [resolver](const Shot& picture) { resolver.Resolve(picture); },
            [resolver](const std::exception& error) { resolver.Reject(PictureError(error.what())); });
  }
}

Pixels Scaled(const Pixels& source, int width, int height) {
  if (source.Empty() || width < 1 || height < 1) throw PictureError("The picture has no size.");
  // The range of source rows or columns that one row or column of the copy covers; at least one.
  const auto span = [](int place, int size, int sourceSize) {
    // Shrinking 5 columns to 2 gives the ranges 0 to 2 and 2 to 5, without gap or overlap.
    // Enlarging 2 to 3 reads columns 0, 0 and 1.
    const int first = place * sourceSize / size;
    return std::pair(first, std::max(first + 1, (place + 1) * sourceSize / size));
  };
  Pixels copy{width, height};
  for (int y = 0; y < height; ++y) {
    const auto [top, bottom] = span(y, height, source.height);
    for (int x = 0; x < width; ++x) {
      const auto [left, right] = span(x, width, source.width);
      std::uint64_t sums[4] = {};
      for (int row = top; row < bottom; ++row) {
        const std::uint32_t* pixels = source.rgba.data() + std::size_t(row) * source.width;
        for (int column = left; column < right; ++column)
          for (int channel = 0; channel < 4; ++channel) sums[channel] += pixels[column] >> 8 * channel & 0xFF;
      }
      const int count = (bottom - top) * (right - left);
      std::uint32_t mean = 0;
      // Adding half the count rounds to the nearest value: a sum of 7 over 4 pixels gives 2, not
      // 1.
      for (int channel = 0; channel < 4; ++channel)
        mean |= (sums[channel] + count / 2) / count << 8 * channel;
      copy.rgba.push_back(mean);
    }
  }
  return copy;
}
