/*
 * Assembles a footballer's portrait as SVG from tables of shapes that are indexed by the enums for
 * skin, hair and pattern. The shapes carry class names only where a colour varies, and
 * `Player::Draw` writes a style sheet that gives these classes the player's colours. It then
 * layers the parts from back to front: hair behind the head, neck, shirt, collar, and the head
 * with its face and front hair. Shirt and face are cut to shape by clip paths, so their contents
 * may be drawn larger than needed.
 */
#include "backend/pictures/Player.h"

#include <array>
#include <sstream>
#include <string_view>

namespace Backend::Pictures {

namespace {

// All shapes are drawn around the pit of the neck. Their classes get their colours from the picture's style sheet:
// `lit` and `shade` are the skin, `shirt`, `second` and `trim` the kit.

constexpr std::array<std::array<std::string_view, 2>, 5> SkinColors{{
    {"#FFD3B0", "#C9744F"},
    {"#F6C39B", "#B5613F"},
    {"#D98E5B", "#7E3A22"},
    {"#9A5430", "#4E1F14"},
    {"#7F4528", "#45190F"},
}};

// `behind` is drawn first of all, so neck, shirt and face cover it. `before` comes last, over the
// face. `Draw` leaves out an empty `behind`.
struct Haircut {
  std::string_view behind, before;  // the head
};
constexpr std::string_view ShortSides =
    R"(<path class="hair" d="M-97 -214L-96 -268C-96 -362 96 -362 96 -268L97 -214L84 -232L76 -276
      C30 -296 -30 -296 -76 -276L-84 -232Z"/>)";
// The rows follow the order of `Hair`, because `Of` uses an entry's number as the index. The
// ribbon of `Band` has the class `shirt` and so takes the kit's first colour.
constexpr std::array<Haircut, 8> Haircuts{{
    /* Fade */ {"", ShortSides},
    /* Crop */
    {"", R"(<path class="hair" d="M-86 -226L-95 -276C-90 -356 90 -356 95 -276L86 -226L74 -292H-74Z"/>)"},
    /* Quiff */
    {"",
     R"(<path class="hair" d="M-95 -216L-98 -286Q-92 -350 -40 -356L70 -384Q116 -380 108 -326L97 -216L84 -232
      L76 -272L-20 -292L-72 -270L-82 -232Z"/>)"},
    /* Band */
    {"", R"(<path class="hair" d="M-97 -214L-96 -268C-96 -362 96 -362 96 -268L97 -214L80 -250H-80Z"/>
    <rect class="shirt" x="-97" y="-284" width="194" height="28"/>)"},
    /* Bun */ {R"(<circle class="hair" cx="22" cy="-362" r="44"/>)", ShortSides},
    /* Afro */
    {R"(<circle class="hair" cy="-262" r="138"/>)",
     R"(<path class="hair" d="M-98 -220C-104 -300 -60 -330 0 -330C60 -330 104 -300 98 -220L82 -252
      C50 -284 -50 -284 -82 -252Z"/>)"},
    /* Long */
    {R"(<path class="hair" d="M-104 -250C-112 -364 112 -364 104 -250L126 -40C80 0 -80 0 -126 -40Z"/>)",
     R"(<path class="hair" d="M-100 -200L-98 -268C-96 -366 96 -366 98 -268L100 -200L78 -262L-20 -300L-78 -250Z"/>)"},
    /* Mohawk */
    {"", R"(<path class="hair" d="M-58 -270L-46 -372Q6 -396 62 -376L58 -270Q0 -292 -58 -270Z"/>)"},
}};

// Drawn over the shirt's first colour.
constexpr std::array<std::string_view, 8> Patterns{{
    /* Plain */ "",
    /* Stripes */
    R"(<path class="second" transform='skewX(-12)' d="M-353 -60h58v540h-58ZM-235 -60h58v540h-58ZM-117 -60h58v540h-58Z
      M1 -60h58v540h-58ZM119 -60h58v540h-58ZM237 -60h58v540h-58ZM355 -60h58v540h-58Z"/>)",
    /* Hoops */ R"(<path class="second" d="M-340 30h680v60h-680ZM-340 150h680v60h-680ZM-340 270h680v60h-680Z
      M-340 390h680v60h-680Z"/>)",
    /* Sash */ R"(<path class="second" d="M-300 -60H-150L330 330V480H250Z"/>)",
    /* Halves */ R"(<path class="second" d="M13 -60H340V480H-102Z"/>)",
    /* Chevron */ R"(<path class="second" d="M-340 40L0 210L340 40V130L0 300L-340 130Z"/>)",
    /* Band */ R"(<path class="second" d="M-340 130h680v110h-680Z"/>)",
    /* Yoke */ R"(<path class="second" d="M-340 -60H340V90L0 150L-340 90Z"/>)",
}};

// The upper edge of `body` dips to a height of 14 in the middle. The shirt, drawn after the neck,
// hides what the neck has below that.
constexpr std::string_view Shapes = R"(
  <clipPath id="body">
    <path d="M-62 -22C-110 12 -226 18 -272 66C-306 104 -322 240 -330 470H330C322 240 306 104 272 66
      C226 18 110 12 62 -22C40 26 -40 26 -62 -22Z"/>
  </clipPath>
  <clipPath id="face">
    <path d="M-90 -262C-92 -344 92 -344 90 -262L87 -165C82 -92 42 -46 0 -46C-42 -46 -82 -92 -87 -165Z"/>
  </clipPath>)";

constexpr std::string_view Neck = R"(
  <path class="lit" d="M-56 -130H56V-30C66 10 40 50 0 50C-40 50 -66 10 -56 -30Z"/>
  <path class="shade" d="M-56 -130H56V-30C66 10 40 50 0 50L-12 10L-56 -84Z"/>)";

