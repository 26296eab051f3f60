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

// What one graphic shows, in its own local units. A graphic fills it when something about it changed, and only then;
// the canvas places it, multiplies it with the alpha of the groups above and draws it together with others.
//
//   void VectorImage::Build(Mesh& mesh) { mesh.AddPicture(picture, rect, color); }
//
// Plain colours, text and icons share one texture, so most of a screen is a single draw call.
class Mesh {
 public:
  struct Vertex {
    Vector2 position;
    Vector2 uv;               // 0 to 1, from the texture's upper left corner
    std::uint32_t color = 0;  // red in the lowest byte, multiplied by its opacity
  };
  // Consecutive triangles with the same texture; none is the shared one.
  struct Part {
    std::shared_ptr<Texture> texture;
    std::uint32_t firstIndex = 0;
    bool operator==(const Part&) const = default;
  };
  // Where in a texture the point (0, 0) lies, and how far one unit to the right and up moves there.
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
  // A convex outline, in either direction, with smooth edges.
  void AddShape(std::span<const Vector2> outline, Color color);
  // The same, filled with a texture. A foil repeats, a picture is cut by the outline.
  void AddShape(std::span<const Vector2> outline, const std::shared_ptr<Texture>& texture, const UvMap& map,
                Color color);
  void AddPicture(const std::shared_ptr<Picture>& picture, const Rect& rect, Color color);
  // Only what lies within a convex outline.
  void AddPicture(const std::shared_ptr<Picture>& picture, const Rect& rect, Color color,
                  const std::vector<Vector2>& outline);
  void AddQuad(const std::shared_ptr<Texture>& texture, const Rect& rect, const Rect& uv, Color color);
  void AddQuad(const std::shared_ptr<Texture>& texture, const Corners& corners, const Corners& uv,
               Color color);

  float pixelSize = 1;     // of the screen, in local units; text and pictures are made to fit it
  Atlas* atlas = nullptr;  // draws text and vector pictures; none when nothing will be seen

  bool snapsToPixels = false;  // made for whole points of the screen, so it has to begin on one

  std::vector<Vertex> vertices;
  std::vector<std::uint32_t> indices;  // three for each triangle
  std::vector<Part> parts;

 private:
  Rect SnapToPixels(const Rect& rect) const;
  void Use(const std::shared_ptr<Texture>& texture);  // for the triangles that follow
};
