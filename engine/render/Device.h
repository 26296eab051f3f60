#pragma once

#include <functional>
#include <future>
#include <memory>
#include <string>

#include "base/Color.h"
#include "engine/render/DrawList.h"
#include "engine/render/Texture.h"
#include "engine/runtime/Workers.h"

// Together with ShaderPrograms the one place that speaks to the graphics library. It does so on a thread of its own,
// because loading a texture, compiling a shader or showing a picture may each take several frames. Every operation takes
// along a copy of what it needs and returns at once; they are carried out in their order.
class Device {
 public:
  // `makeCurrent` makes an OpenGL ES 3 context current on the calling thread, or lets go of it.
  explicit Device(std::function<void(bool)> makeCurrent);
  ~Device();

  // Clears and draws one part of the target and leaves the rest of it as it was. Any texture can be a target.
  void Draw(const DrawList& list, Texture& target, const PixelRect& part, Color clearColor);
  void BlitToWindow(Texture& picture, int width, int height);
  std::shared_future<void> Do(std::function<void()> work);  // ready when it is done, and all before it
  std::shared_future<Pixels> ReadPixels(Texture& picture);  // as all that was asked for before leaves it
  void Finish();                                            // waits until all that was asked for is drawn

  const std::string& Name() const { return name; }  // of the graphics card or its software stand-in

 private:
  struct Pass;
  struct Pipeline;

  std::function<void(bool)> makeCurrent;
  std::string name;
  std::unique_ptr<Pipeline> pipeline;  // only the thread touches it
  Workers thread{1};
};
