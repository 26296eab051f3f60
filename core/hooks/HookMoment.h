#pragma once

namespace Core::Hooks {

// When the actions of a hook run. Each moment has a hook of its own, bound under the moment's name.
enum class HookMoment { PostLogin, PreLogout, PreCheckRememberMe };

}  // namespace Core::Hooks
