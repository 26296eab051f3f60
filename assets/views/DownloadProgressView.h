#pragma once

#include "assets/services/DownloadInfo.h"
#include "engine/mediation/Mapped.h"
#include "engine/render/Label.h"
#include "engine/render/Surface.h"
#include "engine/templates/Field.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/i18n/IBabel.h"
#include "framework/notifications/Notifier.h"
#include "framework/sections/viewbased/SectionView.h"

namespace Assets::Views {

struct DownloadProgressMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<Surface> ProgressBar{this, "ProgressBar"};
  Field<Label> ProgressLabel{this, "ProgressLabel"};
};

// The screen on which files are downloaded. Its dialog only shows when there are files to download.
class DownloadProgressView
    : public Qel::Mediation::Mapped<DownloadProgressMapping, Qel::Sections::ViewBased::SectionView> {
 public:
  void Init() override;
  Qel::Queues::Step GetOutTransition() override;
  void Update() override;

  void Show(const Services::DownloadInfo& info);  // and every later change of `info`
  void ShowDownloadError(Callback<> onClose);

 private:
  float Approach(float shown) const;  // how full the bar is in the next frame

  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
  const Services::DownloadInfo* info = nullptr;
};

}  // namespace Assets::Views
