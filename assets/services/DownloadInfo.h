#pragma once

#include "base/signals/Signal.h"

namespace Assets::Services {

enum class DownloadState { Ready, Start, Download, Finish, Error };

// How far a run of downloads has come. Its signal tells of the steps, not of the progress between them.
class DownloadInfo {
 public:
  DownloadState State = DownloadState::Ready;
  float Percentage = 0;  // 0 to 1, while files are being downloaded
  Signal<> ChangeSignal;

  void Prepare() { Change(DownloadState::Ready, 0); }
  void Start(int total) {
    totalFiles = total;
    finishedFiles = 0;
    if (total == 0) return Finish();
    Change(DownloadState::Start, 0);
  }
  void FileProgress(float progress) {
    State = DownloadState::Download;
    Percentage = Share(progress);
  }
  void FileFinished() {
    ++finishedFiles;
    Percentage = Share(0);
  }
  void Finish() {
    finishedFiles = totalFiles;
    Change(DownloadState::Finish, Percentage);
  }
  void Error() { Change(DownloadState::Error, Percentage); }

 private:
  float Share(float progress) const {
    return (progress + static_cast<float>(finishedFiles)) / static_cast<float>(totalFiles);
  }
  void Change(DownloadState state, float percentage) {
    State = state;
    Percentage = percentage;
    ChangeSignal.Dispatch();
  }

  int totalFiles = 0;
  int finishedFiles = 0;
};

}  // namespace Assets::Services
