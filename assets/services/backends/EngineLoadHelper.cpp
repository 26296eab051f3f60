/*
 * Reads bundles and plain files from disk in the background. LoadBundle goes through a cache,
 * which calls ReadBundle for a path it doesn't hold, and ReadBundle waits for one of the slots.
 * LoadStatic uses neither the cache nor the slots. Both log a failure before they pass it on.
 */
#include "assets/services/backends/EngineLoadHelper.h"

#include "engine/device/Files.h"
#include "engine/runtime/Background.h"

namespace Assets::Services::Backends {

namespace {

std::string Read(const std::string& path) {
  auto bytes = Files::Read(path);
  if (!bytes) throw std::runtime_error("File not found");
  return std::move(*bytes);
}

}  // namespace

Promise<Bundle> EngineLoadHelper::ReadBundle(const std::string& path) {
  logger.Log([&] { return "Loading bundle from: " + path + ", already running: " + slots.ToString(); });
  const auto read = [path]() -> Bundle { return std::make_shared<const AssetBundle>(path, Read(path)); };
  // The slot is taken before the background job starts and freed once it settles, well or badly.
  // With two slots, a third bundle waits until one of the first two is done.
  return slots.Run([read] { return Background(read); })
      .Then(
          lifetime,
          [this, path](const Bundle& bundle) {
            logger.Log("Finished loading bundle:", path);
            return bundle;
          },
          [this](const std::exception& error) -> Bundle {
            logger.Warn("Failed to load AssetBundle!", error.what());
            // Callers get this fixed text. The cause is only in the log.
            throw std::runtime_error("Failed to load AssetBundle");
          });
}

Promise<Bytes> EngineLoadHelper::LoadStatic(const std::string& path) {
  // The count shown is that of running bundle loads, as plain files take no slot.
  logger.Log([&] { return "Loading static from: " + path + ", already running: " + slots.ToString(); });
  return Background([path]() -> Bytes { return std::make_shared<const std::string>(Read(path)); })
      .Catch(lifetime, [this](const std::exception& error) -> Bytes {
        logger.Warn("Failed to load static!", error.what());
        // Passes the original error on, unlike ReadBundle.
        throw;
      });
}

}  // namespace Assets::Services::Backends
