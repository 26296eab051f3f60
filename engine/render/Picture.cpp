#include "engine/render/Picture.h"

#include <librsvg/rsvg.h>

#include <mutex>

#include "base/Log.h"
#include "engine/render/Texture.h"

struct Picture::Drawing {
  ~Drawing() { g_object_unref(handle); }
  RsvgHandle* handle;
  std::mutex lock;  // the library draws one picture on one thread at a time
};

Picture::~Picture() = default;

std::shared_ptr<Picture> Picture::Parse(std::string_view svg, std::string name) {
  GError* error = nullptr;
  RsvgHandle* handle =
      rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error);
  if (!handle) {
    const std::string reason = error ? error->message : "no SVG";
    g_clear_error(&error);
    throw PictureError(name + ": " + reason);
  }
  std::shared_ptr<Picture> picture(new Picture);
  picture->drawing.reset(new Drawing{handle});
  picture->name = std::move(name);
  double width = 0, height = 0;
  gboolean hasBox = FALSE;
  RsvgRectangle box{};
  if (!rsvg_handle_get_intrinsic_size_in_pixels(handle, &width, &height)) {
    rsvg_handle_get_intrinsic_dimensions(handle, nullptr, nullptr, nullptr, nullptr, &hasBox, &box);
    width = hasBox ? box.width : 100;
    height = hasBox ? box.height : 100;
  }
  picture->size = {static_cast<float>(width), static_cast<float>(height)};
  return picture;
}

void Picture::Draw(cairo_t* context, int width, int height) const {
  const std::lock_guard lock(drawing->lock);
  const RsvgRectangle viewport{0, 0, static_cast<double>(width), static_cast<double>(height)};
  GError* error = nullptr;
  if (!rsvg_handle_render_document(drawing->handle, context, &viewport, &error)) {
    Log::Warning("Picture " + name + " can't be drawn: " + (error ? error->message : "unknown reason"));
    g_clear_error(&error);
  }
}
