#include "social/friends/views/Popup.h"

#include "framework/ui/UIHelper.h"

namespace Friends::Views {

void PopupView::PostConstruct() {
  motion.Init(*ui->Popup, *ui->Backdrop);
  pages = ui->PaginationArea->AddView<Core::Views::Paging::PageButtonsView>();
  UIHelper::DetectClick(*ui->CloseButton, {this, &PopupView::Hide});
  UIHelper::DetectClick(*ui->BackdropButton, {this, &PopupView::Hide});
  ui->EmptyResultInfo->SetActive(false);
  ui->EmptyRows->SetActive(false);
}

void PopupView::TurnPagesOf(Controllers::IPagingController& controller) {
  pages->PreviousPageSignal.AddListener(lifetime, [&controller] { controller.PrevPage(); });
  pages->NextPageSignal.AddListener(lifetime, [&controller] { controller.NextPage(); });
}

}  // namespace Friends::Views
