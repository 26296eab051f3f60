/*
 * Fills the add-on slots of the line-up editor and arranges them in two rows. When the line-up
 * changes, AddonCardMediator updates its one slot, while AddonCardsMediator decides which slots
 * are laid out and in what order. A click travels through Pick to OpenPicker, and the picker's
 * answer goes into the line-up, whose change redraws the slot.
 */
#include "collection/lineups/views/AddonCards.h"

#include "engine/resources/Resources.h"

namespace Lineups::Views::Edit {

using Type = Models::AddonCardType;

void AddonCardView::Init() {
  pickableCardView = ui->PickableCard->AddView<Shared::Views::PickableCard::PickableCardView>();
  pickableCardView->ClickSignal.AddListener(lifetime, Pick);
}

void AddonCardView::InitAddonType(std::string_view type) {
  AddonType = type;
  const std::string title = Localizer->AddonCardTitle(AddonType);
  ui->Title->SetText(title);
  // The type doubles as the picture's name, as in "Lineups/Addons/logo".
  ui->TypeIcon->SetPicture(Resources::Current().Load<Picture>("Lineups/Addons/" + AddonType));
  ui->Tooltip->Fill(title, Localizer->AddonCardInfo(AddonType));
  UpdateAvailablity(false);
}

void AddonCardMediator::OnEditLineupChange() {
  const auto addon = lineup->addon_cards.GetAddonForType(View->AddonType);
  View->UpdateAvailablity(addon != nullptr);
  View->SetPickable(addon && addon->HasPossibleCardIds());
  const CardPointer card = addon ? CardRepo->Get(addon->card_id()) : nullptr;
  // Uses card without a check, so the call below has to test card first. One player of the
  // add-on's team in any slot is enough; with no known players, the add-on helps nobody.
  const auto isHelped = [&](int player) {
    const CardPointer other = CardRepo->Get(player);
    return other && other->team_uid() == card->team_uid();
  };
  View->UpdateCard(card, card && std::ranges::none_of(lineup->slots(), isHelped));
}

void AddonCardMediator::OpenPicker() {
  const auto addon = lineup->addon_cards.GetAddonForType(View->AddonType);
  if (!addon || !addon->HasPossibleCardIds()) return;
  // Goes by type instead of keeping addon, since a Refill while the picker is open puts new
  // objects in the list.
  const auto answer = picker.Answer([this](const CardPointer& card) {
    lineup->SetAddonCard(View->AddonType, card ? card->id() : Models::NoCard);
  });
  Collection::OwnPicker::Payload payload(Collection::KnownCards(*CardRepo, addon->possible_card_ids()),
                                         answer, false, true, Localizer->AddonCardTitle(View->AddonType));
  picker.Show(payload.Silent(addon->card_id()), CardRepo->Get(addon->card_id()));
}

void AddonCardsView::Init() {
  // Must stand in the order of AddonCardType::All, because the loop pairs the two by index.
  const Field<AddonCardMapping>* slots[] = {&ui->AddonLogo,       &ui->AddonMascot,   &ui->AddonTrainer,
                                            &ui->AddonStadium,    &ui->AddonTeamLogo, &ui->AddonTeamLineup,
                                            &ui->AddonTeamMoment, &ui->AddonTeamSkin};
  for (std::size_t i = 0; i < std::size(slots); ++i) {
    holders[Type::All[i]] = &(*slots[i])->GetObject();
    (*slots[i])->AddView<AddonCardView>()->InitAddonType(Type::All[i]);
  }
  SortAvailableAddonTypes({});
}

void AddonCardsView::SortAvailableAddonTypes(const std::vector<std::string_view>& types) {
  // Five types give 2 on the left and 3 on the right. The right count sets the width in both rows,
  // so the slots match: 600 per side gives 200 each, and 900 would give 300 but is capped at 225.
  const std::size_t onTheLeft = types.size() / 2, onTheRight = types.size() - onTheLeft;
  for (std::size_t i = 0; i < types.size(); ++i) {
    Object& holder = *holders.at(types[i]);
    Object& row = i < onTheLeft ? *ui->LeftAddonsHolder : *ui->RightAddonsHolder;
    holder.transform.SetWidth(
        std::min(ui->MaxWidthPerSide->Width() / static_cast<float>(onTheRight), MaxAddonSlotWidth));
    holder.SetParent(&row);
    // Moves the holder to the end, so the row follows the order of types even if the holder was in
    // it already.
    holder.SetSiblingIndex(static_cast<int>(std::ssize(row.Children())) - 1);
  }
  ui->LeftAddonsBg->SetActive(onTheLeft > 0);
  ui->RightAddonsBg->SetActive(onTheRight > 0);
}

void AddonCardsMediator::OnEditLineupChange() {
  // This is the order on screen, with the skin before the moment, unlike in AddonCardType::All.
  std::vector types{Type::Logo,     Type::Mascot,     Type::Trainer,  Type::Stadium,
                    Type::Teamlogo, Type::TeamLineup, Type::TeamSkin, Type::TeamMoment};
  std::erase_if(types, [this](std::string_view type) { return !lineup->addon_cards.HasAddonForType(type); });
  View->SortAvailableAddonTypes(types);
}

}  // namespace Lineups::Views::Edit
