#pragma once

#include <memory>

#include "base/Vector.h"

class Graphic;
class Mesh;
class Texture;

// Adds a texture, or a plain colour, that touches no other picture. Where the graphic is turned or seen at a slant, its
// edges are smoothed, or they would show steps; between pictures that touch, smooth edges would show a seam. `uv` count
// from the top.
void AddLonePicture(Mesh& mesh, const Graphic& graphic, const std::shared_ptr<Texture>& texture,
                    const Rect& rect, const Rect& uv);
