/*
 * Composes banners and pictures of products out of the SVG drawings of players, packs and card
 * backs. A name selects a composition, each part is drawn as a complete SVG file, and `Placed`
 * nests it at its position, size and angle. `OnStripes` or `Product` then wraps the parts in the
 * outer file. Later parts cover earlier ones, so the order of the calls decides what stands in
 * front.
 */
#include "backend/pictures/Banner.h"

#include "backend/pictures/AddOn.h"
#include "backend/pictures/Pack.h"
#include "backend/pictures/Player.h"

namespace Backend::Pictures {

namespace {

constexpr char Ink[] = "#22040F", Paper[] = "#FFF2DE", Sky[] = "#8FD0FF", DarkSky[] = "#5AA9E6";

// Styles apply to the whole file, so those of each picture are limited to its own group.
std::string Placed(std::string picture, int x, int y, int width, int height, int degrees = 0) {
  using std::to_string;
  // The id comes from `x` alone, so two pictures in one file need different values of `x`.
  const std::string id = "at" + to_string(x), scope = "#" + id + " ";
  // With `x` = 10, `.lit{` becomes `#at10 .lit{`. Every dot in the first style block is taken for
  // the start of a class, so the styles may not contain decimals. A picture without a style block
  // ends the loop at once. Ids of clip paths aren't changed, so pictures that share such an id
  // must define it alike.
  for (auto at = picture.find("<style>");
       (at = picture.find('.', at)) != picture.npos && at < picture.find("</style>"); at += scope.size() + 1)
    picture.insert(at, scope);
  // The first `<svg` is the picture's outer tag, even when it has another one nested in it.
  // Without a size of its own, a nested picture would take that of the whole file.
  picture.insert(picture.find("<svg") + 4,
                 " width=\"" + to_string(width) + "\" height=\"" + to_string(height) + "\"");
  // The turn is around the picture's centre, so `x` and `y` are its corner before turning.
  return "<g id=\"" + id + "\" transform=\"translate(" + to_string(x) + " " + to_string(y) + ") rotate(" +
         to_string(degrees) + " " + to_string(width / 2) + " " + to_string(height / 2) + ")\">" + picture +
         "</g>";
}

// The stripes are the dashes of one line as thick as the banner is high. The slant moves its
// middle, at a height of 260, by 55 to the left, so it starts at 55 to reach the left edge.
std::string OnStripes(const std::string& ground, const std::string& stripe, const std::string& content) {
  return R"svg(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1200 520">
  <clipPath id="banner"><rect width="1200" height="520" rx="20"/></clipPath><g clip-path="url(#banner)">
  <path d="M0 0H1200V520H0Z" fill=")svg" +
         ground + R"svg("/>
  <path d="M55 260H1400" transform="skewX(-12)" stroke-width="520" stroke-dasharray="130" stroke=")svg" +
         stripe + "\"/>" + content + "</g></svg>";
}

std::string Squad() {
  // Sizes keep the 680 by 900 of a player: 500 wide needs 662 in height. What hangs below 520 is
  // cut off by the banner's clip path.
  const auto player = [](Skin skin, Hair hair, const char* hairColor, bool beard, float tilt) {
    return Player{skin, hair, hairColor, beard, Pattern::Stripes, Paper, DarkSky, Ink, tilt}.Draw();
  };
  return OnStripes("#FF5429", "#D93A14",
                   Placed(player(Skin::Pale, Hair::Long, "#F2BE4A", false, -4), 10, 70, 500, 662) +
                       Placed(player(Skin::Tan, Hair::Crop, "#5B2A14", true, 4), 690, 70, 500, 662) +
                       Placed(player(Skin::Dark, Hair::Fade, Ink, false, 0), 290, 10, 620, 820));
}

std::string Packs() {
  return OnStripes(Sky, DarkSky,
                   Placed(DrawPack("basic"), 170, 70, 300, 418, -10) +
                       Placed(DrawPack("standard"), 730, 70, 300, 418, 10) +
                       Placed(DrawPack("premium"), 435, 30, 330, 460));
}

std::string Product(const std::string& content) {
  return R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 400 400">)" + content + "</svg>";
}

// The spine on the left covers the edges of the pages.
std::string Album() {
  return Product(R"(<path fill="#FFF2DE" d="M60 30H350V384H60Z"/>)" +
                 Placed(DrawCardBack(), 70, 16, 258, 360) +
                 R"(<path fill="#22040F" d="M50 16H96V376H50Z"/>)");
}

std::string Tin() {
  // The lid comes last and is 16 wider than the box on each side, so it hides the box's upper
  // edge.
  return Product(R"(<rect fill="#5AA9E6" x="60" y="80" width="280" height="300" rx="24"/>)" +
                 Placed(DrawCardBack(), 118, 136, 164, 229) +
                 R"(<rect fill="#8FD0FF" x="44" y="40" width="312" height="76" rx="20"/>)");
}

std::string Skylarks() {
  return Product(Placed(DrawCardBack(), 30, 60, 200, 279, -12) +
                 Placed(DrawCardBack(), 160, 60, 200, 279, 8));
}

}  // namespace

std::optional<std::string> DrawBanner(std::string_view name) {
  if (name == "squad") return Squad();
  if (name == "packs") return Packs();
  if (name == "album") return Album();
  if (name == "tin") return Tin();
  if (name == "skylarks") return Skylarks();
  return {};
}

}  // namespace Backend::Pictures
