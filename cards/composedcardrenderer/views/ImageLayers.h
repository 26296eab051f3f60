/*
 * Declares the layers that show a picture, together with the mappings that set them up and the
 * store that serves them. A mapping says which fact of the card gives the key, which collection to
 * search and which component receives the result. The caller passes the card and an
 * ImagePresenters to Render, and the store must be the same one from card to card for its memory
 * to be of use.
 */
#pragma once

#include <map>
#include <memory>
#include <string>

#include "cards/composedcardrenderer/views/LayerView.h"
#include "core/services/teamlogo/TeamLogoResolver.h"
#include "engine/render/Sprite.h"
#include "engine/templates/Values.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"

// Pictures on a card that follow from what the card says.
namespace ComposedCardRenderer::Views {

// The pictures of the folders below `Images/CardRenderer`. What was shown once is kept.
class ImagePresenters {
 public:
  std::shared_ptr<Texture> GetTexture(const std::string& collection, const std::string& key);  // or none
  std::shared_ptr<Sprite> GetSprite(const std::string& collection, const std::string& key);    // or none

 private:
  // The keys are whole paths, collection included, so equal keys in two collections don't clash. A
  // null value records that nothing was found. Entries aren't removed, so a picture lives at least
  // as long as this object.
  std::map<std::string, std::shared_ptr<Texture>> textures;
  std::map<std::string, std::shared_ptr<Sprite>> sprites;
};

// A new value needs a case in KeyOf and a name in NamesOf. Without the case its key is empty and
// the layer stays hidden.
enum class InfoTextureTypes { CardNumber, Team, Nationality, TrainerTactic };
// The parameter has no name because only its type matters: it selects the overload for this enum.
constexpr auto NamesOf(InfoTextureTypes) {
  using enum InfoTextureTypes;
  return NamedValues<InfoTextureTypes>({{"CardNumber", CardNumber},
                                        {"Team", Team},
                                        {"Nationality", Nationality},
                                        {"TrainerTactic", TrainerTactic}});
}

enum class AspectModes { WidthControlsHeight, HeightControlsWidth };
constexpr auto NamesOf(AspectModes) {
  using enum AspectModes;
  return NamedValues<AspectModes>(
      {{"WidthControlsHeight", WidthControlsHeight}, {"HeightControlsWidth", HeightControlsWidth}});
}

struct ImageMapping : Qel::Mediation::ViewMapping {
  // Decides which of the two optional components Render uses: RawImage with a texture when true,
  // Image with a sprite when false. The template has to name the one that is chosen.
  Field<bool> IsRawImage{this, "IsRawImage", false};
  Field<Object> Go{this, "Go"};
  Field<InfoTextureTypes> InfoType{this, "InfoType", InfoTextureTypes::CardNumber};
  Field<::RawImage> RawImage{this, "RawImage", Optional};
  Field<::Image> Image{this, "Image", Optional};
  // Applies to sprites only. The raw image branch doesn't read it.
  Field<::Image::Draw> ImageType{this, "ImageType", ::Image::Draw::Simple};
  Field<std::string> Collection{this, "Collection", std::string("Set Collection Name")};
  Field<bool> SetAspectRatioFromTexture{this, "SetAspectRatioFromTexture", false};
  // Names the side that keeps its length while the other follows from the picture's ratio. It has
  // an effect only together with SetAspectRatioFromTexture.
  Field<AspectModes> AspectMode{this, "AspectMode", AspectModes::WidthControlsHeight};
  Field<Transform> Me{this, "Me", Optional};
};

// Hides its object when the collection has no such picture.
class ImageView : public LayerView<ImageMapping> {
 public:
  void Render(const CardRenderInfo& info, ImagePresenters& presenters);

 private:
  void FitTo(Vector2 picture);
};

struct SpecialLogos : Record {
  // Compared with the card's TeamUid as whole strings. With an empty list the resolver supplies
  // the logo for every club.
  Fields<std::string> Uids{this, "Uids", Optional};
  Field<std::string> Collection{this, "Collection", std::string("Set Collection Name")};
};

struct TeamMapping : Qel::Mediation::ViewMapping {
  Field<RawImage> TeamLogo{this, "TeamLogo"};
  Field<SpecialLogos> specialLogos{this, "specialLogos"};  // of clubs whose logo looks different on cards
};

class TeamView : public LayerView<TeamMapping> {
 public:
  void Render(const CardRenderInfo& info, ImagePresenters& presenters);

 private:
  Injected<Core::Services::TeamLogo::ITeamLogoResolver> TeamLogoResolver{this};
};

}  // namespace ComposedCardRenderer::Views
