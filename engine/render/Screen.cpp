#include "engine/render/Screen.h"

#include <SDL.h>
#include <dlfcn.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <stdexcept>

#include "engine/device/Desktop.h"
#include "engine/device/Settings.h"
#include "engine/render/Device.h"
#include "engine/runtime/Runtime.h"
#include "engine/ui/Cursor.h"
#include "engine/ui/Keyboard.h"
#include "engine/ui/Pointer.h"

struct Screen::Window {
  Kind kind;
  SDL_Window* window = nullptr;
  SDL_GLContext context = nullptr;
  bool isCommand = false;  // the last key went down with Control, so what it writes isn't text
  Cursor cursor = Cursor::Arrow;
  std::unique_ptr<SDL_Cursor, void (*)(SDL_Cursor*)> cursorPicture{nullptr, SDL_FreeCursor};

  explicit Window(Kind kind) : kind(kind) {}
  ~Window() {
    cursorPicture.reset();
    if (context) SDL_GL_DeleteContext(context);
    if (window) SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
  }
};

namespace {

constexpr double AwakeSeconds = 0.4;
// Shorter than the time that the fixed steps of one frame can catch up with.
constexpr int RestMilliseconds = 80;
constexpr int LeastWidth = 640, LeastHeight = 480;

// Leaves room for the title bar and borders, whose size isn't known before the window is open. On a desktop with many
// pixels the wanted size would be tiny.
void FitToDesktop(int& width, int& height) {
  constexpr float Least = 2 / 3.0f, Most = 0.9f;
  SDL_Rect room;
  if (SDL_GetDisplayUsableBounds(0, &room) != 0) return;
  const float whole = std::min(1.0f * room.w / width, 1.0f * room.h / height);
  const float factor = std::clamp(1.0f, Least * whole, Most * whole);
  width = static_cast<int>(factor * width);
  height = static_cast<int>(factor * height);
}

// The software driver caches compiled shaders, and would otherwise create a folder of its own in the player's home.
void ChooseShaderCache() {
  const char* cache = std::getenv("XDG_CACHE_HOME");
  const char* home = std::getenv("HOME");
  std::filesystem::path folder;
  if (cache && *cache)
    folder = cache;
  else if (home && *home)
    folder = std::filesystem::path(home) / ".cache";
  std::error_code failed;
  // The driver would create only the last folder of the path, and otherwise complain at each start.
  if (!folder.empty()) std::filesystem::create_directories(folder /= "brivantor", failed);
  if (folder.empty() || failed)
    setenv("MESA_SHADER_CACHE_DISABLE", "true", 0);
  else
    setenv("MESA_SHADER_CACHE_DIR", folder.c_str(), 0);
}

// The leak checker can't resolve function names in a driver that has been unloaded.
void KeepDriversLoaded() {
#ifdef WITH_SANITIZERS
  void* driver = dlopen("libEGL_mesa.so.0", RTLD_LAZY | RTLD_NODELETE);
  char folder[4096] = "";
  if (driver && dlinfo(driver, RTLD_DI_ORIGIN, folder) == 0) {
    dlopen((std::string(folder) + "/dri/swrast_dri.so").c_str(), RTLD_LAZY | RTLD_NODELETE);
  }
#endif
}

Key KeyOf(const SDL_Keysym& pressed) {
  SDL_Keycode code = pressed.sym;
  // A Russian or Greek keyboard has letters of its own. There the places of the Latin ones count.
  if (code >= 0x80 && pressed.scancode <= SDL_SCANCODE_Z) code = 'a' + pressed.scancode - SDL_SCANCODE_A;
  switch (code) {
    case SDLK_TAB:
      return Key::Tab;
    case SDLK_RETURN:
    case SDLK_KP_ENTER:
      return Key::Return;
    case SDLK_ESCAPE:
      return Key::Escape;
    case SDLK_BACKSPACE:
      return Key::Backspace;
    case SDLK_DELETE:
      return Key::Delete;
    case SDLK_LEFT:
      return Key::Left;
    case SDLK_RIGHT:
      return Key::Right;
    case SDLK_UP:
      return Key::Up;
    case SDLK_DOWN:
      return Key::Down;
    case SDLK_HOME:
      return Key::Home;
    case SDLK_END:
      return Key::End;
    case SDLK_PAGEUP:
      return Key::PageUp;
    case SDLK_PAGEDOWN:
      return Key::PageDown;
    case SDLK_a:
      return Key::A;
    case SDLK_c:
      return Key::C;
    case SDLK_v:
      return Key::V;
    case SDLK_x:
      return Key::X;
    default:
      return Key::None;
  }
}

}  // namespace

