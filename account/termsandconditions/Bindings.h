#pragma once

class Context;

namespace TermsAndConditions::Bindings {
void Perform(Context& context);  // the scene in which players sign in
}
