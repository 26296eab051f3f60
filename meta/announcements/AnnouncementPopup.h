#pragma once

#include "core/views/remoteimage/EngineUIRemoteImage.h"
#include "engine/mediation/Mapped.h"
#include "engine/render/Label.h"
#include "engine/templates/Field.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/queues/IQueueable.h"
#include "meta/announcements/Announcement.h"

// The dialog of an announcement. It leaves out the parts that the announcement doesn't have.
namespace Announcements::Views {

struct ImageMapping : Qel::Mediation::ViewMapping {
  Field<Core::Views::RemoteImage::EngineUIRemoteImage> Image{this, "Image"};
};
class ImageView : public Qel::Mediation::Mapped<ImageMapping> {
 public:
  void Render(const Models::Announcement& announcement);
};

struct LinkMapping : Qel::Mediation::ViewMapping {
  Field<::Label> Label{this, "Label"};
  Field<Button> LinkButton{this, "LinkButton"};
};
class LinkView : public Qel::Mediation::Mapped<LinkMapping> {
 public:
  void PostConstruct() override;
  void Render(const Models::Announcement& announcement);

 private:
  std::shared_ptr<Models::Announcement::Link> link;
};

struct AnnouncementPopupMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<CanvasGroup> Backdrop{this, "Backdrop"};
  Field<Button> CloseButton{this, "CloseButton"};
  Field<Label> TitleText{this, "TitleText"};
  Field<Label> MessageText{this, "MessageText"};
  Field<Object> MessageHolder{this, "MessageHolder"};
  Field<Object> SeparatorHolder{this, "SeparatorHolder"};
  Field<ImageMapping> Image{this, "Image"};
  Field<LinkMapping> Link{this, "Link"};
};
class AnnouncementPopupView : public Qel::Mediation::Mapped<AnnouncementPopupMapping> {
 public:
  // The step comes in, waits for the player, goes out and destroys the dialog.
  Qel::Queues::Step Present(const Models::Announcement& announcement);

 private:
  void Render(const Models::Announcement& announcement);
};

class AnnouncementPopupPresenter {
 public:
  static constexpr const char* PopupPrefab = "Announcements/Popups/Popup - Announcement";
  void Show(const Models::Announcement& announcement, Lifetime& lifetime, std::function<void()> done);
};

}  // namespace Announcements::Views

namespace Announcements {

// Shows announcements one at a time. They have a queue of their own and don't wait for the game's other popups.
class AnnouncementObserver : public Service {
 public:
  std::shared_ptr<Models::Announcement> RecentAnnouncement;  // the one shown last

 private:
  void PostConstruct() override;
  void ShowNext();

  bool busy = false;
  Injected<Controllers::IAnnouncementController> Controller{this};
  Injected<Views::AnnouncementPopupPresenter> PopupPresenter{this};
};

}  // namespace Announcements
