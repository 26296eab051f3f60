#include "social/rankings/Bindings.h"

#include "core/ModuleBoot.h"
#include "engine/inject/Context.h"
#include "social/rankings/RankingsView.h"

namespace Rankings {

using Controllers::RankingController;

namespace {

struct RankingSchemas : Qel::Remote::Smartfox::Schema::Base::SchemaProviderAdapter {
  RankingSchemas() {
    using namespace UserInfo::UserInfoObjects;
    const BasicSchema entry{{"rank", Integer}, {"user_details", UserDetails}};
    const BasicSchema page{{"next", Integer}, {"prev", Integer}, {"current", Integer}, {"own", Integer}};
    DescriptionFor(RankingController::Message)
        .Request({{"page", Integer}, {"type", String}, {"per_page", Integer}})
        .Response({{"type", String},
                   {"collection", String},
                   {"available_types", StringArray},
                   {"entries", ArrayOf(entry)},
                   {"own_rank", entry},
                   {"own_rank_missing_reason", String},
                   {"page", page}});
  }
};

struct BootCommand : Core::ModuleBoot<RankingSchemas, RankingController> {
  BootCommand() : ModuleBoot("Rankings") {}
};

}  // namespace

using namespace Localizers;
using namespace Views;

void Bindings::Perform(Context& context) {
  context.injector.Get<Qel::Sections::ISwitcher>()->Map<RankingsView>("Rankings",
                                                                      "Rankings/Sections/Section - Rankings");
  context.injector.Bind<IRankingLocalizer>().To<RankingLocalizer>().AsSingleton();
  context.injector.Bind<IRankingCompletionLocalizer>().To<RankingCompletionLocalizer>().AsSingleton();
  context.injector.Bind<RankingController>().AsSingleton();
  context.mediation.Bind<RankingsView>().To<RankingsMediator>();
  context.commands.Bind(ContextEvent::Start).To<BootCommand>();
}

void Bindings::NameTypes() {
  Class::Names<RankingsMapping, RankingItemMapping, RankingTypesMapping, RankingCompletionMapping>();
}

}  // namespace Rankings
