#pragma once

#include <string>

namespace SwapMarket::Views::EditOrCreate {

// Opens "SwapMarket.EditOrCreate": with a card to offer, or with a request to edit.
struct EditOrCreatePayload {
  int PrefilledOffer = -1;
  std::string SwapRequestToEdit;
};

}  // namespace SwapMarket::Views::EditOrCreate
