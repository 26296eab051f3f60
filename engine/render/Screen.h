#pragma once

#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "base/Vector.h"
#include "base/signals/Signal.h"

class Device;
class Runtime;
class Texture;
struct Pixels;

// The window, and what the player does in it: pointer, keys and text go to the event system, one after
// another. Until `Open` there is none, as in most tests: the size holds for the layout, and nothing is drawn.
class Screen {
 public:
  enum class Kind { Window, Hidden };  // hidden: drawn in software, for pictures and tests

  explicit Screen(Runtime& runtime);
  ~Screen();

  // A window gets smaller if the desktop has no room for it. Throws when there is no way to draw.
  void Open(const std::string& title, int width, int height, Kind kind);
  void Close();
  void SetIcon(const Pixels& icon);

  // In pixels.
  int Width() const { return width; }
  int Height() const { return height; }
  void Resize(int width, int height);
  void OnResize(Lifetime& lifetime, std::function<void()> call) {
    resized.AddListener(lifetime, std::move(call));
  }
  Rect SafeArea() const { return {0, 0, static_cast<float>(width), static_cast<float>(height)}; }
  float DotsPerInch() const;  // 0 = unknown; the setting "dots_per_inch" overrides it
  bool IsFullScreen() const;
  void SetFullScreen(bool value);
  // After how many seconds without input the system may darken the screen; -1 = never, otherwise as the player has set
  // it for all programs.
  int SleepTimeout() const { return sleepTimeout; }
  void SetSleepTimeout(int seconds);

  // The text that the player has copied, here or in another program.
  std::string Clipboard() const;
  void SetClipboard(const std::string& text);

  // Whether somebody watches in real time. Then frames don't wait for the device, and come more rarely at rest.
  bool IsWatched() const;
  void KeepAwake();  // something moves; input does the same

  Device* GetDevice() const { return device.get(); }           // none without a way to draw
  void Present(Texture& frame);                                // in the window, if there is one
  bool WasExposed() { return std::exchange(exposed, false); }  // since the last question

 private:
  void PollEvents();
  void ShowCursor();
  void Rest();

  Runtime& runtime;
  int width = 1920;
  int height = 1440;
  int sleepTimeout = 0;
  std::string clipboard;  // without a window
  struct Window;
  std::unique_ptr<Window> window;
  std::unique_ptr<Device> device;
  Signal<> resized;
  bool exposed = false;
  double awakeUntil = 0;
};
