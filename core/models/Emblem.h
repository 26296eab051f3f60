#pragma once

#include <array>
#include <memory>
#include <string_view>

#include "core/models/EmblemOptionInfo.h"

namespace Core::Models {

// The layers of an emblem, from back to front.
struct EmblemLayerUid {
  static constexpr std::string_view Background = "background";
  static constexpr std::string_view Icon = "icon";
  static constexpr std::string_view Shape = "shape";
  static constexpr std::string_view Deco = "deco";
  static constexpr std::array All{Background, Icon, Shape, Deco};
};

// A player's badge. A layer without an option isn't drawn.
class Emblem : public Qel::Models::Model {
 public:
  static const std::shared_ptr<Emblem>& Empty();  // never updated

  void Update(ApiObject data) override;  // the last of several options for one layer counts
  std::shared_ptr<EmblemOptionInfo> GetOptionForLayer(std::string_view layerUid) const {
    return layers.Get(layerUid);
  }
  bool Equals(const Emblem* other) const;
  ApiObject ToApi() const;

 protected:
  Dictionary<std::string, std::shared_ptr<EmblemOptionInfo>> layers;
};

// The copy that the emblem editor works on.
class EditableEmblem : public Emblem {
 public:
  void SetOptionForLayer(std::string_view layerUid, ApiObject option) {
    layers[layerUid] = Make<EmblemOptionInfo>(std::move(option));
  }
};

}  // namespace Core::Models
