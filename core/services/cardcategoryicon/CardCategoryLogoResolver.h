/*
 * Finds the icon of a card category by name in a sprite collection, which is loaded at the first
 * request that needs it and then kept.
 */
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/inject/Injected.h"
#include "engine/resources/Resources.h"
#include "engine/resources/SpriteCollection.h"

namespace Core::Services::CardCategoryIcon {

class ICardCategoryLogoResolver {
 public:
  virtual ~ICardCategoryLogoResolver() = default;
  virtual std::shared_ptr<Sprite> Resolve(std::string_view cardCategory) = 0;  // or none
};

class CardCategoryLogoResolver : public ICardCategoryLogoResolver, public Injectable {
 public:
  static constexpr const char* ResourcePath = "Core/CardCategoryIcons";

  std::shared_ptr<Sprite> Resolve(std::string_view cardCategory) override {
    if (cardCategory.empty()) return nullptr;
    // Filling `icons` here is why `Resolve` isn't const.
    if (!icons) icons = Resources::Current().Load<Qel::UI::SpriteCollection>(ResourcePath);
    // The category "gold" asks for the sprite "cardCategoryIcon--gold".
    return (*icons)["cardCategoryIcon--" + std::string(cardCategory)];
  }

 private:
  std::shared_ptr<Qel::UI::SpriteCollection> icons;
};

}  // namespace Core::Services::CardCategoryIcon
