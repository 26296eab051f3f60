#pragma once

#include "core/controllers/RealtimeControllers.h"
#include "core/localizers/ITypeLocalizer.h"
#include "engine/mediation/ViewMapping.h"
#include "engine/render/Label.h"
#include "engine/templates/Field.h"
#include "framework/sections/viewbased/SubSectionMediator.h"
#include "shop/hub/Controllers.h"

// The balance, in the header and in the shop.
namespace Shop::Views {

namespace MyCoinsBox {

struct MyCoinsBoxMapping : Qel::Mediation::ViewMapping {
  Field<Label> Coins{this, "Coins"};
};

class MyCoinsBoxView : public Qel::Mediation::View {
 public:
  void Render(int coins) { Get<MyCoinsBoxMapping>()->Coins->SetText(TypeLocalizer->HumanNumber(coins)); }

 private:
  Injected<Core::Localizers::ITypeLocalizer> TypeLocalizer{this};
};

class MyCoinsBoxMediator : public Qel::Mediation::Mediator {
  void OnRegister() override {
    WalletController->MyWallet.ChangeSignal.AddListener(lifetime, [this] { Render(); });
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
};

class MyWalletView : public Qel::Sections::ViewBased::SubSectionView {
 public:
  void Init() override {}
  void UpdateWallet(const Models::Wallet& wallet) {
    Get<MyWalletMapping>()->CoinsLabel->SetText(TypeLocalizer->Coins(wallet.coins()));
  }

 private:
  Injected<Core::Localizers::ITypeLocalizer> TypeLocalizer{this};
};

class MyWalletMediator : public Qel::Sections::ViewBased::SubSectionMediator {
  void Init() override {
    earlyListeners.Register(WalletController->MyWallet.ChangeSignal, [this] { Prepare(); });
  }
  void Prepare() override { View->UpdateWallet(WalletController->MyWallet); }
  Injected<MyWalletView> View{this};
  Injected<Controllers::IWalletController> WalletController{this};
};

}  // namespace Shared
}  // namespace Shop::Views
