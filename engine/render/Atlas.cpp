#include "engine/render/Atlas.h"

#include <cairo.h>

#include <algorithm>
#include <cmath>
#include <utility>

#include "base/Log.h"
#include "engine/render/Picture.h"
#include "engine/render/Texture.h"
#include "engine/runtime/Runtime.h"

namespace {

constexpr int Gap = 1;  // in pixels around each region, so that filtering doesn't mix in its neighbours
// Largest side of a region. Larger pictures, such as card photos, would soon fill the pages.
constexpr int LargestSide = 256;
// Pages of 2 MB each: the larger a new texture, the longer the driver takes for it. When all are full, the atlas
// discards them and starts again.
constexpr std::size_t MostPages = 24;
constexpr int WhiteSide = 4;  // of the white square in the corner of each page
constexpr std::uint32_t PlainWhite = 0xFFFFFFFF;

Rect UvRect(int x, int y, int width, int height, int textureWidth, int textureHeight) {
  const auto across = static_cast<float>(textureWidth);
  const auto down = static_cast<float>(textureHeight);
  return {x / across, y / down, width / across, height / down};
}

// The texture of what is too large for a page. The entry remembers it for as long as it is in use. `make` returns its
// pixels, or a future of these.
std::shared_ptr<Texture> FindOrMake(auto& entry, const std::shared_ptr<Picture>& picture, int width,
                                    int height, const auto& make) {
  std::shared_ptr<Texture> texture = entry.texture.lock();
  if (!texture || entry.picture.lock() != picture) {
    texture = std::make_shared<Texture>(picture ? picture->Name() : "letter", width, height);
    texture->SetPixels(0, 0, make());
    entry = {picture, texture};
  }
  return texture;
}

}  // namespace

Pixels Atlas::Draw(int width, int height, const Paint& paint) {
  Pixels pixels{width, height, std::vector<std::uint32_t>(std::size_t(width) * height)};
  cairo_surface_t* surface = cairo_image_surface_create_for_data(
      reinterpret_cast<unsigned char*>(pixels.rgba.data()), CAIRO_FORMAT_ARGB32, width, height, width * 4);
  cairo_t* context = cairo_create(surface);
  paint(context);
  cairo_destroy(context);
  cairo_surface_finish(surface);
  cairo_surface_destroy(surface);
  for (std::uint32_t& pixel : pixels.rgba) {  // Cairo keeps blue in the lowest byte
    pixel = (pixel & 0xFF00FF00) | (pixel >> 16 & 0xFF) | (pixel & 0xFF) << 16;
  }
  return pixels;
}

bool Atlas::IsPage(const Texture* texture) { return texture && texture->isAtlasPage; }

std::shared_ptr<Texture> Atlas::AnyPage() {
  if (pages.empty()) AddPage();
  return pages.back()->texture;
}

std::shared_future<Pixels> Atlas::DrawLater(std::shared_ptr<Picture> picture, int width, int height,
                                            int margin) {
  return std::async(std::launch::deferred, [picture = std::move(picture), width, height, margin] {
    return Draw(width + 2 * margin, height + 2 * margin, [&](cairo_t* context) {
      cairo_translate(context, margin, margin);
      picture->Draw(context, width, height);
    });
  });
}

std::shared_future<Pixels> Atlas::DrawOnWorker(std::shared_future<Pixels> pixels) {
  workers.Do([pixels, work = Runtime::Work(Runtime::Current())] { pixels.wait(); });
  return pixels;
}

// `make` returns the region's pixels with the gap around them, or a future of these.
template <class Make>
Atlas::Region Atlas::FindOrAdd(const std::string& key, int width, int height, const Make& make) {
  auto found = regions.find(key);
  if (found != regions.end()) return found->second;
  const Slot slot = Allocate(width + 2 * Gap, height + 2 * Gap);
  slot.page->texture->SetPixels(slot.x, slot.y, make());
  const Region region{slot.page->texture,
                      UvRect(slot.x + Gap, slot.y + Gap, width, height, PageWidth, PageHeight)};
  regions.emplace(key, region);
  return region;
}

