/*
 * Wires the user info module into the application. Perform maps two sections to their views, binds
 * interfaces to implementations, ties views to mediators and registers two commands for the Start
 * event. The commands work on objects that the injector supplies, so what they inject must be
 * bound here or by the module that owns it. Signal holders are bound as singletons, so that a
 * sender and a listener that inject one get the same object.
 */
#include "social/userinfo/Bindings.h"

#include "core/ModuleBoot.h"
#include "core/tracking/Signals.h"
#include "engine/inject/Context.h"
#include "social/userinfo/views/EditEmblem.h"
#include "social/userinfo/views/OwnProfile.h"
#include "social/userinfo/views/UserInfoBoxView.h"
#include "social/userinfo/views/UserInfoViews.h"

namespace UserInfo {

using namespace Controllers;
using namespace Views;
using namespace Views::ColorPicker;
using namespace Views::EditEmblem;
using namespace Views::OwnProfile;

namespace {

const std::string SectionPath = "UserInfo/Sections/";

// Apart from the two schema types, each type in this list is bound by Perform or by
// BindProfileControllers, which it calls.
struct BootCommand : Core::ModuleBoot<Schemas::UserInfoSchemas, Schemas::UserProfileSchemas,
                                      IOwnProfileController, SeasonLists, IUserDetailsController,
                                      IEmblemController, UserInfoOverlayPresenter, IUserInfoPopupPresenter> {
  BootCommand() : ModuleBoot("UserInfo") {}
};

// Passes the module's signals on to tracking. SaveEmblemSignal belongs to the editor's views;
// EmblemSavedSignal, which follows the server's answer, is a different signal and is not used
// here.
class TrackingCommand : public Command {
  void Execute() override {
    EmblemSignals->SaveEmblemSignal.AddListener(lifetime, EventSignals->EmblemSave);
    PopupPresenter->OpenSignal.AddListener(lifetime, ScreenSignals->UserScreenSignal);
  }
  Injected<IUserInfoPopupPresenter> PopupPresenter{this};
  Injected<EditEmblemSignals> EmblemSignals{this};
  Injected<Tracking::Signals::EventSignals> EventSignals{this};
  Injected<Tracking::Signals::ScreenSignals> ScreenSignals{this};
};

}  // namespace

void Bindings::Perform(Context& context) {
  Injector& injector = context.injector;
  const auto switcher = injector.Get<Qel::Sections::ISwitcher>();
  switcher->Map<OwnProfileView>("UserInfo", SectionPath + "Section - OwnProfile");
  switcher->Map<EditEmblemView>("EditEmblem", SectionPath + "Section - EditEmblem");

  injector.Bind<IUserInfoViewFactory>().To<EngineUserInfoViewFactory>().AsSingleton();
  injector.Bind<Services::IUserInfoValidator>().To<Services::UserInfoValidator>().AsSingleton();
  injector.Bind<IUserInfoPopupPresenter>().To<UserInfoPopupPresenter>().AsSingleton();
  injector.Bind<UserInfoOverlayPresenter>().AsSingleton();
  // Binds the own profile, the four season lists and SeasonLists.
  BindProfileControllers(injector);
  injector.Bind<IUserDetailsController>().To<UserDetailsController>().AsSingleton();
  injector.Bind<IEmblemController>().To<EmblemController>().AsSingleton();
  injector.Bind<UserInfoSignals>().AsSingleton();
  // TrackingCommand injects this object too; without the singleton it could listen to a different
  // object from the one the editor signals on.
  injector.Bind<EditEmblemSignals>().AsSingleton();
  injector.Bind<Localizers::IUserDetailsLocalizer>().To<Localizers::UserDetailsLocalizer>().AsSingleton();

  context.mediation.Bind<OwnProfileView>().To<OwnProfileMediator>();
  context.mediation.Bind<OnboardingView>().To<OnboardingMediator>();
  context.mediation.Bind<DetailsPopupView>().To<DetailsPopupMediator>();
  context.mediation.Bind<EditEmblemView>().To<EditEmblemMediator>();
  context.mediation.Bind<ColorPickerView>().To<ColorPickerMediator>();
  context.mediation.Bind<UserInfoBoxView>().To<UserInfoBoxMediator>();
  context.commands.Bind(ContextEvent::Start).To<BootCommand>().To<TrackingCommand>();
}

void Bindings::NameTypes() {
  Class::Names<UserInfoBoxMapping, UserInfoPopupMapping, UserInfoOverlayMapping, UserDetailsMapping,
               CollectionsProgressMapping, CollectionProgressEntryMapping, OwnProfileMapping>();
  Class::Names<StatsMapping, SeasonMapping>("UserInfo");
  NameDetailsPopupTypes();
  Class::Names<EditEmblemMapping, EmblemOptionItemMapping, ColorsArrayMapping, ColorPickerHolder,
               ColorPickerMapping, ColorTileMapping, ShadingTileMapping>();
}

}  // namespace UserInfo
