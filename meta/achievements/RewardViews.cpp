/*
 * Fills the reward widgets from an achievement: the type icon, the amounts, the emblem option and
 * the cards. What an achievement doesn't bring is switched off by its holder, not left standing
 * empty. The cards view makes a row from the prefab for each card, collects their transforms and
 * lets Fit scale them to the space of the holder's parent.
 */
#include "meta/achievements/RewardViews.h"

#include "engine/ui/LayoutGroup.h"
#include "framework/ui/ViewHelper.h"

namespace Achievements::Views {

void AchievementTypeView::Render(std::string_view type) {
  using Type = Models::AchievementType;
  // Pairs each type with a reference to its field, so building the table copies no field, and only
  // the chosen one is read with Get(). A new type needs an entry here, or it gets the default
  // icon.
  const std::pair<std::string_view, const Field<Sprite>&> icons[] = {
      {Type::Trophy, ui->IconTrophy},
      {Type::Coin, ui->IconCoin},
      {Type::Level, ui->IconLevel},
      {Type::Team, ui->IconTeam},
      {Type::Training, ui->IconTraining},
      {Type::CardChallenge, ui->IconCardChallenge},
      {Type::MatchWon, ui->IconMatchWon},
      {Type::Score, ui->IconScore},
      {Type::CoinsBought, ui->IconCoinsBought},
      {Type::EmblemOption, ui->IconEmblemOption}};
  // Compares only the first half of each pair. Without a match the result is the end of the table,
  // which must not be dereferenced, hence the test in the next line.
  const auto* icon = std::ranges::find(icons, type, [](const auto& entry) { return entry.first; });
  ui->TypeIcon->SetSprite((icon == std::end(icons) ? ui->IconDefault : icon->second).Get());
}

void EffectView::Render(const Achievement& achievement) {
  const auto effect = achievement.effect();
  Show(effect->coins(), *ui->CoinsEffectHolder, *ui->CoinsValueText);
  Show(effect->score(), *ui->ScoreEffectHolder, *ui->ScoreValueText);
  Show(effect->level(), *ui->LevelEffectHolder, *ui->LevelValueText);
  // Goes off when none of the three is there, for example when an achievement brings only cards.
  ui->AllEffectsHolder->SetActive(effect->coins() || effect->score() || effect->level());
}

// Presence decides whether the holder is shown, so a value of 0 is still displayed. 250 gets "+ "
// in front of its formatted number, while zero and negative values get no prefix.
void EffectView::Show(std::optional<int> value, Object& holder, Label& label) const {
  holder.SetActive(value.has_value());
  label.SetText(value ? (*value > 0 ? "+ " : "") + TypeLocalizer->HumanNumber(*value) : "");
}

void EmblemOptionView::PostConstruct() {
  // Added once here, so that repeated calls of Render reuse the same emblem view.
  emblemView = ui->EmblemWithOption->AddView<Core::Views::Emblem::EmblemView>();
}

void EmblemOptionView::Render(const Achievement& achievement) {
  const auto won = achievement.effect()->emblem_option();
  const bool hasOption = won && won->option();
  GetObject().SetActive(hasOption);
  // Clears the emblem as well as hiding the widget, so that no option from an earlier call stays
  // behind.
  if (!hasOption) return emblemView->Clear();
  const auto emblem = Make<Core::Models::EditableEmblem>();
  emblem->SetOptionForLayer(won->layer(), won->option()->ToApi());
  emblemView->SetEmblemFrom(emblem);
}

// Adds rows without removing earlier ones, so a second call on the same view would append its
// cards to the first ones.
void RewardedCardsView::Render(const Achievement& achievement) {
  ui->EmblemOption->AddView<EmblemOptionView>()->Render(achievement);
  const auto effect = achievement.effect();
  std::vector<Transform*> cards;
  for (const auto& card : effect->cards()) {
    const auto& row =
        *Qel::UI::ViewHelper::AddChild(&*ui->Holder, ui->CardPrefab).Get<AchievementCardMapping>();
    row.ClassicCard->AddView<Shared::Views::DialogCard::Classic::ClassicCardView>()->Show(
        CardRepository->Get(card->card_id()));
    row.BurnedForHolder->SetActive(card->is_burned());
    row.BurnForLabel->SetText(std::to_string(card->burned_for()));
    cards.push_back(&row.GetTransform());
  }
  Fit(cards);
}

// Up to four are seen at once, as small as that needs. More of them begin with the first.
void RewardedCardsView::Fit(const std::vector<Transform*>& cards) {
  constexpr int MostAtOnce = 4;
  if (cards.empty()) return;
  Transform& row = *ui->Holder;
  const auto& layout = *row.GetObject().Get<LayoutGroup>();
  const Padding& padding = layout.GetPadding();
  const auto seen = static_cast<float>(std::min<std::size_t>(cards.size(), MostAtOnce));
  // The room is the parent's width less the row's own padding. With a room of 1000, a spacing of
  // 20 and six cards, seen is 4 and width is (1000 - 60) / 4 = 235.
  const float room = row.GetObject().Parent()->transform.Size().x - padding.left - padding.right;
  const float width = (room - layout.Spacing() * (seen - 1)) / seen;
  // Copied before the loop, which resizes this very card first. All cards are scaled from this one
  // size.
  const Vector2 size = cards[0]->Size();
  // One factor for both directions keeps the proportions: at a width of 235, a card 300 wide
  // shrinks to about 78 %. The limit of 1 keeps small cards from being enlarged.
  for (Transform* card : cards) card->SetSizeDelta(size * std::min(1.0f, width / size.x));
  if (cards.size() <= MostAtOnce) return;
  // With more than four, the row is pinned by its left edge to the middle of its parent's left
  // side, so the surplus runs out to the right. Up to four keep the placement of the template.
  row.SetAnchors({0, 0.5f}, {0, 0.5f});
  row.SetPivot({0, 0.5f});
  row.SetAnchoredPosition({});
}

}  // namespace Achievements::Views
