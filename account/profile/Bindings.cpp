/*
 * Connects the profile module to a scene: its sections, the mediators of its views, its
 * controllers and the commands for the start. Perform only records the bindings, and the commands
 * run later, at the start event. The section names given here are the ones that LoginObserver
 * passes to the switcher, so they must stay the same on both sides.
 */
#include "account/profile/Bindings.h"

#include "account/profile/controllers/LoginObserver.h"
#include "account/profile/views/UpdateProfile.h"
#include "account/profile/views/UsernameGenerator.h"
#include "core/ModuleBoot.h"
#include "core/tracking/Signals.h"
#include "engine/inject/Context.h"
#include "engine/runtime/Runtime.h"

namespace Profile {

namespace {

// The overrides hang on the runtime and not on the scene's injector. Each context thus binds the
// same object, and an override set in one scene can still be read in the next.
std::shared_ptr<Services::IOverrides> GlobalOverrides() {
  struct Shared {
    explicit Shared(Runtime&) {}
    std::shared_ptr<Services::IOverrides> overrides = std::make_shared<Services::Overrides>();
  };
  return Runtime::Current().System<Shared>().overrides;
}

using BootCommand = Core::ModuleBoot<Controllers::IProfileController, Controllers::IProfileSetupController,
                                     Controllers::LoginObserver>;

// Passes the generator's two button signals on to tracking, so the views needn't know about it.
class TrackingCommand : public Command {
  void Execute() override {
    // Signal is linked to signal: a dispatch of Reshuffle raises UsernameGeneratorReshuffle. The
    // link is bound to the command's lifetime.
    Signals->Reshuffle.AddListener(lifetime, EventSignals->UsernameGeneratorReshuffle);
    Signals->Confirm.AddListener(lifetime, EventSignals->UsernameGeneratorConfirm);
  }
  Injected<Views::UsernameGeneratorSignals> Signals{this};
  Injected<Tracking::Signals::EventSignals> EventSignals{this};
};

}  // namespace

void Bindings::Perform(Context& context) {
  using namespace Controllers;
  using namespace Views;
  using Qel::Sections::ViewBased::SubSectionMediator;
  Injector& injector = context.injector;
  // Fetched at once, so the switcher must be bound before this module is.
  const auto switcher = injector.Get<Qel::Sections::ISwitcher>();
  switcher->Map<UpdateProfileView>("ProfileUpdate", "Profile/Sections/Section - UpdateProfile");
  switcher->Map<UsernameGeneratorView>("UsernameGenerator", "Profile/Sections/Section - UsernameGenerator");

  auto& views = context.mediation;
  views.Bind<UpdateProfileView>().To<UpdateProfileMediator>();
  // Text and checkbox inputs get by with the general mediator, while country and club have
  // mediators of their own.
  views.Bind<StringInputView>().To<SubSectionMediator>();
  views.Bind<CheckboxInputView>().To<SubSectionMediator>();
  views.Bind<CountryInputView>().To<CountryInputMediator>();
  views.Bind<ClubInputView>().To<ClubInputMediator>();
  views.Bind<UsernameGeneratorView>().To<UsernameGeneratorMediator>();

  // Has to be a singleton: with an instance for each user, TrackingCommand would listen to signals
  // that nobody raises.
  injector.Bind<UsernameGeneratorSignals>().AsSingleton();
  injector.Bind<IProfileController>().To<ProfileController>().AsSingleton();
  injector.Bind<IProfileSetupController>().To<ProfileSetupController>().AsSingleton();
  injector.Bind<LoginObserver>().AsSingleton();
  injector.Bind<IUsernameGeneratorController>().To<UsernameGeneratorController>().AsSingleton();
  // Bound to a finished object, not to a type, which would give this context its own overrides.
  injector.Bind<Services::IOverrides>().To(GlobalOverrides());
  // By the time these run, the bindings above are in place for their injected fields.
  context.commands.Bind(ContextEvent::Start).To<BootCommand>().To<TrackingCommand>();
}

void Bindings::NameTypes() {
  Class::Names<Views::UpdateProfileMapping, Views::ValidationErrorMapping, Views::StringInputMapping,
               Views::CountryInputMapping, Views::ClubInputMapping, Views::CheckboxInputMapping,
               Views::UsernameGeneratorMapping, Views::UsernameOptionMapping>();
}

}  // namespace Profile
