#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <typeindex>

#include "base/collections/Dictionary.h"
#include "engine/resources/Resources.h"

// An archive of resource files that the program didn't come with. Whatever kind of asset `Resources` reads
// from a file it also reads from here; what has been taken out lives on without the bundle.
//
//   AssetBundle bundle("players", Files::Read(path).value());
//   auto texture = bundle.Load<Texture>("norrhamn_0_0");
//
// A bundle begins with two lines: its mark, and a JSON object that tells for each file its size. The files
// follow, one after another.
class AssetBundle {
 public:
  // The name is for messages. Throws when the bytes are no whole bundle; any thread may construct one.
  AssetBundle(std::string name, std::string bytes);
  static std::string Pack(const Dictionary<std::string, std::string>& files);  // contents by file name

  const std::string& Name() const { return name; }

  // The file of an asset, by its name without extension, for `Resources::Read`; none when there is no such
  // asset of this kind.
  std::optional<Resources::File> Find(std::type_index kind, std::string_view asset) const;
  // Reads the asset at once; none when the bundle lacks it. Throws when its file is broken.
  template <class T>
  std::shared_ptr<T> Load(std::string_view asset) const {
    const auto file = Find(typeid(T), asset);
    return file ? std::static_pointer_cast<T>(Resources::Read(typeid(T), *file)()) : nullptr;
  }

 private:
  std::string name;
  Dictionary<std::string, std::shared_ptr<const std::string>> files;
};
