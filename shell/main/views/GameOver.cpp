/*
 * Shows the server's closing notice and handles its single button. The texts come from the boot
 * configuration, which must contain a notice by the time this section opens; BootCheckMediator
 * comes here on GameIsOverSignal.
 */
#include "shell/main/views/GameOver.h"

#include "engine/runtime/Runtime.h"
#include "framework/External.h"
#include "framework/ui/UIHelper.h"

namespace Main::Views {

void GameOverView::Init() { UIHelper::DetectClick(*ui->GoToUrlButton, {lifetime, GoToUrlSignal}); }

void GameOverView::Fill(const Core::Models::Boot::GameOverConfig& notice) {
  ui->TitleLabel->SetText(notice.title());
  ui->NotificationLabel->SetText(notice.text());
  ui->ButtonLabel->SetText(notice.button_text());
}

void GameOverMediator::Init(const Value&) {
  listeners.Register(View->GoToUrlSignal, this, &GameOverMediator::GoToUrl);
  View->Fill(*BootConfigController->Config().game_over());
}

void GameOverMediator::GoToUrl() {
  const auto notice = BootConfigController->Config().game_over();
  // One button, two meanings: with an address it opens the page and the game stays open, without
  // one it quits.
  if (notice->HasURL()) {
    Qel::External::OpenUrl(notice->url());
  } else {
    Runtime::Current().Quit();
  }
}

}  // namespace Main::Views
