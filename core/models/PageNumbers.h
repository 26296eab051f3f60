#pragma once

#include "framework/models/Model.h"

namespace Core::Models {

// The "page" of an answer: where it stands in a list that the server pages. Pages count from 1.
struct PageNumbers : Qel::Models::Model {
  static constexpr int PageNotAvailable = -1;

  int current() const { return Val("current", 1); }
  int prev() const { return Val("prev", PageNotAvailable); }
  int next() const { return Val("next", PageNotAvailable); }
};

}  // namespace Core::Models
