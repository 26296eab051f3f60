/*
 * Talks to the server about albums, owned cards and burning, and keeps the answers in models. A
 * request goes out through Ask, and its answer comes back to the handler registered for the same
 * message in PostConstruct. There an error is shown and ends the matter; otherwise the model is
 * updated or the burn announced. An update of the album also rebuilds the flat lists of its items
 * through the change signal.
 */
#include "collection/binder/Controllers.h"

#include "core/ModuleBoot.h"
#include "core/controllers/base/ApiController.h"
#include "core/models/Error.h"
#include "engine/inject/Context.h"
#include "framework/notifications/Notifier.h"

namespace VirtualBinder {

namespace {

using namespace Controllers;
using Core::Models::ShowError;

namespace Message::Binder {
// Schema, request and handler have to use the same name, hence the constants.
constexpr const char *List = "Binder.List", *OwnedCards = "Binder.OwnedCards", *BurnCard = "Binder.BurnCard";
}

// Describes the fields of each message, from the inner objects outwards. Every response adds the
// Error fields to its own, because a refusal arrives under the same message as a success.
struct BinderSchemas : Qel::Remote::Smartfox::Schema::Base::SchemaProviderAdapter {
  BinderSchemas() {
    using namespace UserInfo::UserInfoObjects;
    const BasicSchema BinderItem{{"card_id", Integer},          {"owned_amount", Integer},
                                 {"burnable", Boolean},         {"burn_value", Integer},
                                 {"unburnable_reason", String}, {"swappable", Boolean}};
    const BasicSchema BinderPage{{"page_type", String}, {"items", ArrayOf(BinderItem)}};
    const BasicSchema DirectoryEntry{{"label", String}, {"icon", String}, {"page_index", Integer}};
    const BasicSchema Overview{{"items", ArrayOf({{"card_category", String}, {"amount", Integer}})}};
    const BasicSchema Album{{"collection", String},
                            {"user_details", UserDetails},
                            {"pages", ArrayOf(BinderPage)},
                            {"directory", ArrayOf(DirectoryEntry)},
                            {"rareness_overview", Overview}};

    DescriptionFor(Message::Binder::List).Request({{"collection", String}}).Response(Error + Album);
    DescriptionFor(Message::Binder::OwnedCards).Response(Error + BasicSchema{{"items", ArrayOf(BinderItem)}});
    DescriptionFor(Message::Binder::BurnCard)
        .Request({{"card_id", Integer}})
        .Response(Error + BasicSchema{{"card_id", Integer}, {"burned_for", Integer}});
  }
};

class BinderController : public Core::Controllers::Base::ApiController, public IBinderController {
  const Models::Items& AllBinderItems() const override { return all; }
  const Models::Items& OwnedBinderItems() const override { return owned; }
  Models::BinderInfo& Info() override { return info; }
  bool isSelectedCollection() const override { return hasChosen; }
  bool WasSelected(const std::string& collection) const override { return opened.WasSelected(collection); }
  void RequestList() override { Request(info.collection()); }
  // With album A loaded, asking for B sends a request, asking for A only marks it as chosen, and
  // an empty name loads A again without marking anything. The marks are set at once and don't wait
  // for the answer, so they stay even if the server refuses.
  void RequestList(const std::string& collection) override {
    if (collection.empty()) return RequestList();
    if (collection != info.collection()) Request(collection);
    hasChosen = true;
    opened.SetSelected(collection);
  }
  void BurnCard(int cardId) override { Ask(Message::Binder::BurnCard, {{"card_id", cardId}}); }

  void PostConstruct() override {
    ListenForAnswer(Message::Binder::List, &BinderController::OnBinderList);
    ListenForAnswer(Message::Binder::BurnCard, &BinderController::OnBurnCard);
    // Registered as the first listener of the album, so that all others find the lists up to date.
    info.ChangeSignal.AddListener(lifetime, [this] { CollectItems(); });
  }
  void Request(const std::string& collection) {
    ApiObject request;
    // Without a collection the key is left out altogether, not sent as an empty text.
    if (!collection.empty()) request["collection"] = collection;
    Ask(Message::Binder::List, request);
  }
  void OnBinderList(const ServerEvent& event) {
    // The update raises ChangeSignal, and so CollectItems runs before the other listeners.
    if (!ShowError(*Notifier, event)) info.Update(event.o);
  }
  // Touches neither the album nor the lists: they show the new amounts only once they are
  // requested again.
  void OnBurnCard(const ServerEvent& event) {
    if (!ShowError(*Notifier, event)) CardBurnedSignal.Dispatch(Make<Models::BurnedCard>(event.o));
  }
  // Both lists are emptied first, or each reload would add its items to the old ones. The owned
  // items keep the order of the pages, and a card that stands on two pages is listed twice.
  void CollectItems() {
    all.Clear();
    owned.Clear();
    for (const auto& page : info.pages()) {
      for (const Models::Item& item : page->items()) {
        all.Add(item);
        if (item->owned()) owned.Add(item);
      }
    }
  }

  Injected<Qel::Notifications::INotifier> Notifier{this};
  Models::BinderInfo info;
  Models::SelectedCollections opened;
  Models::Items all, owned;
  bool hasChosen = false;
};

// Keeps a model of its own, separate from the album's: loading one doesn't refresh the other.
class OwnedCardsController : public Core::Controllers::Base::ApiController, public IOwnedCardsController {
  Models::OwnedCardsInfo& Info() override { return info; }
  void Request() override { Ask(Message::Binder::OwnedCards); }

  void PostConstruct() override {
    ListenForAnswer(Message::Binder::OwnedCards, &OwnedCardsController::OnOwnedCards);
  }
  void OnOwnedCards(const ServerEvent& event) {
    if (!ShowError(*Notifier, event)) info.Update(event.o);
  }

  Injected<Qel::Notifications::INotifier> Notifier{this};
  Models::OwnedCardsInfo info;
};

using BootCommand = Core::ModuleBoot<BinderSchemas, IBinderController, IOwnedCardsController>;

}  // namespace

// Singletons, because the models and the burn signal live in the controllers; with two instances,
// one part would listen to a signal that the other never raises. The boot command runs at the
// context's start, after all bindings are made.
void Controllers::Bind(Context& context) {
  context.injector.Bind<IBinderController>().To<BinderController>().AsSingleton();
  context.injector.Bind<IOwnedCardsController>().To<OwnedCardsController>().AsSingleton();
  context.commands.Bind(ContextEvent::Start).To<BootCommand>();
}
}  // namespace VirtualBinder
