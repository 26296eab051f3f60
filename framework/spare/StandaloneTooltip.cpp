/*
 * Shows a tooltip bubble that follows the pointer. The presenter has the view created at the first
 * Show and keeps it; the view fills in the texts, then places the bubble in each Update while the
 * animation is showing.
 */
#include "framework/spare/StandaloneTooltip.h"

#include <algorithm>
#include <cmath>

#include "framework/ui/EngineFactory.h"

namespace Qel::UI::Tooltip {

void TooltipView::PostConstruct() {
  ani.emplace(ui->Tooltip->GetObject(), [this] {
    GetObject().SetActive(false);
    // -1 means no pointer position yet, so the next showing chooses its side afresh.
    lastPointerX = -1;
  });
  follower.emplace(*ui->FullSize, *ui->Tooltip);
  ui->Title->SetText("");
  ui->Description->SetText("");
}

void TooltipView::ShowForObject(const TooltipInfo& content) {
  ui->Title->SetText(content.Title);
  ui->Description->SetText(content.Description);
  GetObject().SetActive(true);
  ani->Show();
  // Places the bubble at once instead of at the next update.
  Update();
}

void TooltipView::Update() {
  if (ani->Showing) {
    follower->Tick();
    const Vector2 place = BubblePlace();
    ui->Content->SetLocalPosition({place.x, place.y, 0});
  }
  // Outside the condition, so that the animation also goes on when it is no longer showing.
  ani->Tick();
}

// Beside the pointer, and never out of the screen. Small movements keep the side.
Vector2 TooltipView::BubblePlace() {
  const Vector2 pointer = ui->Tooltip->AnchoredPosition();
  const float width = ui->Tooltip->Width();
  // With width 200, threshold 30 and a last x of 190, a pointer at 210 keeps the bubble on the
  // right; at 225 it has moved 35 and the bubble changes to the left.
  if (lastPointerX == -1 || std::abs(pointer.x - lastPointerX) >= ui->SwitchThreshold->Width())
    lastPointerX = pointer.x;
  const bool isLeft = lastPointerX > width;
  ui->ArrowRight->SetActive(isLeft);
  ui->ArrowLeft->SetActive(!isLeft);

  const float upper = ui->UpperArrowOffset->Height();
  const float height = ui->Content->Height();
  const float room = upper + pointer.y - height;
  // With upper 20, height 150 and pointer.y 100, room is -30 and the bubble rises to 50, unless
  // the lower arrow's limit is less.
  const float y = room >= 0 ? upper : std::min(upper - room, height - ui->LowerArrowOffset->Height());
  return {isLeft ? -width / 2 : width / 2, y};
}

TooltipView& EngineTooltipFactory::CreateTooltip() {
  return EngineFactory::Create<TooltipView>("Qel/Tooltip/StandaloneTooltip");
}

void StandaloneTooltipPresenter::Show(const TooltipInfo& content) {
  if (!view) view = &Factory->CreateTooltip();
  view->ShowForObject(content);
}

}  // namespace Qel::UI::Tooltip
