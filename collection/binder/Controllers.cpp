#include "collection/binder/Controllers.h"

#include "core/models/Error.h"

namespace VirtualBinder {

namespace {

namespace Message::Binder {
constexpr const char *List = "Binder.List", *OwnedCards = "Binder.OwnedCards", *BurnCard = "Binder.BurnCard";
}

}  // namespace

Schemas::BinderSchemas::BinderSchemas() {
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

namespace Controllers {

using Core::Models::ShowError;
using Qel::Remote::ServerEvent;

void BinderController::PostConstruct() {
  ListenForAnswer(Message::Binder::List, &BinderController::OnBinderList);
  ListenForAnswer(Message::Binder::BurnCard, &BinderController::OnBurnCard);
  // Registered as the first listener of the album, so that all others find the lists up to date.
  info.ChangeSignal.AddListener(lifetime, [this] { CollectItems(); });
}

void BinderController::RequestList(const std::string& collection) {
  if (collection.empty()) return RequestList();
  if (collection != info.collection()) Request(collection);
  hasChosen = true;
  opened.SetSelected(collection);
}

void BinderController::Request(const std::string& collection) {
  Qel::Remote::ApiObject request;
  if (!collection.empty()) request["collection"] = collection;
  Ask(Message::Binder::List, request);
}

void BinderController::OnBinderList(const ServerEvent& event) {
  if (!ShowError(*Notifier, event)) info.Update(event.o);
}

void BinderController::CollectItems() {
  all.Clear();
  owned.Clear();
  for (const auto& page : info.pages()) {
    for (const Models::Item& item : page->items()) {
      all.Add(item);
      if (item->owned()) owned.Add(item);
    }
  }
}

void BinderController::BurnCard(int cardId) { Ask(Message::Binder::BurnCard, {{"card_id", cardId}}); }

void BinderController::OnBurnCard(const ServerEvent& event) {
  if (!ShowError(*Notifier, event)) CardBurnedSignal.Dispatch(Make<Models::BurnedCard>(event.o));
}

void OwnedCardsController::PostConstruct() {
  ListenForAnswer(Message::Binder::OwnedCards, &OwnedCardsController::OnOwnedCards);
}

void OwnedCardsController::Request() { Ask(Message::Binder::OwnedCards); }

void OwnedCardsController::OnOwnedCards(const ServerEvent& event) {
  if (!ShowError(*Notifier, event)) info.Update(event.o);
}

}  // namespace Controllers
}  // namespace VirtualBinder
