#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "base/Color.h"
#include "engine/render/DrawList.h"
#include "engine/render/Texture.h"

class ShaderPrograms;

// Together with ShaderPrograms the one place that speaks to the graphics library. It needs a current OpenGL ES 3
// context while it lives.
class Device {
 public:
  Device();
  ~Device();

  // Clears and draws one part of the target and leaves the rest of it as it was. Any texture can be a target.
  void Draw(DrawList& list, Texture& target, const PointRect& part, Color ground);
  void Finish();  // waits until all that was asked for is drawn
  Pixels Read(Texture& picture);
  void CopyToWindow(Texture& picture, int width, int height);

  std::string Name() const;  // of the graphics card or its software stand-in

  // Graphics memory given up by its owner, on any thread and also after the device's end. It is freed with the next
  // picture.
  enum class Memory { Texture, Framebuffer, Buffer, Array };
  static void Forget(Memory kind, std::uint32_t& handle);

 private:
  void Prepare(Texture& texture);
  void PrepareTarget(Texture& texture);
  void Upload(DrawList& list);
  void DrawPieces(const DrawList& list, std::size_t from, std::size_t to, const PointRect& part);

  std::unique_ptr<ShaderPrograms> programs;
};
