/*
 * Declares the views over the game and the template fields they read. ScreenshotView holds a
 * backdrop, a notice and a share window, and ShowOverlay picks one of the two windows for a
 * capture. The share window is a notice with two buttons, and so inherits how the thumbnail is
 * shown and how the end of a capture is reported.
 */
#pragma once

#include "cards/sound/SoundManager.h"
#include "core/views/backdrops/SimpleBackdropView.h"
#include "core/views/transientwindows/TransientUpperWindowView.h"
#include "engine/animation/Animator.h"
#include "engine/mediation/Mapped.h"
#include "engine/ui/RawImage.h"
#include "meta/screenshots/Screenshots.h"

// What the player sees around a capture: the flash, and then a short notice or the offer to share the picture.
namespace IngameScreenshots::Views {

using Qel::Mediation::ViewMapping;

// Thumbnail and Placeholder are switched in turn: the one is active while the other isn't.
struct ThumbnailMapping : ViewMapping {
  Field<RawImage> Image{this, "Image"};
  Field<Object> Thumbnail{this, "Thumbnail"}, Placeholder{this, "Placeholder"};
};

// A picture as large as it fits, in its own shape: the window may have had another one when it was taken.
class ThumbnailView : public Qel::Mediation::Mapped<ThumbnailMapping> {
 public:
  void Render(std::shared_ptr<Texture> texture);  // none leaves it empty
  void ActivatePlaceholder();
};

struct FileSavedInfoMapping : Core::Views::TransientWindows::TransientWindowMapping {
  Field<ThumbnailMapping> Thumbnail{this, "Thumbnail"};
};

class FileSavedInfoView
    : public Qel::Mediation::Mapped<FileSavedInfoMapping,
                                    Core::Views::TransientWindows::TransientUpperWindowView> {
 public:
  void PostConstruct() override;
  void Present(std::shared_ptr<Texture> thumbnail);

 protected:
  void OnHidden() override;
  // Protected, because ShareWindowView sends and hears signals through it too.
  Injected<ScreenshotSignals> Signals{this};

 private:
  Ref<ThumbnailView> thumbnailView;
};

// Extends the notice's fields, since the inherited view looks for Thumbnail in the same template.
struct ShareWindowMapping : FileSavedInfoMapping {
  Field<Button> ShareButton{this, "ShareButton"}, CloseButton{this, "CloseButton"};
};

class ShareWindowView : public Qel::Mediation::Mapped<ShareWindowMapping, FileSavedInfoView> {
 public:
  void PostConstruct() override;
  // Hides the one-argument Present of the base, so a share window isn't shown by mistake without
  // the path to share.
  void Present(std::string shareFilePath, std::shared_ptr<Texture> thumbnail);

 private:
  void Hiding() override;

  std::string filePath;
  // Set from the first Hiding until the next Present, to send BackdropOut once.
  bool isHiding = false;
};

struct FlashMapping : ViewMapping {
  Field<::Animator> Animator{this, "Animator"};
};

struct ScreenshotMapping : ViewMapping {
  Field<Core::Views::Backdrops::SimpleBackdropMapping> Backdrop{this, "Backdrop"};
  Field<FlashMapping> Flash{this, "Flash"};
  Field<ShareWindowMapping> ShareWindow{this, "ShareWindow"};
  Field<FileSavedInfoMapping> FileSavedInfo{this, "FileSavedInfo"};
};

class ScreenshotView : public Qel::Mediation::Mapped<ScreenshotMapping> {
 public:
  void PostConstruct() override;
  void ShowFlash();
  void ShowOverlay(std::shared_ptr<Texture> thumbnail, const ScreenshotInfo& info);

 private:
  Injected<Utils::Sound::ISoundManager> SoundManager{this};
  Injected<ScreenshotSignals> Signals{this};
  Ref<Core::Views::Backdrops::SimpleBackdropView> backdrop;
  Ref<ShareWindowView> shareWindow;
  Ref<FileSavedInfoView> fileSavedInfo;
};

}  // namespace IngameScreenshots::Views
