#pragma once

#include "engine/inject/Injected.h"
#include "engine/resources/Resources.h"
#include "engine/resources/SpriteCollection.h"

namespace Core::Services {

// The drawings of which emblems are put together. One with colours has a sprite for each part: uid + "_" + its number.
class EmblemAtlasLoader : public Injectable {
 public:
  static constexpr const char* SpriteAtlasPath = "Core/EmblemAtlas";
  static constexpr const char* EmblemPartFallback = "EMPTY";

  void PostConstruct() override { spriteAtlas = Resources::Current().Load<SpriteAtlas>(SpriteAtlasPath); }
  std::shared_ptr<Sprite> Get(std::string_view name) const {
    const auto sprite = (*spriteAtlas)[name];
    return sprite ? sprite : (*spriteAtlas)[EmblemPartFallback];
  }

 private:
  std::shared_ptr<SpriteAtlas> spriteAtlas;
};

}  // namespace Core::Services
