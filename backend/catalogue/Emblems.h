#pragma once

#include <optional>
#include <string>
#include <vector>

#include "base/Random.h"
#include "base/Value.h"

namespace Backend::Catalogue {

// The one icon that is a picture on the server, and has no colours.
inline constexpr std::string_view PictureIcon = "icon_ball";
std::string DrawPictureIcon();

// What a layer offers: its drawings of the resource "Core/EmblemAtlas", in colours that go together, and that picture.
std::vector<ValueDictionary> EmblemOptions(std::string_view layer);

// The emblem of a player who hasn't made one yet: {"layers": […]}.
ValueDictionary FirstEmblem();
ValueDictionary EmblemByLot(Random& random);
// The emblem of layers that come from outside or from JSON, with nothing else in it. None unless each layer is a known
// one, comes once, and has one of its options with that option's number of colours. A "deco" is left out: nobody
// chooses it.
std::optional<ValueDictionary> EmblemOfLayers(const Value& layers);

}  // namespace Backend::Catalogue
