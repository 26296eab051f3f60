#pragma once

#include "framework/modelpersistence/ModelPersistence.h"
#include "framework/models/IIdentificable.h"
#include "social/userinfo/UserDetailsInfo.h"

// The albums as the server lays them out. The client neither sorts nor filters them.
namespace VirtualBinder::Models {

using Qel::Models::EventModel;
using Qel::Models::Model;
using UserInfo::Models::UserDetailsInfo;

struct PageType {
  static constexpr std::string_view Left = "left", Right = "right", Double = "double";
};
struct PageTurn {
  static constexpr std::string_view None = "NO_turn", ToLeft = "Turn_to_Left", ToRight = "Turn_to_Right";
};

// One slot of an album. Each reply makes new ones, and they are told apart by identity.
class BinderItem : public EventModel, public Qel::Models::IIdentificable {
 public:
  int card_id() const { return Val("card_id", -1); }
  int owned_amount() const { return Val("owned_amount", 0); }
  bool burnable() const { return Val("burnable", false); }
  int burn_value() const { return Val("burn_value", 0); }  // coins
  std::string unburnable_reason() const { return Val("unburnable_reason", ""); }
  bool swappable() const { return Val("swappable", false); }
  bool owned() const { return owned_amount() > 0; }
  std::string uid() const override { return std::to_string(card_id()); }
};
using Item = std::shared_ptr<BinderItem>;
using Items = List<Item>;

// A model whose "items" each update replaces.
template <class Base, class Entry>
class WithItems : public Base {
 public:
  const auto& items() const { return this->template Get<List<std::shared_ptr<Entry>>>("items"); }
  void Update(ApiObject data) override {
    if (!data.Has("items")) data["items"] = Value();
    Base::template NestAll<Entry>(data, "items");
    Base::Update(std::move(data));
  }
};

class BinderPage : public WithItems<EventModel, BinderItem> {
 public:
  std::string page_type() const { return Val("page_type", std::string(PageType::Double)); }
};
using Pages = List<std::shared_ptr<BinderPage>>;

class DirectoryEntry : public EventModel {
 public:
  std::string label() const { return Val("label", ""); }
  std::string icon() const { return Val("icon", ""); }  // a club's uid
  int page_index() const { return Val("page_index", -1); }
};

class CardCategoryOverviewItem : public Model {
 public:
  std::string card_category() const { return Val("card_category", ""); }
  int amount() const { return Val("amount", 0); }
};
class CardCategoryOverview : public WithItems<Model, CardCategoryOverviewItem> {};

// The album of one collection. An update replaces all of it, except a collection that it doesn't name.
class BinderInfo : public EventModel {
 public:
  std::string collection() const { return Val("collection", ""); }
  auto user_details() const { return Val("user_details", Make<UserDetailsInfo>()); }
  auto card_category_overview() const { return Val("rareness_overview", Make<CardCategoryOverview>()); }
  const Pages& pages() const { return Get<Pages>("pages"); }
  const auto& directory() const { return Get<List<std::shared_ptr<DirectoryEntry>>>("directory"); }

  void Update(ApiObject data) override;
};

class OwnedCardsInfo : public WithItems<EventModel, BinderItem> {};

class BurnedCard : public Model {
 public:
  int card_id() const { return Val("card_id", -1); }
  int burned_for() const { return Val("burned_for", -1); }  // coins
};

// The collections whose albums have been opened on this device.
class SelectedCollections : public Model {
 public:
  SelectedCollections();
  std::string selected_collections() const { return Val("selected_collections", ""); }  // "<one><other>"
  bool WasSelected(const std::string& collection) const;
  bool SetSelected(const std::string& collection);  // false when it was already

 private:
  Qel::ModelPersistence::ModelPersistence persistence;
};

}  // namespace VirtualBinder::Models
