/*
 * Holds the start sequence until the loader has reported, then settles build, logging and frame
 * rate and has the action API identify the client and its session.
 */
#include "shell/commands/BootCommand.h"

#include "core/config/AppConfig.h"
#include "engine/runtime/Runtime.h"
#include "framework/build/EngineBuildPresenter.h"
#include "framework/logging/Logger.h"
#include "framework/remote/transformers/SessionIdTransformer.h"
#include "framework/remote/transformers/UserAgentTransformer.h"

namespace Stage0::Commands {

using Qel::Logging::Level;

void BootCommand::Execute() {
  Hold();
  // The listener goes on before Load, since Loaded may be dispatched within that very call.
  Loader->Loaded.AddOnce(lifetime, [this] {
    SetUp();
    Release();
  });
  Loader->Load();
}

void BootCommand::SetUp() {
  const auto& build = *AppConfig::Build().CurrentConfig;
  Qel::Build::EngineBuildPresenter().Init(build);
  Qel::Logging::Logger::LogLevel = Loader->Info.debug() ? Level::LOG : Level::WARN;
  DeviceService->SetScreenSleepTimeout(-1);
  Runtime::Current().SetTargetFrameRate(60);
  ActionApi->AddTransformer(
      std::make_shared<Qel::Remote::Transformers::UserAgentTransformer>(DeviceService->UserAgent()));
  // The session id comes from the loader, so this cannot move ahead of Loaded.
  ActionApi->AddTransformer(
      std::make_shared<Qel::Remote::Transformers::SessionIdTransformer>(Loader->Info.session_id()));
}

}  // namespace Stage0::Commands
