#pragma once

#include <cstddef>
#include <cstdint>
#include <future>
#include <memory>
#include <span>
#include <stdexcept>
#include <string>
#include <vector>

#include "base/Counted.h"

// Pixels row by row from the top, four bytes each in the order red, green, blue, alpha. Colours are premultiplied by
// alpha. A plain value, so that worker threads can decode into it.
struct Pixels {
  int width = 0;
  int height = 0;
  std::vector<std::uint32_t> rgba;

  // Reads PNG and JPEG. Throws `PictureError` when the bytes don't decode.
  static Pixels Decode(std::span<const std::byte> bytes);
  std::vector<std::byte> EncodePng() const;
  bool Empty() const { return rgba.empty(); }
};

class PictureError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

class Picture;

// A texture's handles on the device. Only the device's thread reads and writes them.
struct GraphicsMemory {
  ~GraphicsMemory();
  const int width, height;
  const bool repeats;
  std::uint32_t texture = 0;
  std::uint32_t framebuffer = 0;  // only of render targets
};

// An image that can be drawn, or drawn into. Its pixels are uploaded when it is first drawn, and freed with its last
// owner or by `Release`.
class Texture : Counted<Texture> {
 public:
  Texture(std::string name, Pixels pixels);
  Texture(std::string name, int width, int height);  // without pixels
  // Wraps a vector picture for callers that take a texture. Images that aren't rotated render it again for each size at
  // which they show it, so that it stays sharp.
  explicit Texture(std::shared_ptr<Picture> picture);
  ~Texture();
  Texture(const Texture&) = delete;
  Texture& operator=(const Texture&) = delete;

  int Width() const { return width; }
  int Height() const { return height; }
  void SetPixels(int x, int y, Pixels pixels);  // `x` and `y` count from the upper left corner
  void SetPixels(int x, int y, std::shared_future<Pixels> future);  // only the device waits for the pixels
  void Release();  // frees the memory for good; the texture draws nothing from then on
  void Free();     // frees the memory of a render target until it is drawn into again

  std::string name;
  const std::shared_ptr<Picture> picture;  // or none
  bool repeats = false;                    // tiles beyond its edges; otherwise the edge pixels continue
  bool isAtlasPage = false;

  // For the device: the texture's handles and the pixels that aren't uploaded yet. A released texture has no handles.
  struct SubImage {
    int x, y;
    Pixels pixels;
    std::shared_future<Pixels> future;  // of the pixels, if they aren't there yet
  };
  struct Upload {
    std::shared_ptr<GraphicsMemory> memory;
    std::vector<SubImage> subImages;
  };
  bool IsReady() const;  // whether nobody has to wait for the pixels that were set
  bool IsDirty() const { return !released && (!memory || !pending.empty()); }
  Upload TakeUpload();
  const std::shared_ptr<GraphicsMemory>& Memory() const { return memory; }

 private:
  int width;
  int height;
  std::vector<SubImage> pending;
  bool released = false;
  std::shared_ptr<GraphicsMemory> memory;  // from the first upload on
};
