#pragma once

#include "base/Value.h"

namespace Backend::Catalogue {

// What players may choose for their emblems, as "editable_layers" of the reply to "Me.EditEmblem": all
// drawings of the resource "Core/EmblemAtlas", in colours that go together. Nothing is locked.
ValueList EditableEmblemLayers();

// The emblem of a player who hasn't made one yet: {"layers": […]}.
ValueDictionary FirstEmblem();

}  // namespace Backend::Catalogue
