#pragma once

class Context;

namespace Profile::Bindings {
void Perform(Context& context);  // where players sign in, and where they can ask for another name
}
