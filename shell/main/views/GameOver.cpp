#include "shell/main/views/GameOver.h"

#include "engine/runtime/Runtime.h"
#include "framework/External.h"
#include "framework/sections/viewbased/CanvasGroupTransitions.h"
#include "framework/ui/UIHelper.h"

namespace Main::Views {

using Qel::Sections::ViewBased::CanvasGroupTransitions;

void GameOverView::Init() {
  Qel::UI::UIHelper::DetectClick(*Get<GameOverMapping>()->GoToUrlButton,
                                 {lifetime, [this] { GoToUrlSignal.Dispatch(); }});
}

void GameOverView::Fill(const Core::Models::Boot::GameOverConfig& notice) {
  const auto& ui = *Get<GameOverMapping>();
  ui.TitleLabel->SetText(notice.title());
  ui.NotificationLabel->SetText(notice.text());
  ui.ButtonLabel->SetText(notice.button_text());
}

Qel::Queues::Step GameOverView::GetInTransition() {
  return CanvasGroupTransitions::Pop::In(*Get<GameOverMapping>()->Dialog, 0.3f);
}
Qel::Queues::Step GameOverView::GetOutTransition() {
  return CanvasGroupTransitions::Pop::Out(*Get<GameOverMapping>()->Dialog, 0.3f);
}

void GameOverMediator::Init(const Value&) {
  listeners.Register(View->GoToUrlSignal, this, &GameOverMediator::GoToUrl);
  View->Fill(*BootConfigController->Config().game_over());
}

void GameOverMediator::GoToUrl() {
  const auto notice = BootConfigController->Config().game_over();
  if (notice->HasURL()) {
    Qel::External::OpenUrl(notice->url());
  } else {
    Runtime::Current().Quit();
  }
}

}  // namespace Main::Views
