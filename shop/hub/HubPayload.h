#pragma once

#include <functional>

#include "shop/hub/Models.h"

namespace Shop::Views::Hub {

// The data of the screen "ShopHub".
struct HubPayload {
  using Finder = std::function<bool(const Models::Tile&)>;
  std::string ShopUid;  // empty: the main hub
  // The first reply scrolls to the last tile that this accepts. All copies of the payload share it, so returning to the
  // screen doesn't scroll again.
  std::shared_ptr<Finder> ScrollToTileFinder;

  static HubPayload ScrollToCard(int cardId) {
    return ToItem([cardId](const Models::ShopItem& item) { return item.card_id() == cardId; });
  }
  static HubPayload ScrollToItemType(std::string type) {
    return ToItem([type](const Models::ShopItem& item) { return item.type() == type; });
  }
  static HubPayload ScrollToTileType(std::string type) {
    return To([type](const Models::Tile& tile) { return tile.tile_type() == type; });
  }
  Finder FetchAndResetScrollTo() {
    return ScrollToTileFinder ? std::exchange(*ScrollToTileFinder, {}) : Finder();
  }

 private:
  static HubPayload To(Finder finder) { return {"", std::make_shared<Finder>(std::move(finder))}; }
  static HubPayload ToItem(std::function<bool(const Models::ShopItem&)> accepts) {
    return To([accepts](const Models::Tile& tile) {
      return tile.tile_type() == Models::TileType::Item && tile.item() && accepts(*tile.item());
    });
  }
};

}  // namespace Shop::Views::Hub
