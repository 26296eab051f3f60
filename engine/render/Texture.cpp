/*
 * Decodes and encodes pictures and holds the pixels of a texture until the device fetches them.
 * `Pixels::Decode` checks the size in the header, lets SDL decode, and premultiplies; `EncodePng`
 * goes the other way. A `Texture` never talks to the device: `SetPixels` puts parts in a queue,
 * and `TakeUpload` hands over the queue together with the shared handles, which it creates on
 * first use. After `Release` it hands over nothing.
 */
#include "engine/render/Texture.h"

#include <SDL_image.h>

#include <algorithm>
#include <cstring>
#include <utility>

#include "engine/render/Atlas.h"
#include "engine/render/Picture.h"
#include "engine/render/Sprite.h"

namespace {

constexpr int LargestSide = 8192;
// 8192 x 4096 is exactly this many pixels and still passes; 8192 x 8192 has sides that are
// allowed, but is refused.
constexpr std::int64_t MostPixels = 32 << 20;

struct FreeSurface {
  void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, FreeSurface>;

std::uint32_t BigEndian(std::span<const std::byte> bytes) {
  std::uint32_t value = 0;
  for (std::byte byte : bytes) value = value << 8 | std::to_integer<std::uint32_t>(byte);
  return value;
}

bool IsPng(std::span<const std::byte> bytes) {
  constexpr char Signature[] = "\x89PNG\r\n\x1a\n";
  // The size stands in bytes 16 to 23, so the length check also covers the reads in `Decode`.
  return bytes.size() > 24 && std::memcmp(bytes.data(), Signature, 8) == 0;
}

// The size that a JPEG's frame header claims, {0, 0} when there is none.
std::pair<std::uint32_t, std::uint32_t> JpegSize(std::span<const std::byte> bytes) {
  // Walks from segment to segment, starting behind the two bytes that open the file. Nine bytes
  // are needed to read a frame header up to the end of its width.
  for (std::size_t at = 2; at + 9 <= bytes.size();) {
    if (bytes[at] != std::byte{0xFF}) return {};
    const auto marker = std::to_integer<int>(bytes[at + 1]);
    if (marker == 0xFF) {
      ++at;
      continue;
    }
    // These three codes lie in the range of the frame headers but mark other segments, such as
    // Huffman tables.
    const bool startsFrame =
        marker >= 0xC0 && marker <= 0xCF && marker != 0xC4 && marker != 0xC8 && marker != 0xCC;
    // The height comes before the width in the file.
    if (startsFrame) return {BigEndian(bytes.subspan(at + 7, 2)), BigEndian(bytes.subspan(at + 5, 2))};
    // The length counts its own two bytes but not the marker's. A segment at 2 with length 16 is
    // followed by one at 20.
    at += 2 + BigEndian(bytes.subspan(at + 2, 2));
  }
  return {};
}

// The library allocates as much memory as the header claims, so a forged size must be refused before decoding.
void CheckClaim(std::uint32_t width, std::uint32_t height) {
  if (width == 0 || height == 0) throw PictureError("The picture has no size.");
  if (width > LargestSide || height > LargestSide || std::int64_t{width} * height > MostPixels) {
    throw PictureError("The picture is too large: " + std::to_string(width) + " x " + std::to_string(height) +
                       ".");
  }
}

std::uint32_t Premultiply(std::uint32_t pixel) {
  const std::uint32_t alpha = pixel >> 24;
  if (alpha == 255) return pixel;
  // Adding 127 rounds to the nearest value: 200 at alpha 128 gives 25727 / 255, which is 100.
  auto channel = [&](int shift) { return ((pixel >> shift & 0xFF) * alpha + 127) / 255 << shift; };
  return alpha << 24 | channel(16) | channel(8) | channel(0);
}

std::uint32_t Unpremultiply(std::uint32_t pixel) {
  const std::uint32_t alpha = pixel >> 24;
  if (alpha == 255 || alpha == 0) return pixel;
  auto channel = [&](int shift) {
    // The limit keeps a channel that is larger than its alpha from spilling into the next one.
    // Rounding loses a little: the 100 that `Premultiply` makes of 200 at alpha 128 comes back as
    // 199.
    return std::min(255u, ((pixel >> shift & 0xFF) * 255 + alpha / 2) / alpha) << shift;
  };
  return alpha << 24 | channel(16) | channel(8) | channel(0);
}

}  // namespace

Pixels Pixels::Decode(std::span<const std::byte> bytes) {
  static const int formats = IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG);
  (void)formats;
  const bool png = IsPng(bytes);
  if (png) {
    CheckClaim(BigEndian(bytes.subspan(16, 4)), BigEndian(bytes.subspan(20, 4)));
  } else if (bytes.size() > 3 && bytes[0] == std::byte{0xFF} && bytes[1] == std::byte{0xD8}) {
    const auto [width, height] = JpegSize(bytes);
    CheckClaim(width, height);
  } else {
    throw PictureError("The picture is neither PNG nor JPEG.");
  }
  // SDL reads straight from `bytes` without a copy, so they must stay in place until the picture
  // is decoded.
  SDL_RWops* source = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
  Surface decoded(png ? IMG_LoadPNG_RW(source) : IMG_LoadJPG_RW(source));
  SDL_RWclose(source);
  if (!decoded) throw PictureError(std::string("The picture doesn't decode: ") + IMG_GetError());
  Pixels pixels{decoded->w, decoded->h, std::vector<std::uint32_t>(std::size_t(decoded->w) * decoded->h)};
  // This surface has no memory of its own. The blit converts whatever format was decoded and
  // writes into `pixels.rgba`.
  const Surface target(SDL_CreateRGBSurfaceWithFormatFrom(pixels.rgba.data(), pixels.width, pixels.height, 32,
                                                          pixels.width * 4, SDL_PIXELFORMAT_ABGR8888));
  // Copies the alpha as it is. With blending, transparent pixels would be mixed with the zeros in
  // the target.
  SDL_SetSurfaceBlendMode(decoded.get(), SDL_BLENDMODE_NONE);
  if (!target || SDL_BlitSurface(decoded.get(), nullptr, target.get(), nullptr) != 0)
    throw PictureError(SDL_GetError());
  std::ranges::transform(pixels.rgba, pixels.rgba.begin(), Premultiply);
  return pixels;
}

