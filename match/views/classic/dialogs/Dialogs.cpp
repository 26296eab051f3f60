/*
 * Ties the dialogs into the match screen: AddTo gives each view its prefab path, Bind gives it its
 * mediator, and NameTypes registers names for the mappings and components. AddTo and Bind list the
 * same six views, so a new dialog has to be entered in both.
 */
#include "match/views/classic/dialogs/Dialogs.h"

#include "engine/inject/Context.h"
#include "engine/templates/Elements.h"
#include "framework/ui/PrefabLoader.h"
#include "match/views/classic/dialogs/Announcements.h"
#include "match/views/classic/dialogs/FoulRoundEval.h"
#include "match/views/classic/dialogs/RegularRoundEval.h"

namespace Match::Views::Classic::Dialogs {

void AddTo(Qel::UI::PrefabLoader& loader) {
  const std::string folder = "Match/Classic/Dialogs/";
  // The order of these calls is the order of the layers, so the timeout notice, which comes last,
  // lies in front of the others.
  loader.Register<CoinFlipView>(folder + "CoinFlip")
      .Register<RevealCardView>(folder + "RevealCard")
      .Register<TurnIndicatorView>(folder + "TurnIndicator")
      .Register<RegularRoundEval::RegularRoundEvalView>(folder + "RegularEval")
      .Register<FoulRoundEval::FoulRoundEvalView>(folder + "FoulEval")
      .Register<TimeoutNotificationView>(folder + "TimeoutNotification");
}

void Bind(Context& context) {
  auto& mediation = context.mediation;
  mediation.Bind<CoinFlipView>().To<CoinFlipMediator>();
  mediation.Bind<RevealCardView>().To<RevealCardMediator>();
  mediation.Bind<TurnIndicatorView>().To<TurnIndicatorMediator>();
  mediation.Bind<RegularRoundEval::RegularRoundEvalView>().To<RegularRoundEval::RegularRoundEvalMediator>();
  mediation.Bind<FoulRoundEval::FoulRoundEvalView>().To<FoulRoundEval::FoulRoundEvalMediator>();
  // This view is an alias of NoticeView. Another notice with the same sound and mapping would be
  // the same type, and would need a class of its own to get its own mediator.
  mediation.Bind<TimeoutNotificationView>().To<TimeoutNotificationMediator>();
}

void NameTypes() {
  Class::Names<CoinFlipMapping, RevealCardMapping, NoticeMapping, TurnIndicatorMapping>("Classic");

  // Qualified, because the regular round has a TeamMapping too, which the plain name further down
  // refers to.
  Class::Name<FoulRoundEval::FoulRoundEvalMapping>("FoulEval.Mapping");
  Class::Name<FoulRoundEval::TeamMapping>("FoulEval.TeamMapping");

  using namespace RegularRoundEval;
  Class::Name<RegularRoundEvalMapping>("RegularEval.Mapping");
  Class::Names<TeamMapping, TeamPointsMapping, ChangeMapping, CardSFXMapping, CardSFXComponents>(
      "RegularEval");
  Elements::Add<DissolvingImage, ComposedCardRenderer::Behaviours::EngineUICardImage>("DissolvingCardImage");
}

}  // namespace Match::Views::Classic::Dialogs
