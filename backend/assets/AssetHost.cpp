/*
 * Keeps downloadable files in memory and answers requests for them and for the manifest that lists
 * them. Adding an asset stores its content under a hashed file name and notes in `assets` where a
 * client finds it: in a file of its own or inside a bundle. The manifest is written anew for each
 * request, so later additions show up in it. `key` and `address` have to be set before the first
 * manifest is asked for, as that may add the game's own assets with them.
 */
#include "backend/assets/AssetHost.h"

#include <filesystem>

#include "backend/Secrets.h"
#include "backend/assets/Assets.h"
#include "base/Json.h"
#include "engine/device/Cipher.h"
#include "engine/resources/AssetBundle.h"

namespace Backend {

namespace {

constexpr std::string_view Folder = "/assets/", ManifestFile = "manifest.json";

}  // namespace

AssetHost::AssetHost(WebServer& web) {
  // The handler holds `this`, so the host must stay where it is for as long as `web` may call it.
  web.On(std::string(Folder), [this](const WebCall& call) { return Answer(call); });
}

void AssetHost::AddFile(const std::string& asset, std::string content, AssetWishes wishes) {
  const std::filesystem::path path(asset);
  if (wishes.encrypted) content = Encrypt(content);
  // The file name drops the asset's folder: "config/cards.json" becomes "cards-", the hash and
  // ".json". The full name stays the key in both tables.
  statics[asset] = Store(path.stem().string(), path.extension().string(), std::move(content), wishes);
  assets[asset] =
      ValueDictionary{{"type", "text"}, {"source", "static://" + asset}, {"encrypted", wishes.encrypted}};
}

void AssetHost::AddBundle(const std::string& name, const Dictionary<std::string, std::string>& contents,
                          const std::string& extension, AssetWishes wishes) {
  Dictionary<std::string, std::string> packed;
  for (const auto& [asset, content] : contents) {
    const std::string inside = std::to_string(packed.Count());
    // An encrypted asset is a bundle of its own, with "main" as its only content.
    packed[inside + (wishes.encrypted ? ".txt" : extension)] =
        wishes.encrypted ? Encrypt(AssetBundle::Pack({{"main" + extension, content}})) : content;
    assets[asset] = ValueDictionary{
        {"type", "texture"}, {"source", "bundle://" + name + "/" + inside}, {"encrypted", wishes.encrypted}};
  }
  bundles[name] = Store(name, ".bundle", AssetBundle::Pack(packed), wishes);
}

// The initialization vector is derived from the content, so that the same content gives the same file after a restart.
std::string AssetHost::Encrypt(const std::string& content) const {
  const std::string vector = Fingerprint(key + content).substr(0, Cipher::KeySize);
  // The vector goes in front, unencrypted, since decryption needs it along with the key.
  return vector + Cipher::Encrypt(content, key, vector);
}

Value AssetHost::Store(const std::string& name, const std::string& extension, std::string content,
                       const AssetWishes& wishes) {
  const std::string file = name + "-" + Fingerprint(content) + extension;
  files[file] = std::move(content);
  return ValueDictionary{{"url", file}, {"loading", wishes.loading}};
}

WebReply AssetHost::Answer(const WebCall& call) {
  const std::string file = call.path.substr(Folder.size());
  if (file == ManifestFile) return {200, Manifest()};
  const std::string* content = files.Find(file);
  return content ? WebReply{200, *content, "application/octet-stream", {}}
                 : WebReply{404, "", "text/plain", {}};
}

std::string AssetHost::Manifest() {
  if (assets.IsEmpty()) AddAssets(*this, address);
  const auto addressed = [&](const ValueDictionary& entries) {
    ValueDictionary complete;
    for (const auto& [name, value] : entries) {
      // Works on a copy. The stored entry keeps the bare file name, or the next manifest would put
      // the address in front twice.
      ValueDictionary entry = value.As<ValueDictionary>();
      entry["url"] = address + std::string(Folder) + entry["url"].As<std::string>();
      complete[name] = std::move(entry);
    }
    return complete;
  };
  return Json::Write(ValueDictionary{{"version", "1"},
                                     {"bundles", addressed(bundles)},
                                     {"statics", addressed(statics)},
                                     {"assets", assets}});
}

}  // namespace Backend
