#pragma once

#include "engine/mediation/ViewMapping.h"
#include "engine/templates/Field.h"
#include "engine/templates/Template.h"
#include "framework/ui/listview/EngineUIItemWrapper.h"

namespace Qel::UI::ListView {

// What every list's template gives. The dimensions may be left out: then an item is as long as `SlotAndItemSize` says
// and as wide as the scroll view.
struct RectTransformListMapping : Mediation::ViewMapping {
  Field<Template> SlotAndItemPrefab{this, "SlotAndItemPrefab"};
  Field<float> SlotAndItemSize{this, "SlotAndItemSize", 0.0f};
  Field<Vector2> SlotAndItemDimensions{this, "SlotAndItemDimensions", Vector2{}};
  Field<EngineUIItemWrapper> ItemWrapper{this, "ItemWrapper"};
  Field<Object> EmptyCollectionIndicator{this, "EmptyCollectionIndicator", Optional};
  Field<bool> KeepsStart{this, "KeepsStart", false};  // for a list whose news come in at the top

  void Wake() override;
};

}  // namespace Qel::UI::ListView
