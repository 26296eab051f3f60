#pragma once

#include <functional>
#include <memory>
#include <string>
#include <utility>

#include "base/Vector.h"
#include "base/signals/Signal.h"

class Device;
class Runtime;
class Texture;
struct Pixels;

// The window, whose pointer, key and text events go to `Pointer` and `Keyboard`. Before `Open`, as in most tests, there
// is no window: the layout uses the size, and nothing is drawn.
class Screen {
 public:
  enum class Kind {
    Window,
    Hidden,  // renders in software without a display, for pictures and tests
  };

  explicit Screen(Runtime& runtime);
  ~Screen();

  // Fits a window to the desktop. Throws if no display answers, or OpenGL isn't available.
  void Open(const std::string& title, int width, int height, Kind kind);
  void Close();
  void SetIcon(const Pixels& icon);

  // The size in pixels.
  int Width() const { return width; }
  int Height() const { return height; }
  Vector2 Size() const { return {static_cast<float>(width), static_cast<float>(height)}; }
  void Resize(int width, int height);
  void OnResize(Lifetime& lifetime, std::function<void()> call) {
    resized.AddListener(lifetime, std::move(call));
  }
  Rect SafeArea() const { return {0, 0, Size().x, Size().y}; }
  float DotsPerInch() const;  // 0 = unknown; the setting "dots_per_inch" overrides it
  bool IsFullScreen() const;
  void SetFullScreen(bool value);
  // Seconds without input after which the system may turn the screen off: -1 = never while the window has the keyboard
  // focus. Otherwise the player's own system setting applies.
  int SleepTimeout() const { return sleepTimeout; }
  void SetSleepTimeout(int seconds);

  // The system's clipboard.
  std::string Clipboard() const;
  void SetClipboard(const std::string& text);

  // Whether a player watches in real time. Then frames don't wait for the device, and come more rarely while nothing
  // moves.
  bool IsWatched() const;
  void KeepAwake();  // keeps the frame rate up for a moment because something moves; input does the same

  Device* GetDevice() const { return device.get(); }  // null without OpenGL
  void Present(Texture& frame);                       // copies the frame into the window, if there is one
  // Whether the window has been uncovered since the last call, and needs its frame again.
  bool WasExposed() { return std::exchange(exposed, false); }

 private:
  void PollEvents();
  void ShowCursor();
  void Rest();

  Runtime& runtime;
  int width = 1920;
  int height = 1440;
  int sleepTimeout = 0;
  std::string clipboard;  // used while there is no window
  struct Window;
  std::unique_ptr<Window> window;
  std::unique_ptr<Device> device;
  Signal<> resized;
  bool exposed = false;
  double awakeUntil = 0;
};
