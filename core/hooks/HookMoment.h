#pragma once

namespace Core::Hooks {

// When the actions of a hook run. Each moment has one of its own, bound under its name.
enum class HookMoment { PostLogin, PreLogout, PreCheckRememberMe };

}  // namespace Core::Hooks
