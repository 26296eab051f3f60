#pragma once

#include <string_view>

#include "engine/render/Sprite.h"
#include "engine/resources/DataAsset.h"
#include "engine/templates/Field.h"

namespace Shared::Views::Cover {

// The albums' covers: `resources/Cards/BinderCovers.xml`.
struct BinderCovers : DataAsset {
  static constexpr std::string_view FirstCollectionIdentifier = "vrisdel2023_24_start";
  Field<Sprite> FallbackCover{this, "FallbackCover"};
  Field<Sprite> FirstCollectionCover{this, "FirstCollectionCover"};

  bool HasFor(std::string_view collection) const { return collection == FirstCollectionIdentifier; }
  const std::shared_ptr<Sprite>& GetFor(std::string_view collection) const {
    return (HasFor(collection) ? FirstCollectionCover : FallbackCover).Get();
  }
};

}  // namespace Shared::Views::Cover
