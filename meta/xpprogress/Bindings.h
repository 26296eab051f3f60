#pragma once

class Context;

namespace XpProgress::Bindings {
void Perform(Context& context);
}
