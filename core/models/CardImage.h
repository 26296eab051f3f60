#pragma once

#include "framework/models/Model.h"

namespace Core::Models {

// The picture of a card's face: a piece of a sheet. Two are the same picture when all three parts are equal.
class CardImage : public Qel::Models::Model {
 public:
  std::string slice_uid() const { return Val("slice_uid", "0"); }
  int slice_x_index() const { return Val("slice_x_index", 0); }
  int slice_y_index() const { return Val("slice_y_index", 0); }
};

}  // namespace Core::Models
