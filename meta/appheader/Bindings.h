#pragma once

class Context;

namespace AppHeader::Bindings {
void Perform(Context& context);
}