std::vector<std::byte> Pixels::EncodePng() const {
  std::vector<std::uint32_t> plain(rgba.size());
  std::transform(rgba.begin(), rgba.end(), plain.begin(), Unpremultiply);
  Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(plain.data(), width, height, 32, width * 4,
                                                     SDL_PIXELFORMAT_ABGR8888));
  const bool isOpaque = std::ranges::all_of(rgba, [](std::uint32_t pixel) { return pixel >> 24 == 255; });
  // Opaque pictures are written without an alpha channel. If the conversion fails, the surface is
  // null and the error is thrown below.
  if (surface && isOpaque) surface.reset(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGB24, 0));
  std::vector<std::byte> png;
  // A stream that appends to `png`. It can't seek or tell its size, and it must be freed before
  // the throw below.
  SDL_RWops* target = SDL_AllocRW();
  target->type = SDL_RWOPS_UNKNOWN;
  target->hidden.unknown.data1 = &png;
  target->size = [](SDL_RWops*) -> Sint64 { return -1; };
  target->seek = [](SDL_RWops*, Sint64, int) -> Sint64 { return -1; };
  target->read = [](SDL_RWops*, void*, std::size_t, std::size_t) -> std::size_t { return 0; };
  target->close = [](SDL_RWops*) { return 0; };
  target->write = [](SDL_RWops* self, const void* data, std::size_t size, std::size_t count) {
    auto* bytes = static_cast<const std::byte*>(data);
    auto& out = *static_cast<std::vector<std::byte>*>(self->hidden.unknown.data1);
    out.insert(out.end(), bytes, bytes + size * count);
    return count;
  };
  const int result = surface ? IMG_SavePNG_RW(surface.get(), target, 0) : -1;
  SDL_FreeRW(target);
  if (result != 0) throw PictureError(std::string("The picture can't be written: ") + SDL_GetError());
  return png;
}

Texture::Texture(std::string name, int width, int height)
    : name(std::move(name)), width(width), height(height) {}

Texture::Texture(std::string name, Pixels pixels) : Texture(std::move(name), pixels.width, pixels.height) {
  SetPixels(0, 0, std::move(pixels));
}

Texture::Texture(std::shared_ptr<Picture> picture)
    : name(picture->Name()),
      picture(picture),
      width(std::max(1, static_cast<int>(picture->Size().x))),
      height(std::max(1, static_cast<int>(picture->Size().y))) {}

Texture::~Texture() { Release(); }

void Texture::SetPixels(int x, int y, Pixels pixels) { pending.push_back({x, y, std::move(pixels)}); }

void Texture::SetPixels(int x, int y, std::shared_future<Pixels> future) {
  pending.push_back({x, y, {}, std::move(future)});
}

void Texture::Release() {
  released = true;
  // Drops the waiting parts as well, so that their pixels don't stay in memory with a texture that
  // won't be uploaded again.
  pending = {};
  Free();
}

void Texture::Free() { memory.reset(); }

bool Texture::IsReady() const {
  return std::ranges::all_of(pending, [](const SubImage& part) {
    // A part without a future brought its pixels along. For the others, waiting zero seconds asks
    // without blocking.
    return !part.future.valid() || part.future.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
  });
}

Texture::Upload Texture::TakeUpload() {
  if (released) return {};
  if (!memory) {
    // Size and `repeats` are fixed here, so a change of `repeats` has no effect on handles that
    // exist already. After `Free` a picture gets here again and is drawn anew.
    memory.reset(new GraphicsMemory{width, height, repeats});
    if (picture) SetPixels(0, 0, Atlas::DrawLater(picture, width, height));
  }
  return {memory, std::exchange(pending, {})};
}

std::shared_ptr<Sprite> Sprite::Of(std::shared_ptr<Texture> texture) {
  auto sprite = std::make_shared<Sprite>();
  sprite->name = texture->name;
  sprite->region = {0, 0, static_cast<float>(texture->Width()), static_cast<float>(texture->Height())};
  // Moved last, because the name and the size are read from it above.
  sprite->texture = std::move(texture);
  return sprite;
}
