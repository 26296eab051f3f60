/*
 * Chooses the pictures for a card's image and logo layers. A Render method turns the card's data
 * into a key, gets the picture for it and switches its object on or off by whether one came back.
 * ImagePresenters sits between the views and Resources and keeps what it has looked up, so views
 * that are handed the same presenters share their pictures.
 */
#include "cards/composedcardrenderer/views/ImageLayers.h"

#include <algorithm>

#include "engine/resources/Resources.h"

namespace ComposedCardRenderer::Views {

namespace {

template <class T>
std::shared_ptr<T> Find(std::map<std::string, std::shared_ptr<T>>& known, const std::string& collection,
                        const std::string& key) {
  // An empty key means that the card doesn't tell. It ends here, before a path without a file name
  // could be loaded or stored.
  if (key.empty()) return nullptr;
  const std::string path = "Images/CardRenderer/" + collection + "/" + key;
  // For a new path try_emplace stores a null pointer, which the next line replaces with the result
  // of the load. A null result stays in the map as well, so a missing picture is looked for just
  // once.
  const auto [entry, isNew] = known.try_emplace(path);
  if (isNew) entry->second = Resources::Current().Load<T>(path);
  return entry->second;
}

std::string KeyOf(const CardRenderInfo& info, InfoTextureTypes type) {
  switch (type) {
    case InfoTextureTypes::CardNumber:
      return info.CardNumber;
    case InfoTextureTypes::Team:
      return info.TeamUid;
    case InfoTextureTypes::Nationality:
      return info.AdditionalInfo ? info.AdditionalInfo->nationality() : "";
    case InfoTextureTypes::TrainerTactic:
      return info.AdditionalInfo ? info.AdditionalInfo->trainer_tactic() : "";
  }
  return "";
}

}  // namespace

std::shared_ptr<Texture> ImagePresenters::GetTexture(const std::string& collection, const std::string& key) {
  return Find(textures, collection, key);
}

std::shared_ptr<Sprite> ImagePresenters::GetSprite(const std::string& collection, const std::string& key) {
  return Find(sprites, collection, key);
}

void ImageView::Render(const CardRenderInfo& info, ImagePresenters& presenters) {
  const std::string key = KeyOf(info, ui->InfoType);
  Vector2 size;
  if (ui->IsRawImage) {
    const auto texture = presenters.GetTexture(ui->Collection, key);
    // The object is switched before the early return, so a card without this picture doesn't go on
    // showing the one of the card before.
    ui->Go->SetActive(texture != nullptr);
    if (!texture) return;
    ui->RawImage->SetTexture(texture);
    size = {static_cast<float>(texture->Width()), static_cast<float>(texture->Height())};
  } else {
    const auto sprite = presenters.GetSprite(ui->Collection, key);
    ui->Go->SetActive(sprite != nullptr);
    if (!sprite) return;
    ui->Image->SetSprite(sprite);
    ui->Image->SetDraw(ui->ImageType);
    size = sprite->region.Size();
  }
  // A template that sets this flag has to name Me as well, because FitTo resizes that transform.
  if (ui->SetAspectRatioFromTexture) FitTo(size);
}

void ImageView::FitTo(Vector2 picture) {
  // A picture of 200 by 100 has the ratio 2. An object 300 wide becomes 300 by 150 under
  // WidthControlsHeight, and one 300 high becomes 600 by 300 otherwise.
  const float ratio = picture.x / picture.y;
  const Vector2 now = ui->Me->Size();
  ui->Me->SetSize(ui->AspectMode == AspectModes::WidthControlsHeight ? Vector2{now.x, now.x / ratio}
                                                                     : Vector2{now.y * ratio, now.y});
}

void TeamView::Render(const CardRenderInfo& info, ImagePresenters& presenters) {
  const SpecialLogos& special = *ui->specialLogos;
  const bool isSpecial =
      std::find(special.Uids.begin(), special.Uids.end(), info.TeamUid) != special.Uids.end();
  // Listed clubs take their logo from the collection in the template, with the club's uid as the
  // key. The rest go through the resolver.
  const auto logo = isSpecial ? presenters.GetTexture(special.Collection, info.TeamUid)
                              : TeamLogoResolver->Resolve(info.TeamUid);
  ui->SetActiveSelf(logo != nullptr);
  if (logo) ui->TeamLogo->SetTexture(logo);
}

}  // namespace ComposedCardRenderer::Views
