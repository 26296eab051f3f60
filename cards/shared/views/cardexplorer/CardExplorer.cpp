/*
 * Lets the player search, filter and page through a set of cards, and open each in the lightbox.
 * Begin makes one shared State and hands it to the search, filter and pagination views; their
 * clicks change the state, and its ChangeSignal has FrameView::Render redraw them all.
 * CardExplorerView fills a fixed number of cells from the current page. Paging in the lightbox
 * comes back through the LightboxSwitch signal, which turns to the neighbour's page and opens his
 * cell. Begin has to run before Render.
 */
#include "cards/shared/views/cardexplorer/CardExplorer.h"

#include "engine/render/Screen.h"
#include "framework/ui/UIHelper.h"
#include "framework/ui/ViewHelper.h"

namespace Shared::Views::CardExplorer {

namespace {

constexpr float FilterWidth = 680, ShelfSeconds = 0.2f;  // with the margin beside it

}  // namespace

void SearchView::PostConstruct() {
  StateView::PostConstruct();
  UIHelper::DetectInputChange(*ui->Input, {lifetime, [this](const std::string& text) {
                                             // There is no state until Init has been called, but
                                             // the field can already report input.
                                             if (state) state->SetSearch(text);
                                           }});
  OnClick(*ui->ClearButton, [](State& shown) { shown.SetSearch(""); });
  ui->ClearHolder->SetActive(false);
}

void SearchView::Render() {
  // Search and filters exclude each other: the field is offered while the filters are at their
  // defaults, and the filter toggle while the search is.
  const bool isOffered = state->WithFilters() && state->IsDefaultFilters();
  ui->InputHolder->SetActive(isOffered);
  ui->ClearHolder->SetActive(isOffered && !state->IsDefaultSearch());
  InputField& input = *ui->Input;
  if (input.Text() == state->Search()) return;
  // Setting the same text again would move the cursor to its end.
  const std::size_t caret =
      input.Text().size() == state->Search().size() ? input.Caret() : state->Search().size();
  // The caret stays where it was if the length is unchanged, and otherwise goes to the end. With
  // "Abc" replaced by "abc" and the caret at 1 it stays at 1; with the text cleared it goes to 0.
  input.SetSilently(state->Search());
  input.Mark(caret, caret);
}

void FilterToggleView::PostConstruct() {
  StateView::PostConstruct();
  OnClick(*ui->OpenButton, [](State& shown) { shown.SetFilterOpen(true); });
  OnClick(*ui->ClearButton, [](State& shown) { shown.ClearAllFilters(); });
  ui->ClearHolder->SetActive(false);
}

void FilterToggleView::Render() {
  const bool isOffered = state->WithFilters() && state->IsDefaultSearch();
  ui->OpenHolder->SetActive(isOffered);
  ui->ClearHolder->SetActive(isOffered && !state->IsDefaultFilters());
}

void PaginationView::PostConstruct() {
  StateView::PostConstruct();
  OnClick(*ui->FirstPageButton, [](State& shown) { shown.SetPage(1); });
  OnClick(*ui->PrevPageButton, [](State& shown) { shown.SetPage(shown.Page() - 1); });
  OnClick(*ui->NextPageButton, [](State& shown) { shown.SetPage(shown.Page() + 1); });
  OnClick(*ui->LastPageButton, [](State& shown) { shown.SetPage(shown.TotalPages()); });
  // Page 1 of 0 disables all four buttons until there is a state to draw.
  Show(1, 0);
}

void PaginationView::Show(int page, int pages) {
  // On page 1 of 3 only the next and last buttons work, on page 3 only the first and previous. So
  // the handlers above can add or subtract 1 without leaving the range.
  ui->FirstPageButton->SetInteractable(page > 1);
  ui->PrevPageButton->SetInteractable(page > 1);
  ui->NextPageButton->SetInteractable(page < pages);
  ui->LastPageButton->SetInteractable(page < pages);
  ui->Label->SetText(TypeLocalizer->Pagination(page, pages));
}

void FrameView::PostConstruct() {
  ui->TitleLabel->SetText("");
  searchView = ui->Search->AddView<SearchView>();
  filterToggleView = ui->FilterToggle->AddView<FilterToggleView>();
  paginationView = ui->Pagination->AddView<PaginationView>();
  filterView = ui->Filter->AddView<Filter::FilterView>();
  UIHelper::DetectClick(*ui->CloseButton, {lifetime, Signals->Close});
  // The screen may be resized before Begin, which is why MakeRoom checks the state.
  Runtime::Current().System<Screen>().OnResize(lifetime, [this] { MakeRoom(); });
  ui->CloseButtonHolder->SetActive(false);
  ui->NothingFound->SetActive(false);
}

void FrameView::Begin(ICardExplorerFiller filler, int perPage, bool withFilters) {
  // The title and the back button are read here because the filler is moved into the state below.
  ui->TitleLabel->SetText(filler.Title);
  ui->CloseButtonHolder->SetActive(filler.WithBackButton);
  const Criterion expanded =
      GameConfigController->Config().HasCardCategories() ? Criterion::CardCategory : Criterion::Order;
  state = std::make_shared<State>(std::move(filler), perPage, expanded, withFilters, Localizer.Shared());
  // Redraws follow later changes of the state. Begin itself draws nothing, so its caller has to
  // call Render afterwards.
  state->ChangeSignal.AddListener(lifetime, this, &FrameView::Render);
  searchView->Init(state);
  filterToggleView->Init(state);
  paginationView->Init(state);
  filterView->Init(state);
}

void FrameView::Render() {
  RenderPage();
  searchView->Render();
  filterToggleView->Render();
  paginationView->Render();
  filterView->Render();
  ui->NothingFound->SetActive(state->Items().empty());
  MakeRoom();
}

// The cards stay in sight and in reach beside the open filter.
void FrameView::MakeRoom() {
  Transform& shelf = *ui->Shelf;
  // With a parent 1600 wide and a shelf of 1200, the open filter leaves 920, so the shelf shrinks
  // to about 0.77 and moves 340 to the left. With the filter closed the scale is capped at 1 and
  // the shelf returns to the middle.
  const float taken = state && state->IsFilterOpen() ? FilterWidth : 0;
  const float scale = std::min(1.0f, (shelf.Parent()->Width() - taken) / shelf.Width());
  // Stores the new target and compares it with the last one. Render comes here on each change of
  // the state, and would otherwise restart the motion every time.
  if (std::exchange(shelfPlace, {taken, scale}) == Vector2{taken, scale}) return;
  // Ends a motion that is still running, so that it doesn't compete with the new one.
  Tweens::Stop(shelf);
  Tweens::Move(shelf, {-taken / 2, shelf.LocalPosition().y, 0}, ShelfSeconds);
  Tweens::Scale(shelf, {scale, scale, 1}, ShelfSeconds);
}

void ItemView::PostConstruct() {
  cardView = ui->ClassicCard->AddView<DialogCard::Classic::ClassicCardView>();
  Render(nullptr);
}

void ItemView::Render(const ICardExplorerItem* item, Combos combos, const ICardExplorerItem* previous,
                      const ICardExplorerItem* next) {
  // A plain pointer that doesn't keep the item alive.
  Item = item;
  const CardPointer card = item ? item->Card : nullptr;
  // The amount is shown from two copies on; a single one, or an empty cell, shows none.
  const bool hasSeveral = card && item->OwnedAmount > 1;
  ui->OwnedHolder->SetActive(hasSeveral);
  ui->OwnedAmountText->SetText(hasSeveral ? TypeLocalizer->Times(item->OwnedAmount) : "");
  Behaviours::PersistentCardOverlayHolder& holder = *ui->ClassicCard->CardOverlay;
  if (!card) {
    holder.Card = nullptr;
    cardView->Clear();
    return cardView->Hide();
  }
  // A card that stays in its cell keeps its picture.
  if (card != holder.Card) cardView->Show(card);
  holder.CombosWithAvailability = std::move(combos);
  // Without a neighbour the callback is empty. With one, the click is only reported, since the
  // neighbour may stand on another page, which this cell can't turn to.
  const auto turnTo = [this](const ICardExplorerItem* neighbour) {
    return neighbour
               ? Callback<>(lifetime, [this, neighbour] { Signals->LightboxSwitch.Dispatch(neighbour); })
               : Callback<>();
  };
  holder.ResetActions().WithOwnedAmount(item->OwnedAmount).WithPagination(turnTo(previous), turnTo(next));
}

void ItemView::CloseLightbox() {
  // This is also reached while the explorer is being destroyed, so the parts are checked before
  // use.
  if (ui->ClassicCard && ui->ClassicCard->CardOverlay) ui->ClassicCard->CardOverlay->CloseOwn();
}

void CardExplorerView::PostConstruct() {
  FrameView::PostConstruct();
  Signals->LightboxSwitch.AddListener(lifetime, this, &CardExplorerView::OnLightboxSwitch);
}

void CardExplorerView::Init(ICardExplorerFiller filler) {
  // Done while the old cells still exist, because they are the ones that can close their lightbox.
  CloseLightbox();
  // Gathered from the complete list before the filler is moved, so the set isn't affected by
  // search or filters.
  cardIds.clear();
  for (const ICardExplorerItem& item : filler.All) {
    if (item.Card) cardIds.insert(item.Card->id());
  }
  Begin(std::move(filler), PerPage, true);
  const ItemsMapping& items = *ui->Items;
  Qel::UI::ViewHelper::EmptyTransform(items.ItemsHolder->transform);
  // The old cells' objects have just been removed from the holder, so their references go too
  // before new ones are added.
  cells.clear();
  while (cells.size() < PerPage)
    cells.emplace_back(Template::Copy(items.ItemsPrefab, &*items.ItemsHolder).Add<ItemView>());
  Render();
}

void CardExplorerView::OnDestroy() {
  // Comes before the base class is torn down, so the lightbox doesn't outlast the explorer that
  // opened it.
  CloseLightbox();
  FrameView::OnDestroy();
}

void CardExplorerView::CloseLightbox() {
  for (const Ref<ItemView>& cell : cells) {
    if (cell) cell->CloseLightbox();
  }
}

// Entries without a card stand last, so a neighbour without one has no card behind him either.
void CardExplorerView::RenderPage() {
  // Also asked for cell -1 and cell PerPage, just outside the page on show, so that the first and
  // last cells can look for neighbours there.
  const auto cardAt = [this](int cell) {
    const ICardExplorerItem* item = state->OnPage(cell);
    return item && item->Card ? item : nullptr;
  };
  for (int cell = 0; cell < PerPage; ++cell) {
    const ICardExplorerItem* item = state->OnPage(cell);
    Combos combos;
    // A card of a combo counts as available if its id is anywhere in the explorer's full list, not
    // just on this page.
    if (item && item->Card) combos = CombosOf(*item->Card, [this](int id) { return cardIds.contains(id); });
    cells[cell]->Render(item, std::move(combos), cardAt(cell - 1), cardAt(cell + 1));
  }
}

void CardExplorerView::OnLightboxSwitch(const ICardExplorerItem* item) {
  if (!state) return;
  // Compares addresses, so the pointer must come from the current items. One that is no longer
  // among them is ignored.
  const auto found = std::ranges::find(state->Items(), item);
  if (found == state->Items().end()) return;
  const int index = static_cast<int>(found - state->Items().begin());
  // Pages count from 1 and cells from 0: with 10 cells to a page, index 23 is cell 3 of page 3.
  // The page is set first, because the cell must hold the item before its lightbox opens.
  state->SetPage(index / PerPage + 1);
  cells[index % PerPage]->OpenLightbox();
}

}  // namespace Shared::Views::CardExplorer
