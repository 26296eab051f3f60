/*
 * Builds the selection popup from its template, fits its height to the entries and reports what
 * the player taps. A click on a row runs `ItemView::Choose`, which calls the `onChoose` that
 * `AddItemView` has set, and that raises `ChooseSignal`. A tap on the backdrop raises
 * `CloseSignal`. The view doesn't close itself on either: its owner calls `Close`, and from then
 * on `isVisible` holds back further signals.
 */
#include "framework/selectionpopup/SelectionPopupView.h"

#include <algorithm>
#include <cmath>

#include "engine/resources/Resources.h"
#include "engine/runtime/Runtime.h"
#include "engine/ui/KeyboardFocus.h"
#include "engine/ui/ScrollView.h"
#include "framework/ui/EngineFactory.h"
#include "framework/ui/UIHelper.h"
#include "framework/ui/ViewHelper.h"

namespace Qel::SelectionPopup {

namespace {

// One row of the list. It shows the entry it got in `Fill` until `Clear` or the next `Fill`, and
// without an entry a click does nothing.
class ItemView
    : public Qel::Mediation::Mapped<ItemMapping, UI::ListView::RectTransformItemView<SelectionEntry>> {
 public:
  Callback<std::shared_ptr<SelectionEntry>> onChoose;

  void PostConstruct() override { UIHelper::DetectClick(*ui->Button, {this, &ItemView::Choose}); }
  void Fill(const std::shared_ptr<SelectionEntry>& entry, int) override {
    currentEntry = entry;
    ui->Label->SetText(entry->Label);
    if (ui->CurrentMark) ui->CurrentMark->SetActive(entry->IsCurrent);
  }
  void Clear() override {
    currentEntry = nullptr;
    ui->Label->SetText("");
  }
  bool IsCurrent() const { return currentEntry && currentEntry->IsCurrent; }

 private:
  void Choose() {
    if (currentEntry) onChoose(currentEntry);
  }
  std::shared_ptr<SelectionEntry> currentEntry;
};

}  // namespace

// Sets the popup's height before the view is added, because the list measures the available space when it is created.
SelectionPopupView& SelectionPopupView::CreateInstance(std::shared_ptr<Items> entries,
                                                       const std::string& title) {
  Object& object =
      UI::ViewHelper::AddChild(UI::EngineFactory::Holder(),
                               Resources::Current().Load<Template>("Qel/SelectionPopup/SelectionPopupList"));
  auto& ui = *object.Get<SelectionPopupMapping>();
  // With a base height of 134 and slots 50.5 high, three entries want 134 + ceil(151.5) = 286.
  const float wanted = static_cast<float>(ui.PopupBaseHeight) +
                       std::ceil(ui.SlotAndItemDimensions->y * static_cast<float>(entries->Count()));
  // The template's height is the upper limit: a popup 400 high shrinks to 286 for those three
  // entries, but never grows beyond 400 for a longer list, which has to scroll.
  ui.Popup->SetHeight(std::min(ui.Popup->Height(), wanted));
  auto& view = *object.Add<SelectionPopupView>();
  view.Init(std::move(entries), title);
  return view;
}

void SelectionPopupView::Init(std::shared_ptr<Items> entries, const std::string& title) {
  InitCollection(std::move(entries));
  for (int i = 0; i < Collection->Count(); ++i) {
    if ((*Collection)[i]->IsCurrent) ui->ItemWrapper->ScrollToIndex(i, UI::ListView::ScrollTarget::Start);
  }
  // Called by hand rather than left to the frame, because the loop below can find only rows that
  // exist. It comes after the scrolling, so that the row of the current entry is among them.
  ui->ItemWrapper->Get<ScrollView>()->LateUpdate();  // fills the rows there
  for (const ItemView* item : GetObject().GetAllInChildren<ItemView>())
    if (item->IsCurrent())  // a Return too many then changes nothing
      Runtime::Current().System<KeyboardFocus>().Lead(item->Get<ItemMapping>()->Button->GetObject());
  // Checks `isVisible` at the time of the tap, so a tap that arrives after `Close` is dropped.
  UIHelper::DetectClick(ui->Backdrop->GetObject(), {lifetime, [this] {
                                                      if (isVisible) CloseSignal.Dispatch();
                                                    }});
  ui->Backdrop->GetObject().SetActive(true);
  ui->Popup->GetObject().SetActive(true);
  isVisible = true;
  ui->Title->SetText(title);
  ui->BackgroundWithTitle->SetActive(!title.empty());
  ui->BackgroundWithoutTitle->SetActive(title.empty());
}

void SelectionPopupView::Close() {
  // Makes a second call do nothing, for instance when the owner closes a popup that is already on
  // its way out.
  if (!isVisible) return;
  isVisible = false;
  // Hides the popup at once, whenever the destruction takes effect.
  GetObject().SetActive(false);
  GetObject().Destroy();
}

UI::ListView::RectTransformItemView<SelectionEntry>* SelectionPopupView::AddItemView(
    UI::ListView::RectTransformSlotView& slot) {
  auto* item = slot.GetObject().Add<ItemView>();
  // Bound to the lifetime of the popup, since the row calls back into it.
  item->onChoose = {lifetime, [this](const std::shared_ptr<SelectionEntry>& entry) {
                      if (isVisible) ChooseSignal.Dispatch(entry);
                    }};
  return item;
}

}  // namespace Qel::SelectionPopup
