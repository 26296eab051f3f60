/*
 * Turns shop records into the texts that the tiles and item views show. It keeps no state of its
 * own: each method reads the given record and asks the injected localizers or repositories for the
 * wording, so views can call the methods in any order.
 */
#pragma once

#include "cards/evolution/Evolution.h"
#include "core/localizers/CardLocalizer.h"
#include "core/localizers/ITypeLocalizer.h"
#include "core/services/ICardRepository.h"
#include "framework/i18n/IBabel.h"
#include "shop/hub/Models.h"

namespace Shop::Localizers {

class ShopItemLocalizer : public Injectable {
  using ShopItem = Models::ShopItem;

 public:
  // An item without a coin price gives the text for 0 coins. PriceCoinsView fills its label before
  // it hides itself, so it does call this without a price.
  std::string PriceCoins(const ShopItem& item) const {
    return TypeLocalizer->Coins(item.price_coins() ? item.price_coins()->coins() : 0);
  }
  std::string Amount(const ShopItem& item) const { return TypeLocalizer->Times(item.amount()); }
  std::string OwnedAmount(const ShopItem& item) const {
    return TypeLocalizer->Times(item.amount_already_owned());
  }
  // With 3 owned it picks the "many" text and passes the count, with 1 the "one" text, and with 0
  // the "dont_have" text.
  std::string OwnedDescription(const ShopItem& item) const {
    const int owned = item.amount_already_owned();
    if (owned > 1) return Babel->Get("store_item.purchase_overlay.already_have_many", "count", owned);
    return Babel->Get(owned == 1 ? "store_item.purchase_overlay.already_have_one"
                                 : "store_item.purchase_overlay.dont_have");
  }
  // The wording follows the amount argument, not item.amount(): 5 picks "purchased_many", 1 picks
  // "purchased_one".
  std::string Purchased(const ShopItem& item, int amount) const {
    return Babel->Get(amount > 1 ? "store_item.purchased_many" : "store_item.purchased_one", "label",
                      CardLocalizer->Label(item.card_id()), "count", amount);
  }
  // An evolution title wins if the card is known, has an evolution card and that card is found.
  // Otherwise the card's own label is used, and the card localizer receives a null pointer if the
  // repository didn't know the card.
  std::string ItemTitle(const ShopItem& item) const {
    const auto card = CardRepository->Get(item.card_id());
    const auto evolution =
        card && card->HasEvolutionCard() ? EvolutionCards->Get(card->evolution_card_id()) : nullptr;
    return evolution ? evolution->title : CardLocalizer->Label(card.get());
  }
  // The uid is the middle of the key: "400_coins" looks up "payment.product.400_coins.name".
  std::string Iap(const Models::ShopIap& iap) const {
    return Babel->Get("payment.product." + iap.uid() + ".name");
  }
  std::string IapDescription(const Models::ShopIap& iap) const {
    return Babel->Get("payment.product." + iap.uid() + ".description");
  }

 private:
  Injected<Core::Localizers::ITypeLocalizer> TypeLocalizer{this};
  Injected<Core::Localizers::ICardLocalizer> CardLocalizer{this};
  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Evolution::Controllers::ICardController> EvolutionCards{this};
  Injected<Core::Services::ICardRepository> CardRepository{this};
};

}  // namespace Shop::Localizers
