#pragma once

#include <memory>

#include "base/Vector.h"

class Graphic;
class Mesh;
class Texture;

// Adds a texture, or a plain colour, with no other beside it. Where the graphic is turned or seen at a slant, a plain
// edge would show steps, so it gets smooth ones; pictures that meet would show a seam between those. `uv` count
// from the top.
void AddLonePicture(Mesh& mesh, const Graphic& graphic, const std::shared_ptr<Texture>& texture,
                    const Rect& rect, const Rect& uv);
