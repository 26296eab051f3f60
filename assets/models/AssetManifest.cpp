/*
 * Reads the asset manifest from JSON into immutable shared entries. `Parse` checks the outer
 * shape, reads the two groups of files through `ReadSources` and then the assets. Faults in the
 * structure throw, while missing texts in an entry become empty. A half-read manifest never
 * reaches the caller.
 */
#include "assets/models/AssetManifest.h"

#include <algorithm>
#include <stdexcept>

#include "assets/services/AssetLocations.h"
#include "base/Json.h"

namespace Assets::Models {

namespace {

const ValueDictionary& Object(const Value& value, const std::string& what) {
  const auto* object = value.If<ValueDictionary>();
  if (!object) throw std::invalid_argument("The asset manifest holds no object: " + what);
  return *object;
}

// The name becomes part of a path on the device.
void CheckFileName(const AssetManifest::Source& source) {
  const std::string name = Services::AssetLocations::LocalFileName(source);
  // The bytes are compared as unsigned, because the bytes of non-ASCII letters can be negative as
  // plain `char`. 0xC3 would then be -61, below the space, and pass for a control character.
  const bool hasControls = std::ranges::any_of(name, [](unsigned char c) { return c < ' ' || c == 0x7F; });
  // As file names, "." and ".." would mean a folder.
  if (name == "." || name == ".." || hasControls)
    throw std::invalid_argument("The asset manifest names a file that can't be: " + source.Name);
}

AssetManifest::Entries<AssetManifest::Source> ReadSources(const ValueDictionary& manifest, TextKey section) {
  AssetManifest::Entries<AssetManifest::Source> sources;
  for (const auto& [name, value] : Object(manifest.Get(section), std::string(section.Text()))) {
    const ValueDictionary& entry = Object(value, name);
    // A missing address or loading mode doesn't throw here; it is kept as empty text.
    const AssetManifest::Source source{name, entry.Get("url").TextOr(""), entry.Get("loading").TextOr("")};
    CheckFileName(source);
    sources[name] = std::make_shared<const AssetManifest::Source>(source);
  }
  return sources;
}

}  // namespace

std::shared_ptr<const AssetManifest> AssetManifest::Parse(std::string_view json) {
  const Value text = Json::Parse(json);
  const ValueDictionary& content = Object(text, "manifest");
  if (!content.ContainsKey("version")) throw std::invalid_argument("The asset manifest has no version.");

  auto manifest = std::make_shared<AssetManifest>();
  // The key must be there, but a version that isn't text, such as the number 3, leaves `Version`
  // empty.
  if (const auto* version = content.Get("version").If<std::string>()) manifest->Version = *version;
  manifest->Bundles = ReadSources(content, "bundles");
  manifest->Statics = ReadSources(content, "statics");
  for (const auto& [name, value] : Object(content.Get("assets"), "assets")) {
    // An asset that is null is left out, whereas a null file throws in `Object`.
    if (value.IsNull()) continue;
    const ValueDictionary& entry = Object(value, name);
    // Only a real boolean counts for "encrypted": the text "true" gives false.
    manifest->Assets[name] = std::make_shared<const Asset>(
        Asset{name, entry.Get("source").TextOr(""), entry.Get("type").TextOr(""),
              entry.Get("encrypted").If<bool>().value_or(false)});
  }
  return manifest;
}

}  // namespace Assets::Models
