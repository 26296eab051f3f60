#pragma once

class Context;

namespace Qel::UI {
class PrefabLoader;
}

// What the match screen shows over the pitch when the server has decided something.
namespace Match::Views::Classic::Dialogs {

void AddTo(Qel::UI::PrefabLoader& loader);  // all of them, from back to front
void Bind(Context& context);
void NameTypes();

}  // namespace Match::Views::Classic::Dialogs
