#pragma once

#include "collection/binder/Models.h"

namespace VirtualBinder::Signals {

// What the player does on the album's screen.
struct BinderSignals {
  Signal<Models::Item> SwitchLightboxItem, BurnItemSignal, SwapItemSignal;
  Signal<std::string> SelectBinderSignal;  // with the collection
  Signal<> OpenBinderSelectionSignal, CloseBinderSelectionSignal;
  Signal<> OpenDirectorySignal, PreviousPageSignal, NextPageSignal, FirstPageSignal, LastPageSignal;
  Signal<int> PageIndexSignal;
  Signal<> ToOwnedCards;
  Signal<> OpenCardCategoryOverview, CloseCardCategoryOverview;
};

}  // namespace VirtualBinder::Signals
