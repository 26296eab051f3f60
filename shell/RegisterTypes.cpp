#include "shell/RegisterTypes.h"

#include "account/RegisterTypes.h"
#include "assets/RegisterTypes.h"
#include "cards/RegisterTypes.h"
#include "core/RegisterTypes.h"
#include "engine/RegisterTypes.h"
#include "engine/scene/Class.h"
#include "framework/RegisterTypes.h"
#include "shell/behaviours/RegisterBehaviourTypes.h"
#include "shell/dashboard/DashboardContext.h"
#include "shell/download/DownloadContext.h"
#include "shell/main/MainContext.h"
#include "shell/main/views/Checks.h"
#include "shell/main/views/CommunicationError.h"
#include "shell/main/views/GameOver.h"
#include "shell/obbcheck/DeskCheck.h"
#include "shell/obbcheck/ObbCheckControl.h"
#include "shell/start/StartContext.h"
#include "shell/start/views/QelConnect.h"
#include "shell/start/views/QelStart.h"

void RegisterAllTypes() {
  RegisterEngineTypes();
  RegisterFrameworkTypes();
  RegisterCoreTypes();
  RegisterAssetTypes();
  RegisterCardTypes();
  RegisterAccountTypes();
  [[maybe_unused]] static const bool once = [] {
    Class::Name<ObbCheck::DeskCheck>("ObbCheck.DeskCheck");
    Class::Name<ObbCheck::ObbCheckControl>("ObbCheck.ObbCheckControl");
    Class::Name<Main::Root>("Main.Root");
    Class::Name<Main::Views::VersionCheckMapping>("VersionCheckMapping");
    Class::Name<Main::Views::CommunicationErrorMapping>("CommunicationErrorMapping");
    Class::Name<Main::Views::GameOverMapping>("GameOverMapping");
    Class::Name<Start::Root>("Start.Root");
    Class::Name<Start::Views::QelStartMapping>("QelStartMapping");
    Class::Name<Start::Views::LoginOrSignupMapping>("LoginOrSignupMapping");
    Class::Name<Start::Views::QelConnectMapping>("QelConnectMapping");
    Class::Name<Download::Root>("Download.Root");
    Dashboard::NameTypes();
    RegisterBehaviourTypes();
    return true;
  }();
}
