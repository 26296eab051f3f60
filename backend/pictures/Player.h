#pragma once

#include <string>

namespace Backend::Pictures {

enum class Skin { Pale, Light, Tan, Brown, Dark };
enum class Hair { Fade, Crop, Quiff, Band, Bun, Afro, Long, Mohawk };
enum class Pattern { Plain, Stripes, Hoops, Sash, Halves, Chevron, Band, Yoke };

// A footballer from the chest up, cut like a lino print: flat planes without outlines, the light from the left.
struct Player {
  Skin skin = Skin::Tan;
  Hair hair = Hair::Fade;
  std::string hairColor = "#22040F";  // also of the beard
  bool beard = false;
  Pattern pattern = Pattern::Stripes;
  std::string shirt, second, trim;  // colours of the kit
  float tilt = 0;                   // of the head, in degrees

  // The picture as SVG, 680 by 900, with a transparent background. The pit of the neck is at (340, 420).
  std::string Draw() const;
};

}  // namespace Backend::Pictures
