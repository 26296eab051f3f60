/*
 * Shows one product with a buy button and passes a click on to the purchase. The view holds a copy
 * of the product and signals BuyProduct, the mediator starts the purchase, and at its end it
 * refreshes the view and signals FinishedPurchase. Until Fill has found a product, the view shows
 * itself as not available.
 */
#pragma once

#include "engine/mediation/Mapped.h"
#include "engine/render/Label.h"
#include "engine/ui/Button.h"
#include "framework/ui/UIHelper.h"
#include "shop/iap/Payments.h"

namespace InAppPurchase::Views {

// The labels may be missing in a layout, and Refresh checks for that. The other fields are used
// unchecked, so each layout must have them.
struct SingleProductMapping : Qel::Mediation::ViewMapping {
  Field<Object> NotAvailable{this, "NotAvailable"}, Available{this, "Available"};
  Field<Button> BuyButton{this, "BuyButton"};
  Field<Label> TitleLabel{this, "TitleLabel", Optional}, DescriptionLabel{this, "DescriptionLabel", Optional},
      PriceLabel{this, "PriceLabel", Optional};
};

// One product of the store with its price, for other screens to embed.
class SingleProductView : public ::Qel::Mediation::Mapped<SingleProductMapping> {
 public:
  Signal<Models::AvailableProduct> BuyProduct;
  Signal<> FinishedPurchase;  // also a deferred or failed one

  void PostConstruct() override {
    UIHelper::DetectClick(*ui->BuyButton, {lifetime, [this] {
                                             if (product) BuyProduct.Dispatch(*product);
                                           }});
    Refresh();
  }
  void Fill(const std::string& productUid) {
    const auto* found = ProductsController->FindByUid(productUid);
    // Copies the product, because the controller refills its list. An unknown uid clears the view.
    product = found ? std::optional(*found) : std::nullopt;
    Refresh();
  }
  // Asks anew whether the SKU can be bought, so it must run again after a purchase.
  void Refresh() {
    const bool isPurchasable = product && ProductsController->CanPurchase(product->sku);
    ui->Available->SetActive(isPurchasable);
    ui->NotAvailable->SetActive(!isPurchasable);
    if (ui->TitleLabel) ui->TitleLabel->SetText(product ? product->title : "");
    if (ui->DescriptionLabel) ui->DescriptionLabel->SetText(product ? product->description : "");
    if (ui->PriceLabel) ui->PriceLabel->SetText(product ? product->price : "");
  }

 private:
  Injected<Controllers::IProductsController> ProductsController{this};
  std::optional<Models::AvailableProduct> product;
};

class SingleProductMediator : public Qel::Mediation::Mediator {
  void OnRegister() override {
    View->BuyProduct.AddListener(lifetime, [this](const Models::AvailableProduct& product) {
      PurchaseAProduct->Buy(product, {lifetime, [this] {
                                        // Refreshes first, so that listeners of FinishedPurchase
                                        // find the view up to date.
                                        View->Refresh();
                                        View->FinishedPurchase.Dispatch();
                                      }});
    });
  }
  Injected<SingleProductView> View{this};
  Injected<Services::IPurchaseAProduct> PurchaseAProduct{this};
};

}  // namespace InAppPurchase::Views
