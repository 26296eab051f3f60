#pragma once

#include "engine/mediation/View.h"
#include "engine/mediation/ViewMapping.h"
#include "engine/templates/Field.h"

namespace Shared::Views {

// A view whose elements stand in a mapping on the same object.
template <class Mapping>
class MappedView : public Qel::Mediation::View {
 public:
  void PostConstruct() override { ui = Get<Mapping>(); }

 protected:
  Mapping* ui = nullptr;
};

}  // namespace Shared::Views
