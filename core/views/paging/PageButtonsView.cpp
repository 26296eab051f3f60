#include "core/views/paging/PageButtonsView.h"

#include "engine/ui/KeyMarks.h"
#include "framework/ui/UIHelper.h"

namespace Core::Views::Paging {

void PageButtonsView::PostConstruct() {
  const auto& ui = *Get<PageButtonsMapping>();
  const auto wire = [this](Button& button, Signal<>& signal) {
    Qel::UI::UIHelper::DetectClick(button, {lifetime, [&signal] { signal.Dispatch(); }});
  };
  wire(*ui.FirstPageButton, FirstPageSignal);
  wire(*ui.PreviousPageButton, PreviousPageSignal);
  wire(*ui.NextPageButton, NextPageSignal);
  ui.PreviousPageButton->GetObject().Add<LeftKey>();
  ui.NextPageButton->GetObject().Add<RightKey>();
  if (ui.LastPageButton) wire(*ui.LastPageButton, LastPageSignal);
  Clear();
}

void PageButtonsView::Render(int current, int previous, int next, int total) {
  const auto& ui = *Get<PageButtonsMapping>();
  ui.FirstPageButton->GetObject().SetActive(ui.OffersFirst && (current > 1 || !ui.HidesFirst));
  ui.FirstPageButton->SetInteractable(current > 1);
  ui.PreviousPageButton->SetInteractable(previous > 0);
  ui.NextPageButton->SetInteractable(next > 0);
  if (ui.LastPageButton) ui.LastPageButton->GetObject().SetActive(next > 0 && total > 0);
  if (ui.CurrentPageText) {
    ui.CurrentPageText->SetText(current < 1 ? ""
                                : total > 0 ? Localizer->Pagination(current, total)
                                            : Localizer->Pagination(current));
  }
  if (ui.HidesAlone) GetObject().SetActive(previous > 0 || next > 0);
}

}  // namespace Core::Views::Paging
