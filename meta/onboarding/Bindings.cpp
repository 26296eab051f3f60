/*
 * Connects the tours to the server: asks for the summary when the client is ready, stores it in
 * the model that others read, and reports a tour as completed or skipped. It also keeps one phase
 * for each id that has been asked for. Controller and phase manager are singletons, so that all
 * who inject them share this state.
 */
#include "meta/onboarding/Bindings.h"

#include <map>

#include "core/ModuleBoot.h"
#include "core/controllers/base/ApiController.h"
#include "core/schemas/SchemaObjects.h"
#include "engine/inject/Context.h"
#include "meta/onboarding/Tour.h"

namespace Onboarding {

namespace {

constexpr const char *Summary = "Onboarding.Summary", *Complete = "Onboarding.Complete",
                     *Skip = "Onboarding.Skip";

struct OnboardingSchemas : Qel::Remote::Smartfox::Schema::Base::SchemaProviderAdapter {
  OnboardingSchemas() {
    using namespace Core::Schemas::SchemaObjects;
    const BasicSchema Scenario{{"uid", String}, {"force", Boolean}, {"completed", Boolean}};
    DescriptionFor(Summary).Response({{"onboardings", ArrayOf(Scenario)}});
    // Both reports have the same form: they carry the tour's uid and get an empty answer.
    for (const char* report : {Complete, Skip})
      DescriptionFor(report).Request({{"uid", String}}).Response(Empty);
  }
};

class OnboardingController : public Core::Controllers::Base::ApiController,
                             public Controllers::IOnboardingController {
 public:
  // Goes through `Send`, not `Ask` as the reports do: the answer arrives at the `Listen` for
  // summaries, which fills the model.
  void RequestSummary() override { Api->Send(Summary); }
  void SendComplete(std::string_view uid) override { Report(Complete, uid); }
  void SendSkip(std::string_view uid) override { Report(Skip, uid); }

 private:
  void PostConstruct() override {
    Listen(Summary, SummaryInfo);
    ListenForAnswer(Complete);  // the next summary shows the change
    ListenForAnswer(Skip);
    // The request goes out on this event; by then the listener for its answer is already in place.
    Listen("ClientReady", &OnboardingController::RequestSummary);
  }
  // The uid is copied into a string, so the message doesn't depend on how long the caller's text
  // lives.
  void Report(const char* command, std::string_view uid) { Ask(command, {{"uid", std::string(uid)}}); }
};

class PhaseManager : public Service, public Phases::IPhaseManager {
 public:
  Phases::Phase& GetPhase(Phases::PhaseManagerIDs id) override {
    // The first call with an id creates its phase. A `std::map` doesn't move its elements, so
    // references given out earlier stay valid when more ids are added.
    Phases::Phase& phase = phases[id];
    // Cleared at each call, also for a phase that another caller already holds: fetching a phase
    // ends its transit.
    phase.isInTransit = false;
    return phase;
  }

 private:
  std::map<Phases::PhaseManagerIDs, Phases::Phase> phases;
};

struct BootCommand : Core::ModuleBoot<OnboardingSchemas, Controllers::IOnboardingController> {
  BootCommand() : ModuleBoot("Onboarding") {}
};

}  // namespace

void Bindings::Perform(Context& context) {
  context.injector.Bind<Controllers::IOnboardingController>().To<OnboardingController>().AsSingleton();
  context.injector.Bind<Phases::IPhaseManager>().To<PhaseManager>().AsSingleton();
  context.commands.Bind(ContextEvent::Start).To<BootCommand>();
}

void Bindings::NameTypes() {
  Class::Names<Views::OnboardingMapping, Views::OnboardingStepMapping, Views::OnboardingTargetable>();
}

}  // namespace Onboarding
