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

// Rows of points from the top, four bytes each in the order red, green, blue, alpha; colours are multiplied
// by their alpha. A plain value, so that worker threads can decode into it.
struct Pixels {
  int width = 0;
  int height = 0;
  std::vector<std::uint32_t> rgba;

  // PNG, JPEG and what else the system's image library reads. Throws `PictureError` when the bytes don't decode.
  static Pixels Decode(std::span<const std::byte> bytes);
  std::vector<std::byte> EncodePng() const;
  bool Empty() const { return rgba.empty(); }
};

class PictureError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

class Picture;

// A texture's place on the device. Only the device's thread reads and writes the two handles.
struct GraphicsMemory {
  ~GraphicsMemory();
  const int width, height;
  const bool repeats;
  std::uint32_t texture = 0;
  std::uint32_t framebuffer = 0;  // when it is drawn into
};

// A picture for drawing. Its points reach the graphics memory when it is first drawn, and leave it with its
// last owner or, at once, with `Release`.
class Texture : Counted<Texture> {
 public:
  Texture(std::string name, Pixels pixels);
  Texture(std::string name, int width, int height);  // nothing in it yet
  // A vector picture where a texture is wanted. Upright images draw it anew for each size in which it is shown.
  explicit Texture(std::shared_ptr<Picture> picture);
  ~Texture();
  Texture(const Texture&) = delete;
  Texture& operator=(const Texture&) = delete;

  int Width() const { return width; }
  int Height() const { return height; }
  void SetPixels(int x, int y, Pixels pixels);  // a part of it, from the upper left corner
  void SetPixels(int x, int y, std::shared_future<Pixels> future);  // the device waits for them, nobody else
  void Release();                                                   // draws nothing from now on
  void Free();  // gives up the memory of a camera's target; the next picture takes it back

  std::string name;
  const std::shared_ptr<Picture> picture;  // or none
  bool repeats = false;                    // beyond its edges, instead of going on with the outermost points
  bool isAtlasPage = false;

  // For the device: the texture's place there, and what hasn't reached it yet. A released texture has no place.
  struct SubImage {
    int x, y;
    Pixels pixels;
    std::shared_future<Pixels> future;  // instead
  };
  struct Upload {
    std::shared_ptr<GraphicsMemory> memory;
    std::vector<SubImage> subImages;
  };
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
