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

// A rectangle of points of the picture, from its lower left corner.
struct PixelRect {
  int x = 0, y = 0, width = 0, height = 0;

  bool operator==(const PixelRect&) const = default;
  bool Empty() const { return width <= 0 || height <= 0; }
  float Area() const { return static_cast<float>(width) * static_cast<float>(height); }
  PixelRect Intersect(const PixelRect& other) const;
  PixelRect Unite(const PixelRect& other) const;                  // an empty one adds nothing
  std::array<PixelRect, 4> Without(const PixelRect& hole) const;  // some may be empty
};

// Triangles ready for the device, drawn in the order of their calls.
class DrawList {
 public:
  struct Vertex {
    Vector3 position;
    Vector2 uv;
    std::uint32_t color;  // as in `Mesh`
  };
  // Triangles that go to the device together.
  struct Call {
    std::shared_ptr<Texture> texture;
    std::shared_ptr<const Material> material;  // or none
    Matrix viewProjection;                     // brings places into the range -1 to 1
    PixelRect scissor;
    Color tint = Color::Clear;     // laid over them, multiplied by its opacity
    bool hasVertexColors = false;  // some vertex isn't plain white
    std::size_t firstPiece = 0;

    bool CanBatchWith(const Call& other) const;  // apart from the pieces
  };
  // The part of a call that belongs to one graphic. Where only a part of the picture is drawn anew, those that lie
  // elsewhere are left out.
  struct Piece {
    std::uint32_t firstIndex;
    std::uint32_t count;
    const PixelRect* bounds;
  };

  // Where the pieces before one are painted over, and so needn't be drawn.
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
