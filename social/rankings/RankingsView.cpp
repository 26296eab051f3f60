/*
 * Shows one page of a ranking and asks for another when the player turns pages, picks a ranking
 * type or switches the game mode. RankingsView sends its wishes as ChangePageSignal,
 * RankingsMediator turns them into FetchPage calls on the controller, and the reply comes back
 * through PageReceivedSignal into FillRankings. A change of world also leads to a fetch, so the
 * page and the mode buttons follow the world. Init must run before the first fetch, because the
 * rows it collects give the page size.
 */
#include "social/rankings/RankingsView.h"

#include "framework/ui/UIHelper.h"

namespace Rankings::Views {

using Models::RankingPage;

void RankingItemView::PostConstruct() {
  userItem = ui->UserItem->AddView<Core::Views::Users::UserItemView>();
  userLevel = ui->UserLevel->AddView<Core::Views::Users::UserLevelView>();
  ui->CountryFlagHolder->SetActive(true);
  GetObject().SetActive(false);
}

void RankingItemView::Fill(const Models::Ranking* ranking, const RankingPage& page) {
  GetObject().SetActive(ranking != nullptr);
  const auto user = ranking ? ranking->user_details()->user() : nullptr;
  // The user item is set for an empty row too, with null, while the labels below keep their former
  // texts until the next ranking comes.
  userItem->SetUser(user);
  if (!ranking) return;
  ui->OwnMark->SetActive(UserController->IsMe(user));
  userLevel->Render(user, std::nullopt);
  ui->RankLabel->SetText(Localizer->Rank(*ranking));
  ui->CompletionLabel->SetText(Localizer->RankingCompletionLabel(*ranking, page.collection()));
  const auto figures = Localizer->RankingFigures(*ranking);
  ui->MatchWonLabel->SetText(figures.matchesWon);
  ui->MatchDrawLabel->SetText(figures.matchesDraw);
  ui->MatchLoseLabel->SetText(figures.matchesLost);
  ui->CupWonLabel->SetText(figures.cupsFirst);
  ui->CupLoseLabel->SetText(figures.cupsSecond);
  ui->CupScoreLabel->SetText(figures.cupScore);
  ui->XpLabel->SetText(figures.xp);
  // Rows are reused when the type changes, so all three labels are styled on each fill. For the
  // type "cups", CupScoreLabel gets RankedFigure, and XpLabel and CompletionLabel go back to
  // Figure.
  for (const auto& [type, label] :
       {std::pair{"xp", &ui->XpLabel}, {"collection", &ui->CompletionLabel}, {"cups", &ui->CupScoreLabel}})
    (*label)->SetTextStyle(page.type() == type ? ui->RankedFigure : ui->Figure);
}

void RankingsView::Init() {
  // The number of rows is also the page size: ten row mappings make the mediator ask for ten
  // entries.
  for (const auto& row : ui->Rankings) rows.emplace_back(row->AddView<RankingItemView>());
  ownRow = ui->OwnRanking->AddView<RankingItemView>();
  gameMode = ui->GameMode->AddView<Core::Views::Users::GameModeView>();
  RenderGameMode();
  UIHelper::DetectClick(*ui->ToggleGameModeButton, {this, &RankingsView::ToggleGameMode});
  DetectPaging();
  ui->RankingTypes->Dropdown->ChangeSignal.AddListener(
      lifetime, [this](const Value& type) { OnSelectType(type.As<std::string>()); });
  ui->OwnRankingMissingReasonHolder->SetActive(false);
  RenderCaption();
  ui->CollectionTitle->GetObject().SetActive(false);
}

void RankingsView::DetectPaging() {
  // Makes a handler that works out the target page only when it is called, from the page shown
  // then. It copies the function pointer, so it outlives this local lambda, and it does nothing
  // before the first page.
  const auto turnTo = [this](int (*pageOf)(const RankingPage&)) -> Callback<> {
    return {lifetime, [this, pageOf] {
              if (currentPage) ChangePageSignal.Dispatch({pageOf(*currentPage), currentPage->type()});
            }};
  };
  pages = ui->Pages->AddView<Core::Views::Paging::PageButtonsView>();
  // No page number is worked out here; PageNotAvailable is also the default of PageSelection,
  // which a change of type sends.
  turnTo([](const RankingPage&) { return RankingPage::PageNotAvailable; }).ListenTo(pages->FirstPageSignal);
  turnTo([](const RankingPage& page) { return page.prev(); }).ListenTo(pages->PreviousPageSignal);
  turnTo([](const RankingPage& page) { return page.next(); }).ListenTo(pages->NextPageSignal);
  UIHelper::DetectClick(*ui->MyPageButton, turnTo([](const RankingPage& page) { return page.own(); }));
  UIHelper::DetectClick(*ui->MyPageButton,
                        {lifetime, [this] { ui->Scroll->SetPosition({0, ui->ResetScrollTo}); }});
}

// The box names the ranking in the table. It therefore changes with the answer, and not after a refusal.
void RankingsView::OnSelectType(std::string type) {
  // Going back to the shown type ends here too, so the SetValue below cannot start a second
  // request. With "xp" shown and "cups" picked, the signal carries "cups" and the box returns to
  // "xp" until FillRankings sets it.
  if (!currentPage || type == currentPage->type()) return;
  ChangePageSignal.Dispatch({.Type = type});
  ui->RankingTypes->Dropdown->SetValue(currentPage->type());
}

void RankingsView::FillRankings(std::shared_ptr<RankingPage> page, const List<std::string>& availableTypes) {
  currentPage = page;
  ui->TitleLabel->SetText(Localizer->RankingTypeLabel(page->type()));
  RenderTypes(availableTypes);
  pages->Render(pages->NoPage, page->prev(), page->next());
  ui->MyPageButton->GetObject().SetActive(page->own() != RankingPage::PageNotAvailable);

  const std::string reason = page->own_rank_missing_reason();
  ui->OwnRankingHolder->SetActive(page->own_rank() != nullptr);
  ownRow->Fill(page->own_rank().get(), *page);
  ui->OwnRankingMissingReasonHolder->SetActive(!reason.empty());
  ui->OwnRankingMissingReason->SetText(reason);

  RenderGameMode();
  RenderCaption();
  ui->CollectionTitle->SetText(Localizer->RankingCompletionTitle(page->collection()));
  ui->CollectionTitle->GetObject().SetActive(GameConfigController->Config().HasParallelCardCollection());
  const auto& entries = page->entries();
  ui->EmptyHolder->SetActive(entries.IsEmpty());
  // With 10 rows and 7 entries, rows 0 to 6 are filled and rows 7 to 9 get null, which hides them.
  // Entries beyond the last row are not shown.
  for (int i = 0; i < RankingsPerPage(); ++i)
    rows[i]->Fill(i < entries.Count() ? entries[i].get() : nullptr, *page);
}

void RankingsView::UpdateCompletion(const Core::Models::GameConfig& config) {
  auto& hint = *ui->RankingCompletionMapping;
  hint.SetActiveSelf(config.HasCompletionPercentage());
  hint.Tooltip->Fill(CompletionLocalizer->Localize(config), "");
}

// Keying by type drops duplicates. currentPage must be set before this runs, since its type
// becomes the selected one.
void RankingsView::RenderTypes(const List<std::string>& types) {
  Dictionary<std::string, std::string> labels;
  for (const std::string& type : types) labels[type] = Localizer->RankingTypeLabel(type);
  ui->RankingTypes->SetActiveSelf(!types.IsEmpty());
  ui->RankingTypes->Dropdown->Init(Qel::UI::SelectBox::EntriesOf(labels), currentPage->type(), "");
}

void RankingsView::RenderGameMode() {
  const auto& config = GameConfigController->Config();
  // Without a second mode, none of the four objects is shown. With only evolution enabled, the
  // classic world shows EvolutionModeInactive, and the evolution world shows ClassicModeInactive.
  const bool evolution = config.evolution()->enabled(), headToHead = config.head_to_head()->enabled(),
             reality = config.reality()->enabled(), hasSecondMode = evolution || headToHead || reality;
  gameMode->Render(std::nullopt);
  ui->ToggleGameModeButton->SetInteractable(hasSecondMode);
  ui->ClassicModeInactive->SetActive(hasSecondMode && !InClassicOrNoWorld());
  ui->EvolutionModeInactive->SetActive(evolution && !WorldResolver->InEvolution());
  ui->H2HModeInactive->SetActive(headToHead && !WorldResolver->InHeadToHead());
  ui->RealityModeInactive->SetActive(reality && !WorldResolver->InReality());
}

void RankingsView::RenderCaption() {
  const bool showsDivisions = GameConfigController->Config().divisions()->enabled() && InClassicOrNoWorld();
  ui->XpColumnTitle->SetText(Babel->Get(showsDivisions ? "rankings.ranking_table.captions.division"
                                                       : "rankings.ranking_table.captions.level"));
}

// Any other world leads back to classic first. From classic or no world, the first enabled mode
// wins, in the order evolution, head to head, reality; with none enabled nothing happens.
void RankingsView::ToggleGameMode() {
  const auto& config = GameConfigController->Config();
  if (!InClassicOrNoWorld())
    WorldResolver->ToClassic();
  else if (config.evolution()->enabled())
    WorldResolver->ToEvolution();
  else if (config.head_to_head()->enabled())
    WorldResolver->ToHeadToHead();
  else if (config.reality()->enabled())
    WorldResolver->ToReality();
}

void RankingsMediator::Init(const Value&) {
  earlyListeners
      .Register(Controller->PageReceivedSignal,
                [this] { View->FillRankings(Controller->CurrentPage, Controller->AvailableTypes); })
      .Register(GameConfigController->ConfigSignal,
                [this] { View->UpdateCompletion(GameConfigController->Config()); });
  // The empty selection names neither a page nor a type, so a page number from the former world is
  // not carried over.
  listeners.Register(WorldResolver->ChangeSignal, [this] { Fetch({}); })
      .Register(View->ChangePageSignal, this, &RankingsMediator::Fetch);
}

void RankingsMediator::Prepare() {
  Fetch({});
  View->UpdateCompletion(GameConfigController->Config());
}

void RankingsMediator::Fetch(const RankingsView::PageSelection& selection) {
  Controller->FetchPage(View->RankingsPerPage(), selection.PageId, selection.Type);
}

}  // namespace Rankings::Views
