#pragma once

#include "framework/models/EventModel.h"

// The articles are on a web page; the game only knows what the server says about them.
namespace News {

namespace Models {

class Teaser : public Qel::Models::Model {
 public:
  std::string article_uid() const { return Val("article_uid", ""); }
  std::string title() const { return Val("title", ""); }
  std::string date() const { return Val("date", ""); }  // ready to be shown
  std::string image_url() const { return Val("image_url", ""); }
};

class SummaryInfo : public Qel::Models::EventModel {
 public:
  int total() const { return Val("total", 0); }
  int unread() const { return Val("unread", 0); }
  bool HasUnread() const { return unread() > 0; }
  std::shared_ptr<Teaser> teaser() const { return Val("teaser", std::shared_ptr<Teaser>()); }  // or none

  void Update(ApiObject data) override {
    Model::Set("teaser", {});
    Nest<Teaser>(data, "teaser");
    EventModel::Update(std::move(data));
  }
};

}  // namespace Models

namespace Controllers {

class INewsController {
 public:
  virtual ~INewsController() = default;
  virtual Models::SummaryInfo& Info() = 0;
  virtual void MarkAllAsRead() = 0;  // `Info` changes only when the server says so
};

}  // namespace Controllers
}  // namespace News