// A dark layer with an opacity of 0.2 over the finished shirt darkens both colours of the pattern,
// so the kit needs no separate shades.
constexpr std::string_view SideInShade =
    R"(<path fill="#22040F" fill-opacity="0.2" d="M190 -60L74 480H360V-60Z"/>)";
// In the middle the line runs at 24 and is 20 wide, so it covers 14 to 34 and hides the edge
// between neck and shirt.
constexpr std::string_view Collar =
    R"(<path fill="none" stroke-width="20" class="collar" d="M-66 -24C-46 40 46 40 66 -24"/>)";

constexpr std::string_view Ears = R"(
    <ellipse class="lit" cx="-92" cy="-188" rx="15" ry="27"/>
    <ellipse class="shade" cx="92" cy="-188" rx="15" ry="27"/>)";

// The right half with the profile of nose and mouth lies in the shade.
constexpr std::string_view Face = R"(<rect class="lit" x="-120" y="-360" width="150" height="340"/>
      <path class="shade" d="M6 -360L-2 -262L-12 -226L-2 -208L-38 -150Q-36 -138 -14 -138L-26 -120L-12 -113L-24 -101
        L-8 -90Q-22 -70 -8 -40L130 -20V-360Z"/>)";
// The second part of the path is the mouth. With `evenodd` it stays a hole in the beard, whichever
// way round it is drawn.
constexpr std::string_view Beard = R"(
      <path class="hair" fill-rule="evenodd" d="M-120 -176L-78 -168C-66 -128 -52 -136 -30 -134H28
        C52 -136 66 -128 78 -168L120 -176V-20H-120ZM-34 -112H30L18 -96H-22Z"/>)";

// The eye on the light side is dark and the one on the shaded side has the light skin colour, so
// each stands out from its ground. The brows don't follow the colour of the hair.
constexpr std::string_view BrowsAndEyes = R"(
    <path fill="#22040F" d="M-76 -211L-24 -207L-23 -220L-71 -228ZM20 -207L72 -213L70 -228L20 -220Z"/>
    <path fill="#22040F" d="M-64 -190Q-46 -202 -30 -188Q-46 -180 -64 -190Z"/>
    <path class="lit" d="M26 -188Q44 -202 62 -190Q44 -180 26 -188Z"/>)";

// The tables must have a row for each value of their enum, in the same order. `at` throws for a
// value beyond the table. A row that is left out at the end of an array would be empty instead,
// without an error.
template <class T, std::size_t N, class E>
const T& Of(const std::array<T, N>& table, E entry) {
  return table.at(static_cast<std::size_t>(entry));
}

}  // namespace

std::string Player::Draw() const {
  const auto& [lit, shade] = Of(SkinColors, skin);
  const Haircut& cut = Of(Haircuts, hair);
  std::ostringstream head;
  // This opening tag is used for the hair behind and again for the head, so both turn by the same
  // angle around (0, -70), a point in the neck.
  head << "<g transform=\"rotate(" << tilt << " 0 -70)\">";
  std::ostringstream svg;
  svg << R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="-340 -420 680 900">)"
      << "\n  <style>.lit{fill:" << lit << "} .shade{fill:" << shade << "} .hair{fill:" << hairColor
      << "}\n    .shirt{fill:" << shirt << "} .second{fill:" << second << "} .collar{stroke:" << trim
      << "}</style>" << Shapes;
  if (!cut.behind.empty()) svg << "\n  " << head.str() << cut.behind << "</g>";
  // Pattern and shade lie in the group with the clip path `body`, since they reach beyond the
  // shirt. The beard is in the group of `face` for the same reason, while ears, brows and front
  // hair stay outside it.
  svg << Neck << "\n  <g clip-path=\"url(#body)\">\n    "
      << R"(<rect class="shirt" x="-340" y="-60" width="680" height="540"/>)"
      << "\n    " << Of(Patterns, pattern) << "\n    " << SideInShade << "\n  </g>\n  " << Collar << "\n  "
      << head.str() << Ears << "\n    <g clip-path=\"url(#face)\">\n      " << Face << (beard ? Beard : "")
      << "\n    </g>" << BrowsAndEyes << "\n    " << cut.before << "\n  </g>\n</svg>\n";
  return svg.str();
}

}  // namespace Backend::Pictures
