#pragma once

#include <optional>

#include "base/Random.h"
#include "base/Value.h"

namespace Backend::Catalogue {

// What players may choose for their emblems, as "editable_layers" of the reply to "Me.EditEmblem": all
// drawings of the resource "Core/EmblemAtlas", in colours that go together. Nothing is locked.
ValueList EditableEmblemLayers();

// The emblem of a player who hasn't made one yet: {"layers": […]}.
ValueDictionary FirstEmblem();
ValueDictionary EmblemByLot(Random& random);
// The emblem of layers that come from outside or from JSON, with nothing else in it. None unless each layer is a known
// one, comes once, and has one of its options with that option's number of colours.
std::optional<ValueDictionary> EmblemOfLayers(const Value& layers);

}  // namespace Backend::Catalogue
