/*
 * Shows the coin balance in two views, each fed by a mediator that reads MyWallet from the wallet
 * controller and repaints on its ChangeSignal. The views format the number and keep no balance of
 * their own. The second one can also lead to buying coins: a click travels through GetCoinsSignal
 * to the mediator, which switches to "GetCoins".
 */
#pragma once

#include "core/controllers/RealtimeControllers.h"
#include "core/localizers/ITypeLocalizer.h"
#include "engine/mediation/Mapped.h"
#include "engine/render/Label.h"
#include "engine/templates/Field.h"
#include "engine/ui/Button.h"
#include "framework/sections/ISwitcher.h"
#include "framework/sections/viewbased/SubSectionMediator.h"
#include "framework/ui/UIHelper.h"
#include "shop/hub/Controllers.h"

// The balance, in the header and in the shop.
namespace Shop::Views {

namespace MyCoinsBox {

struct MyCoinsBoxMapping : Qel::Mediation::ViewMapping {
  Field<Label> Coins{this, "Coins"};
};

class MyCoinsBoxView : public Qel::Mediation::Mapped<MyCoinsBoxMapping> {
 public:
  void Render(int coins) { ui->Coins->SetText(TypeLocalizer->HumanNumber(coins)); }

 private:
  Injected<Core::Localizers::ITypeLocalizer> TypeLocalizer{this};
};

class MyCoinsBoxMediator : public Qel::Mediation::Mediator {
  void OnRegister() override {
    WalletController->MyWallet.ChangeSignal.AddListener(lifetime, [this] { Render(); });
    // The signal tells of later changes, so without this call a balance that is already known
    // would stay unseen until the next one.
    Render();
  }
  void Render() { View->Render(WalletController->MyWallet.coins()); }
  Injected<MyCoinsBoxView> View{this};
  Injected<Controllers::IWalletController> WalletController{this};
};

}  // namespace MyCoinsBox

namespace Shared {

struct MyWalletMapping : Qel::Mediation::ViewMapping {
  Field<Label> CoinsLabel{this, "CoinsLabel"};
  // A layout may leave out the holder and the button, so the view tests each before using it.
  Field<Object> GetCoinsHolder{this, "GetCoinsHolder", Optional};
  Field<Button> GetCoinsButton{this, "GetCoinsButton", Optional};
};

class MyWalletView
    : public Qel::Mediation::Mapped<MyWalletMapping, Qel::Sections::ViewBased::SubSectionView> {
 public:
  Signal<> GetCoinsSignal;

  void Init() override {
    if (const auto& button = ui->GetCoinsButton) UIHelper::DetectClick(*button, {lifetime, GetCoinsSignal});
  }
  void UpdateWallet(const Models::Wallet& wallet, bool canPurchaseCoins) {
    ui->CoinsLabel->SetText(TypeLocalizer->Coins(wallet.coins()));
    if (ui->GetCoinsHolder) ui->GetCoinsHolder->SetActive(canPurchaseCoins);
  }

 private:
  Injected<Core::Localizers::ITypeLocalizer> TypeLocalizer{this};
};

class MyWalletMediator : public Qel::Sections::ViewBased::SubSectionMediator {
  void Init() override {
    // Prepare serves both as the base class's hook and as the handler for a changed balance, so
    // both paint the same way.
    earlyListeners.Register(WalletController->MyWallet.ChangeSignal, [this] { Prepare(); });
    listeners.Register(View->GetCoinsSignal, [this] { Switcher->To("GetCoins"); });
  }
  void Prepare() override {
    const auto iap = GameConfigController->Config().iap();
    // Both flags must be set: if purchases are allowed but coin purchases aren't, the holder is
    // hidden and the balance still shows.
    View->UpdateWallet(WalletController->MyWallet, iap->can_purchase() && iap->can_purchase_coins());
  }
  Injected<MyWalletView> View{this};
  Injected<Controllers::IWalletController> WalletController{this};
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
  Injected<Qel::Sections::ISwitcher> Switcher{this};
};

}  // namespace Shared
}  // namespace Shop::Views
