#pragma once

class Context;

namespace Dashboard {

// Stands in for modules that this version of the game doesn't have yet, with answers that say so at once: nothing is
// due, nothing is offered, and entering leads nowhere.
void BindLaterModules(::Context& context);

}  // namespace Dashboard
