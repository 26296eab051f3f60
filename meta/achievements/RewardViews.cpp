#include "meta/achievements/RewardViews.h"

#include "framework/ui/ViewHelper.h"

namespace Achievements::Views {

void AchievementTypeView::Render(std::string_view type) {
  using Type = Models::AchievementType;
  const std::pair<std::string_view, const Field<Sprite>&> icons[] = {
      {Type::Trophy, ui->IconTrophy},           {Type::Coin, ui->IconCoin},
      {Type::Level, ui->IconLevel},             {Type::Team, ui->IconTeam},
      {Type::Training, ui->IconTraining},       {Type::CardChallenge, ui->IconCardChallenge},
      {Type::MatchWon, ui->IconMatchWon},       {Type::Score, ui->IconScore},
      {Type::CoinsBought, ui->IconCoinsBought}, {Type::EmblemOption, ui->IconEmblemOption}};
  const auto* icon = std::ranges::find(icons, type, [](const auto& entry) { return entry.first; });
  ui->TypeIcon->SetSprite((icon == std::end(icons) ? ui->IconDefault : icon->second).Get());
}

void EffectView::Render(const Achievement& achievement) {
  const auto effect = achievement.effect();
  Show(effect->coins(), *ui->CoinsEffectHolder, *ui->CoinsValueText);
  Show(effect->score(), *ui->ScoreEffectHolder, *ui->ScoreValueText);
  Show(effect->level(), *ui->LevelEffectHolder, *ui->LevelValueText);
  ui->AllEffectsHolder->SetActive(effect->coins() || effect->score() || effect->level());
}

void EffectView::Show(std::optional<int> value, Object& holder, Label& label) const {
  holder.SetActive(value.has_value());
  label.SetText(value ? (*value > 0 ? "+ " : "") + TypeLocalizer->HumanNumber(*value) : "");
}

void EmblemOptionView::PostConstruct() {
  MappedView::PostConstruct();
  emblemView = ui->EmblemWithOption->AddView<Core::Views::Emblem::EmblemView>();
}

void EmblemOptionView::Render(const Achievement& achievement) {
  const auto won = achievement.effect()->emblem_option();
  const bool hasOption = won && won->option();
  GetObject().SetActive(hasOption);
  if (!hasOption) return emblemView->Clear();
  const auto emblem = Make<Core::Models::EditableEmblem>();
  emblem->SetOptionForLayer(won->layer(), won->option()->ToApi());
  emblemView->SetEmblemFrom(emblem);
}

void RewardedCardsView::Render(const Achievement& achievement) {
  const auto effect = achievement.effect();
  for (const auto& card : effect->cards()) {
    const auto& row = *Qel::UI::ViewHelper::AddChild(&*ui->Holder, ui->CardPrefab).Get<AchievementCardMapping>();
    row.ClassicCard->AddView<Shared::Views::DialogCard::Classic::ClassicCardView>()->Show(
        CardRepository->Get(card->card_id()));
    row.BurnedForHolder->SetActive(card->is_burned());
    row.BurnForLabel->SetText(std::to_string(card->burned_for()));
  }
}

}  // namespace Achievements::Views
