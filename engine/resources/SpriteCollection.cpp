/*
 * Picks the names below one folder from the sprite paths once, at construction; each access then
 * asks `Resources` for the picture.
 */
#include "engine/resources/SpriteCollection.h"

#include "engine/render/Sprite.h"
#include "engine/resources/Resources.h"

namespace Qel::UI {

SpriteCollection::SpriteCollection(const std::string& path) : folder(path + "/") {
  for (const std::string& sprite : Resources::Current().All<Sprite>()) {
    // The slash in `folder` keeps `Logos2/a` out of `Logos`, while `Logos/big/a` becomes `big/a`.
    if (sprite.starts_with(folder)) names.push_back(sprite.substr(folder.size()));
  }
}

std::shared_ptr<Sprite> SpriteCollection::operator[](int index) const {
  if (index < 0 || index >= Count()) return nullptr;
  return Resources::Current().Load<Sprite>(folder + names[index]);
}

std::shared_ptr<Sprite> SpriteCollection::operator[](std::string_view name) const {
  return Resources::Current().Load<Sprite>(folder + std::string(name));
}

}  // namespace Qel::UI
