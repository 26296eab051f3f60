#pragma once

#include <functional>
#include <future>
#include <memory>
#include <string>

#include "base/Color.h"
#include "engine/render/DrawList.h"
#include "engine/render/Texture.h"
#include "engine/runtime/Workers.h"

// The only code that calls OpenGL, together with ShaderPrograms. It does so on a thread of its own, because uploading a
// texture, compiling a shader or presenting a frame may each take longer than a frame lasts. Every operation copies
// what it needs and returns at once; the thread carries them out in order.
class Device {
 public:
  // `makeCurrent(true)` makes an OpenGL ES 3 context current on the calling thread, `makeCurrent(false)` releases it.
  explicit Device(std::function<void(bool)> makeCurrent);
  ~Device();

  // Clears `part` of the target to `clearColor` and draws into it. The rest of the target keeps its pixels.
  void Draw(const DrawList& list, Texture& target, const PixelRect& part, Color clearColor);
  void Create(Texture& texture);  // so that the first frame that draws it needn't
  void BlitToWindow(Texture& picture, int width, int height);
  std::shared_future<void> Do(std::function<void()> work);  // on the device's thread; ready when it is done
  std::shared_future<Pixels> ReadPixels(Texture& picture);  // after everything that was drawn before
  void Finish();                                            // waits until everything is drawn

  const std::string& Name() const { return name; }  // of the graphics card or the software renderer

 private:
  struct Pass;
  struct Pipeline;

  std::function<void(bool)> makeCurrent;
  std::string name;
  std::unique_ptr<Pipeline> pipeline;  // used only on the device's thread
  Workers thread{1};
};
