#pragma once

class Context;

namespace Gigya::Bindings {
void Perform(Context& context);  // every scene
}
