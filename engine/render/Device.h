#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "base/Color.h"
#include "base/Matrix.h"
#include "base/Vector.h"
#include "engine/render/Texture.h"

// The one place that speaks to the graphics library. It needs a current OpenGL ES 3 context while it lives.

// A rectangle of points, from the lower left corner.
struct PointRect {
  int x = 0, y = 0, width = 0, height = 0;

  bool operator==(const PointRect&) const = default;
  bool Empty() const { return width <= 0 || height <= 0; }
  PointRect Intersect(const PointRect& other) const;
  PointRect Unite(const PointRect& other) const;  // an empty one adds nothing
};

// Triangles ready for the device, drawn in the order of their calls. Only what changed is uploaded again.
class DrawList {
 public:
  struct Vertex {
    Vector3 place;
    Vector2 texel;
    std::uint32_t color;
  };
  struct Call {
    std::shared_ptr<Texture> texture;
    Matrix view;  // brings places into the range -1 to 1
    PointRect clip;
    Color shade = Color::Clear;  // laid over it
    std::uint32_t firstIndex = 0;
    std::uint32_t count = 0;
  };

  DrawList() = default;
  ~DrawList();
  DrawList(const DrawList&) = delete;
  DrawList& operator=(const DrawList&) = delete;

  std::vector<Vertex> vertices;
  std::vector<std::uint32_t> indices;
  std::vector<Call> calls;

  void ChangedAll() { changedFrom = 0, changedTo = vertices.size(), indicesChanged = true; }
  void Changed(std::size_t firstVertex, std::size_t count);

 private:
  friend class Device;
  std::size_t changedFrom = 0, changedTo = 0;
  bool indicesChanged = false;
  std::size_t vertexRoom = 0, indexRoom = 0;  // as allocated in the graphics memory
  std::uint32_t array = 0, vertexBuffer = 0, indexBuffer = 0;
};

// What is drawn into: the game's own picture, which stays from frame to frame, or a render texture.
class Target {
 public:
  Target(int width, int height);
  ~Target();
  Target(const Target&) = delete;
  Target& operator=(const Target&) = delete;
  const std::shared_ptr<Texture>& Picture() const { return texture; }

 private:
  friend class Device;
  std::shared_ptr<Texture> texture;
  std::uint32_t framebuffer = 0;
};

class Device {
 public:
  Device();
  ~Device();

  // Clears and draws one part of the target and leaves the rest of it as it was.
  void Draw(DrawList& list, Target& target, const PointRect& part, Color ground);
  Pixels Read(const Target& target);
  void CopyToWindow(const Target& target, int width, int height);

  std::string Name() const;  // of the graphics card or its software stand-in

  // Graphics memory given up by its owner, on any thread and also after the device's end. It is freed with
  // the next picture.
  enum class Memory { Texture, Framebuffer, Buffer, Array };
  static void Forget(Memory kind, std::uint32_t& handle);

 private:
  void Prepare(Texture& texture);
  void Upload(DrawList& list);

  struct Program {
    explicit Program(const char* pointShader);
    ~Program();
    Program(const Program&) = delete;
    Program& operator=(const Program&) = delete;
    std::uint32_t handle;
    int view, shade;
  };
  std::unique_ptr<Program> plain, shaded;
};
