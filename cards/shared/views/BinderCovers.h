/*
 * Finds the cover for a collection: first among the listed ones, then the separate field for the
 * first collection, and at last the fallback.
 */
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
  struct OwnCover : Record {
    Field<std::string> Collection{this, "Collection"};
    Field<Sprite> Picture{this, "Picture"};
  };
  Fields<OwnCover> Covers{this, "Covers", Optional};  // of further collections

  // False for a collection that has just the fallback, although GetFor returns a picture field for
  // it too.
  bool HasFor(std::string_view collection) const { return OwnOf(collection) != nullptr; }
  const std::shared_ptr<Sprite>& GetFor(std::string_view collection) const {
    return (HasFor(collection) ? *OwnOf(collection) : FallbackCover).Get();
  }

 private:
  // The list is searched first, so an entry for the first collection takes precedence over
  // FirstCollectionCover. Of two entries with the same name the earlier one counts.
  const Field<Sprite>* OwnOf(std::string_view collection) const {
    for (const OwnCover& cover : Covers)
      if (*cover.Collection == collection) return &cover.Picture;
    return collection == FirstCollectionIdentifier ? &FirstCollectionCover : nullptr;
  }
};

}  // namespace Shared::Views::Cover
