/*
 * Fills the unread badges and the teaser's popover from one news summary. The mediators render
 * again when the summary changes, and the popover's also when the onboarding summary does. Clicks
 * in the popover go out as signals, and the box's mediator turns them into calls to the controller
 * or the entry.
 */
#include "meta/news/NewsBox.h"

#include "framework/ui/UIHelper.h"

namespace News::Views {

void PopoverView::Init() {
  pop.emplace(*ui->Dialog);
  UIHelper::DetectClick(*ui->CloseButton, {lifetime, Signals->MarkAllAsRead});
  UIHelper::DetectClick(*ui->OpenButton, {lifetime, Signals->OpenNews});
}

void PopoverView::Render(const Models::SummaryInfo* summary) {
  const auto teaser = summary ? summary->teaser() : nullptr;
  pop->Set(teaser != nullptr);
  // The labels keep their old texts while the popover goes out.
  if (!teaser) return;
  // The teaser itself is taken as one of the unread articles: with 5 unread the label speaks of 4
  // more, with 1 or 0 it's emptied.
  const int more = summary->unread() - 1;
  ui->DateLabel->SetText(teaser->date());
  ui->TitleLabel->SetText(teaser->title());
  ui->MoreLabel->SetText(
      more > 0 ? Babel->Get("news.teaser.more_news", "amount", Localizer->HumanNumber(more)) : "");
}

void PopoverMediator::Init() {
  earlyListeners.Register(NewsController->Info(), this, &PopoverMediator::Render)
      .Register(OnboardingController->SummaryInfo, this, &PopoverMediator::Render);
}

void PopoverMediator::Render() {
  // As long as the main menu's tour is due, the view gets no summary and hides, even if there is a
  // teaser.
  View->Render(OnboardingController->NeedMainMenuOnboarding() ? nullptr : &NewsController->Info());
}

void NewsBoxView::Init() {
  if (const auto& popover = ui->Popover) popover->AddView<PopoverView>();
}

void NewsBoxView::Render(const Models::SummaryInfo& summary) {
  for (const auto& text : ui->UnreadTexts) text->SetText(Localizer->HumanNumber(summary.unread()));
  for (const auto& box : ui->UnreadBoxes) box->SetActive(summary.HasUnread());
}

void NewsBoxMediator::Init() {
  earlyListeners.Register(Controller->Info(), this, &NewsBoxMediator::Render);
  listeners.Register(Signals->OpenNews, [this] { Entry->EnterNews(); })
      .Register(Signals->MarkAllAsRead, [this] { Controller->MarkAllAsRead(); });
}

}  // namespace News::Views
