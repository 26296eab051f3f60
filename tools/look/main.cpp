// Shows a template as a picture without a display:
//
//   look [--size 2560x1440] [--design 1920x1440] [--hits] TEMPLATE [STEP … | --steps FILE]
//   look Qel/Notifications/Error "wait 0.5" "picture error.png"
//
// The steps are those of engine/journey/Journey.h. Without any it writes look.png. `--hits` outlines the invisible
// areas that catch hits. Texts that a template names by their key stay empty. The running game shows itself in the same
// way, with its texts: ./play --pictures STEP …
#include <cstdio>
#include <fstream>
#include <iostream>
#include <span>
#include <string>
#include <vector>

#include "base/Clock.h"
#include "engine/journey/Journey.h"
#include "engine/render/CanvasRenderer.h"
#include "engine/render/Screen.h"
#include "engine/render/Surface.h"
#include "engine/resources/Resources.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "engine/templates/Template.h"
#include "engine/ui/Canvas.h"
#include "framework/ui/InputWidgets.h"
#include "shell/RegisterTypes.h"

namespace {

// What the command line asks for. Width and height are the window's pixels, design is the canvas's
// own measure, so the two may differ.
struct Options {
  int width = 2560, height = 1440;
  Vector2 design = Canvas::UsualDesignSize;
  std::string content, scene, settings;
  std::vector<std::string> steps;
};

// Both numbers must be there and lie between 1 and 8192, so 0x1440 is refused and 8192x8192 still
// passes.
Vector2 ReadSize(const std::string& text) {
  int width = 0, height = 0;
  if (std::sscanf(text.c_str(), "%dx%d", &width, &height) != 2 || width < 1 || height < 1 || width > 8192 ||
      height > 8192) {
    throw std::invalid_argument("A size looks like 2560x1440.");
  }
  return {static_cast<float>(width), static_cast<float>(height)};
}

// Reads the words in order: the first that is neither an option nor an option's value is the
// template, and later ones are steps.
Options ReadOptions(std::span<char*> arguments) {
  Options options;
  for (auto at = arguments.begin(); at != arguments.end(); ++at) {
    const std::string word = *at;
    // Moves the loop's own iterator on to the option's value, so the loop goes on behind it. In
    // `--size 1920x1080 Main/Night` the next word seen is Main/Night. An option at the very end
    // throws before anything is read past it.
    auto value = [&] {
      if (++at == arguments.end()) throw std::invalid_argument(word + " needs a value.");
      return std::string(*at);
    };
    if (word == "--size") {
      const Vector2 size = ReadSize(value());
      options.width = static_cast<int>(size.x), options.height = static_cast<int>(size.y);
    } else if (word == "--design") {
      options.design = ReadSize(value());
    } else if (word == "--hits") {
      Qel::UI::HitArea::ShowsOutlines = true;
    } else if (word == "--settings") {
      options.settings = value();
    } else if (word == "--steps") {
      std::ifstream file(value());
      if (!file) throw std::invalid_argument("The file of steps can't be read.");
      // Each line is one step, added behind those already given. An empty file adds none, so the
      // default steps can still apply.
      for (std::string line; std::getline(file, line);) options.steps.push_back(line);
    } else if (options.content.empty()) {
      options.content = word;
    } else {
      options.steps.push_back(word);
    }
  }
  if (options.content.empty()) throw std::invalid_argument("Name a template.");
  if (options.steps.empty()) options.steps = {"wait 1", "picture look.png"};
  return options;
}

void Show(const Options& options) {
  RegisterAllTypes();
  // The runtime and the journey must share this clock, so that the time a step lets pass is the
  // time the scene sees.
  auto time = std::make_shared<ManualTime>();
  RuntimeOptions runtimeOptions;
  runtimeOptions.headless = false;
  runtimeOptions.time = time;
  runtimeOptions.settings = options.settings;
  Runtime runtime(runtimeOptions);
  runtime.System<Screen>().Open("look", options.width, options.height, Screen::Kind::Hidden);
  runtime.System<CanvasRenderer>();
  Journey journey(runtime, time);
  const auto content = runtime.System<Resources>().Load<Template>(options.content);
  if (!content) throw std::invalid_argument("There is no template " + options.content + ".");
  Object& canvas = runtime.System<Scene>().Create("Canvas");
  canvas.Add<Canvas>()->SetDesignSize(options.design);
  canvas.Add<Surface>()->SetStyle(runtime.System<Theme>().FindStyle("night"));
  Template::Copy(content, &canvas);
  // One frame runs before the steps, so even a first step that takes a picture finds a scene that
  // has already had a frame.
  journey.Frame();
  for (const std::string& step : options.steps) journey.Do(step);
}

}  // namespace

int main(int count, char** arguments) {
  try {
    // All words are read before Show starts the runtime, so a wrong option fails early.
    Show(ReadOptions(std::span(arguments, static_cast<std::size_t>(count)).subspan(1)));
    return 0;
  } catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return 1;
  }
}
