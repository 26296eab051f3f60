/*
 * Draws the open album page by page and steers it. The mediator requests the album when it is
 * activated; each arriving BinderInfo leads to UpdateAlbum, which fits the page index to the new
 * page count and then has the view draw page and cover. Buttons, directory and page index only
 * dispatch signals, and these end in GoTo, so that limits and history are handled in one place.
 * The slots drawn last are also what the lightbox search works on, so a page has to be rendered
 * before one of its items can be opened.
 */
#include "collection/binder/views/Album.h"

#include "engine/ui/KeyboardFocus.h"

namespace VirtualBinder::Views {

using Models::Item;
using Models::PageTurn;
using Models::PageType;
namespace SectionPicker = Shared::Views::SectionPicker;

void VirtualBinderView::Init() {
  left = {.numbers = ui->LeftPageNumberRange, .complete = ui->LeftComplete};
  right = {.numbers = ui->RightPageNumberRange, .complete = ui->RightComplete};
  // The order of the slots is the order in which a page's items fill them.
  for (const auto& slot : ui->LeftBinderItems) left.slots.emplace_back(slot->AddView<BinderItemView>());
  for (const auto& slot : ui->RightBinderItems) right.slots.emplace_back(slot->AddView<BinderItemView>());
  pageNavigation = ui->PageIndexNavi->AddView<PageNavigation::PageIndexNaviView>();
  percentage = ui->Percentage->AddView<Percentage::PercentageView>();

  UIHelper::DetectClick(*ui->PreviousPageButton, {lifetime, Signals->PreviousPageSignal});
  UIHelper::DetectClick(*ui->NextPageButton, {lifetime, Signals->NextPageSignal});
  UIHelper::DetectClick(*ui->OpenDirectoryButton, {lifetime, Signals->OpenDirectorySignal});
  UIHelper::DetectClick(*ui->OpenCardCategoryOverview, {lifetime, Signals->OpenCardCategoryOverview});
  UIHelper::DetectClick(*ui->ToOwnedCardsButton, {lifetime, Signals->ToOwnedCards});

  ui->BinderSelection->AddView<BinderSelection::BinderSelectionView>();
  ui->BindersNavigation->AddView<BindersNavigation::BindersNaviView>();
  ui->CardCategoryOverview->AddView<CardCategoryOverview::CardCategoryOverviewView>();
  // Puts the screen into its empty state until an album comes: no page, no details, no directory.
  // The title is cleared afterwards because RenderBinderInfo has just written the label for an
  // empty collection into it.
  RenderPage({}, 0);
  RenderBinderInfo(nullptr, "", false);
  ui->BinderTitleText->SetText("");
  Runtime::Current().System<KeyboardFocus>().Lead(ui->NextPageButton->GetObject());
}

void VirtualBinderView::RenderBinderInfo(const Models::UserDetailsInfo* details,
                                         const std::string& collection, bool withDirectory) {
  ui->OpenDirectoryButton->SetInteractable(withDirectory);
  ui->BinderTitleText->SetText(Localizer->BinderTitleLabel(collection));
  // Copies the text that was just set on the title label, so the title has to be set first.
  for (const Ref<Label>& title : ui->CoverTitles) title->SetText(ui->BinderTitleText->Text());
  percentage->Render(details, collection);
  const std::shared_ptr<Sprite>& cover = ui->CoverTeasers->GetFor(collection);
  ui->FrontCoverTeaserImage->SetSprite(cover);
  ui->BackCoverTeaserImage->SetSprite(cover);
  for (const Ref<Image>& rim : ui->CoverRims) rim->SetSprite(cover);
}

void VirtualBinderView::RenderPage(const Models::Pages& pages, int currentPageIndex) {
  pageNavigation->Render(pages, currentPageIndex);
  ui->PreviousPageButton->SetInteractable(currentPageIndex > 0);
  ui->NextPageButton->SetInteractable(currentPageIndex + 1 < pages.Count());

  // An empty album has no page at index 0. The type then stays empty, neither half counts as
  // present, and both covers show.
  const auto page = currentPageIndex < pages.Count() ? pages[currentPageIndex] : nullptr;
  const std::string type = page ? page->page_type() : "";
  const bool both = type == PageType::Double;
  const bool hasLeft = both || type == PageType::Left, hasRight = both || type == PageType::Right;
  // The single backgrounds are for pages with one half; a double page uses its own background
  // instead of both.
  ui->LeftBinderPageBg->SetActive(hasLeft && !both);
  ui->RightBinderPageBg->SetActive(hasRight && !both);
  ui->DoubleBinderPageBg->SetActive(both);
  // A missing half shows the cover in its place: a page of type "right" has the front cover on its
  // left, one of type "left" the back cover on its right.
  ui->FrontCoverTeaserImage->GetObject().SetActive(!hasLeft);
  ui->BackCoverTeaserImage->GetObject().SetActive(!hasRight);
  const Models::Items none;
  RenderHalf(left, hasLeft ? page->items() : none, 0);
  // On a double page the right half goes on where the left slots end: with 9 left slots it starts
  // at item 9. A page with only a right half starts at item 0. Items beyond the last slot aren't
  // drawn.
  RenderHalf(right, hasRight ? page->items() : none, both ? ui->LeftBinderItems.Count() : 0);
}

// Fills the slots from items[first] on and empties those left over, so nothing of the former page
// remains. Each slot returns the number it shows, and empty ones are skipped for the range: "",
// "12", "13", "" gives 12 to 13.
void VirtualBinderView::RenderHalf(Half& half, const Models::Items& items, int first) {
  std::string firstNumber, lastNumber;
  bool hasCards = false, hasGaps = false;
  int next = first;
  for (const auto& slot : half.slots) {
    const std::string number = slot->Render(next < items.Count() ? items[next++] : nullptr);
    if (firstNumber.empty()) firstNumber = number;
    if (!number.empty()) lastNumber = number;
    if (const Item& item = slot->BinderItem()) (item->owned() ? hasCards : hasGaps) = true;
  }
  half.numbers->SetText(Localizer->CardNumbersRange(firstNumber, lastNumber));
  // Slots without an item count neither as card nor as gap. One unowned item is enough to hide the
  // mark, and a half without items doesn't get it either.
  half.complete->SetActive(hasCards && !hasGaps);
}

// Compares pointers, not card ids, so an item from an earlier reply isn't found and nothing opens.
void VirtualBinderView::OpenLightboxOfItem(const Item& item) {
  for (const Half* half : {&left, &right})
    for (const auto& slot : half->slots)
      if (slot->BinderItem() == item) return slot->OpenLightbox();
}

void VirtualBinderMediator::Init(const Value& page) {
  // Can't be limited yet, as the page count is unknown. A start page of 12 is kept until
  // UpdateAlbum, which makes it 9 if the album has 10 pages.
  currentPageIndex = page.If<int>().value_or(0);
  earlyListeners.Register(BinderController->Info(), this, &VirtualBinderMediator::UpdateAlbum)
      .Register(Signals->SwitchLightboxItem, this, &VirtualBinderMediator::SwitchLightbox)
      .Register(Signals->BurnItemSignal,
                [this](const Item& item) { BurnService->BurnCard(item->card_id(), item->burn_value()); })
      .Register(Signals->SwapItemSignal, [this](const Item& item) {
        if (item->swappable()) Plugin->CreateSwapRequest(item->card_id());
      });
  // A burned card changes the amounts, so the album is requested anew. UpdateAlbum then stays on
  // the current page if it still exists.
  listeners.Register(BurnService->CardBurnedSignal, [this] { BinderController->RequestList(); })
      .Register(Signals->FirstPageSignal, [this] { GoTo(0); })
      .Register(Signals->PreviousPageSignal, [this] { GoTo(currentPageIndex - 1); })
      .Register(Signals->NextPageSignal, [this] { GoTo(currentPageIndex + 1); })
      .Register(Signals->LastPageSignal, [this] { GoTo(totalPagesCount - 1); })
      .Register(Signals->PageIndexSignal, this, &VirtualBinderMediator::GoTo)
      .Register(Signals->OpenDirectorySignal, this, &VirtualBinderMediator::OpenDirectory)
      .Register(Signals->SelectBinderSignal, [this] { GoTo(0); })
      .Register(Signals->ToOwnedCards, [this] { Switcher->To("CardExplorer"); });
}

void VirtualBinderMediator::UpdateAlbum() {
  const Models::BinderInfo& info = BinderController->Info();
  // Has to precede Nearest, which limits the index by this count.
  totalPagesCount = info.pages().Count();
  currentPageIndex = Nearest(currentPageIndex);
  RenderPage();
  View->RenderBinderInfo(info.user_details().get(), info.collection(), !info.directory().IsEmpty());
}

// If the request for the album was refused, the model still holds the album of the last visit.
void VirtualBinderMediator::GoTo(int index) {
  if (totalPagesCount == 0 || UpdateCurrentPageIndex(index) == PageTurn::None) return;
  RenderPage();
  Switcher->ReplaceCurrent("Binder", currentPageIndex);  // so that the way back leads to this page
}

std::string_view VirtualBinderMediator::UpdateCurrentPageIndex(int index) {
  if (index == currentPageIndex) return PageTurn::None;
  const int former = std::exchange(currentPageIndex, Nearest(index));
  // Compares the requested index, not the one reached. On the last of 10 pages, GoTo(10) stays at
  // 9 but still returns ToRight, so GoTo renders the page again.
  return index < former ? PageTurn::ToLeft : PageTurn::ToRight;
}

void VirtualBinderMediator::RenderPage() {
  View->RenderPage(Pages(), currentPageIndex);
  Plugin->MemoryCleanUp();
}

void VirtualBinderMediator::SwitchLightbox(const Item& item) {
  const auto page =
      std::ranges::find_if(Pages(), [&](const auto& one) { return one->items().Contains(item); });
  // The item may belong to an album that has been replaced since; then neither page nor lightbox
  // changes.
  if (page == Pages().end()) return;
  // Must come before the lightbox opens, since only the slots of the rendered page are searched.
  // If the item is on the current page, GoTo does nothing and the search works all the same.
  GoTo(static_cast<int>(page - Pages().begin()));
  View->OpenLightboxOfItem(item);
}

void VirtualBinderMediator::OpenDirectory() {
  // Keeps it to one picker at a time; otherwise the reference to the former one would be
  // overwritten below and it could no longer be removed.
  CloseDirectory();
  SectionPicker::Payload payload{.Title = Babel->Get("virtual_binder.directory_title"),
                                 .Callback = {this, &VirtualBinderMediator::OnDirectoryPicked}};
  for (const auto& entry : BinderController->Info().directory())
    payload.Entries.push_back({std::to_string(entry->page_index()), entry->label(), entry->icon()});
  directory = &SectionPicker::SectionPickerView::CreateInstance();
  directory->Init(std::move(payload));
}

void VirtualBinderMediator::OnDirectoryPicked(const std::optional<SectionPicker::Entry>& entry) {
  CloseDirectory();
  // Without an entry the picker was left without a choice, and closing it is all there is to do.
  if (entry) Signals->PageIndexSignal.Dispatch(std::stoi(entry->Uid));
}

void VirtualBinderMediator::CloseDirectory() {
  // The member is null before Remove runs, so a second call finds nothing to remove.
  if (directory) std::exchange(directory, nullptr)->Remove();
}

}  // namespace VirtualBinder::Views
