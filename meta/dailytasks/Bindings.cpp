/*
 * Fetches the daily tasks, keeps the latest state and binds the classes that show it. RequestState
 * sends a message without data; the reply comes back under the same name, OnState takes it into
 * info, and StateChangedSignal tells the boxes to read it again.
 */
#include "meta/dailytasks/Bindings.h"

#include "core/ModuleBoot.h"
#include "core/controllers/base/ApiController.h"
#include "engine/inject/Context.h"
#include "meta/dailytasks/DailyTaskLocalizer.h"
#include "meta/dailytasks/DailyTasksBox.h"

namespace DailyTasks {

namespace {

constexpr const char* State = "DailyTasks.State";

struct DailyTaskSchemas : Qel::Remote::Smartfox::Schema::Base::SchemaProviderAdapter {
  DailyTaskSchemas() {
    using namespace Missions::SchemaObjects;
    const BasicSchema task{{"fulfilled", Boolean},  {"reward", Reward},           {"title", String},
                           {"description", String}, {"link_to_door_uid", String}, {"link_label", String}};
    // Only the response is described, as the request carries no fields.
    DescriptionFor(State).Response({{"short_date", String}, {"tasks", ArrayOf(task)}});
  }
};

class DailyTasksController : public Core::Controllers::Base::ApiController,
                             public Controllers::IDailyTasksController {
  // Hands out the controller's own object, which later replies update in place, so a caller that
  // keeps the reference sees the new state.
  const Models::DailyTaskInfo& DailyTaskInfo() const override { return info; }
  void RequestState() override { Api->Send(State); }

  void PostConstruct() override { Listen(State, &DailyTasksController::OnState); }
  void OnState(const ServerEvent& event) {
    // Updated before the signal, because its listeners fetch the state through DailyTaskInfo()
    // while it is being dispatched.
    info.Update(event.o);
    StateChangedSignal.Dispatch();
  }
  Models::DailyTaskInfo info;
};

using BootCommand = Core::ModuleBoot<DailyTaskSchemas, Controllers::IDailyTasksController>;

}  // namespace

void Bindings::Perform(Context& context) {
  // Being a singleton, it gives every box the same tasks, and one reply redraws them all.
  context.injector.Bind<Controllers::IDailyTasksController>().To<DailyTasksController>().AsSingleton();
  context.injector.Bind<Localizers::IDailyTaskLocalizer>().To<Localizers::DailyTaskLocalizer>().AsSingleton();
  context.mediation.Bind<Views::DailyTasksBoxView>().To<Views::DailyTasksBoxMediator>();
  context.commands.Bind(ContextEvent::Start).To<BootCommand>();
}

void Bindings::NameTypes() {
  Class::Names<Views::DailyTasksBoxMapping, Views::TaskMapping, Views::TaskMarkerMapping>();
  Class::Names<Views::RewardMapping>("DailyTasks");
  Class::Names<Missions::CardRewardMapping>("Missions");
}

}  // namespace DailyTasks
