/*
 * Passes clicks on as signals and leaves the page numbers to the caller, who must call Render with
 * the new ones before the buttons change.
 */
#include "core/views/paging/PageButtonsView.h"

#include "engine/ui/KeyMarks.h"
#include "framework/ui/UIHelper.h"

namespace Core::Views::Paging {

void PageButtonsView::PostConstruct() {
  UIHelper::DetectClick(*ui->FirstPageButton, {lifetime, FirstPageSignal});
  UIHelper::DetectClick(*ui->PreviousPageButton, {lifetime, PreviousPageSignal});
  UIHelper::DetectClick(*ui->NextPageButton, {lifetime, NextPageSignal});
  ui->PreviousPageButton->GetObject().Add<LeftKey>();
  ui->NextPageButton->GetObject().Add<RightKey>();
  if (ui->LastPageButton) UIHelper::DetectClick(*ui->LastPageButton, {lifetime, LastPageSignal});
  Clear();
}

void PageButtonsView::Render(int current, int previous, int next, int total) {
  const bool hasFirst = previous != NoPage || current > 1;
  // On page 1 with nothing before it, HidesFirst decides between a hidden button and one that is
  // shown but can't be pressed. Without OffersFirst it stays hidden on every page.
  ui->FirstPageButton->GetObject().SetActive(ui->OffersFirst && (hasFirst || !ui->HidesFirst));
  ui->FirstPageButton->SetInteractable(hasFirst);
  ui->PreviousPageButton->SetInteractable(previous != NoPage);
  ui->NextPageButton->SetInteractable(next != NoPage);
  // An unknown total hides the button even when a next page exists.
  if (ui->LastPageButton) ui->LastPageButton->GetObject().SetActive(next != NoPage && total != NoPage);
  if (ui->CurrentPageText) {
    ui->CurrentPageText->SetText(current == NoPage ? ""
                                 : total == NoPage ? Localizer->Pagination(current)
                                                   : Localizer->Pagination(current, total));
  }
  if (ui->HidesAlone) GetObject().SetActive(previous != NoPage || next != NoPage);
}

}  // namespace Core::Views::Paging
