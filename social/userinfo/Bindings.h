#pragma once

class Context;

namespace UserInfo::Bindings {
void Perform(Context& context);
}
