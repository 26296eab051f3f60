/*
 * Passes the file and text on to the engine's `Desktop` system, looked up at each call.
 */
#include "core/services/ShareService.h"

#include "engine/device/Desktop.h"
#include "engine/runtime/Runtime.h"

namespace Core::Services {

void PlatformShareService::Share(const std::string& filePath, const std::string& text) {
  Runtime::Current().System<Desktop>().Share(filePath, text);
}

}  // namespace Core::Services
