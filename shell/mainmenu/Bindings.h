#pragma once

class Context;

namespace MainMenu {

namespace Bindings {
void Perform(Context& context);  // the signed-in game
}
void RegisterMainMenuTypes();

}  // namespace MainMenu
