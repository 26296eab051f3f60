#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <vector>

#include "base/Color.h"
#include "base/Matrix.h"
#include "base/Vector.h"

class Material;
class Texture;

// A rectangle of pixels. `y` counts up from the bottom of the picture.
struct PixelRect {
  int x = 0, y = 0, width = 0, height = 0;

  bool operator==(const PixelRect&) const = default;
  bool Empty() const { return width <= 0 || height <= 0; }
  float Area() const { return static_cast<float>(width) * static_cast<float>(height); }
  PixelRect Intersect(const PixelRect& other) const;
  PixelRect Unite(const PixelRect& other) const;                  // an empty rectangle adds nothing
  std::array<PixelRect, 4> Without(const PixelRect& hole) const;  // some may be empty
};

// Triangles for the device and the draw calls they belong to, in drawing order.
class DrawList {
 public:
  struct Vertex {
    Vector3 position;
    Vector2 uv;
    std::uint32_t color;  // as in `Mesh`
  };
  // One draw call: triangles with the same state.
  struct Call {
    std::shared_ptr<Texture> texture;
    std::shared_ptr<const Material> material;  // or none
    Matrix viewProjection;                     // from the world to clip space
    PixelRect scissor;
    Color tint = Color::Clear;     // mixed over the triangles' colours; premultiplied by alpha
    bool hasVertexColors = false;  // whether some vertex isn't white
    std::size_t firstPiece = 0;

    bool CanBatchWith(const Call& other) const;  // whether the state is the same
  };
  // One graphic's triangles within a call. When only a part of the picture is redrawn, pieces outside that part are
  // skipped.
  struct Piece {
    std::uint32_t firstIndex;
    std::uint32_t count;
    const PixelRect* bounds;
  };

  // An opaque rectangle. Pieces before `beforePiece` are skipped inside it.
  struct Occluder {
    PixelRect rect;
    std::size_t beforePiece = 0;
  };

  std::vector<Vertex> vertices;
  std::vector<std::uint32_t> indices;
  std::vector<Piece> pieces;
  std::vector<Call> calls;
  Occluder occluder;

  void Clear();
};
