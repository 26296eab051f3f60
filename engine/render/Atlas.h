#pragma once

#include <functional>
#include <future>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "base/Vector.h"
#include "engine/runtime/Workers.h"

class Picture;
struct Pixels;
class Texture;
typedef struct _cairo cairo_t;

// The texture that characters, icons and plain surfaces share, so that a whole screen of them is a few draw calls.
// Each of them is rendered once for each size at which it is shown.
class Atlas {
 public:
  struct Region {
    std::shared_ptr<Texture> texture;  // none when it could not be drawn
    Rect uv;                           // 0 to 1, from the upper left corner
  };
  using Paint = std::function<void(cairo_t*)>;  // draws in pixels from the upper left corner

  static Pixels Draw(int width, int height, const Paint& paint);
  // Adds a transparent margin. The first thread that waits for the pixels renders them.
  static std::shared_future<Pixels> DrawLater(std::shared_ptr<Picture> picture, int width, int height,
                                              int margin = 0);
  // The region with this key; `paint` draws it when it is first asked for. `Append` adds any plain value to a key.
  Region Find(const std::string& key, int width, int height, const Paint& paint);
  template <class T>
  static void Append(std::string& key, const T& value) {
    key.append(reinterpret_cast<const char*>(&value), sizeof value);
  }
  // A vector picture at this size in pixels. Worker threads render it, and only the device waits for them. Large
  // pictures get a texture of their own.
  Region Find(const std::shared_ptr<Picture>& picture, Vector2 size);
  // Draws one of several equal strips of a vector picture at this size, counted from the top, in a texture of its own.
  // `uv` is where the whole picture would lie.
  Region DrawStrip(const std::shared_ptr<Picture>& picture, Vector2 size, std::size_t index,
                   std::size_t count);

  // Every page has plain white in its upper left corner.
  static constexpr int PageWidth = 1024, PageHeight = 512;
  static constexpr Vector2 White{1.0f / PageWidth, 1.0f / PageHeight};
  static bool IsPage(const Texture* texture);
  std::shared_ptr<Texture> AnyPage();
  // The page that the atlas adds when the others are full. The device should have created it by then.
  const std::shared_ptr<Texture>& NextPage();

 private:
  struct Shelf {
    int top, height, used;
  };
  struct Page {
    std::shared_ptr<Texture> texture;
    std::vector<Shelf> shelves;
  };
  struct Slot {
    Page* page;
    int x, y;
  };
  struct Large {
    std::weak_ptr<Picture> picture;
    std::weak_ptr<Texture> texture;
  };
  template <class Make>
  Region FindOrAdd(const std::string& key, int width, int height, const Make& make);
  std::shared_future<Pixels> DrawOnWorker(std::shared_future<Pixels> pixels);
  Slot Allocate(int width, int height);
  static bool Allocate(Page& page, int width, int height, Slot& slot);
  void AddPage();

  std::vector<std::unique_ptr<Page>> pages;
  std::shared_ptr<Texture> nextPage;
  std::unordered_map<std::string, Region> regions;
  std::unordered_map<std::string, Large> large;
  Workers workers{3};
};
