#include "meta/appheader/AppHeaderActions.h"

#include "shop/hub/HubPayload.h"

namespace AppHeader::Controllers {

namespace {

// A copy, because the action may switch screens, which resets the field while it runs.
bool Runs(Callback<> action) {
  if (!action.Alive()) return false;
  action();
  return true;
}

}  // namespace

void AppHeaderActions::PostConstruct() {
  Switcher->Signals.FromStart.AddListener(lifetime, [this] { Forget(); });
  Controller->BackSignal.AddListener(lifetime, [this] {
    if (!Runs(specialBackAction)) Switcher->Back();
  });
  Controller->MoreSignal.AddListener(lifetime, [this] { Runs(specialMoreAction); });
  Controller->FriendsSignal.AddListener(lifetime, [this] {
    if (!Runs(specialFriendsAction)) ToFriends();
  });
  Controller->StoreSignal.AddListener(lifetime, [this] {
    if (!Runs(specialStoreAction)) ToStore();
  });
}

void AppHeaderActions::Forget() { specialBackAction = specialMoreAction = specialFriendsAction = {}; }

void AppHeaderActions::ToFriends() {
  if (GameConfigController->Config().beginners_mode()->enabled()) {
    Switcher->To("StartConnect");
  } else {
    FriendsListPresenter->Show();
  }
}

// Opening the store from the store replaces the screen, so that the way back has only one.
void AppHeaderActions::ToStore() {
  static const std::string Store = "ShopHub";
  const auto current = Switcher->Current();
  const Value toCoins =
      Value::Of(Shop::Views::Hub::HubPayload::ScrollToTileType(Shop::Models::TileType::BuyCoins));
  current && current->Name == Store ? Switcher->ForgetAndTo(Store, toCoins) : Switcher->To(Store, toCoins);
}

}  // namespace AppHeader::Controllers
