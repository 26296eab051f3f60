/*
 * Fills the strip of covers and the selection dialog from the list of collections. Both keep their
 * entry views and render them anew for each list, with an empty name for those that are left over,
 * which hides them. A click on an entry dispatches its collection, and the selection mediator then
 * closes the dialog and requests that album.
 */
#include "collection/binder/views/Collections.h"

namespace VirtualBinder::Views {

namespace {

const std::string& At(const Collections& collections, std::size_t index) {
  // Static, because the function returns a reference that has to outlive the call.
  static const std::string none;
  return index < collections.size() ? collections[index] : none;
}

}  // namespace

void CoverMapping::Show(const std::string& collection, const Localizers::IVirtualBinderLocalizer& localizer) {
  SetActiveSelf(!collection.empty());
  if (collection.empty()) return;
  // The title goes to just one of the two labels, and the other is emptied because the view may
  // have shown another collection before.
  const bool hasOwnCover = BinderCovers->HasFor(collection);
  const std::string title = localizer.BinderTitleLabel(collection);
  BinderCoverImage->SetSprite(BinderCovers->GetFor(collection));
  BinderLabelText->SetText(hasOwnCover ? "" : title);
  if (PrintedTitle) PrintedTitle->SetText(hasOwnCover ? title : "");
}

namespace BindersNavigation {

void BindersNaviEntryView::PostConstruct() {
  UIHelper::DetectClick(*ui->OpenBinderSelectionButton, {lifetime, Signals->OpenBinderSelectionSignal});
  Render("", false);
}

void BindersNaviEntryView::Render(const std::string& collection, bool selected) {
  ui->Show(collection, *Localizer);
  // The scale is also set back to 1, as a reused entry may have been the selected one.
  const float scale = selected ? *ui->SelectionScale : 1;
  ui->SelectionScaleRect->SetLocalScale({scale, scale, scale});
}

void BindersNaviView::PostConstruct() { entries.Init(ui->InitialEntries, *ui->EntryHolder, ui->EntryPrefab); }

void BindersNaviView::Render(const Collections& available, const std::string& active) {
  // New copies go to the front of the holder but to the end of views. If C and D need copies, D
  // stands before C, while views[2] is still C.
  const auto& views = entries.Provide(static_cast<int>(available.size()), true);
  for (std::size_t i = 0; i < views.size(); ++i)
    views[i]->Render(At(available, i), At(available, i) == active);
}

}  // namespace BindersNavigation

namespace BinderSelection {

void BinderSelectionEntryView::PostConstruct() {
  // Reads currentCollection at the click, so one registration serves whatever the entry shows by
  // then.
  UIHelper::DetectClick(*ui->SelectBinderButton,
                        {lifetime, [this] { Signals->SelectBinderSignal.Dispatch(currentCollection); }});
  Render("", false, true);
}

void BinderSelectionEntryView::Render(const std::string& collection, bool selected, bool first) {
  GetObject().name = currentCollection = collection;
  ui->Show(collection, *Localizer);
  ui->SelectionIndicator->SetActive(selected);
  ui->Separator->SetActive(!first);
}

void BinderSelectionView::PostConstruct() {
  UIHelper::DetectClick(*ui->BackdropButton, {lifetime, Signals->CloseBinderSelectionSignal});
  entries.Init(ui->InitialEntries, *ui->EntryButtonHolder, ui->EntryButtonPrefab);
  InitPopup();
}

void BinderSelectionView::Render(const Collections& available, const std::string& active) {
  renderedBinders = static_cast<int>(available.size());
  const auto& views = entries.Provide(renderedBinders);
  for (std::size_t i = 0; i < views.size(); ++i)
    views[i]->Render(At(available, i), At(available, i) == active, i == 0);
}

void BinderSelectionView::Show() {
  // Depends on Render having run: before that the count is 0 and the dialog stays shut.
  if (renderedBinders > 1) PopIn();
}

void BinderSelectionMediator::OnRegister() {
  listeners.Register(Signals->OpenBinderSelectionSignal, [this] { View->Show(); })
      .Register(Signals->CloseBinderSelectionSignal, [this] { View->Hide(); })
      .Register(Signals->SelectBinderSignal, this, &BinderSelectionMediator::Select);
  // The base adds the listeners and renders, so it comes after the registrations above and before
  // Show, which needs the rendered count.
  CollectionsMediator::OnRegister();
  if (!BinderController->isSelectedCollection()) View->Show();
}

void BinderSelectionMediator::Select(const std::string& collection) {
  View->Hide();
  BinderController->RequestList(collection);
}

}  // namespace BinderSelection
}  // namespace VirtualBinder::Views
