/*
 * Holds the views and mediators of the version check and the boot check. Both mediators follow one
 * pattern: Init registers for the controller's signals, and Activate sends the request. The
 * answers arrive as signals, so the listeners have to be in place before the request goes out.
 */
#pragma once

#include "core/controllers/BootConfigController.h"
#include "core/controllers/VersionController.h"
#include "core/services/LevelLoader.h"
#include "engine/mediation/Mapped.h"
#include "engine/templates/Field.h"
#include "framework/sections/viewbased/SectionMediator.h"
#include "shell/services/i18n/Locales.h"

// The two questions that a start begins with. The way back never leads to these screens.
namespace Main::Views {

using Qel::Sections::ViewBased::SectionMediator;
using Qel::Sections::ViewBased::SectionView;

struct VersionCheckMapping : Qel::Mediation::ViewMapping {
  Field<Object> VersionMismatch{this, "VersionMismatch"};
};

class VersionCheckView : public Qel::Mediation::Mapped<VersionCheckMapping, SectionView> {
 public:
  // The notice starts hidden whatever state the template has, and only a mismatch brings it up.
  void Init() override { ShowVersionMismatch(false); }
  void ShowVersionMismatch(bool show) { ui->VersionMismatch->SetActive(show); }
};

class VersionCheckMediator : public SectionMediator {
  void Init(const Value&) override;
  // Asks again at each activation, so a retry that returns to this section repeats the check.
  void Activate() override { VersionController->GetVersion(); }

  Injected<VersionCheckView> View{this};
  Injected<Core::Controllers::IVersionController> VersionController{this};
  const Qel::Logging::Logger logger{"VersionCheck"};
};

// Has no mapping, since its mediator never changes anything on it.
class BootCheckView : public SectionView {};

class BootCheckMediator : public SectionMediator {
  void Init(const Value&) override;
  void Activate() override { BootConfigController->Load(); }
  void OnLoaded();

  Injected<Services::I18n::ILocaleInitializer> LocaleInitializer{this};
  Injected<Core::Controllers::IBootConfigController> BootConfigController{this};
  Injected<Core::Services::ILevelLoader> LevelLoader{this};
};

}  // namespace Main::Views
