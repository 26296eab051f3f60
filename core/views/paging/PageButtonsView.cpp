#include "core/views/paging/PageButtonsView.h"

#include "engine/ui/KeyMarks.h"
#include "framework/ui/UIHelper.h"

namespace Core::Views::Paging {

void PageButtonsView::PostConstruct() {
  Qel::UI::UIHelper::DetectClick(*ui->FirstPageButton, {lifetime, FirstPageSignal});
  Qel::UI::UIHelper::DetectClick(*ui->PreviousPageButton, {lifetime, PreviousPageSignal});
  Qel::UI::UIHelper::DetectClick(*ui->NextPageButton, {lifetime, NextPageSignal});
  ui->PreviousPageButton->GetObject().Add<LeftKey>();
  ui->NextPageButton->GetObject().Add<RightKey>();
  if (ui->LastPageButton) Qel::UI::UIHelper::DetectClick(*ui->LastPageButton, {lifetime, LastPageSignal});
  Clear();
}

void PageButtonsView::Render(int current, int previous, int next, int total) {
  ui->FirstPageButton->GetObject().SetActive(ui->OffersFirst && (current > 1 || !ui->HidesFirst));
  ui->FirstPageButton->SetInteractable(current > 1);
  ui->PreviousPageButton->SetInteractable(previous > 0);
  ui->NextPageButton->SetInteractable(next > 0);
  if (ui->LastPageButton) ui->LastPageButton->GetObject().SetActive(next > 0 && total > 0);
  if (ui->CurrentPageText) {
    ui->CurrentPageText->SetText(current < 1 ? ""
                                 : total > 0 ? Localizer->Pagination(current, total)
                                             : Localizer->Pagination(current));
  }
  if (ui->HidesAlone) GetObject().SetActive(previous > 0 || next > 0);
}

}  // namespace Core::Views::Paging
