#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "base/collections/Dictionary.h"

namespace Assets::Models {

// How a file reaches the device.
namespace LoadMode {
inline constexpr std::string_view Embed = "embed";  // with the program; downloaded when the program lacks it
inline constexpr std::string_view Prefetch = "prefetch";  // on the download screen
inline constexpr std::string_view Lazy = "lazy";          // when one of its assets is first wanted
}  // namespace LoadMode

// The type that the manifest gives an asset. Loading ignores it: the code that wants an asset names the type.
namespace AssetType {
inline constexpr std::string_view Texture = "texture";
inline constexpr std::string_view Text = "text";
inline constexpr std::string_view Sprite = "sprite";
}  // namespace AssetType

// The table of contents of all downloadable assets: the files, and the named assets in them. It never changes, and its
// entries are told apart by identity, so a newly loaded manifest voids what was cached for the one before.
struct AssetManifest {
  // One file to download: a bundle of assets, or a plain one.
  struct Source {
    std::string Name;
    std::string Url;
    std::string Loading;  // a `LoadMode`
    const std::string& ToString() const { return Name; }
  };
  struct Asset {
    std::string Name;
    std::string Source;  // see AssetSourceHelper.h
    std::string Type;
    bool IsEncrypted = false;
    const std::string& ToString() const { return Name; }
  };
  template <class T>
  using Entries = Dictionary<std::string, std::shared_ptr<const T>>;

  std::optional<std::string> Version;
  Entries<Source> Bundles, Statics;  // in the order in which they are to be downloaded
  Entries<Asset> Assets;

  // Throws when the text is no manifest, or when one of its files has no proper name.
  static std::shared_ptr<const AssetManifest> Parse(std::string_view json);
};

// The entries as everybody holds them.
using Source = std::shared_ptr<const AssetManifest::Source>;
using Asset = std::shared_ptr<const AssetManifest::Asset>;

}  // namespace Assets::Models
