/*
 * Fills a row of combo partners, one view for each combo. ComboCardsView looks the partner up by
 * id and passes card, combo and availability on to ComboCardView, which draws either the bonus or
 * the album details.
 */
#include "cards/shared/views/ComboCards.h"

namespace Shared::Views {

void ComboCardView::PostConstruct() {
  valuesView = ui->CardValues->AddView<CardValuesView>();
  Clear();
}

void ComboCardView::Clear() {
  GetObject().SetActive(false);
  for (Label* label : {&*ui->CardLabel, &*ui->TypeLabel, &*ui->CardNumberText}) label->SetText("");
  ui->CardTexture->Clear();
}

void ComboCardView::UpdateCard(const std::shared_ptr<const Core::Models::Card>& card,
                               const Core::Models::CardCombo& combo, std::optional<bool> availability) {
  if (!card) return Clear();
  // Unknown availability is drawn as missing, but with the marks hidden, since those need a known
  // answer.
  const bool isAvailable = availability.value_or(false);
  for (const Ref<Object>& mark : ui->MissingMarks) mark->SetActive(availability.has_value());
  GetObject().SetActive(true);
  ui->CardLabel->SetText(CardLocalizer->Label(card.get()));
  ui->TypeLabel->SetText(TypeLocalizer->ComboType(combo.type));
  ui->AvailableGo->SetActive(isAvailable);
  ui->NotAvailableGo->SetActive(!isAvailable);
  ui->CardTexture->SetCard(isAvailable ? card : nullptr);
  if (isAvailable)
    valuesView->Render(&combo.bonus, true);
  else
    ShowMissing(*card);
}

void ComboCardView::ShowMissing(const Core::Models::Card& card) {
  ui->TeamLogoGo->SetActive(card.HasTeam());
  ui->TeamLogoImage->SetTexture(card.HasTeam() ? TeamLogoResolver->Resolve(card.team_uid()) : nullptr);
  ui->CardNumberText->SetText(card.number());
}

void ComboCardsView::PostConstruct() { cards.emplace_back(ui->UiComboCard->AddView<ComboCardView>()); }

void ComboCardsView::UpdateCards(const Combos& combos) {
  // The row grows and is never shortened: with one view and three combos, two copies are added.
  while (static_cast<int>(cards.size()) < combos.Count()) {
    Object& copy = Template::Copy(ui->ComboCardPrefab, &*ui->ComboCardsHolder);
    copy.transform.SetLocalScale(ui->UiComboCard->GetTransform().LocalScale());
    cards.emplace_back(copy.Get<ComboCardMapping>()->AddView<ComboCardView>());
  }
  // Taken after the loop above, because emplace_back can invalidate iterators.
  auto card = cards.begin();
  for (const auto& [combo, isAvailable] : combos)
    (*card++)->UpdateCard(CardRepository->Get(combo.combo_player_id), combo, isAvailable);
  // Views left over from a longer list are hidden: three views and one combo clear two.
  for (; card != cards.end(); ++card) (*card)->Clear();
}

}  // namespace Shared::Views
