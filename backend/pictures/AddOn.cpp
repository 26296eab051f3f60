/*
 * Builds two kinds of SVG text: the picture of a card that shows no player, and the back of a
 * card. For the first, the card's type picks ready-made shapes from a table, a penalty's target
 * may add a ball, and a frame with the colour classes goes around them. The back is one fixed
 * drawing. Nothing is kept between calls, so equal arguments give equal text.
 */
#include "backend/pictures/AddOn.h"

namespace Backend::Pictures {

namespace {

// The origin is the centre of the card's picture.
struct Drawing {
  std::string_view cardType, shapes;
};
// The inside of the goal in `penalty`, from -236 to 236 across and from -172 to 120 down, is
// repeated as numbers in `BallAt`, so the two have to change together.
constexpr Drawing Drawings[] = {
    {"stadium", R"(
  <rect class="warm" x="-250" y="-180" width="500" height="360" rx="160"/>
  <rect class="paper" x="-205" y="-135" width="410" height="270" rx="115"/>
  <path class="cool" d="M-150 -85H150V85H-150Z"/>
  <path class="line" d="M0 -85V85M-150 -38H-110V38H-150M150 -38H110V38H150"/>
  <circle class="line" r="34"/>)"},
    {"penalty", R"(
  <path class="net" d="M-170 -170V110M-85 -170V110M0 -170V110M85 -170V110M170 -170V110M-250 -100H250M-250 -30H250M-250 40H250"/>
  <path class="paper" d="M-264 -200H264V120H236V-172H-236V120H-264Z"/>)"},
    {"training", R"(
  <path class="warm" d="M-40 -200H40L150 130H-150Z"/>
  <path class="paper" d="M-67 -120H67L90 -50H-90ZM-113 20H113L137 90H-137Z"/>
  <path class="cool" d="M-210 130H210V180H-210Z"/>)"},
    {"action", R"(
  <path class="cool" d="M-240 150Q-200 -60 20 -80L10 -20Q-130 0 -170 150Z"/>
  <path class="warm" d="M30 -210L250 -60L-10 90Z"/>)"},
    {"modification", R"(
  <circle class="cool" r="220"/>
  <path class="paper" d="M-20 -140H60L45 -40H145L134 40H34L20 140H-60L-46 40H-146L-134 -40H-34Z"/>)"},
    {"scout", R"(
  <path class="warm" d="M70 110L120 60L260 200L210 250Z"/>
  <circle class="paper" cx="-40" cy="-50" r="190"/>
  <circle class="cool" cx="-40" cy="-50" r="145"/>
  <path class="paper" d="M-125 -80Q-100 -140 -40 -150V-120Q-80 -112 -97 -70Z"/>)"},
    {"static", R"(
  <path class="warm" d="M-210 -150H290L265 -30A40 40 0 0 0 248 50L227 150H-273L-256 70A40 40 0 0 0 -239 -10Z"/>
  <path class="paper" d="M-90 -90H180L165 -20H-105ZM-112 20H60L50 68H-122Z"/>)"},
    {"puzzle", R"(
  <path class="cool" d="M-180 -130H-50A56 56 0 1 1 50 -130H180V0A56 56 0 1 1 180 100V230H-180V100A56 56 0 1 0 -180 0Z"/>)"},
};
// The disc behind a club's crest.
constexpr std::string_view Disc = R"(
  <circle class="warm" r="275"/>)";

// The ball in a cell of the goal, which has six columns and four rows.
std::string BallAt(const std::vector<int>& cell) {
  // The centre of a cell is an odd number of half cells from the edge: column 0 gives -236 + 472 /
  // 12 = -197 and column 5 gives -236 + 5192 / 12 = 196. Multiplying before the integer division
  // keeps the rounding below one unit. `at` throws if the target has fewer than two numbers.
  const int x = -236 + (2 * cell.at(0) + 1) * 472 / 12, y = -172 + (2 * cell.at(1) + 1) * 292 / 8;
  return "\n  <circle class=\"warm\" cx=\"" + std::to_string(x) + "\" cy=\"" + std::to_string(y) +
         "\" r=\"56\"/>";
}

}  // namespace

// A type that the table lacks keeps the disc. The ball depends on `target` alone and not on the
// type, so callers pass one just for a penalty.
std::string DrawAddOn(std::string_view cardType, const std::vector<int>& target) {
  std::string_view shapes = Disc;
  for (const Drawing& drawing : Drawings) {
    if (drawing.cardType == cardType) shapes = drawing.shapes;
  }
  // The delimiter `svg` is needed because the text contains `)"`, which would end a plain raw
  // string. The ball goes inside the scaled group, so it shares the coordinates of the goal.
  return R"svg(<svg xmlns="http://www.w3.org/2000/svg" viewBox="-340 -290 680 900">
  <style>.paper{fill:#FFF2DE} .warm{fill:#FF5429} .cool{fill:#5AA9E6}
    .line{fill:none;stroke:#FFF2DE;stroke-width:8} .net{fill:none;stroke:#8F3F68;stroke-width:8}</style>
  <g transform="scale(0.82)">)svg" +
         std::string(shapes) + (target.empty() ? "" : BallAt(target)) + "\n  </g>\n</svg>\n";
}

std::string DrawCardBack() {
  // The stripes move 222 to the left over the height of 1046, which is the slant of 12 degrees
  // that the sign in the middle has too. The sign is 260 high, so starting at 393 centres it on
  // the disc at 523.
  return R"svg(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 750 1046">
  <clipPath id="inside"><rect x="28" y="28" width="694" height="990" rx="20"/></clipPath>
  <rect width="750" height="1046" rx="40" fill="#FFF2DE"/>
  <g clip-path="url(#inside)">
    <path fill="#FF5429" d="M0 0H750V1046H0Z"/>
    <path fill="#D93A14" d="M0 0H110L-112 1046H-222ZM220 0H330L108 1046H-2ZM440 0H550L328 1046H218Z
      M660 0H770L548 1046H438ZM880 0H990L768 1046H658Z"/>
  </g>
  <circle cx="375" cy="523" r="236" fill="#22040F"/>
  <g transform="translate(278 393) scale(2.6) translate(21.3 0) skewX(-12)">
    <path fill="#FF5429" d="M0 0H24V100H0Z"/>
    <path fill="#8FD0FF" d="M30 0H40A23.5 23.5 0 0 1 40 47H30Z"/>
    <path fill="#FFF2DE" d="M30 53H44A23.5 23.5 0 0 1 44 100H30Z"/>
  </g>
</svg>
)svg";
}

}  // namespace Backend::Pictures
