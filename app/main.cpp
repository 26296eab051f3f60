#include <cstdio>
#include <cstring>
#include <exception>
#include <string_view>

#include "engine/device/Desktop.h"
#include "engine/render/CanvasRenderer.h"
#include "engine/render/Screen.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "shell/RegisterTypes.h"

// The game: `brivantor [--settings FILE] [--resources FOLDER] [ADDRESS]`. The address is a link that the player has
// followed into the game.
namespace {

int Play(RuntimeOptions options, const char* address) {
  options.headless = false;
  Runtime runtime(std::move(options));
  runtime.System<Desktop>().SetOpenedAddress(address);
  runtime.System<Screen>().Open("Brivantor", 1600, 900, Screen::Kind::Window);
  runtime.System<CanvasRenderer>();
  runtime.System<Scene>().Load("First");
  return runtime.Run();
}

}  // namespace

int main(int count, char** arguments) {
  RuntimeOptions options;
  const char* address = "";
  for (int i = 1; i < count; ++i) {
    const std::string_view word = arguments[i];
    if (i + 1 < count && word == "--settings") {
      options.settings = arguments[++i];
    } else if (i + 1 < count && word == "--resources") {
      options.resources = arguments[++i];
    } else {
      address = arguments[i];
    }
  }
  try {
    RegisterAllTypes();
    return Play(std::move(options), address);
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