Atlas::Region Atlas::Find(const std::string& key, int width, int height, const Paint& paint) {
  if (width + 2 * Gap > PageWidth || height + 2 * Gap > PageHeight - WhiteSide) {
    const auto texture =
        FindOrMake(large[key], nullptr, width, height, [&] { return Draw(width, height, paint); });
    return {texture, {0, 0, 1, 1}};
  }
  return FindOrAdd(key, width, height, [&] {
    return Draw(width + 2 * Gap, height + 2 * Gap, [&](cairo_t* context) {
      cairo_translate(context, Gap, Gap);
      paint(context);
    });
  });
}

Atlas::Region Atlas::Find(const std::shared_ptr<Picture>& picture, Vector2 size) {
  const int width = std::clamp(static_cast<int>(std::lround(size.x)), 1, 4096);
  const int height = std::clamp(static_cast<int>(std::lround(size.y)), 1, 4096);
  std::string key = "picture ";
  Append(key, picture.get());
  Append(key, width);
  Append(key, height);
  if (width <= LargestSide && height <= LargestSide) {
    // The key holds the picture's address, which may have been reused for another picture.
    Large& owner = large[key];
    if (owner.picture.lock() != picture) regions.erase(key);
    owner.picture = picture;
    return FindOrAdd(key, width, height,
                     [&] { return DrawOnWorker(DrawLater(picture, width, height, Gap)); });
  }
  const auto texture = FindOrMake(large[key], picture, width, height,
                                  [&] { return DrawOnWorker(DrawLater(picture, width, height)); });
  return {texture, {0, 0, 1, 1}};
}

// Each strip has a row of its neighbours, so that filtering leaves no seam.
Atlas::Region Atlas::DrawStrip(const std::shared_ptr<Picture>& picture, Vector2 size, std::size_t index,
                               std::size_t count) {
  const int width = static_cast<int>(size.x), whole = static_cast<int>(size.y);
  const auto line = [&](std::size_t strip) { return static_cast<int>(whole * strip / count); };
  const int top = std::max(line(index) - Gap, 0), height = std::min(line(index + 1) + Gap, whole) - top;
  auto texture = std::make_shared<Texture>(picture->Name(), width, height);
  texture->SetPixels(0, 0, DrawOnWorker(std::async(std::launch::deferred, [=] {
                       return Draw(width, height, [&](cairo_t* context) {
                         cairo_translate(context, 0, -top);
                         picture->Draw(context, width, whole);
                       });
                     })));
  return {std::move(texture), UvRect(0, -top, width, whole, width, height)};
}

Atlas::Slot Atlas::Allocate(int width, int height) {
  Slot slot{};
  for (auto& page : pages) {
    if (Allocate(*page, width, height, slot)) return slot;
  }
  if (pages.size() == MostPages) {
    pages.clear();
    regions.clear();
  }
  AddPage();
  Allocate(*pages.back(), width, height, slot);
  return slot;
}

// Regions lie side by side on shelves. A shelf takes only regions that are nearly as high as itself, so that little
// space is wasted.
bool Atlas::Allocate(Page& page, int width, int height, Slot& slot) {
  for (Shelf& shelf : page.shelves) {
    const bool fits =
        height <= shelf.height && height * 4 >= shelf.height * 3 && shelf.used + width <= PageWidth;
    if (!fits) continue;
    slot = {&page, shelf.used, shelf.top};
    shelf.used += width;
    return true;
  }
  const int top = page.shelves.empty() ? 0 : page.shelves.back().top + page.shelves.back().height;
  if (top + height > PageHeight) return false;
  page.shelves.push_back({top, height, width});
  slot = {&page, 0, top};
  return true;
}

const std::shared_ptr<Texture>& Atlas::NextPage() {
  if (!nextPage) {
    nextPage = std::make_shared<Texture>("", PageWidth, PageHeight);
    nextPage->isAtlasPage = true;
    nextPage->SetPixels(
        0, 0, Pixels{WhiteSide, WhiteSide, std::vector<std::uint32_t>(WhiteSide * WhiteSide, PlainWhite)});
  }
  return nextPage;
}

void Atlas::AddPage() {
  // All pages since the atlas was last emptied share a name, by which a draw list builder recognises discarded ones.
  static int generations = 0;
  NextPage()->name = pages.empty() ? "atlas " + std::to_string(++generations) : pages[0]->texture->name;
  pages.push_back(
      std::make_unique<Page>(Page{std::exchange(nextPage, nullptr), {{0, WhiteSide, PageWidth}}}));
}
