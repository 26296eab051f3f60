// Draws the players of the game's posters: players FOLDER
#include <exception>
#include <filesystem>
#include <fstream>
#include <iostream>

#include "backend/pictures/Player.h"

using namespace Backend::Pictures;

namespace {

constexpr char Ink[] = "#22040F", Paper[] = "#FFF2DE", Vermilion[] = "#FF5429", Sky[] = "#8FD0FF",
               DarkSky[] = "#5AA9E6", Red[] = "#8E3315", Blond[] = "#F2BE4A", Grey[] = "#D9CFC6";

// One row for each picture: the file's name without its ending, then the player's looks, matched
// to Player's fields by position. A new row is all that a new picture needs. Names must differ,
// because a second row of the same name would overwrite the first one's file.
const std::pair<const char*, Player> Players[] = {
    {"classic", {Skin::Brown, Hair::Fade, Ink, false, Pattern::Stripes, Paper, DarkSky, Ink, -4}},
    {"versus-left", {Skin::Light, Hair::Crop, Red, false, Pattern::Stripes, Paper, Ink, Vermilion, 0}},
    {"versus-right", {Skin::Dark, Hair::Band, Ink, false, Pattern::Sash, Vermilion, Ink, Paper, 0}},
    {"start-1", {Skin::Dark, Hair::Afro, Ink, false, Pattern::Yoke, Paper, Ink, Sky, -5}},
    {"start-2", {Skin::Light, Hair::Quiff, Red, true, Pattern::Stripes, Vermilion, Paper, Ink, 4}},
    {"start-3", {Skin::Brown, Hair::Fade, Ink, false, Pattern::Sash, DarkSky, Ink, Paper, -3}},
    {"start-4", {Skin::Pale, Hair::Long, Blond, false, Pattern::Chevron, Vermilion, Paper, Ink, 5}},
    {"lobby", {Skin::Brown, Hair::Fade, Ink, false, Pattern::Stripes, Paper, Vermilion, Ink, 4}},
    {"computer-1", {Skin::Pale, Hair::Quiff, Blond, false, Pattern::Band, DarkSky, Paper, Ink, 6}},
    {"computer-2", {Skin::Brown, Hair::Band, Ink, false, Pattern::Hoops, Vermilion, Paper, Ink, -4}},
    {"computer-3", {Skin::Dark, Hair::Afro, Ink, false, Pattern::Halves, Ink, Sky, Paper, 4}},
    {"computer-4", {Skin::Light, Hair::Crop, Grey, true, Pattern::Sash, Ink, Vermilion, Paper, -3}},
};

}  // namespace

int main(int count, char** arguments) try {
  if (count != 2) throw std::invalid_argument("players FOLDER");
  // Makes missing parent folders too, and is content with a folder that already exists.
  std::filesystem::create_directories(arguments[1]);
  for (const auto& [name, player] : Players) {
    // The row named classic becomes classic.svg in the folder; an older file of that name is
    // replaced.
    std::ofstream file(std::filesystem::path(arguments[1]) / (std::string(name) + ".svg"));
    // A stream that failed to open also fails this write, so opening needs no test of its own. The
    // pictures written before the failure stay.
    if (!(file << player.Draw())) throw std::runtime_error(std::string(name) + ".svg can't be written.");
  }
  return 0;
} catch (const std::exception& error) {
  std::cerr << error.what() << "\n";
  return 1;
}
