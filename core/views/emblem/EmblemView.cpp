/*
 * Draws a layer from one of two sources, a remote picture when its option has a url and otherwise
 * sprites of the atlas. Render clears the layer first, then both sources end in Show, which puts
 * one sprite into one image and takes the placeholder away. A remote picture may arrive later, and
 * until then the placeholder stays.
 */
#include "core/views/emblem/EmblemView.h"

#include <algorithm>

#include "framework/ui/ColorHelper.h"

namespace Core::Views::Emblem {

using Qel::UI::ColorHelper;

void EmblemLayerView::Clear() {
  currentOptionInfo = nullptr;
  if (ui->Placeholder) ui->Placeholder->SetActive(true);
  for (const Ref<Image>& image : ui->ImagesBackToFront) {
    image->GetObject().SetActive(false);
    image->SetSprite(nullptr);
  }
}

void EmblemLayerView::Render(std::shared_ptr<Models::EmblemOptionInfo> option) {
  Clear();
  currentOptionInfo = std::move(option);
  if (!currentOptionInfo) return;
  currentOptionInfo->HasUrl() ? DrawFromUrl() : DrawFromAtlas();
}

void EmblemLayerView::DrawFromUrl() {
  const std::string url = currentOptionInfo->url();
  TextureLoader->GetRemoteTexture(url, lifetime, [this, url](std::shared_ptr<Texture> texture) {
    // The layer may have been given another option while the picture was loading, so a picture
    // whose url is no longer current is dropped.
    if (currentOptionInfo && currentOptionInfo->url() == url)
      Show(0, Sprite::Of(std::move(texture)), Color::White);
  });
}

void EmblemLayerView::DrawFromAtlas() {
  const auto& colors = currentOptionInfo->colors();
  const std::string uid = currentOptionInfo->uid();
  if (colors.empty()) return Show(0, EmblemAtlasLoader->Get(uid), Color::White);
  // Each colour tints a sprite of its own: uid lion with two colours gives lion_0 and lion_1 in
  // the two rearmost images, and further images stay hidden. Colours beyond the number of images
  // are left out.
  const int parts = std::min(ui->ImagesBackToFront.Count(), static_cast<int>(colors.size()));
  for (int i = 0; i < parts; ++i) {
    Show(i, EmblemAtlasLoader->Get(uid + "_" + std::to_string(i)),
         ColorHelper::HexColor(static_cast<std::uint32_t>(colors[static_cast<std::size_t>(i)])));
  }
}

void EmblemLayerView::Show(int image, std::shared_ptr<Sprite> sprite, const Color& color) {
  // Guards image 0 of a layer without images, as the callers that draw a single sprite don't check
  // the count.
  if (image >= ui->ImagesBackToFront.Count()) return;
  const Ref<Image>& shown = ui->ImagesBackToFront[image];
  shown->SetSprite(std::move(sprite));
  shown->SetColor(color);
  shown->GetObject().SetActive(true);
  if (ui->Placeholder) ui->Placeholder->SetActive(false);
}

void EmblemView::PostConstruct() {
  layers = {ui->LayerBackground->AddView<EmblemLayerView>(), ui->LayerIcon->AddView<EmblemLayerView>(),
            ui->LayerShape->AddView<EmblemLayerView>(), ui->LayerDeco->AddView<EmblemLayerView>()};
  countryFlagView = ui->CountryFlag->AddView<Users::CountryFlagView>();
}

void EmblemView::SetEmblemFrom(const std::shared_ptr<Models::Emblem>& emblem) {
  for (std::size_t i = 0; i < layers.size(); ++i) {
    layers[i]->Render(emblem ? emblem->GetOptionForLayer(Models::EmblemLayerUid::All[i]) : nullptr);
  }
}

void EmblemView::SetEmblemFrom(const std::shared_ptr<Models::User>& user) {
  SetEmblemFrom(user ? user->emblem() : nullptr);
}

}  // namespace Core::Views::Emblem
