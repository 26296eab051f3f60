/*
 * Presents what a capture leads to. ShowFlash plays the shutter and the flash; ShowOverlay opens
 * either the notice or the share window over a backdrop. Closing runs through signals: a click on
 * the backdrop sends CloseShareWindow, the window hides and sends BackdropOut, and that takes the
 * backdrop away. Once either window is hidden, ScreenshotFinished tells the rest that the capture
 * is over.
 */
#include "meta/screenshots/Overlay.h"

#include "engine/render/Texture.h"
#include "framework/queues/Q.h"
#include "framework/ui/UIHelper.h"

namespace IngameScreenshots::Views {

void ThumbnailView::Render(std::shared_ptr<Texture> texture) {
  if (texture) {
    const Vector2 room = GetTransform().Size();
    const Vector2 size{static_cast<float>(texture->Width()), static_cast<float>(texture->Height())};
    // The smaller ratio fits both sides: 400 x 300 in a room of 200 x 200 gives min(0.5, 0.67) =
    // 0.5 and so 200 x 150.
    ui->Image->GetTransform().SetSize(size * std::min(room.x / size.x, room.y / size.y));
  }
  ui->Image->SetTexture(std::move(texture));
  ui->Placeholder->SetActive(false);
  ui->Thumbnail->SetActive(true);
}

void ThumbnailView::ActivatePlaceholder() {
  ui->Image->SetTexture(nullptr);
  ui->Placeholder->SetActive(true);
  ui->Thumbnail->SetActive(false);
}

void FileSavedInfoView::PostConstruct() {
  thumbnailView = ui->Thumbnail->AddView<ThumbnailView>();
  TransientUpperWindowView::PostConstruct();
}

void FileSavedInfoView::Present(std::shared_ptr<Texture> thumbnail) {
  TransientUpperWindowView::Present();
  thumbnailView->Render(std::move(thumbnail));
}

void FileSavedInfoView::OnHidden() {
  TransientUpperWindowView::OnHidden();
  // Gives up this view's hold on the texture while the window is out of sight.
  thumbnailView->Render(nullptr);
  Signals->ScreenshotFinished.Dispatch();
}

void ShareWindowView::PostConstruct() {
  FileSavedInfoView::PostConstruct();
  UIHelper::DetectClick(*ui->ShareButton, {lifetime, [this] {
                                             Close();
                                             Signals->ShareScreenshot.Dispatch(filePath);
                                           }});
  UIHelper::DetectClick(*ui->CloseButton, {lifetime, [this] { Close(); }});
  Signals->CloseShareWindow.AddListener(lifetime, [this] { Close(); });
}

void ShareWindowView::Present(std::string shareFilePath, std::shared_ptr<Texture> thumbnail) {
  FileSavedInfoView::Present(std::move(thumbnail));
  filePath = std::move(shareFilePath);
  isHiding = false;
}

void ShareWindowView::Hiding() {
  FileSavedInfoView::Hiding();
  // However often Hiding runs for one showing, the backdrop is sent out once; Present arms it
  // again.
  if (!std::exchange(isHiding, true)) Signals->BackdropOut.Dispatch();
}

void ScreenshotView::PostConstruct() {
  backdrop = ui->Backdrop->AddView<Core::Views::Backdrops::SimpleBackdropView>();
  shareWindow = ui->ShareWindow->AddView<ShareWindowView>();
  fileSavedInfo = ui->FileSavedInfo->AddView<FileSavedInfoView>();
  UIHelper::DetectClick(*ui->Backdrop->Button, {lifetime, Signals->CloseShareWindow});
  Signals->BackdropOut.AddListener(lifetime, [this] { backdrop->Out(); });
}

// The flash starts after the capture, so that it isn't in the picture.
void ScreenshotView::ShowFlash() {
  SoundManager->Effect().Play(Utils::Sound::Effect::CameraShutter);
  Qel::Queues::Q::Yielding(EndOfFrame())->Play(lifetime, [this] {
    ui->Flash->Animator->CrossFade("Flash", 0, 0, true);
  });
}

void ScreenshotView::ShowOverlay(std::shared_ptr<Texture> thumbnail, const ScreenshotInfo& info) {
  // The notice comes without the backdrop, which only the share window's signal would take away
  // again.
  if (!info.WithDirectShare) return fileSavedInfo->Present(std::move(thumbnail));
  backdrop->In();
  shareWindow->Present(info.FullSizePath, std::move(thumbnail));
}

}  // namespace IngameScreenshots::Views
