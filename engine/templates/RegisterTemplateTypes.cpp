/*
 * Registers loaders for texts, sprite folders and templates. Each outer function takes what it
 * needs from the file and returns a second one, which makes the asset from the captured data
 * alone.
 */
#include "engine/RegisterTypes.h"
#include "engine/resources/Resources.h"
#include "engine/resources/SpriteCollection.h"
#include "engine/templates/TemplateReader.h"

void RegisterTemplateTypes() {
  Resources::AddKind<TextAsset>({".txt", ".json"}, [](const Resources::File& file) {
    return [text = file.Bytes()] { return std::make_shared<TextAsset>(TextAsset{text}); };
  });
  Resources::AddKind<SpriteAtlas>({Resources::Folder}, [](const Resources::File& folder) {
    return [path = folder.path] { return std::make_shared<SpriteAtlas>(path); };
  });
  Resources::AddKind<Template>({".xml"}, [](const Resources::File& file) {
    // Only the reading and parsing may happen on another thread.
    return [xml = std::make_shared<XmlFile>(file.file.string(), file.Bytes()), path = file.path] {
      // Null for a file whose root is `Data` or `Theme`.
      return TemplateReader::Read(*xml, path);
    };
  });
}
