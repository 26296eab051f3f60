/*
 * Turns SVG text into pictures that librsvg draws with cairo at whatever size is asked for. A
 * picture holds its text for good but its parsed form only weakly; a list shared by all pictures
 * is what keeps parsed forms alive between draws. Parsing enters the form in that list, and
 * drawing brings it to the front again or parses the text anew if it was dropped.
 */
#include "engine/render/Picture.h"

#include <librsvg/rsvg.h>

#include <list>
#include <mutex>

#include "base/Log.h"
#include "engine/render/Texture.h"

namespace {

using Handle = std::shared_ptr<RsvgHandle>;

Handle Read(std::string_view svg, const std::string& name) {
  GError* error = nullptr;
  RsvgHandle* handle =
      rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error);
  if (!handle) {
    const std::string reason = error ? error->message : "no SVG";
    g_clear_error(&error);
    throw PictureError(name + ": " + reason);
  }
  // Takes over the one reference that librsvg hands out and gives it back with the last copy.
  return {handle, g_object_unref};
}

// A parsed picture takes thirty times the memory of its text, so only the latest hundred stay parsed.
void Keep(const Handle& handle) {
  constexpr std::size_t Most = 100;
  static std::mutex lock;
  static std::list<Handle> kept;  // the latest first
  const std::lock_guard locked(lock);
  // Removing it first moves a known handle to the front instead of listing it twice. With 100
  // listed, a new one makes 101 and the one unused for longest goes.
  kept.remove(handle);
  kept.push_front(handle);
  if (kept.size() > Most) kept.pop_back();
}

}  // namespace

struct Picture::Drawing {
  std::string svg;
  // Weak, or else the list could drop a handle without freeing any memory.
  std::weak_ptr<RsvgHandle> handle;
  std::mutex lock;  // librsvg can't draw one picture on several threads at once
};

// Defined here because only here is `Drawing` complete, which its `unique_ptr` needs to delete it.
Picture::~Picture() = default;

std::shared_ptr<Picture> Picture::Parse(std::string_view svg, std::string name) {
  const Handle handle = Read(svg, name);
  Keep(handle);
  std::shared_ptr<Picture> picture(new Picture);
  picture->drawing.reset(new Drawing{std::string(svg), handle});
  picture->name = std::move(name);
  double width = 0, height = 0;
  gboolean hasBox = FALSE;
  RsvgRectangle box{};
  // Without a size in pixels, as when the width is a percentage, the view box counts: `0 0 24 24`
  // gives 24 by 24. With neither, it is 100 by 100.
  if (!rsvg_handle_get_intrinsic_size_in_pixels(handle.get(), &width, &height)) {
    rsvg_handle_get_intrinsic_dimensions(handle.get(), nullptr, nullptr, nullptr, nullptr, &hasBox, &box);
    width = hasBox ? box.width : 100;
    height = hasBox ? box.height : 100;
  }
  picture->size = {static_cast<float>(width), static_cast<float>(height)};
  return picture;
}

void Picture::Draw(cairo_t* context, int width, int height) const {
  const std::lock_guard lock(drawing->lock);
  // The local handle keeps the parsed form alive to the end of the drawing, even if other threads
  // push it off the list meanwhile. The lock also keeps two threads from both parsing it anew.
  Handle handle = drawing->handle.lock();
  if (!handle) drawing->handle = handle = Read(drawing->svg, name);
  Keep(handle);
  const RsvgRectangle viewport{0, 0, static_cast<double>(width), static_cast<double>(height)};
  GError* error = nullptr;
  if (!rsvg_handle_render_document(handle.get(), context, &viewport, &error)) {
    Log::Warning("Picture " + name + " can't be drawn: " + (error ? error->message : "unknown reason"));
    g_clear_error(&error);
  }
}
