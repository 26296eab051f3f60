/*
 * Wires the divisions hub into a context and holds the controller that talks to the server. A
 * request blocks input and asks for its message; the reply frees the input and updates the
 * Overview or Standings model, which the mediators read. Perform maps the section and binds
 * controller, signals and mediators, and the boot command with the message schemas runs when the
 * context starts.
 */
#include "social/divisions/Bindings.h"

#include "core/ModuleBoot.h"
#include "core/controllers/base/ApiController.h"
#include "engine/inject/Context.h"
#include "social/divisions/HubView.h"

namespace Divisions {

namespace {

namespace Message {
constexpr const char *Overview = "Divisions.Hub.Overview", *Standings = "Divisions.Hub.Standings";
}

// Describes both messages field by field. A key that HubController puts into a payload has to
// match a name and type given here.
struct DivisionsSchemas : Qel::Remote::Smartfox::Schema::Base::SchemaProviderAdapter {
  DivisionsSchemas() {
    using namespace UserInfo::UserInfoObjects;
    const BasicSchema division{{"uid", String}, {"name", String}, {"icon", String}, {"level", Integer}};
    const BasicSchema season{{"uid", String}, {"name", String}, {"ends_at", String}, {"current", Boolean}};
    // Used twice in the response, for the rows of the table and for the player's own standing.
    const BasicSchema standing{{"rank", Integer}, {"user_details", UserDetails}, {"type", String}};
    const BasicSchema page{{"next", Integer}, {"prev", Integer}, {"current", Integer}, {"own", Integer}};
    DescriptionFor(Message::Overview).Response({{"divisions", ArrayOf(division)}});
    DescriptionFor(Message::Standings)
        .Request({{"division_uid", String}, {"season_uid", String}, {"page", Integer}})
        .Response({{"division", division},
                   {"season", season},
                   {"available_seasons", ArrayOf(season)},
                   {"entries", ArrayOf(standing)},
                   {"own", standing},
                   {"own_missing_reason", String},
                   {"page", page}});
  }
};

// The two requests run in parallel, so each blocks input under a name of its own.
class HubController : public Core::Controllers::Base::ApiController, public Controllers::IHubController {
  void PostConstruct() override {
    Listen(Message::Overview, &HubController::OnOverview);
    Listen(Message::Standings, &HubController::OnStandings);
  }

  void RequestOverview() override {
    // Input is blocked before the request goes out. The address of the model serves as the name of
    // the block, so the handler has to finish with the same address.
    Suspender->Delay(&Overview, false);
    Api->Ask(Message::Overview, {}, lifetime);
  }
  void RequestStandings(const Request& request) override {
    // Fields that aren't set are left out instead of being sent empty. A request with just the
    // division "d1" carries division_uid alone, and a default request carries nothing.
    ApiObject payload;
    if (request.page) payload["page"] = *request.page;
    if (!request.division.empty()) payload["division_uid"] = request.division;
    if (!request.season.empty()) payload["season_uid"] = request.season;
    Suspender->Delay(&Standings, false);
    Api->Ask(Message::Standings, payload, lifetime);
  }

  void OnOverview(const ServerEvent& event) {
    Suspender->Finish(&Overview);
    Overview.Update(event.o);
  }
  void OnStandings(const ServerEvent& event) {
    // Has to name the same model as the Delay in RequestStandings, because the overview may still
    // be on its way under its own block.
    Suspender->Finish(&Standings);
    Standings.Update(event.o);
  }
};

using BootCommand = Core::ModuleBoot<DivisionsSchemas, Controllers::IHubController>;

}  // namespace

using namespace Views;

void Bindings::Perform(Context& context) {
  context.injector.Get<Qel::Sections::ISwitcher>()->Map<HubView>("Divisions.Hub",
                                                                 "Divisions/Sections/Section - DivisionsHub");
  // A singleton, because the hub and the selection dialog must read the same Overview and
  // Standings.
  context.injector.Bind<Controllers::IHubController>().To<HubController>().AsSingleton();
  // Shared as well: the views dispatch on the same object the mediators listen to. With an
  // instance for each of them, no tap would arrive.
  context.injector.Bind<HubSignals>().AsSingleton();
  context.mediation.Bind<DivisionSelectionView>().To<DivisionSelectionMediator>();
  context.mediation.Bind<HubView>().To<HubMediator>();
  context.commands.Bind(ContextEvent::Start).To<BootCommand>();
}

void Bindings::NameTypes() {
  Class::Names<HubMapping, HeaderMapping, StandingsMapping, LevelMapping>("Divisions");
  Class::Names<DivisionStandingMapping, DivisionSelectionMapping, DivisionMapping>();
}

}  // namespace Divisions
