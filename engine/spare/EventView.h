#pragma once

#include "engine/mediation/View.h"

namespace Qel::Mediation {

// A view with events of its own.
class EventView : public View {
 public:
  EventDispatcher dispatcher;
};

}  // namespace Qel::Mediation
