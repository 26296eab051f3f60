/*
 * Lets the player choose a card from a paged grid, or no card, and reports the choice to a
 * callback. Init has to come first: it takes the request, gathers the items, binds the buttons,
 * makes the cells and fades the picker in. RenderPage fills the same cells again for the page to
 * be shown. Taps and buttons all lead to Answer, which leaves closing to the receiver as long as
 * that is alive, and Remove fades the picker out and destroys it.
 */
#include "cards/shared/views/CardPicker.h"

#include "engine/runtime/Runtime.h"
#include "engine/ui/KeyboardFocus.h"
#include "framework/queues/Q.h"
#include "framework/sections/viewbased/Transition.h"
#include "framework/ui/EngineFactory.h"
#include "framework/ui/UIHelper.h"
#include "framework/ui/ViewHelper.h"

namespace Shared::Views::CardPicker {

using Qel::Queues::Q;

namespace {

constexpr int cardWidth = 340, cardGap = 24;

}  // namespace

Payload::Payload(Cards availableCards, List<int> silentCards, Answer callback, bool withFilters,
                 bool withNoCardOption, std::string cardType)
    : AvailableCards(std::move(availableCards)),
      SilentCardIds(std::move(silentCards)),
      Callback(std::move(callback)),
      WithFilters(withFilters),
      WithNoCardOption(withNoCardOption),
      CardType(std::move(cardType)) {}

Payload::Payload(const Core::Models::Slot& slot, Cards allCards, List<int> silentCards, Answer callback,
                 bool withFilters, bool withNoCardOption, std::string cardType)
    : Payload(allCards.FindAll([&slot](const auto& card) { return slot.Accepts(card.get()); }),
              std::move(silentCards), std::move(callback), withFilters, withNoCardOption,
              std::move(cardType)) {
  // Moved only here, after the filter above has read the list. The full list is kept because a
  // card's combo partners may be cards that this slot doesn't accept.
  AllCards = std::move(allCards);
  SlotForBonus = slot.Index;
}

Payload& Payload::Silent(int cardId) {
  // An id of -1 stands for no card and is left out.
  if (cardId != -1) SilentCardIds.Add(cardId);
  return *this;
}

// The tap reads the card and the callback when it happens. One listener therefore serves all cards
// that Render puts into this cell later.
void CardView::PostConstruct() {
  cardView = ui->Card->AddView<Card2D::Card2DView>();
  // Beside the overlay's holder, since only the nearest object gets a press.
  UIHelper::DetectExplore(ui->Card->CardOverlay->GetObject(), {},
                          {lifetime, [this] { onPick(CardPointer(cardView->Card())); }});
}

void CardView::Render(const CardPointer& card, BoostPointer boost, bool silent,
                      Callback<CardPointer> callback, Combos combos, std::optional<int> slotForBonus) {
  // Replaced together with the card, so a tap reports to the receiver of the latest rendering. A
  // silent card is merely shown differently; this code still lets it be picked.
  onPick = std::move(callback);
  GetObject().name = Localizer->EngineObjectName(card.get());
  cardView->UpdateView("", card, std::move(combos), std::move(boost), slotForBonus);
  ui->SilentBackground->SetActive(silent);
  ui->VisualCard->SetAlpha(silent ? ui->AlphaSilent : ui->AlphaDefault);
  // A cell without a card hides, which is how the rest of a page that isn't full stays empty.
  GetObject().SetActive(card != nullptr);
}

void PickSlotView::PostConstruct() {
  cardView = ui->Card->AddView<CardView>();
  SetCard(nullptr);
}

void PickSlotView::SetCard(const CardPointer& card, BoostPointer boost) {
  ui->ClearButton->SetInteractable(card != nullptr);
  ui->SwitchIcon->SetActive(card != nullptr);
  cardView->Render(card, std::move(boost));
}

PickCardExplorerView& PickCardExplorerView::CreateInstance() {
  return Qel::UI::EngineFactory::Create<PickCardExplorerView>("CardPicker/CardPicker");
}

void PickCardExplorerView::Init(Payload request, const CardPointer& currentCard) {
  payload = std::move(request);
  CardExplorer::ICardExplorerFiller filler{.Title = Babel->Get("card_picker.title")};
  const std::unordered_set<int> silent(payload->SilentCardIds.begin(), payload->SilentCardIds.end());
  for (const auto& card : payload->AvailableCards) {
    // Null entries are skipped, since the id is read here and the card is dereferenced when its
    // page is drawn.
    if (card) filler.All.push_back({.Card = card, .isSilent = silent.contains(card->id())});
  }
  for (const auto& card : payload->AllCards.value_or(Payload::Cards())) {
    if (card) partners.insert(card->id());
  }
  // Closing answers with Aborted, while the two clear buttons below answer with an empty pick. So
  // the receiver can tell leaving things as they are from choosing no card.
  UIHelper::DetectClick(*ui->CloseButton, {lifetime, [this] { Answer({.Aborted = true}); }});
  for (Button* none : {&*ui->ClearSlotButton, &*ui->PickSlot->ClearButton}) {
    UIHelper::DetectClick(*none, {lifetime, [this] { Answer({}); }});
    none->GetObject().SetActive(payload->WithNoCardOption);
  }

  // The slot takes the first column.
  Begin(std::move(filler), 2 * FitColumns() - 2, payload->WithFilters);
  // Emptied before the cells are added, so that nothing from the template stands among them.
  Qel::UI::ViewHelper::EmptyTransform(ui->ItemsHolder->transform);
  while (std::ssize(cells) < state->PerPage)
    cells.emplace_back(Template::Copy(ui->ItemsPrefab, &*ui->ItemsHolder).Add<CardView>());
  // Has to follow the loop above, which may have shown this button. With no current card the slot
  // has nothing to clear; the separate ClearSlotButton stays as it was.
  if (!currentCard) ui->PickSlot->ClearButton->GetObject().SetActive(false);
  auto* slot = ui->PickSlot->AddView<PickSlotView>();
  slot->SetLabel(payload->CardType);
  slot->SetCard(currentCard);
  Render();
  int begin = 0;  // for the keys: the first card that isn't dimmed, if there is one
  // Runs backwards so that the lowest match is the one that remains: if cells 2 and 3 aren't
  // dimmed, begin becomes 3 and then 2. If all are dimmed it stays 0.
  for (int cell = state->PerPage - 1; cell >= 0; --cell)
    if (const auto* item = state->OnPage(cell); item && !item->isSilent) begin = cell;
  Runtime::Current().System<KeyboardFocus>().Lead(cells[begin]->Control());
  Transition::Fading.In(*ui->FilterDialog, *ui->Backdrop)->Play();
  Transition::Fading.In(*ui->ContentDialog)->Play();
}

int PickCardExplorerView::FitColumns() {
  // An area 1500 wide gives 1500 / 340 = 4 columns and a wrapper of 4 * 364 + 24 = 1480. The
  // minimum of 2 matters to Init, whose 2 * columns - 2 cards on a page would be 0 with a single
  // column.
  const int columns = std::max(2, static_cast<int>(ui->ItemsArea->Width()) / cardWidth);
  ui->ItemsSizeWrapper->SetWidth(static_cast<float>(columns * (cardWidth + cardGap) + cardGap));
  return columns;
}

void PickCardExplorerView::RenderPage() {
  for (int cell = 0; cell < state->PerPage; ++cell) {
    const CardExplorer::ICardExplorerItem* item = state->OnPage(cell);
    if (!item) {
      cells[cell]->Render(nullptr);
      continue;
    }
    Combos combos;
    // Combos need the full list of cards. A request without one shows none.
    if (payload->HasAllCards())
      combos = CombosOf(*item->Card, [this](int id) { return partners.contains(id); });
    cells[cell]->Render(item->Card, nullptr, item->isSilent,
                        {lifetime, [this](const CardPointer& card) { Answer({card}); }}, std::move(combos),
                        payload->SlotForBonus);
  }
}

void PickCardExplorerView::Answer(const Pick& pick) {
  // During the fade-out the picker still exists, and a late press must not answer again.
  if (isRemoved) return;
  // The opener normally removes the picker. If it has gone, the picker would cover the screen for ever.
  payload->Callback.Alive() ? payload->Callback(pick) : Remove();
}

void PickCardExplorerView::Remove() {
  // A second call ends here, so the fades and the destruction happen once.
  if (std::exchange(isRemoved, true)) return;
  // Without a payload Init hasn't run and nothing was faded in, so the object can go at once.
  if (!payload) return GetObject().Destroy();
  const auto fades = Q::Parallel();
  for (CanvasGroup* group : {&*ui->FilterDialog, &*ui->ContentDialog, &*ui->Backdrop}) {
    // The fade-in may still be running and would work against the fade-out.
    Tweens::Stop(*group);
    fades->Add(Transition::Fading.Out(*group));
  }
  // The dialogs stop catching presses as soon as they begin to fade, not when they are gone.
  ui->ContentDialog->SetBlocksHits(false);
  ui->FilterDialog->SetBlocksHits(false);
  // The object has to last until the fades, which run side by side, have ended.
  fades->Play(lifetime, [this] { GetObject().Destroy(); });
}

}  // namespace Shared::Views::CardPicker
