/*
 * Wires the first scene: it names its four sections, pairs each view with its mediator, and
 * switches to the version check on start. From there the mediators choose the next section by
 * these names, so a name changed here must change there too.
 */
#include "shell/main/MainContext.h"

#include "framework/sections/ISwitcher.h"
#include "shell/GlobalBindings.h"
#include "shell/commands/SceneCommands.h"
#include "shell/main/views/Checks.h"
#include "shell/main/views/CommunicationError.h"
#include "shell/main/views/GameOver.h"

namespace Main {

void Context::MapBindings() {
  // Comes first, because the switcher is taken from the injector just below.
  GlobalBindings::Perform(*this);

  const auto switcher = injector.Get<Qel::Sections::ISwitcher>();
  switcher->Map<Views::VersionCheckView>("VersionCheck", "Main/Sections/Section - VersionCheck").AsRoot();
  switcher->Map<Views::BootCheckView>("BootCheck", "Main/Sections/Section - BootCheck");
  switcher->Map<Views::CommunicationErrorView>("CommunicationError",
                                               "Main/Sections/Section - CommunicationError");
  switcher->Map<Views::GameOverView>("GameOver", "Main/Sections/Section - GameOver");

  mediation.Bind<Views::VersionCheckView>().To<Views::VersionCheckMediator>();
  mediation.Bind<Views::BootCheckView>().To<Views::BootCheckMediator>();
  mediation.Bind<Views::CommunicationErrorView>().To<Views::CommunicationErrorMediator>();
  mediation.Bind<Views::GameOverView>().To<Views::GameOverMediator>();

  // A string literal can't be a template argument; a static array can.
  static constexpr char First[] = "VersionCheck";
  // The start event has two commands, bound in this order: the switch to the first section, then
  // tracking.
  commands.Bind(ContextEvent::Start).To<Shell::SwitchCommand<First>>().To<Shell::TrackingCommand<true>>();
}

void NameTypes() {
  // Named explicitly, since the plain class name Root is also used by the download scene.
  Class::Name<Root>("Main.Root");
  Class::Names<Views::VersionCheckMapping, Views::CommunicationErrorMapping, Views::GameOverMapping>();
}

}  // namespace Main
