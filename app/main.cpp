#include <dlfcn.h>

#include <cstdio>
#include <cstdlib>
#include <exception>
#include <fstream>
#include <span>
#include <string_view>

#include "base/Log.h"
#include "engine/device/Desktop.h"
#include "engine/device/Files.h"
#include "engine/device/Settings.h"
#include "engine/journey/Journey.h"
#include "engine/render/Atlas.h"
#include "engine/render/CanvasRenderer.h"
#include "engine/render/Picture.h"
#include "engine/render/Screen.h"
#include "engine/runtime/Allocator.h"  // sets up the allocator
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "shell/RegisterTypes.h"

// The game: `brivantor [--settings FILE] [--data FOLDER] [--resources FOLDER] [ADDRESS]`. The address is a link that
// the player has followed into the game. With `--pictures STEP …` at the end it needs no display: it plays the steps of
// a journey (engine/journey/Journey.h) and ends.
namespace {

namespace fs = std::filesystem;

// The given folder, or else the nearest one above the program that holds the resources.
fs::path FindResources(const fs::path& told) {
  const fs::path theme = told / "theme.xml";
  if (Files::Exists(theme)) return told;
  const fs::path above = told.is_relative() ? Files::FolderAboveProgram(theme) : "";
  if (!above.empty()) return above / told;
  throw std::runtime_error("The game's pictures and texts aren't in \"" + told.string() +
                           "\". Name their folder with --resources.");
}

// The file gets every line of this run, the terminal only warnings and errors.
void LogInto(const fs::path& folder) {
  std::error_code ignored;  // the first scene tells the player
  fs::create_directories(folder, ignored);
  const auto file = std::make_shared<std::ofstream>(folder / "game.log");
  Log::SetSink([file, terminal = Log::SetSink(nullptr)](Log::Level level, std::string_view line) {
    *file << line << std::endl;
    if (level != Log::Level::Info) terminal(level, line);
  });
}

void Ignore(const char*, int, const char*, int, const char*, ...) {}

// The sound library and the system's below it write to the terminal while they look for a device.
void SetUpSoundLibraries(const fs::path& resources, const fs::path& folder) {
  setenv("ALSOFT_LOGFILE", (folder / "sound.log").c_str(), 0);
  setenv("ALSOFT_CONF", (resources / "Sounds/openal.conf").c_str(), 0);
  using Handler = decltype(&Ignore);
  void* const library = dlopen("libasound.so.2", RTLD_LAZY);
  if (const auto set =
          reinterpret_cast<int (*)(Handler)>(library ? dlsym(library, "snd_lib_error_set_handler") : nullptr))
    set(Ignore);
}

Pixels Mark(const fs::path& resources) {
  constexpr int Size = 128;
  const auto mark = Picture::Parse(Files::Read(resources / "Brand/symbol.svg").value(), "symbol");
  return Atlas::Draw(Size, Size, [&](cairo_t* context) { mark->Draw(context, Size, Size); });
}

int Play(RuntimeOptions options, const char* address, std::span<char*> steps) {
  options.headless = false;
  options.resources = FindResources(options.resources);
  Runtime runtime(std::move(options));
  LogInto(runtime.System<Folders>().Persistent());
  SetUpSoundLibraries(runtime.options.resources, runtime.System<Folders>().Persistent());
  runtime.System<Desktop>().SetOpenedAddress(address);
  runtime.System<Settings>();  // throws before there is a window if they can't be read
  Screen& screen = runtime.System<Screen>();
  if (steps.empty()) {
    screen.Open("Brivantor", 1600, 900, Screen::Kind::Window);
    screen.SetIcon(Mark(runtime.options.resources));
  } else {
    screen.Open("Brivantor", 2560, 1440, Screen::Kind::Hidden);
  }
  runtime.System<CanvasRenderer>();
  runtime.System<Scene>().Load("First");
  if (steps.empty()) return runtime.Run();
  Journey journey(runtime);
  for (const char* step : steps) journey.Do(step);
  return 0;
}

}  // namespace

int main(int count, char** arguments) {
  RuntimeOptions options;
  const char* address = "";
  std::span<char*> steps;
  for (int i = 1; i < count; ++i) {
    const std::string_view word = arguments[i];
    if (i + 1 < count && word == "--settings") {
      options.settings = arguments[++i];
    } else if (i + 1 < count && word == "--data") {
      options.data = arguments[++i];
    } else if (i + 1 < count && word == "--resources") {
      options.resources = arguments[++i];
    } else if (word == "--pictures") {
      steps = std::span(arguments, count).subspan(i + 1);
      break;
    } else if (word.starts_with('-')) {
      std::fprintf(stderr,
                   "%s: there is no such option, or what belongs to it is missing.\n"
                   "Usage: brivantor [--settings FILE] [--data FOLDER] [--resources FOLDER] [ADDRESS]\n",
                   arguments[i]);
      return 2;
    } else {
      address = arguments[i];
    }
  }
  try {
    RegisterAllTypes();
    return Play(std::move(options), address, steps);
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
