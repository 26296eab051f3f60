/*
 * Fills the block of player details: name, emblem and flag, the figures of up to two game modes,
 * and the progress of the card collections. UserDetailsView draws the player and his figures in
 * separate steps, so the player can appear before his figures are known. The game config decides
 * which mode stands beside classic, and each StatsView gets either its figures or null, which
 * hides it. The child views are made in PostConstruct, which has to run before Render.
 */
#include "social/userinfo/views/UserDetailsView.h"

#include "framework/ui/ViewHelper.h"

namespace UserInfo::Views {

using namespace Core::Views::Users;

namespace {

// Layouts may leave out labels that the mapping marks as Optional, and those are skipped here.
// That lets one Render serve all the layouts.
void Write(const Field<Label>& label, const std::string& text) {
  if (label) label->SetText(text);
}

void Show(const Field<Object>& holder, bool shown) {
  if (holder) holder->SetActive(shown);
}

// The highest level has no span.
float ShareOfLevel(const XpProgress::XpProgressInfo& xp) {
  // Both ends become floats before the subtraction, so the difference can turn negative and reach
  // the check below.
  const float span = static_cast<float>(xp.next_level_xp()) - static_cast<float>(xp.current_level_xp());
  // This also keeps the division below from dividing by zero: valid progress without a span gives
  // a full bar, invalid progress an empty one. With a span, 150 points in a level from 100 to 300
  // give 50 / 200 = 0.25.
  if (span <= 0) return xp.IsValid() ? 1 : 0;
  return (static_cast<float>(xp.current_xp()) - static_cast<float>(xp.current_level_xp())) / span;
}

}  // namespace

std::string SecondGameMode(const Core::Models::GameConfig& config) {
  // The first enabled mode wins, so with both reality and head_to_head enabled the answer is
  // "reality". RenderFigures and StatsView::Render compare with these exact strings, so a change
  // here must be made there too.
  return config.evolution()->enabled()      ? "evolution"
         : config.reality()->enabled()      ? "reality"
         : config.head_to_head()->enabled() ? "head_to_head"
                                            : "";
}

void StatsView::PostConstruct() {
  levelView = ui->UserLevel->AddView<UserLevelView>();
  bestLevelView = ui->BestLevel->AddView<UserLevelView>();
  if (ui->GameMode) gameModeView = ui->GameMode->AddView<GameModeView>();
  // Null hides the block until the first figures come.
  Render(nullptr, ClassicMode);
}

void StatsView::Render(const Models::UserDetailsStatsInfo* stats, const std::string& gameMode) {
  // This must come before the return: it hides a block that loses its figures and shows it again
  // when it gets some.
  GetObject().SetActive(stats != nullptr);
  if (!stats) return;
  const auto xp = stats->xp_progress();
  levelView->Render(xp->current_level(), gameMode, xp->current_division_icon_classic());
  bestLevelView->Render(xp->best_level(), gameMode, xp->best_division_icon_classic());
  if (gameModeView) gameModeView->Render(gameMode);
  if (ui->XpProgressBar) ui->XpProgressBar->SetSilently(ShareOfLevel(*xp));

  // Divisions count for classic alone. The holders below change places in pairs, so "evolution"
  // keeps its experience bar even when divisions are enabled.
  const bool hasDivisions = gameMode == ClassicMode && GameConfigController->Config().divisions()->enabled();
  Show(ui->XpProgressHolder, !hasDivisions);
  Show(ui->BestLevelHolder, !hasDivisions);
  Show(ui->XpDivisionHolder, hasDivisions);
  Show(ui->BestDivisionHolder, hasDivisions);
  Show(ui->CupsStatsHolder, gameMode != "head_to_head" && gameMode != "reality");

  Write(ui->GameModeText, Localizer->GameMode(gameMode));
  Write(ui->CurrentXpText, Localizer->Xp(stats));
  // Both labels get the same text, so it doesn't matter here which of the two holders is shown.
  Write(ui->CurrentXpDivisionText, Localizer->Xp(stats));
  Write(ui->MatchesWonText, Localizer->MatchesWon(stats));
  Write(ui->MatchesDrawText, Localizer->MatchesDraw(stats));
  Write(ui->MatchesLostText, Localizer->MatchesLost(stats));
  Write(ui->CupsFirstText, Localizer->CupsFirst(stats));
  Write(ui->CupsSecondText, Localizer->CupsSecond(stats));
}

void CollectionProgressEntryView::Render(const Models::UserDetailsInfo& details,
                                         const std::string& collection) {
  const auto cards = details.CollectedCardsOfCollection(collection);
  // Without the collection's name the first line is empty, and would push the second out of place.
  constexpr std::string_view NoName = "<b></b>\n";
  const std::string text = Localizer->CollectionProgress(&details, collection);
  ui->BinderCoverImage->SetSprite(ui->BinderCovers->GetFor(collection));
  // A text "<b></b>\n12 / 40" becomes "12 / 40", while one with a name between the tags stays
  // whole.
  ui->CollectionProgressText->SetText(text.starts_with(NoName) ? text.substr(NoName.size()) : text);
  // The slider takes a share from 0 to 1, so 45 percent become 0.45. A collection without card
  // data stands at 0.
  ui->CollectionProgressBar->SetSilently(cards ? static_cast<float>(cards->Percentage()) / 100 : 0);
  // The row may have been hidden when an earlier player had fewer collections.
  GetObject().SetActive(true);
}

void CollectionsProgressView::PostConstruct() {
  // Rows that already stand in the layout are used before new ones are made.
  for (const auto& entry : ui->InitialEntries) rows.push_back(entry->AddView<CollectionProgressEntryView>());
  Render(nullptr);
}

void CollectionsProgressView::Render(const Models::UserDetailsInfo* details) {
  const int count = details ? details->collections().Count() : 0;
  // Rows are added but never removed. With 2 rows and 5 collections three are made; if the next
  // player has 3 collections, the last two rows are only hidden.
  while (std::ssize(rows) < count) {
    Object& row = Qel::UI::ViewHelper::AddChild(&ui->EntryHolder->transform, ui->EntryPrefab);
    rows.push_back(row.Add<CollectionProgressEntryView>());
  }
  // Row i belongs to collection i. Null details count as no collections, so every row is hidden.
  for (int i = 0; i < std::ssize(rows); ++i)
    i < count ? rows[i]->Render(*details, details->collections()[i]->collection()) : rows[i]->Hide();
}

void UserDetailsView::PostConstruct() {
  emblemView = ui->Emblem->AddView<Core::Views::Emblem::EmblemView>();
  classicStats = ui->ClassicStats->AddView<StatsView>();
  secondModeStats = ui->SecondModeStats->AddView<StatsView>();
  classicOnlyStats = ui->ClassicOnlyStats->AddView<StatsView>();
  collectionsView = ui->CollectionsProgress->AddView<CollectionsProgressView>();
  // Only the player is cleared here, because the stats and collection views hide their contents in
  // their own PostConstruct.
  RenderPlayer(nullptr);
}

void UserDetailsView::Render(const Models::UserDetailsInfo& details) {
  RenderPlayer(details.user());
  RenderFigures(details);
}

void UserDetailsView::Render(const std::shared_ptr<Core::Models::User>& user) {
  RenderPlayer(user);
  // Empty details take away the figures of whoever was shown before, so they can't stand beside
  // the new name.
  RenderFigures(Models::UserDetailsInfo());
}

void UserDetailsView::RenderPlayer(const std::shared_ptr<Core::Models::User>& user) {
  const std::string name = Localizer->UserName(user.get());
  ui->UsernameLabel->SetText(name);
  // The holder goes with the name, so nothing that surrounds the label is left standing around an
  // empty text.
  ui->UsernameHolder->SetActive(!name.empty());
  emblemView->SetEmblemFrom(user);
  emblemView->SetFlag(user ? user->country_iso3() : "", true);
}

void UserDetailsView::RenderFigures(const Models::UserDetailsInfo& details) {
  const std::string second = SecondGameMode(GameConfigController->Config());
  // Classic has two places in the layout, one alone and one beside the second mode. Exactly one
  // arrangement is shown, depending on whether there is a second mode.
  ui->ClassicOnlyHolder->SetActive(second.empty());
  ui->ClassicNextToSecondModeHolder->SetActive(!second.empty());
  ui->SecondModeNextToClassicHolder->SetActive(!second.empty());
  collectionsView->Render(&details);

  // Null comes out when there is no second mode, and also when the player has no figures for it.
  // Either way the second StatsView hides.
  const auto secondStats = second == "evolution"      ? details.stats_evo()
                           : second == "reality"      ? details.stats_reality()
                           : second == "head_to_head" ? details.stats_h2h()
                                                      : nullptr;
  classicStats->Render(details.stats_classic().get(), ClassicMode);
  secondModeStats->Render(secondStats.get(), second);
  // Both classic blocks are filled each time, and the holders above decide which one is seen.
  classicOnlyStats->Render(details.stats_classic().get(), ClassicMode);
}

}  // namespace UserInfo::Views
