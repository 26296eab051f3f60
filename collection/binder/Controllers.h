#pragma once

#include "collection/binder/Models.h"
#include "core/controllers/base/ApiController.h"
#include "framework/notifications/Notifier.h"

namespace VirtualBinder {

namespace Schemas {
struct BinderSchemas : Qel::Remote::Smartfox::Schema::Base::SchemaProviderAdapter {
  BinderSchemas();
};
}  // namespace Schemas

// Every request blocks input until it is answered. A refusal is shown, and changes no model.
namespace Controllers {

class IBinderController {
 public:
  virtual ~IBinderController() = default;
  Signal<std::shared_ptr<Models::BurnedCard>> CardBurnedSignal;

  virtual const Models::Items& AllBinderItems() const = 0;  // of all pages, in their order
  virtual const Models::Items& OwnedBinderItems() const = 0;
  virtual Models::BinderInfo& Info() = 0;         // the album loaded last
  virtual bool isSelectedCollection() const = 0;  // whether he has chosen one since he signed in
  virtual bool WasSelected(const std::string& collection) const = 0;  // ever, on this device
  virtual void RequestList() = 0;                                     // the same album anew
  virtual void RequestList(const std::string& collection) = 0;        // his choice; loaded unless it is
  virtual void BurnCard(int cardId) = 0;  // without a question: see `BurnCardService`
};

class IOwnedCardsController {
 public:
  virtual ~IOwnedCardsController() = default;
  virtual Models::OwnedCardsInfo& Info() = 0;
  virtual void Request() = 0;
};

class BinderController : public Core::Controllers::Base::ApiController, public IBinderController {
  const Models::Items& AllBinderItems() const override { return all; }
  const Models::Items& OwnedBinderItems() const override { return owned; }
  Models::BinderInfo& Info() override { return info; }
  bool isSelectedCollection() const override { return hasChosen; }
  bool WasSelected(const std::string& collection) const override { return opened.WasSelected(collection); }
  void RequestList() override { Request(info.collection()); }
  void RequestList(const std::string& collection) override;
  void BurnCard(int cardId) override;

  void PostConstruct() override;
  void Request(const std::string& collection);
  void OnBinderList(const Qel::Remote::ServerEvent& event);
  void OnBurnCard(const Qel::Remote::ServerEvent& event);
  void CollectItems();

  Injected<Qel::Notifications::INotifier> Notifier{this};
  Models::BinderInfo info;
  Models::SelectedCollections opened;
  Models::Items all, owned;
  bool hasChosen = false;
};

class OwnedCardsController : public Core::Controllers::Base::ApiController, public IOwnedCardsController {
  Models::OwnedCardsInfo& Info() override { return info; }
  void Request() override;

  void PostConstruct() override;
  void OnOwnedCards(const Qel::Remote::ServerEvent& event);

  Injected<Qel::Notifications::INotifier> Notifier{this};
  Models::OwnedCardsInfo info;
};

}  // namespace Controllers
}  // namespace VirtualBinder
