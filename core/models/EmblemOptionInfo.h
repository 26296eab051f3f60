#pragma once

#include <string>
#include <vector>

#include "framework/models/IIdentificable.h"
#include "framework/models/Model.h"

namespace Core::Models {

// What one layer of an emblem shows: a drawing of the emblem atlas with a colour (0xRRGGBB) for each of its
// parts, or the picture at an address.
class EmblemOptionInfo : public Qel::Models::Model, public Qel::Models::IIdentificable {
 public:
  std::string uid() const override { return Val("uid", ""); }
  const std::vector<int>& colors() const { return Get<std::vector<int>>("colors"); }
  std::string url() const { return Val("url", ""); }
  bool HasUrl() const { return !url().empty(); }

  // Colours don't count when there is an address.
  bool Equals(const EmblemOptionInfo* other) const;
  ApiObject ToApi() const;
};

}  // namespace Core::Models
