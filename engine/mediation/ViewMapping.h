#pragma once

#include "engine/scene/Object.h"
#include "engine/templates/Field.h"

namespace Qel::Mediation {

// The elements and settings of one screen or widget, which its template fills: see `Field`.
class ViewMapping : public Component {
 public:
  // Whether its object is active by itself, whatever its parents are.
  bool ActiveSelf() const { return GetObject().ActiveSelf(); }
  void SetActiveSelf(bool active) { GetObject().SetActive(active); }

  // Adds a view to the mapping's own object.
  template <class M>
  M* AddView() {
    return GetObject().Add<M>();
  }
};

}  // namespace Qel::Mediation
