/*
 * Draws the download progress and reports a failed download. The dialog stays invisible until Show
 * hands over the progress data, which Update then reads in each frame. The bar glides towards the
 * reported value instead of jumping, and both bar and label get their number from Approach.
 */
#include "assets/views/DownloadProgressView.h"

#include <algorithm>
#include <cmath>

#include "engine/device/Files.h"
#include "engine/device/FolderCheck.h"
#include "engine/runtime/Runtime.h"
#include "framework/sections/viewbased/Transition.h"

namespace Assets::Views {

using Services::DownloadState;

void DownloadProgressView::Init() {
  ui->ProgressBar->SetDone(0);
  ui->ProgressLabel->SetText("");
  ui->Dialog->SetAlpha(0);
}

void DownloadProgressView::Show(const Services::DownloadInfo& shown) {
  // Only the address is kept, which is how later changes are seen, so the object must outlive its
  // use here.
  info = &shown;
  ui->Dialog->SetAlpha(1);
  Transition::Popping.In(*ui->Dialog)->Play();
}

Qel::Queues::Step DownloadProgressView::GetOutTransition() { return Transition::Popping.Out(*ui->Dialog); }

void DownloadProgressView::Update() {
  // Nothing to draw before Show has been called.
  if (!info) return;
  const float done = Approach(ui->ProgressBar->Done());
  ui->ProgressBar->SetDone(done);
  // The label runs one step ahead of the bar and rounds up. From 0.5 with a target of 0.8 and a
  // delta of 0.1, the bar moves to 0.53 and the label shows 56, from 0.557.
  const int percent = static_cast<int>(std::ceil(100 * Approach(done)));
  ui->ProgressLabel->SetText(Babel->Get("download.progress", "value", percent));
}

float DownloadProgressView::Approach(float shown) const {
  switch (info->State) {
    case DownloadState::Ready:
    case DownloadState::Start:
      return 0;
    case DownloadState::Finish:
      return 1;
    default:
      // The last hundredth is kept for the end.
      const float target = info->Percentage >= 0.89f ? 0.99f : info->Percentage;
      // Covers the share `Delta` of the remaining way. The clamp makes a very long frame land on
      // the target instead of beyond it.
      return std::lerp(shown, target, std::clamp(Runtime::Current().clock.Delta(), 0.0f, 1.0f));
  }
}

void DownloadProgressView::ShowDownloadError(Callback<> onClose) {
  const std::string& folder = Runtime::Current().System<Folders>().Persistent();
  const auto trouble = FolderTrouble::Find(folder);
  // The missing trouble must be tested first, as `isFull` can only be read when one was found.
  const char* const text = !trouble          ? "download.failure"
                           : trouble->isFull ? "download.folder_full"
                                             : "download.folder_locked";
  Notifier->ShowError(text, folder, {}, std::move(onClose));
}

}  // namespace Assets::Views
