#include "meta/xpprogress/XpProgressBoxView.h"

namespace XpProgress::Views {

namespace {

// Above the highest level there is nothing left to reach.
float ShareOfLevel(const XpProgressInfo& info) {
  const int length = info.next_level_xp() - info.current_level_xp();
  return length > 0
             ? static_cast<float>(info.current_xp() - info.current_level_xp()) / static_cast<float>(length)
             : 1;
}

}  // namespace

void XpProgressBoxView::PostConstruct() {
  const auto& ui = *Get<XpProgressBoxMapping>();
  levelView = ui.UserLevel->AddView<Core::Views::Users::UserLevelView>();
  ui.ProgressBar->SetShare(0);
  ui.CurrentXpText->SetText("");
  ui.ProgressHolder->SetActive(false);
  ui.CurrentXpHolder->SetActive(false);
}

void XpProgressBoxView::Render(const XpProgressInfo& info) {
  const auto& ui = *Get<XpProgressBoxMapping>();
  const bool showsPoints =
      GameConfigController->Config().divisions()->enabled() && WorldResolver->InClassic();
  const auto show = [](Object& holder, bool shown, float minimumWidth) {
    holder.SetActive(shown && holder.transform.Width() >= minimumWidth);
  };
  ui.CurrentXpText->SetText(Babel->Get("type.xp", "value", TypeLocalizer->HumanNumber(info.current_xp())));
  show(*ui.CurrentXpHolder, showsPoints, ui.minXpTextAreaWidthForActivation);
  show(*ui.ProgressHolder, !showsPoints, ui.minProgressBarWidthForActivation);
  levelView->Render(info.current_level(), {}, info.current_division_icon_classic());
  ui.ProgressBar->SetShare(ShareOfLevel(info));
}

void XpProgressBoxMediator::OnRegister() {
  listeners.Register(XpProgressController->Info(), this, &XpProgressBoxMediator::Render).AddAll();
  Render();
}

// Without a record the box stays as it is.
void XpProgressBoxMediator::Render() {
  const XpProgressInfo& info = XpProgressController->Info();
  if (info.IsValid()) view->Render(info);
}

}  // namespace XpProgress::Views
