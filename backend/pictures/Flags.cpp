/*
 * Draws small flags as SVG from a few helpers that each return one or more elements as text. A
 * flag is the sum of its layers, from the ground up to the emblem, since later elements cover
 * earlier ones. `DrawFlags` first collects the layers by country and then puts each flag into the
 * same frame with rounded corners. It builds the whole table anew on every call.
 */
#include "backend/pictures/Flags.h"

#include <vector>

namespace Backend::Pictures {

namespace {

using Ink = const char*;
constexpr Ink White = "#FFFAF0", Black = "#1C1418", Red = "#D9232E", Orange = "#FF8A3D", Yellow = "#FFCE1F",
              Green = "#14934A", Blue = "#1F62B8", Navy = "#173577", LightBlue = "#7DB8E8";

// A flag is 60 by 40.
std::string Shape(Ink ink, const std::string& path) {
  return "<path fill=\"" + std::string(ink) + "\" d=\"" + path + "\"/>";
}

// Without `fill="none"`, SVG would also fill the area that the path encloses with black.
std::string Line(Ink ink, int width, const std::string& path) {
  return "<path fill=\"none\" stroke=\"" + std::string(ink) + "\" stroke-width=\"" + std::to_string(width) +
         "\" d=\"" + path + "\"/>";
}

std::string Disc(Ink ink, int x, int y, int radius) {
  return "<circle fill=\"" + std::string(ink) + "\" cx=\"" + std::to_string(x) + "\" cy=\"" +
         std::to_string(y) + "\" r=\"" + std::to_string(radius) + "\"/>";
}

// Rows of equal height, from the top. To get a taller one, its colour is repeated: Spain's two
// yellow quarters make a band of half the flag.
std::string Rows(const std::vector<Ink>& inks) {
  std::string rows;
  // Each row reaches down to the bottom and the next one covers its rest, so rounding can't leave
  // gaps. Three rows start at 0, 13 and 26, which makes the last one 14 high.
  for (std::size_t i = 0; i < inks.size(); ++i)
    rows += Shape(inks[i], "M0 " + std::to_string(40 * i / inks.size()) + "H60V40H0Z");
  return rows;
}

// As in `Rows`, each colour goes on to the right edge and is covered by the next.
std::string Columns(Ink left, Ink middle, Ink right) {
  return Rows({left}) + Shape(middle, "M20 0H60V40H20Z") + Shape(right, "M40 0H60V40H40Z");
}

// The upright bar is at 22, left of the middle at 30. For a cross with a border, the wider one has
// to be drawn first, such as 10 and then 5 for Norway.
std::string Cross(Ink ink, int width) { return Line(ink, width, "M22 0V40M0 20H60"); }

// One stroke through five points that crosses itself. SVG's usual fill rule also fills the middle,
// so the star is solid. Morocco's has a path of its own because it is a mere outline.
constexpr char StarPath[] = "M30 13.5l3.8 11.8-10-7.3h12.4l-10 7.3Z";

}  // namespace

Dictionary<std::string, std::string> DrawFlags() {
  // Both paths are used twice for Great Britain, with the broad white line under the narrow red
  // one. The upright cross follows the diagonal one and covers its middle.
  const std::string saltire = "M0 0 60 40M60 0 0 40", upright = "M30 0V40M0 20H60";
  const std::string slavic = Rows({White, Blue, Red});
  // Corner fields end where a row starts: the fifth of seven rows begins at 40 * 4 / 7 = 22, the
  // height of the field for `USA`, and the sixth of nine at 40 * 5 / 9 = 22, as for `URY`.
  const Dictionary<std::string, std::string> flags{
      {"ARG", Rows({LightBlue, White, LightBlue}) + Disc(Yellow, 30, 20, 4)},
      {"AUT", Rows({Red, White, Red})},
      {"BEL", Columns(Black, Yellow, Red)},
      {"BRA", Rows({Green}) + Shape(Yellow, "M30 4 55 20 30 36 5 20Z") + Disc(Navy, 30, 20, 9) +
                  Line(White, 2, "M21.5 17q10-1 17 6")},
      {"CHE", Rows({Red}) + Line(White, 8, "M30 8V32M18 20H42")},
      {"CIV", Columns(Orange, White, Green)},
      {"CMR", Columns(Green, Red, Yellow) + Shape(Yellow, StarPath)},
      {"CZE", Rows({White, Red}) + Shape(Navy, "M0 0 30 20 0 40Z")},
      {"DEU", Rows({Black, Red, Yellow})},
      {"DNK", Rows({Red}) + Cross(White, 6)},
      {"ESP", Rows({Red, Yellow, Yellow, Red}) + Shape(Red, "M14 15h8v7a4 4 0 0 1-8 0Z")},
      {"FIN", Rows({White}) + Cross(Navy, 10)},
      {"FRA", Columns(Navy, White, Red)},
      {"GBR", Rows({Navy}) + Line(White, 8, saltire) + Line(Red, 3, saltire) + Line(White, 13, upright) +
                  Line(Red, 8, upright)},
      {"GHA", Rows({Red, Yellow, Green}) + Shape(Black, StarPath)},
      {"HRV",
       Rows({Red, White, Navy}) + Shape(White, "M24 11h12v12a6 6 0 0 1-12 0Z") +
           Shape(Red, "M24 11h4v4h-4Zm8 0h4v4h-4Zm-4 4h4v4h-4Zm-4 4h4v4h-4Zm8 0h4v4h-4Zm-4 4h4v5h-4Z")},
      {"IRL", Columns(Green, White, Orange)},
      {"ISL", Rows({Blue}) + Cross(White, 10) + Cross(Red, 5)},
      {"ITA", Columns(Green, White, Red)},
      {"MAR", Rows({Red}) + Line(Green, 2, "M30 11l5.3 16.3-13.9-10.1h17.2l-13.9 10.1Z")},
      {"NGA", Columns(Green, White, Green)},
      {"NLD", Rows({Red, White, Navy})},
      {"NOR", Rows({Red}) + Cross(White, 10) + Cross(Navy, 5)},
      {"POL", Rows({White, Red})},
      {"PRT", Rows({Red}) + Shape(Green, "M0 0H24V40H0Z") + Disc(Yellow, 24, 20, 9) +
                  Shape(Red, "M19 14h10v7a5 5 0 0 1-10 0Z") + Shape(White, "M21 16h6v5a3 3 0 0 1-6 0Z")},
      {"SEN", Columns(Green, Yellow, Red) + Shape(Green, StarPath)},
      {"SVK", slavic + Shape(White, "M11 9h18v12q0 8-9 11-9-3-9-11Z") +
                  Shape(Red, "M12 10h16v11q0 7-8 10-8-3-8-10Z") +
                  Line(White, 2, "M20 12V27M16 15h8M15 20h10")},
      {"SVN",
       slavic + Shape(Blue, "M10 6h11v8q0 4-5.5 6Q10 18 10 14Z") + Shape(White, "M11 15l4.5-6 4.5 6Z")},
      {"SWE", Rows({Blue}) + Cross(Yellow, 8)},
      {"URY", Rows({White, Blue, White, Blue, White, Blue, White, Blue, White}) +
                  Shape(White, "M0 0H22V22H0Z") + Disc(Yellow, 11, 11, 7)},
      {"USA", Rows({Red, White, Red, White, Red, White, Red}) + Shape(Navy, "M0 0H27V22H0Z") +
                  Line(White, 2, "M4 5h2m4 0h2m4 0h2m4 0h2M7 11h2m4 0h2m4 0h2M4 17h2m4 0h2m4 0h2m4 0h2")},
  };
  Dictionary<std::string, std::string> pictures;
  for (const auto& [country, drawing] : flags) {
    // The size is twice the view box, so one unit of a drawing is two pixels. The clip path also
    // cuts the ends of the diagonal lines, which stick out at the corners.
    pictures[country] =
        R"(<svg xmlns="http://www.w3.org/2000/svg" width="120" height="80" viewBox="0 0 60 40">)"
        R"svg(<clipPath id="cloth"><rect width="60" height="40" rx="4"/></clipPath><g clip-path="url(#cloth)">)svg" +
        drawing + "</g></svg>";
  }
  return pictures;
}

}  // namespace Backend::Pictures
