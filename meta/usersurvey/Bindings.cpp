/*
 * Ties the user survey into the game: Perform binds the controller, the localizer and the survey
 * box with its mediator, and has the boot command run at the start of the context.
 */
#include "meta/usersurvey/Bindings.h"

#include "core/ModuleBoot.h"
#include "core/schemas/SchemaObjects.h"
#include "engine/inject/Context.h"
#include "meta/usersurvey/SurveyBox.h"

namespace UserSurvey {

namespace {

struct SurveySchemas : Qel::Remote::Smartfox::Schema::Base::SchemaProviderAdapter {
  SurveySchemas() {
    using namespace Core::Schemas::SchemaObjects;
    // The keys must match the field names in the server's answer to Summary.
    DescriptionFor(Controllers::SummaryController::Summary)
        .Response({{"survey_exists", Boolean}, {"user_participated", Boolean}, {"reward_coins", Integer}});
  }
};

struct BootCommand : Core::ModuleBoot<SurveySchemas, Controllers::SummaryController> {
  BootCommand() : ModuleBoot("UserSurvey") {}
};

}  // namespace

void Bindings::Perform(Context& context) {
  // As singletons, the controller and the localizer are shared by whoever injects them.
  context.injector.Bind<Controllers::SummaryController>().AsSingleton();
  context.injector.Bind<Localizers::SurveyLocalizer>().AsSingleton();
  context.mediation.Bind<Views::SurveyBoxView>().To<Views::SurveyBoxMediator>();
  context.commands.Bind(ContextEvent::Start).To<BootCommand>();
}

void Bindings::NameTypes() { Class::Names<Views::SurveyBoxMapping>(); }

}  // namespace UserSurvey
