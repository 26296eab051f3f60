#include "social/userinfo/Bindings.h"

#include "core/tracking/Signals.h"
#include "engine/inject/Context.h"
#include "framework/logging/Logger.h"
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

// The injector creates the controllers for these fields, so that they listen before any screen is opened.
class BootCommand : public Command {
  void Execute() override {
    Qel::Logging::Logger("UserInfo").Log("Booting UserInfo");
    RealtimeApi->SchemaFascade.AddSchemaProvider(std::make_shared<Schemas::UserInfoSchemas>());
    RealtimeApi->SchemaFascade.AddSchemaProvider(std::make_shared<Schemas::UserProfileSchemas>());
  }
  Injected<Qel::Remote::IRealtimeApi> RealtimeApi{this};
  Injected<IOwnProfileController> OwnProfileController{this};
  Injected<SeasonLists> Lists{this};
  Injected<IUserDetailsController> UserInfoController{this};
  Injected<IEmblemController> EmblemController{this};
  Injected<UserInfoOverlayPresenter> OverlayPresenter{this};
  Injected<IUserInfoPopupPresenter> PopupPresenter{this};
};

class TrackingCommand : public Command {
  void Execute() override {
    EmblemSignals->SaveEmblemSignal.AddListener(lifetime, [this] { EventSignals->EmblemSave.Dispatch(); });
    PopupPresenter->OpenSignal.AddListener(lifetime, [this] { ScreenSignals->UserScreenSignal.Dispatch(); });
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
  BindProfileControllers(injector);
  injector.Bind<IUserDetailsController>().To<UserDetailsController>().AsSingleton();
  injector.Bind<IEmblemController>().To<EmblemController>().AsSingleton();
  injector.Bind<UserInfoSignals>().AsSingleton();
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
  Class::Name<UserInfoBoxMapping>("UserInfoBoxMapping");
  Class::Name<UserInfoPopupMapping>("UserInfoPopupMapping");
  Class::Name<UserInfoOverlayMapping>("UserInfoOverlayMapping");
  Class::Name<UserDetailsMapping>("UserDetailsMapping");
  Class::Name<StatsMapping>("UserInfo.StatsMapping");
  Class::Name<CollectionsProgressMapping>("CollectionsProgressMapping");
  Class::Name<CollectionProgressEntryMapping>("CollectionProgressEntryMapping");
  Class::Name<OwnProfileMapping>("OwnProfileMapping");
  Class::Name<SeasonMapping>("UserInfo.SeasonMapping");
  NameDetailsPopupTypes();
  Class::Name<EditEmblemMapping>("EditEmblemMapping");
  Class::Name<EmblemOptionItemMapping>("EmblemOptionItemMapping");
  Class::Name<ColorsArrayMapping>("ColorsArrayMapping");
  Class::Name<ColorPickerHolder>("ColorPickerHolder");
  Class::Name<ColorPickerMapping>("ColorPickerMapping");
  Class::Name<ColorTileMapping>("ColorTileMapping");
  Class::Name<ShadingTileMapping>("ShadingTileMapping");
}

}  // namespace UserInfo
