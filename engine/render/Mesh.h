#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "base/Color.h"
#include "base/Vector.h"

class Atlas;
class Picture;
class Texture;
struct Sprite;

// The triangles of one graphic, in its local units. The graphic builds them again only when it has changed; the same
// mesh serves while it moves or fades.
//
//   void VectorImage::Build(Mesh& mesh) { mesh.AddPicture(picture, rect, color); }
//
// Plain colours, text and icons share the atlas, so most of a screen is a few draw calls.
class Mesh {
 public:
  struct Vertex {
    Vector2 position;
    Vector2 uv;               // 0 to 1, from the texture's upper left corner
    std::uint32_t color = 0;  // red in the lowest byte, premultiplied by alpha
  };
  // Consecutive triangles with the same texture. No texture means the atlas.
  struct Part {
    std::shared_ptr<Texture> texture;
    std::uint32_t firstIndex = 0;
    bool operator==(const Part&) const = default;
  };
  // Texture coordinates as a function of the position: those of the point (0, 0), and what one unit to the right and
  // one up add to them.
  struct UvMap {
    Vector2 origin, right, up;
    Vector2 At(Vector2 position) const { return origin + right * position.x + up * position.y; }
    static UvMap Across(const Rect& rect, const Rect& uv);  // whose y counts from the top
  };
  using Corners = std::array<Vector2, 4>;  // bottom left, top left, top right, bottom right

  static Corners CornersOf(const Rect& rect);
  static Corners UvCornersOf(const Rect& uv);  // whose y counts from the top

  void Clear();
  bool Empty() const { return indices.empty(); }

  // A plain rectangle with sharp edges.
  void AddRect(const Rect& rect, Color color);
  // A convex outline, clockwise or not, with antialiased edges.
  void AddShape(std::span<const Vector2> outline, Color color);
  // The same, filled with a texture.
  void AddShape(std::span<const Vector2> outline, const std::shared_ptr<Texture>& texture, const UvMap& map,
                Color color);
  void AddPicture(const std::shared_ptr<Picture>& picture, const Rect& rect, Color color);
  // Adds only the part of a picture inside a convex outline.
  void AddPicture(const std::shared_ptr<Picture>& picture, const Rect& rect, Color color,
                  const std::vector<Vector2>& outline);
  void AddQuad(const std::shared_ptr<Texture>& texture, const Rect& rect, const Rect& uv, Color color);
  void AddQuad(const std::shared_ptr<Texture>& texture, const Corners& corners, const Corners& uv,
               Color color);

  float pixelSize = 1;     // a screen pixel in local units; text and pictures are rendered for it
  Atlas* atlas = nullptr;  // renders text and vector pictures; null when nothing will be drawn

  bool snapsToPixels = false;  // has text or pictures, which are blurred unless they start on a whole pixel
  UvMap clipped;               // of a picture inside an outline, which stays in place while the picture snaps

  std::vector<Vertex> vertices;
  std::vector<std::uint32_t> indices;  // three for each triangle
  std::vector<Part> parts;

 private:
  Rect SnapToPixels(const Rect& rect) const;
  void Use(const std::shared_ptr<Texture>& texture);  // for the triangles that follow
};