Screen::Screen(Runtime& runtime) : runtime(runtime) {
  runtime.On(FrameStep::Input, runtime.lifetime, [this] { PollEvents(); });
  runtime.On(FrameStep::Present, runtime.lifetime, [this] {
    ShowCursor();
    Rest();
  });
}

Screen::~Screen() { Close(); }

void Screen::Open(const std::string& title, int newWidth, int newHeight, Kind kind) {
  Close();
  ChooseShaderCache();
  KeepDriversLoaded();
  // Where no display answers, SDL would otherwise fall back to a window that nobody sees.
  SDL_SetHint(SDL_HINT_VIDEODRIVER, kind == Kind::Hidden ? "offscreen" : "x11,wayland");
  SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
  SDL_SetHint(SDL_HINT_APP_NAME, title.c_str());  // the desktop names it as what keeps the screen awake
  // The click that activates the window also reaches the game.
  SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
    throw std::runtime_error(std::string("No display answers: ") + SDL_GetError());
  window = std::make_unique<Window>(kind);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  // A hidden window can be tiny, because everything is drawn into a texture of the wanted size.
  const bool shown = kind == Kind::Window;
  if (shown) FitToDesktop(newWidth, newHeight);
  window->window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                    shown ? newWidth : 16, shown ? newHeight : 16,
                                    SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  if (window->window) window->context = SDL_GL_CreateContext(window->window);
  if (!window->context) {
    const std::string reason = SDL_GetError();
    window.reset();
    throw std::runtime_error("No way to draw: " + reason);
  }
  if (shown) SDL_SetWindowMinimumSize(window->window, LeastWidth, LeastHeight);
  SDL_GL_SetSwapInterval(1);
  SDL_GL_MakeCurrent(window->window, nullptr);
  SetSleepTimeout(sleepTimeout);
  device = std::make_unique<Device>([own = window.get()](bool makeCurrent) {
    SDL_GL_MakeCurrent(own->window, makeCurrent ? own->context : nullptr);
    if (!makeCurrent) SDL_TLSCleanup();  // SDL does this only for threads it created itself
  });
  if (shown) SDL_GL_GetDrawableSize(window->window, &newWidth, &newHeight);
  Resize(newWidth, newHeight);
}

void Screen::SetIcon(const Pixels& icon) {
  if (!window) return;
  SDL_Surface* const surface =
      SDL_CreateRGBSurfaceWithFormatFrom(const_cast<std::uint32_t*>(icon.rgba.data()), icon.width,
                                         icon.height, 32, icon.width * 4, SDL_PIXELFORMAT_RGBA32);
  SDL_SetWindowIcon(window->window, surface);
  SDL_FreeSurface(surface);
}

void Screen::ShowCursor() {
  if (!window || window->kind == Kind::Hidden) return;
  const Cursor wanted = CursorFor(runtime.System<Pointer>().Now());
  if (std::exchange(window->cursor, wanted) == wanted) return;
  constexpr SDL_SystemCursor Pictures[] = {SDL_SYSTEM_CURSOR_ARROW, SDL_SYSTEM_CURSOR_HAND,
                                           SDL_SYSTEM_CURSOR_IBEAM};
  SDL_Cursor* const picture = SDL_CreateSystemCursor(Pictures[static_cast<int>(wanted)]);
  SDL_SetCursor(picture);
  window->cursorPicture.reset(picture);
}

void Screen::SetSleepTimeout(int seconds) {
  sleepTimeout = seconds;
  if (!window) return;
  if (seconds < 0 && SDL_GetKeyboardFocus())
    SDL_DisableScreenSaver();
  else
    SDL_EnableScreenSaver();
}

void Screen::Close() {
  device.reset();
  window.reset();
}

void Screen::Resize(int newWidth, int newHeight) {
  width = newWidth;
  height = newHeight;
  resized.Dispatch();
}

float Screen::DotsPerInch() const {
  float dots = static_cast<float>(runtime.System<Settings>().Get<double>("dots_per_inch", 0));
  if (dots > 0) return dots;
  if (!window || SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(window->window), &dots, nullptr, nullptr) != 0)
    return 0;
  return dots < 1000 ? dots : 0;  // some screens claim to be a millimetre wide
}

bool Screen::IsFullScreen() const {
  return window && (SDL_GetWindowFlags(window->window) & SDL_WINDOW_FULLSCREEN);
}

