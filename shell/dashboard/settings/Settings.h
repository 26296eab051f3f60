/*
 * Declares the settings dialog as a tree: the outer mapping holds the parts for language and
 * sound, and each part has its own view and mediator. The mediators own the decisions and the
 * views own the widgets, with signals leading from view to mediator and plain calls leading back.
 * All sound state lives in the injected AppSettings; the views keep no copy of it.
 */
#pragma once

#include "account/profile/services/IOverrides.h"
#include "assets/services/IAssetManager.h"
#include "assets/services/ITextureManager.h"
#include "cards/sound/SoundManager.h"
#include "core/localizers/UserLocalizer.h"
#include "core/models/AppSettings.h"
#include "core/models/boot/Config.h"
#include "engine/mediation/Mapped.h"
#include "engine/templates/Field.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Toggle.h"
#include "framework/notifications/Notifier.h"
#include "framework/sections/viewbased/DialogSectionView.h"
#include "framework/sections/viewbased/SectionMediator.h"
#include "framework/sections/viewbased/SubSectionMediator.h"
#include "framework/ui/SelectBox.h"
#include "shell/services/i18n/Locales.h"

class Context;

// The player's settings: language, sound, another name, and a fresh download.
namespace Dashboard::Settings {

// The strings in the mappings are the names of template elements; renaming one means changing the
// template too.
struct SoundMapping : Qel::Mediation::ViewMapping {
  Field<Toggle> AmbientToggle{this, "AmbientToggle"};
  Field<Toggle> EffectToggle{this, "EffectToggle"};
};
struct LocalesMapping : Qel::Mediation::ViewMapping {
  Field<Qel::UI::SelectBox> SelectLocale{this, "SelectLocale"};
};
struct SettingsMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<Button> ResetAssetsButton{this, "ResetAssetsButton"};
  // Typed as a mapping of its own, so that SettingsView can attach a LocalesView to this part.
  // Sound works the same way.
  Field<LocalesMapping> Locales{this, "Locales"};
  Field<SoundMapping> Sound{this, "Sound"};
  // The holder wraps the button and its label, and is switched as a whole.
  Field<Object> ShowUsernameGeneratorHolder{this, "ShowUsernameGeneratorHolder"};
  Field<Button> ShowUsernameGeneratorButton{this, "ShowUsernameGeneratorButton"};
  Field<Label> UsernameGeneratorLabel{this, "UsernameGeneratorLabel"};
};

class SettingsView : public Qel::Sections::ViewBased::DialogSectionView<SettingsMapping> {
 public:
  // Raised by clicks and answered by SettingsMediator alone; the view itself starts neither
  // action.
  Signal<> ResetAssetsSignal, ShowUsernameGeneratorSignal;
  void Init() override;

 private:
  Injected<Core::Controllers::IUserController> UserController{this};
  Injected<Core::Localizers::IUserLocalizer> UserLocalizer{this};
  Injected<Qel::I18n::IBabel> Babel{this};
};

class SettingsMediator : public Qel::Sections::ViewBased::SectionMediator {
  void Init(const Value&) override;
  void ResetAssets();
  Injected<SettingsView> View{this};
  Injected<Assets::Services::IAssetManager> AssetManager{this};
  Injected<Assets::Services::ITextureManager> TextureManager{this};
  // Both actions of this dialog end in a load of the sign-in scene.
  Injected<Core::Services::ILevelLoader> LevelLoader{this};
  Injected<Profile::Services::IOverrides> ProfileOverrides{this};
};

class SoundView : public Qel::Mediation::Mapped<SoundMapping, Qel::Sections::ViewBased::SubSectionView> {
 public:
  // These carry no value: a listener learns only that a click happened and must work out the new
  // state itself.
  Signal<> ToggleAmbient, ToggleEffect;
  void Init() override;
  void Show(const Core::Models::AppSettings& settings);
};

class SoundMediator : public Qel::Sections::ViewBased::SubSectionMediator {
  void Init() override;
  // Fills the toggles from the settings when the part is prepared, before the player has changed
  // anything.
  void Prepare() override { View->Show(*Settings); }
  // Stores the value, saves, mutes or unmutes, and refreshes the view, in that order. The setter
  // and the channel must belong together; nothing checks that they do.
  void Set(void (Core::Models::AppSettings::*set)(bool), bool value, Utils::Sound::IMuteable& channel);
  Injected<SoundView> View{this};
  Injected<Utils::Sound::ISoundManager> SoundManager{this};
  Injected<Core::Models::AppSettings> Settings{this};
};

class LocalesView : public Qel::Mediation::Mapped<LocalesMapping, Qel::Sections::ViewBased::SubSectionView> {
 public:
  using Locale = Qel::I18n::Locale;
  // Carries a pointer into the locale mapping, not an object that the listener would own.
  Signal<const Locale*> SelectCurrent;
  // Nothing to set up yet: the entries are known only when the mediator calls Fill.
  void Init() override {}
  // Meant to be called once per view, because each call adds another listener to the select box.
  void Fill(std::vector<const Locale*> locales, const Locale& current, const std::string& title);
  // Undoes a choice that the player declined.
  void ResetTo(const Locale& current);
};

class LocalesMediator : public Qel::Sections::ViewBased::SubSectionMediator {
  void Init() override;
  // The language changes only after a yes; until then just the select box has moved.
  void Ask(const Qel::I18n::Locale& locale);
  Injected<LocalesView> View{this};
  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Core::Models::Boot::Config> Config{this};
  Injected<::Services::I18n::ILocaleChanger> LocaleChanger{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
};

void Bind(::Context& context);
// Registers the mapping types under their class names.
void NameTypes();

}  // namespace Dashboard::Settings
