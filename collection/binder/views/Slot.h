/*
 * Declares the slot of an album page: the parts of its layout and the view that fills them. The
 * view has two layers, the place with name, number and section, and the card that fades in over
 * it. Callers use `Render` to give it an item, then `BinderItem` and `OpenLightbox` to work with
 * what it shows.
 */
#pragma once

#include "cards/shared/views/FlatCards.h"
#include "collection/binder/Controllers.h"
#include "collection/binder/views/BinderView.h"
#include "engine/render/Picture.h"
#include "engine/ui/VectorImage.h"
#include "framework/ui/animation/CanvasGroupAnimations.h"

namespace VirtualBinder::Views {

struct BinderItemMapping : ViewMapping {
  Field<CanvasGroup> CardCanvasGroup{this, "CardCanvasGroup"};
  Field<Shared::Views::DialogCard::Classic::ClassicCardMapping> ClassicCard{this, "ClassicCard"};
  Field<Object> OwnedHolder{this, "OwnedHolder"};
  Field<Label> OwnedAmountText{this, "OwnedAmountText"};
  Field<RawImage> IconImage{this, "IconImage"};
  Field<Label> NameText{this, "NameText"}, NumberText{this, "NumberText"}, SectionText{this, "SectionText"};
  Field<VectorImage> BgImage{this, "BgImage"};
  Field<Picture> DarkBgAsset{this, "DarkBgAsset"}, LightBgAsset{this, "LightBgAsset"};
  // White text goes with the dark background and black with the light one, both at an alpha of
  // 0.375.
  Field<Color> TextColorOnDarkBg{this, "TextColorOnDarkBg", Color{1, 1, 1, 0.375f}};
  Field<Color> TextColorOnLightBg{this, "TextColorOnLightBg", Color{0, 0, 0, 0.375f}};
};

// One place on a page. It names its card, and the card covers it once the player has it.
class BinderItemView : public BinderView<BinderItemMapping> {
 public:
  // Used for fading in, each time an owned card is rendered.
  static constexpr float CardAnimationSeconds = 0.5f;

  void PostConstruct() override;
  // Returns the card's number. Without an item, or with a card that the catalogue doesn't know, the slot is hidden.
  std::string Render(const Models::Item& item);
  const Models::Item& BinderItem() const { return shown; }  // or none
  void OpenLightbox() { ui->ClassicCard->CardOverlay->Open(); }

 private:
  void RenderPlace(const Core::Models::Card& card);
  // Needs `shown` to be an owned item, since the amount and the lightbox are taken from it.
  void RenderCard(const Shared::Views::CardPointer& card);
  // Also runs for an empty slot, so it must not read `shown`.
  void HideCard();
  void RenderAmount(int amount);
  Shared::Views::Combos CombosOf(const Core::Models::Card& card);
  void SetUpLightbox();
  // The step is 1 or -1. It is added before the first look, so the shown item itself is never the
  // answer.
  Models::Item Neighbour(int step) const;

  Injected<Controllers::IBinderController> BinderController{this};
  Injected<Core::Services::ICardRepository> CardRepository{this};
  Injected<Core::Services::TeamLogo::ITeamLogoResolver> TeamLogoResolver{this};
  Injected<Core::Localizers::ICardLocalizer> CardLocalizer{this};
  Injected<Core::Localizers::ITypeLocalizer> TypeLocalizer{this};
  // Null while the slot is hidden. It can also be an item that the player doesn't own, in which
  // case only the place is drawn.
  Models::Item shown;
  Ref<Shared::Views::DialogCard::Classic::ClassicCardView> cardView;
  // Optional because the fade needs the canvas group from the layout. It is empty until
  // `PostConstruct` fills it, and `Render` relies on it.
  std::optional<Qel::UI::Animation::Fade> cardAnimation;
};

}  // namespace VirtualBinder::Views
