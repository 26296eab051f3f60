/*
 * Makes a collection of cards a type with its own name.
 */
#pragma once

#include "core/models/Card.h"

namespace Core::Models {

class CardList : public Qel::Models::Collection<Card> {
 public:
  using Collection::Collection;
};

}  // namespace Core::Models
