/*
 * Connects the two screenshot buttons. The first hides itself for the rest of the frame, requests
 * a capture by signal and stays disabled until ScreenshotFinished or ScreenshotFailed arrives; the
 * second leads to the gallery section.
 */
#include "meta/screenshots/Buttons.h"

#include "engine/runtime/Runtime.h"
#include "engine/ui/KeyboardFocus.h"
#include "framework/queues/Q.h"
#include "framework/ui/UIHelper.h"

namespace IngameScreenshots::Views {

void ScreenshotButtonConfigView::PostConstruct() {
  button = ui->ButtonMapping->Button.Get();
  // Either outcome must enable the button again, or one failed capture would leave it dead.
  for (Signal<>* end : {&Signals->ScreenshotFinished, &Signals->ScreenshotFailed})
    end->AddListener(lifetime, [this] { button->SetInteractable(true); });
  UIHelper::DetectClick(*button, {this, &ScreenshotButtonConfigView::Take});
}

void ScreenshotButtonConfigView::Take() {
  // Noted before the button is disabled and hidden, so that the focus can return to it afterwards.
  const bool hadFocus = button->IsSelected();
  button->SetInteractable(false);
  button->GetObject().SetActive(false);
  Qel::Queues::Q::Yielding(EndOfFrame())->Play(lifetime, [this, hadFocus] {
    button->GetObject().SetActive(true);
    if (hadFocus) Runtime::Current().System<KeyboardFocus>().Lead(button->GetObject());
  });
  Signals->TakeScreenshot.Dispatch(ui->DoShareAtOnce);
}

void HubButtonConfigView::PostConstruct() {
  ui->ButtonMapping->SetActiveSelf(Service->DoesThumbnailFolderExist());
  UIHelper::DetectClick(*ui->ButtonMapping->Button, {lifetime, [this] { Switcher->To(HubSection); }});
}

}  // namespace IngameScreenshots::Views
