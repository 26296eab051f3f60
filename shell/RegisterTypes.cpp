/*
 * Works upwards from the engine through framework, core, assets and cards to the shell, so that
 * template files can name types of each layer.
 */
#include "shell/RegisterTypes.h"

#include "assets/RegisterTypes.h"
#include "cards/RegisterTypes.h"
#include "core/RegisterTypes.h"
#include "engine/RegisterTypes.h"
#include "engine/scene/Class.h"
#include "framework/RegisterTypes.h"
#include "shell/GlobalBindings.h"
#include "shell/behaviours/RegisterBehaviourTypes.h"
#include "shell/dashboard/DashboardContext.h"
#include "shell/download/DownloadContext.h"
#include "shell/main/MainContext.h"
#include "shell/obbcheck/DeskCheck.h"
#include "shell/obbcheck/ObbCheckControl.h"
#include "shell/start/StartContext.h"

void RegisterAllTypes() {
  RegisterEngineTypes();
  RegisterFrameworkTypes();
  RegisterCoreTypes();
  RegisterAssetTypes();
  RegisterCardTypes();
  // The initialiser of a local static runs once, even with several threads, so the shell's names
  // are registered a single time. The variable exists only for that effect. A new shell module
  // that has types for templates needs its call in here.
  [[maybe_unused]] static const bool once = [] {
    Class::Names<ObbCheck::DeskCheck, ObbCheck::ObbCheckControl>("ObbCheck");
    GlobalBindings::NameTypes();
    Main::NameTypes();
    Class::Name<Download::Root>("Download.Root");
    Start::NameTypes();
    Dashboard::NameTypes();
    RegisterBehaviourTypes();
    return true;
  }();
}
