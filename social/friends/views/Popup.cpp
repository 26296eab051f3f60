#include "social/friends/views/Popup.h"

#include "engine/animation/Tweens.h"
#include "framework/queues/Q.h"
#include "framework/sections/viewbased/CanvasGroupTransitions.h"
#include "framework/ui/UIHelper.h"

namespace Friends::Views {

using Qel::Queues::Q;
using Transitions = Qel::Sections::ViewBased::CanvasGroupTransitions;

constexpr Vector3 Right{1, 0, 0};

void PopupView::PostConstruct() {
  const auto& ui = *Get<PopupMapping>();
  pages = ui.PaginationArea->AddView<Core::Views::Paging::PageButtonsView>();
  Qel::UI::UIHelper::DetectClick(*ui.CloseButton, {this, &PopupView::Hide});
  Qel::UI::UIHelper::DetectClick(*ui.BackdropButton, {this, &PopupView::Hide});
  ui.EmptyResultInfo->SetActive(false);
}

void PopupView::Show() {
  const auto& ui = *Get<PopupMapping>();
  Q::Parallel(Transitions::Move::In(*ui.Popup, Right, Seconds), Transitions::Fade::In(*ui.Backdrop, Seconds))
      ->Play(entrance, [] {});
}

void PopupView::Hide() {
  if (std::exchange(isLeaving, true)) return;
  const auto& ui = *Get<PopupMapping>();
  entrance.End();
  Tweens::Stop(ui.Popup->GetTransform());
  Tweens::Stop(*ui.Backdrop);
  Q::Parallel(Transitions::Move::Out(*ui.Popup, Right, Seconds),
              Transitions::Fade::Out(*ui.Backdrop, Seconds))
      ->Play(lifetime, [this] { GetObject().Destroy(); });
}

void PopupView::TurnPagesOf(Controllers::IPagingController& controller) {
  pages->PreviousPageSignal.AddListener(lifetime, [&controller] { controller.PrevPage(); });
  pages->NextPageSignal.AddListener(lifetime, [&controller] { controller.NextPage(); });
}

}  // namespace Friends::Views
