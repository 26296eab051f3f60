#pragma once

class Context;

// What the core gives to a scene's context.
namespace Core::Bindings {

void PerformGlobal(Context& context);     // every scene
void PerformDashboard(Context& context);  // the signed-in game

}  // namespace Core::Bindings
