#pragma once

class Context;

namespace Account::Bindings {
void Perform(Context& context);  // every scene
}
