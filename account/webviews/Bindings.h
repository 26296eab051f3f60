#pragma once

class Context;

namespace WebViews::Bindings {
void Perform(Context& context);  // every scene
}
