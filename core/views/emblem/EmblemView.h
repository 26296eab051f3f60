/*
 * Splits an emblem over four layer views of the same kind, each holding the option it shows, with
 * a flag view beside them. The layers and the flag are set apart from each other, so Clear empties
 * the emblem and leaves the flag as it is.
 */
#pragma once

#include <array>
#include <memory>
#include <string>

#include "core/models/User.h"
#include "core/services/EmblemAtlasLoader.h"
#include "core/services/HostServices.h"
#include "core/views/users/CountryFlagView.h"
#include "engine/mediation/Mapped.h"
#include "engine/templates/Field.h"
#include "engine/ui/Image.h"

// A player's badge, drawn layer by layer, with the flag of his country.
namespace Core::Views::Emblem {

struct EmblemLayerMapping : Qel::Mediation::ViewMapping {
  // The index is also the number of the sprite and of its colour, so the order of this list
  // decides which part gets which tint.
  Fields<Image> ImagesBackToFront{this, "ImagesBackToFront"};
  Field<Object> Placeholder{this, "Placeholder", Optional};
};

struct EmblemMapping : Qel::Mediation::ViewMapping {
  Field<EmblemLayerMapping> LayerBackground{this, "LayerBackground"};
  Field<EmblemLayerMapping> LayerIcon{this, "LayerIcon"};
  Field<EmblemLayerMapping> LayerShape{this, "LayerShape"};
  Field<EmblemLayerMapping> LayerDeco{this, "LayerDeco"};
  Field<Users::CountryFlagMapping> CountryFlag{this, "CountryFlag"};
};

class EmblemLayerView : public Qel::Mediation::Mapped<EmblemLayerMapping> {
 public:
  void PostConstruct() override { Clear(); }
  void Render(std::shared_ptr<Models::EmblemOptionInfo> option);  // none clears
  void Clear();

 private:
  void DrawFromUrl();
  void DrawFromAtlas();
  void Show(int image, std::shared_ptr<Sprite> sprite, const Color& color);

  Injected<Services::ITextureLoader> TextureLoader{this};
  Injected<Services::EmblemAtlasLoader> EmblemAtlasLoader{this};
  // Also tells a picture that arrives late whether it is still wanted.
  std::shared_ptr<Models::EmblemOptionInfo> currentOptionInfo;
};

class EmblemView : public Qel::Mediation::Mapped<EmblemMapping> {
 public:
  // Creates the layer views and the flag view that the methods below use, so it must run before
  // them.
  void PostConstruct() override;
  void SetEmblemFrom(const std::shared_ptr<Models::Emblem>& emblem);
  void SetEmblemFrom(const std::shared_ptr<Models::User>& user);
  // The typed pointer picks the overload, since a bare nullptr would fit both.
  void Clear() { SetEmblemFrom(std::shared_ptr<Models::Emblem>()); }

  void SetFlag(const std::string& countryCode, bool showCode) {
    countryFlagView->Render(countryCode, showCode);
  }
  void DisableCountryFlag() { countryFlagView->Clear(); }

 private:
  std::array<Ref<EmblemLayerView>, 4> layers;  // in the order of EmblemLayerUid::All
  Ref<Users::CountryFlagView> countryFlagView;
};

}  // namespace Core::Views::Emblem