void Screen::SetFullScreen(bool value) {
  if (window) SDL_SetWindowFullscreen(window->window, value ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
}

void Screen::Present(Texture& frame) {
  if (!window || window->kind == Kind::Hidden) return;
  device->BlitToWindow(frame, width, height);
  device->Do([shown = window->window] { SDL_GL_SwapWindow(shown); });
}

bool Screen::IsWatched() const {
  return window && window->kind == Kind::Window &&
         dynamic_cast<const SystemTime*>(runtime.options.time.get());
}

void Screen::KeepAwake() { awakeUntil = runtime.clock.UnscaledTime() + AwakeSeconds; }

// While nothing moves, frames come more rarely. Any input ends the wait at once.
void Screen::Rest() {
  if (runtime.IsBusy()) KeepAwake();
  if (IsWatched() && runtime.clock.UnscaledTime() > awakeUntil)
    SDL_WaitEventTimeout(nullptr, RestMilliseconds);
}

std::string Screen::Clipboard() const {
  if (!window) return clipboard;
  const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
  return text ? text.get() : "";
}

void Screen::SetClipboard(const std::string& text) {
  clipboard = text;
  if (window) SDL_SetClipboardText(text.c_str());
}

void Screen::PollEvents() {
  if (!window) return;
  Pointer& pointer = runtime.System<Pointer>();
  Keyboard& keyboard = runtime.System<Keyboard>();
  // SDL counts in window units from the upper left corner, the game in pixels from the lower left one.
  auto point = [this](int x, int y) {
    int across = 1, down = 1;
    SDL_GetWindowSize(window->window, &across, &down);
    return Vector2{static_cast<float>(x) * width / across,
                   static_cast<float>(height) - static_cast<float>(y) * height / down};
  };
  SDL_Event event;
  while (SDL_PollEvent(&event)) {
    KeepAwake();
    Guarded([&] {
      switch (event.type) {
        case SDL_QUIT:
          runtime.Quit();
          break;
        case SDL_MOUSEMOTION:
          pointer.Move(point(event.motion.x, event.motion.y));
          break;
        case SDL_MOUSEBUTTONDOWN:
          if (event.button.button == SDL_BUTTON_LEFT) pointer.Press(point(event.button.x, event.button.y));
          break;
        case SDL_MOUSEBUTTONUP:
          if (event.button.button == SDL_BUTTON_LEFT) pointer.Release(point(event.button.x, event.button.y));
          break;
        case SDL_MOUSEWHEEL:
          pointer.Wheel({event.wheel.preciseX, event.wheel.preciseY});
          break;
        case SDL_KEYDOWN: {
          const auto held = event.key.keysym.mod;
          const Key key = KeyOf(event.key.keysym);
          window->isCommand = (held & KMOD_CTRL) && !(held & KMOD_ALT);
          if (event.key.keysym.sym == SDLK_F11 || (key == Key::Return && (held & KMOD_ALT))) {
            if (!event.key.repeat) SetFullScreen(!IsFullScreen());
            break;
          }
          // Repeated while the key is held down, they would answer one question after another or leave page after page.
          if (event.key.repeat && (key == Key::Return || key == Key::Escape)) break;
          keyboard.Press({key, (held & KMOD_SHIFT) != 0, (held & KMOD_CTRL) != 0});
          break;
        }
        // Space presses a button only when it is released, or it would write a blank into the field that this opens.
        case SDL_KEYUP:
          window->isCommand = false;
          // A window that loses the focus is told that all keys were released.
          if (event.key.keysym.sym == SDLK_SPACE && SDL_GetKeyboardFocus()) keyboard.ReleaseSpace();
          break;
        case SDL_DROPTEXT: {  // a link was dropped on the window
          Desktop& desktop = runtime.System<Desktop>();
          desktop.SetOpenedAddress(event.drop.file);
          SDL_free(event.drop.file);
          desktop.LinkReceived.Dispatch(desktop.OpenedAddress(), "exact");
          break;
        }
        case SDL_TEXTINPUT:
          if (!window->isCommand) keyboard.Write(event.text.text);
          break;
        case SDL_WINDOWEVENT:
          switch (event.window.event) {
            case SDL_WINDOWEVENT_LEAVE:
              pointer.Leave();
              break;
            case SDL_WINDOWEVENT_SIZE_CHANGED: {
              int across = 0, down = 0;
              SDL_GL_GetDrawableSize(window->window, &across, &down);
              Resize(across, down);
              break;
            }
            case SDL_WINDOWEVENT_EXPOSED:
              exposed = true;
              break;
            case SDL_WINDOWEVENT_FOCUS_GAINED:
            case SDL_WINDOWEVENT_FOCUS_LOST:
              SetSleepTimeout(sleepTimeout);
              break;
            case SDL_WINDOWEVENT_HIDDEN:
            case SDL_WINDOWEVENT_MINIMIZED:
              pointer.CutShort();
              pointer.Release(pointer.Now().position);  // the window won't hear of it
              runtime.SetPaused(true);
              break;
            case SDL_WINDOWEVENT_SHOWN:
            case SDL_WINDOWEVENT_RESTORED:
              runtime.SetPaused(false);
              break;
            default:
              break;
          }
          break;
        default:
          break;
      }
    });
  }
}
