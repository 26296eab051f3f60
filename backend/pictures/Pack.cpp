/*
 * Draws the wrapper of a pack as SVG. The type selects colours and a player, whose own picture is
 * nested between the disc and the dark label. Two clip paths shape the result: one gives the
 * wrapper its toothed edges, the other ends the player behind the label. All of this becomes one
 * document, so the ids here have to differ from those in the player's picture.
 */
#include "backend/pictures/Pack.h"

#include "backend/pictures/Player.h"

namespace Backend::Pictures {

namespace {

constexpr char Ink[] = "#22040F", Paper[] = "#FFF2DE", Vermilion[] = "#FF5429", Sky[] = "#8FD0FF";

struct Wrapper {
  std::string_view type;
  std::string foil[3];  // the background, a light and a dark band
  std::string disc;
  Player player;
};
// clang-format off
const Wrapper Wrappers[] = {
    {"basic", {"#F1DEC3", Paper, "#DDC19A"}, Vermilion, {Skin::Light, Hair::Quiff, Ink, false, Pattern::Hoops, Paper, Ink, Sky}},
    {"standard", {"#C3D0DC", "#FFFFFF", "#9FB0C1"}, "#5AA9E6", {Skin::Pale, Hair::Long, "#F2BE4A", false, Pattern::Plain, Ink, Ink, Paper}},
    {"premium", {"#F7C948", "#FFF3C4", "#E2A02B"}, Vermilion, {Skin::Brown, Hair::Fade, Ink, false, Pattern::Stripes, Paper, "#5AA9E6", Ink}},
    {"starter", {"#FFA3D8", "#FFF0A8", "#7DF0CF"}, "#4B1030", {Skin::Tan, Hair::Crop, "#8E3315", true, Pattern::Hoops, Paper, Sky, Ink}}};
// clang-format on

std::string Outline() {
  // 30 teeth of 25 make the width of 750. The number has to be even, so that the zigzag ends at
  // the corner (750, 0) and not at a height of 22. Between 124 and 922 the sides are 16 further
  // in.
  constexpr int Teeth = 30, Tooth = 25;
  std::string path = "M0 0";
  for (int i = 1; i <= Teeth; ++i) path += "L" + std::to_string(i * Tooth) + (i % 2 ? " 22" : " 0");
  path += "V84l-16 40V922l16 40V1046";
  for (int i = Teeth - 1; i >= 0; --i) path += "L" + std::to_string(i * Tooth) + (i % 2 ? " 1024" : " 1046");
  return path + "V962l16-40V124L0 84Z";
}

}  // namespace

std::string DrawPack(std::string_view type) {
  // A type that isn't in the table gets the first wrapper, `basic`.
  const Wrapper* wrapper = Wrappers;
  for (const Wrapper& known : Wrappers) {
    if (known.type == type) wrapper = &known;
  }
  std::string player = wrapper->player.Draw();
  // 748 by 990 is 1.1 times the player's 680 by 900. The pit of the neck, at (340, 420) there,
  // comes to 1 + 374 = 375, the middle of the pack, and 90 + 462 = 552.
  player.insert(player.find("<svg") + 4, R"( x="1" y="90" width="748" height="990")");
  const auto shape = [](const std::string& fill, const char* path) {
    return "<path fill=\"" + fill + "\" d=\"" + path + "\"/>";
  };
  // The window ends at 760, four units below the label's upper edge, so no gap shows between
  // player and label. The label's middle is 846, and the sign, 130 high from 781, is centred on
  // it.
  return R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 750 1046"><clipPath id="wrapper"><path d=")" +
         Outline() +
         R"svg("/></clipPath><clipPath id="window"><path d="M0 0H750V760H0Z"/></clipPath><g clip-path="url(#wrapper)">)svg" +
         shape(wrapper->foil[0], "M0 0H750V1046H0Z") + shape(wrapper->foil[1], "M250 0H370L148 1046H28Z") +
         shape(wrapper->foil[2], "M370 0H520L298 1046H148ZM760 0H900L678 1046H538Z") +
         R"(<circle cx="375" cy="420" r="290" stroke="#22040F" stroke-width="18" fill=")" + wrapper->disc +
         R"svg("/><g clip-path="url(#window)">)svg" + player + R"svg(</g>
  <path fill="#22040F" d="M0 756H750V936H0Z"/>
  <path fill="#22040F" fill-opacity=".28" d="M0 40H750v6H0ZM0 58H750v6H0ZM0 76H750v6H0ZM0 964H750v6H0ZM0 982H750v6H0ZM0 1000H750v6H0Z"/>
  <g transform="translate(326 781) scale(1.3) translate(21.3 0) skewX(-12)">
    <path fill="#FF5429" d="M0 0H24V100H0Z"/>
    <path fill="#8FD0FF" d="M30 0H40A23.5 23.5 0 0 1 40 47H30Z"/>
    <path fill="#FFF2DE" d="M30 53H44A23.5 23.5 0 0 1 44 100H30Z"/>
  </g></g></svg>
)svg";
}

}  // namespace Backend::Pictures
