/*
 * Takes the screenshot tests into the game as a guest and lets them list or fill the picture
 * folders without going through the game.
 */
#pragma once

#include <fstream>

#include "engine/device/Files.h"
#include "engine/render/Texture.h"
#include "tests/game/JourneyTest.h"

class ScreenshotsTest : public JourneyTest {
 protected:
  void GoHome() {
    Start();
    Do("click Guest", "wait 2");
  }
  void OpenAlbum() { Do("click Binder", "click 2 200"); }  // beside the choice of binders
  std::string Folder(const char* name) const { return data / "Brivantor_Screenshots" / name; }
  std::vector<std::string> Names(const char* folder) const {
    std::vector<std::string> names;
    for (const std::filesystem::path path : Files::List(Folder(folder))) names.push_back(path.filename());
    return names;
  }
  // Stores pictures as if he had taken them: "1000.png" is the oldest.
  void Keep(int pictures) const {
    // The same bytes serve as picture and thumbnail, at the thumbnail's size.
    const auto png = Pixels{300, 168, std::vector<std::uint32_t>(300 * 168, 0xFF2954FF)}.EncodePng();
    for (const char* folder : {"FullSize", "Thumbnail"}) {
      // A file stream creates no folders, so without this the writes would fail silently.
      Files::CreateFolder(Folder(folder));
      for (int i = 0; i < pictures; ++i) {
        std::ofstream(Folder(folder) + "/" + std::to_string(1000 + i) + ".png")
            .write(reinterpret_cast<const char*>(png.data()), std::ssize(png));
      }
    }
  }
};
