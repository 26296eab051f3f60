#pragma once

class Context;

// The part of the module's bindings that tells the player what has happened: texts, dialogs, chat and the result.
namespace Match::Presentation {

void Perform(Context& context);
void NameTypes();

}  // namespace Match::Presentation
