/*
 * Registers the result screen, the localizers, the dialogs and the quick chat's mediators with the
 * context, and names the mapping types that belong to them. Perform() pairs each view with the
 * mediator that drives it, while NameTypes() needs no context and can run apart from it.
 */
#include "match/Presentation.h"

#include "engine/inject/Context.h"
#include "match/localizers/GameLocalizer.h"
#include "match/localizers/MatchFinishedLocalizer.h"
#include "match/views/classic/dialogs/Dialogs.h"
#include "match/views/classic/hud/QuickChat.h"
#include "match/views/matchfinished/MatchFinished.h"

namespace Match {

using namespace Localizers;
using namespace Views;
using namespace Views::Classic;

void Presentation::Perform(Context& context) {
  context.injector.Get<Qel::Sections::ISwitcher>()->Map<MatchFinished::MatchFinishedView>(
      "MatchFinished", "Match/Sections/Section - MatchFinished");
  Localizers::Bind(context.injector);
  // Users ask for the interface and share one localizer, so the implementation can be exchanged
  // here alone.
  context.injector.Bind<IMatchFinishedLocalizer>().To<MatchFinishedLocalizer>().AsSingleton();
  context.mediation.Bind<MatchFinished::MatchFinishedView>().To<MatchFinished::MatchFinishedMediator>();
  Dialogs::Bind(context);
  context.mediation.Bind<Hud::ChatBubbleView>().To<Hud::ChatBubbleMediator>();
  context.mediation.Bind<Hud::PublicChatSendView>().To<Hud::PublicChatSendMediator>();
}

void Presentation::NameTypes() {
  Class::Name<MatchFinished::MatchFinishedMapping>("MatchFinishedMapping");
  // The last argument applies to both types of this call.
  Class::Names<MatchFinished::TeamMapping, MatchFinished::Crown::CrownMapping>("MatchFinished");
  Dialogs::NameTypes();
  Chat::Views::NameTypes();
  Class::Name<Hud::ChatBubbleMapping>("Classic.ChatBubbleMapping");
}

}  // namespace Match
