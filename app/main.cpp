#include <cstdio>
#include <cstring>
#include <exception>
#include <span>
#include <string_view>

#include "engine/device/Desktop.h"
#include "engine/journey/Journey.h"
#include "engine/render/CanvasRenderer.h"
#include "engine/render/Screen.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "shell/RegisterTypes.h"

// The game: `brivantor [--settings FILE] [--data FOLDER] [--resources FOLDER] [ADDRESS]`. The address is a link that the player has
// followed into the game. With `--pictures STEP …` at the end it needs no display: it plays the steps of a journey
// (engine/journey/Journey.h) and ends.
namespace {

int Play(RuntimeOptions options, const char* address, std::span<char*> steps) {
  options.headless = false;
  Runtime runtime(std::move(options));
  runtime.System<Desktop>().SetOpenedAddress(address);
  Screen& screen = runtime.System<Screen>();
  if (steps.empty()) {
    screen.Open("Brivantor", 1600, 900, Screen::Kind::Window);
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
