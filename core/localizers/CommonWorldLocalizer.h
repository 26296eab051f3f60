/*
 * Supplies the tooltips for the home screen. Each public method only picks keys and leaves the
 * lookup to `Tip`, either directly or through `TitleAndInfo`, for areas that have both texts under
 * their own name.
 */
#pragma once

#include <string>

#include "engine/inject/Injected.h"
#include "framework/i18n/IBabel.h"
#include "framework/ui/tooltip/TooltipArea.h"

namespace Core::Localizers {

// What the places of the home screen are for.
class CommonWorldLocalizer : public Injectable {
 public:
  using Tooltip = Qel::UI::Tooltip::TooltipInfo;

  // Title and info lie under different paths here, so `TitleAndInfo` can't build the keys.
  Tooltip ActivateCards() const { return Tip("card_building.sub.activate_card", "activate_card.info"); }
  Tooltip Community() const { return TitleAndInfo("community"); }
  Tooltip Cups() const { return TitleAndInfo("cups"); }
  Tooltip Lineups() const { return TitleAndInfo("lineup"); }
  // The key is the area's name among the texts, which can differ from the method's.
  Tooltip Matches() const { return TitleAndInfo("stadium"); }
  Tooltip Prizes() const { return Tip("office.sub.prizes"); }
  Tooltip Settings() const { return Tip("office.sub.settings"); }
  Tooltip Credits() const { return Tip("office.sub.credits"); }
  Tooltip Ranking() const { return Tip("office.sub.ranking"); }
  Tooltip Rules() const { return Tip("office.sub.tutorial"); }
  Tooltip Saga() const { return TitleAndInfo("saga"); }
  Tooltip Shop() const { return TitleAndInfo("shop"); }
  Tooltip Training() const { return TitleAndInfo("training"); }
  Tooltip VirtualBinder() const { return Tip("card_building.sub.binder"); }

 private:
  // "shop" leads to "main.home_tip.shop.title" and "main.home_tip.shop.info".
  Tooltip TitleAndInfo(const std::string& area) const { return Tip(area + ".title", area + ".info"); }
  Tooltip Tip(const std::string& title, const std::string& info = "") const;
  Injected<Qel::I18n::IBabel> Babel{this};
};

}  // namespace Core::Localizers
