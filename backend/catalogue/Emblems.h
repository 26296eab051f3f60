#pragma once

#include <optional>
#include <string>
#include <vector>

#include "base/Random.h"
#include "base/Value.h"

namespace Backend::Catalogue {

// The only icon that clients download as a picture. It has no colours to choose.
inline constexpr std::string_view PictureIcon = "icon_ball";
std::string DrawPictureIcon();

// The options of a layer: its drawings from the resource "Core/EmblemAtlas", in colours that go together, and for the
// icon also the picture above.
std::vector<ValueDictionary> EmblemOptions(std::string_view layer);

// The emblem of a player who hasn't made one yet: {"layers": […]}.
ValueDictionary FirstEmblem();
ValueDictionary EmblemByLot(Random& random);
// Builds an emblem from layers that a client or JSON has given, without any other keys. None unless each layer is
// known, appears once, and has one of its options with the right number of colours. A "deco" layer is left out, because
// players can't choose it.
std::optional<ValueDictionary> EmblemOfLayers(const Value& layers);

}  // namespace Backend::Catalogue
