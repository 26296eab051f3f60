/*
 * Turns an open bundle, or the raw bytes of a file, into an asset of the requested type. A bundled
 * asset is looked up by name and read in the background under one of a few slots. An encrypted one
 * is first read as text, then decrypted into an inner bundle, and its main asset is taken from
 * there by the same steps. A plain file is decrypted if need be and then converted, without slots.
 * Both ways end in `Finish`.
 */
#include "assets/services/AssetLoaders.h"

#include "assets/services/AssetSourceHelper.h"
#include "base/TypeName.h"
#include "engine/render/Sprite.h"
#include "engine/runtime/Background.h"

namespace Assets::Services {

using Backends::Bundle;
using Backends::Bytes;

namespace {

std::string Quoted(const std::string& text) { return "\"" + text + "\""; }

// Runs the function that the background read has left, which yields the asset. An empty result
// becomes an exception here, so callers don't get a null asset as a success.
LoadedAsset Finish(const Resources::Finish& finish) {
  LoadedAsset asset = finish();
  if (!asset) throw std::runtime_error("The asset is of another kind.");
  return asset;
}

}  // namespace

Promise<LoadedAsset> BundleLoader::LoadFrom(std::type_index type, const Models::Asset& asset,
                                            const Bundle& bundle) {
  const std::string name = AssetSourceHelper::NameInBundle(*asset);
  const std::string failure = "Failed to load asset " + Quoted(name) + " from " + Quoted(bundle->Name());
  if (!asset->IsEncrypted) return Take(type, name, bundle, failure);
  // Whatever type was asked for, the outer asset is read as text, which is what makes the cast
  // below valid. The wanted type is kept for the inner bundle.
  return Take(typeid(TextAsset), name, bundle, failure)
      .Then(lifetime, [this, type, name](const LoadedAsset& data) {
        return Decrypt(type, name, std::static_pointer_cast<TextAsset>(data));
      });
}

Promise<LoadedAsset> BundleLoader::Take(std::type_index type, const std::string& name, const Bundle& bundle,
                                        const std::string& failure) {
  logger.Log([&] {
    return "Loading asset " + Quoted(name) + " from bundle " + Quoted(bundle->Name()) +
           ", already running: " + slots.ToString();
  });
  // The closure shares ownership of the bundle, so that an inner bundle made by `Decrypt` still
  // exists when the job runs.
  const auto read = [type, name, bundle] {
    const auto file = bundle->Find(type, name);
    if (!file) throw std::runtime_error("There is no such asset.");
    return Background([type, file = *file] { return Resources::Read(type, file); });
  };
  return slots.Run(read)
      .Then(lifetime, Finish)
      .Catch(lifetime, [this, failure](const std::exception& error) -> LoadedAsset {
        // The cause goes to the log; the caller gets the message that names the asset and the
        // bundle.
        logger.Warn(failure, error.what());
        throw std::runtime_error(failure);
      });
}

Promise<LoadedAsset> BundleLoader::Decrypt(std::type_index type, const std::string& name,
                                           const std::shared_ptr<TextAsset>& data) {
  logger.Log([&] { return "Decrypting asset, already running: " + slots.ToString(); });
  // Captures the service itself instead of `this`, because the closure runs in the background.
  const auto open = [crypto = Crypto.Shared(), name, data]() -> Bundle {
    return std::make_shared<const AssetBundle>(name, crypto->Decrypt(data->text));
  };
  // The inner `Take` comes after this job, not within it. Otherwise two encrypted assets could
  // hold both slots while each waits for another one.
  return slots.Run([open] { return Background(open); })
      .Then(
          lifetime,
          [this, type](const Bundle& inner) {
            return Take(type, MainAsset, inner, "Failed to main asset from " + Quoted(inner->Name()));
          },
          [this](const std::exception& error) -> Promise<LoadedAsset> {
            logger.Warn("Failed to decrypt asset", error.what());
            throw std::runtime_error("Failed to decrypt asset");
          });
}

Promise<LoadedAsset> StaticLoader::LoadFrom(std::type_index type, const Models::Asset& asset,
                                            const Bytes& bytes) {
  if (!asset->IsEncrypted) return Convert(type, asset->Name, bytes);
  logger.Log("Decrypting static asset");
  const auto decrypt = [crypto = Crypto.Shared(), bytes]() -> Bytes {
    return std::make_shared<const std::string>(crypto->Decrypt(*bytes));
  };
  return Background(decrypt).Then(
      lifetime, [this, type, name = asset->Name](const Bytes& plain) { return Convert(type, name, plain); });
}

Promise<LoadedAsset> StaticLoader::Convert(std::type_index type, const std::string& name,
                                           const Bytes& bytes) {
  // Stays empty for text. Other types than the three are rejected before any background work
  // starts.
  std::string failure;
  if (type == typeid(Texture)) {
    failure = "Cannot load texture from bytes";
  } else if (type == typeid(Sprite)) {
    failure = "Cannot load sprite from bytes";
  } else if (type != typeid(TextAsset)) {
    return Promise<LoadedAsset>::Rejected(
        std::runtime_error("Unsupported static loading of type: " + ShortTypeName(type)));
  }
  logger.Log("Loading static asset");
  return Background([type, name, bytes] { return Resources::Read(type, {name, name, bytes}); })
      .Then(lifetime, Finish)
      .Catch(lifetime, [failure](const std::exception&) -> LoadedAsset {
        // Text has no message of its own, so its first error goes on unchanged. The bare rethrow
        // needs this handler to be called while that error is being handled.
        if (failure.empty()) throw;
        throw std::runtime_error(failure);
      });
}

}  // namespace Assets::Services
