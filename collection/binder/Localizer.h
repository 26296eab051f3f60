/*
 * Builds the texts of the album's screen and of burning from translation keys and the player's
 * figures. Callers use the interface, as the overrides are private in the implementation. The
 * labels about collected cards take details that may be null, and look up the entry of one
 * collection in them. Where there is no such entry, they return an empty text or a placeholder.
 */
#pragma once

#include "collection/binder/Models.h"
#include "core/controllers/RealtimeControllers.h"
#include "core/localizers/ITypeLocalizer.h"
#include "framework/i18n/IBabel.h"

namespace VirtualBinder::Localizers {

class IVirtualBinderLocalizer {
 public:
  using Details = const Models::UserDetailsInfo*;  // or none

  virtual ~IVirtualBinderLocalizer() = default;
  virtual std::string BinderTitleLabel(const std::string& collection) const = 0;
  virtual std::string CardAmountLabel(Details details, const std::string& collection) const = 0;
  virtual std::string CardAmountWithPercentageLabel(Details details, const std::string& collection) const = 0;
  virtual std::string CardPercentageLabel(Details details, const std::string& collection) const = 0;
  virtual std::string CardPercentagePlaceholder() const = 0;
  virtual std::string CardTypeLabel(const std::string& cardSubType) const = 0;
  virtual std::string CardNumbersRange(const std::string& first, const std::string& last) const = 0;
  virtual std::string PaginationInfoLabel(int currentPageNumber, int lastPageNumber) const = 0;
  virtual std::string BurnCardPopupLabel(int burnValue) const = 0;
  virtual std::string BurnCardSuccesfulNotification(const Models::BurnedCard& card) const = 0;
};

class VirtualBinderLocalizer : public Injectable, public IVirtualBinderLocalizer {
  std::string BinderTitleLabel(const std::string& collection) const override {
    // The collection's own name is used only if the game runs several collections side by side and
    // one is given; otherwise the general title stands.
    const bool hasOwnName = GameConfigController->Config().HasParallelCardCollection() && !collection.empty();
    return Babel->Get(hasOwnName ? "type.collection." + collection : "virtual_binder.title");
  }
  std::string CardAmountLabel(Details details, const std::string& collection) const override {
    return Amount("virtual_binder.amount", details, collection);
  }
  std::string CardAmountWithPercentageLabel(Details details, const std::string& collection) const override {
    return Amount("virtual_binder.amount_with_perc", details, collection);
  }
  std::string CardPercentageLabel(Details details, const std::string& collection) const override {
    // Missing details and a collection without an entry are treated alike. Unlike the amounts,
    // which become empty, the percentage then shows its placeholder.
    const auto cards = details ? details->CollectedCardsOfCollection(collection) : nullptr;
    return cards ? TypeLocalizer->Percentage(cards->Percentage()) : CardPercentagePlaceholder();
  }
  std::string CardPercentagePlaceholder() const override {
    return Babel->Get("type.percentage", "perc", "...");
  }
  std::string CardTypeLabel(const std::string& cardSubType) const override {
    // An empty type has no label; without this check, the key would end in a bare dot.
    return cardSubType.empty() ? "" : Babel->Get("card_filter.type." + cardSubType);
  }
  std::string CardNumbersRange(const std::string& first, const std::string& last) const override {
    // The ends are texts and are compared as such. "12" and "12" give "12", "12" and "30" give the
    // range text, and one empty end makes the whole label empty.
    if (first.empty() || last.empty()) return "";
    return first == last ? first
                         : Babel->Get("virtual_binder.card_numbers_range", "first", first, "last", last);
  }
  std::string PaginationInfoLabel(int currentPageNumber, int lastPageNumber) const override {
    return TypeLocalizer->Pagination(currentPageNumber, lastPageNumber);
  }
  std::string BurnCardPopupLabel(int burnValue) const override {
    // This is the value offered before the burn. The notice below takes burned_for from the
    // server's answer instead, so it tells what was really paid.
    return Babel->Get("virtual_binder.confirm_burn", "coins", TypeLocalizer->HumanNumber(burnValue));
  }
  std::string BurnCardSuccesfulNotification(const Models::BurnedCard& card) const override {
    return Babel->Get("virtual_binder.burn_done", "coins", TypeLocalizer->HumanNumber(card.burned_for()));
  }

  // Serves both amount labels, which differ only in their key: each text gets the same three
  // values and can use those it needs. The percentage goes in as it is, while CardPercentageLabel
  // has it formatted by the type localizer.
  std::string Amount(const char* key, Details details, const std::string& collection) const {
    const auto cards = details ? details->CollectedCardsOfCollection(collection) : nullptr;
    if (!cards) return "";
    return Babel->Get(key, "amount", cards->collected(), "total", cards->total(), "perc",
                      cards->Percentage());
  }

  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
  Injected<Core::Localizers::ITypeLocalizer> TypeLocalizer{this};
};

}  // namespace VirtualBinder::Localizers
