#pragma once

#include "base/collections/Queue.h"
#include "base/signals/Signal.h"
#include "framework/models/Model.h"

namespace Announcements {

namespace Models {

// Its texts are shown as the server has sent them.
class Announcement : public Qel::Models::Model {
 public:
  class Link : public Model {
   public:
    std::string url() const { return Val("url", ""); }
    std::string label() const { return Val("label", ""); }
  };

  std::string uid() const { return Val("uid", ""); }
  std::string title() const { return Val("title", ""); }
  std::string text() const { return Val("text", ""); }
  std::string image_url() const { return Val("image_url", ""); }
  std::shared_ptr<Link> link() const { return Val("link", std::shared_ptr<Link>()); }  // or none
  bool HasImage() const { return !image_url().empty(); }
  bool HasLink() const { return link() != nullptr; }

  void Update(ApiObject data) override {
    Set("link", {});
    Nest<Link>(data, "link");
    Model::Update(std::move(data));
  }
};

}  // namespace Models

namespace Controllers {

class IAnnouncementController {
 public:
  virtual ~IAnnouncementController() = default;
  Queue<std::shared_ptr<Models::Announcement>> Announcements;  // received, and not shown yet
  Signal<> AnnouncementSignal;                                 // one more has come
  virtual void Seen(const std::string& uid) = 0;
};

}  // namespace Controllers
}  // namespace Announcements
