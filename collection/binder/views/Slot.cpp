/*
 * Fills one slot of an album page from an item. `Render` looks the card up, stores the item in
 * `shown`, and then shows or hides the card before it draws the place beneath. The helpers read
 * `shown` instead of taking the item, so it must be set before they run. The lightbox gets its
 * paging from the same list of owned items that decides the combos.
 */
#include "collection/binder/views/Slot.h"

namespace VirtualBinder::Views {

using Core::Models::Card;

void BinderItemView::PostConstruct() {
  cardView = ui->ClassicCard->AddView<Shared::Views::DialogCard::Classic::ClassicCardView>();
  cardAnimation.emplace(*ui->CardCanvasGroup);
  // Starts the slot hidden. This has to come last, because hiding the card already uses `cardView`
  // and `cardAnimation`.
  Render(nullptr);
}

std::string BinderItemView::Render(const Models::Item& item) {
  const auto card = item ? CardRepository->Get(item->card_id()) : nullptr;
  // An item with an unknown card is dropped here, so `BinderItem` gives none for a hidden slot.
  shown = card ? item : nullptr;
  GetObject().SetActive(card != nullptr);
  shown && shown->owned() ? RenderCard(card) : HideCard();
  if (!card) return "";
  RenderPlace(*card);
  return card->number();
}

void BinderItemView::RenderPlace(const Card& card) {
  // A dark place would show as a line around the card that lies on it.
  const bool isLight = card.IsSubType("base_card") || (shown && shown->owned());
  ui->BgImage->SetPicture(isLight ? ui->LightBgAsset.Get() : ui->DarkBgAsset.Get());
  const std::pair<Label&, std::string> texts[] = {
      {*ui->NameText, CardLocalizer->Label(&card)},
      {*ui->NumberText, card.number()},
      {*ui->SectionText, Localizer->CardTypeLabel(card.sub_type())}};
  for (const auto& [label, text] : texts) {
    label.SetText(text);
    label.SetColor(isLight ? *ui->TextColorOnLightBg : *ui->TextColorOnDarkBg);
  }
  ui->IconImage->SetTexture(TeamLogoResolver->Resolve(card.team_uid()));
  // A team for which the resolver gives no texture leaves no icon.
  ui->IconImage->GetObject().SetActive(ui->IconImage->GetTexture() != nullptr);
}

void BinderItemView::RenderCard(const Shared::Views::CardPointer& card) {
  cardAnimation->In(CardAnimationSeconds);
  cardView->Show(card, CombosOf(*card));
  RenderAmount(shown->owned_amount());
  SetUpLightbox();
}

void BinderItemView::HideCard() {
  cardView->Clear();  // gives its picture back
  cardView->Hide();
  cardAnimation->Out(true);
  RenderAmount(0);
}

void BinderItemView::RenderAmount(int amount) {
  // A single card shows no amount: 1 hides the holder and empties the text, 3 shows `Times(3)`.
  ui->OwnedHolder->SetActive(amount > 1);
  ui->OwnedAmountText->SetText(amount > 1 ? TypeLocalizer->Times(amount) : "");
}

// The album of one collection doesn't tell which cards of others the player has.
Shared::Views::Combos BinderItemView::CombosOf(const Card& card) {
  // There are three answers: true for a partner the player owns, false for a missing one from this
  // album's collection, and none for a partner of another collection or one that the catalogue
  // doesn't know.
  return Shared::Views::CombosOf(card, [this](int id) -> std::optional<bool> {
    for (const Models::Item& item : BinderController->OwnedBinderItems())
      if (item->card_id() == id) return true;
    const auto partner = CardRepository->Get(id);
    if (partner && partner->IsCollection(BinderController->Info().collection())) return false;
    return {};
  });
}

void BinderItemView::SetUpLightbox() {
  const auto turn = [this](int step) -> Callback<> {
    // Without a neighbour on that side the callback stays empty. A click looks the neighbour up
    // again, so it follows the owned items of that moment.
    if (!Neighbour(step)) return {};
    return {lifetime, [this, step] {
              if (const Models::Item item = Neighbour(step)) Signals->SwitchLightboxItem.Dispatch(item);
            }};
  };
  ui->ClassicCard->CardOverlay->ResetActions()
      .WithOwnedAmount(shown->owned_amount())
      .WithPagination(turn(-1), turn(1));
}

// The nearest owned card in that direction that a slot can show, or none.
Models::Item BinderItemView::Neighbour(int step) const {
  const Models::Items& owned = BinderController->OwnedBinderItems();
  // From index 2 of 5, a step of -1 tries 1 and then 0, and a step of 1 tries 3 and then 4. Items
  // with unknown cards are passed over, and there is no wrapping at the ends.
  for (int i = owned.IndexOf(shown) + step; i >= 0 && i < owned.Count(); i += step)
    if (CardRepository->Get(owned[i]->card_id())) return owned[i];
  return nullptr;
}

}  // namespace VirtualBinder::Views
