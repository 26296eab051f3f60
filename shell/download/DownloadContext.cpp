/*
 * Sets up the download scene: global bindings first, then a start command that switches to the
 * "Download" section.
 */
#include "shell/download/DownloadContext.h"

#include "shell/GlobalBindings.h"
#include "shell/commands/SceneCommands.h"

namespace Download {

void Context::MapBindings() {
  GlobalBindings::Perform(*this);
  static constexpr char First[] = "Download";
  commands.Bind(ContextEvent::Start).To<Shell::SwitchCommand<First>>();
}

}  // namespace Download
