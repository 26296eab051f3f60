/*
 * Runs the settings dialog and its two nested parts, sound and language. Views turn clicks into
 * signals, and mediators answer them by changing settings or services and then updating the view.
 * Sound changes apply at once, a language change only after a question, and both a reset of the
 * assets and a new username lead back to the sign-in scene. Bind must run before the section can
 * be opened.
 */
#include "shell/dashboard/settings/Settings.h"

#include <algorithm>

#include "engine/inject/Context.h"
#include "framework/i18n/Mapping.h"
#include "framework/sections/ISwitcher.h"
#include "framework/ui/UIHelper.h"

namespace Dashboard::Settings {

using Qel::I18n::Locale;

namespace {

// A language names itself: French is listed by its French name, whatever language the game is
// shown in.
std::string NativeName(const Locale& locale) {
  const Culture own(locale.CultureValue);
  return own.LanguageIn(own, locale.ShouldAssumeSpecialVariant());
}

}  // namespace

void SettingsView::Init() {
  // The nested views are added to parts of this dialog's template; their mediators come from the
  // bindings at the end.
  ui->Locales->AddView<LocalesView>();
  ui->Sound->AddView<SoundView>();
  UIHelper::DetectClick(*ui->ResetAssetsButton, {lifetime, ResetAssetsSignal});
  UIHelper::DetectClick(*ui->ShowUsernameGeneratorButton, {lifetime, ShowUsernameGeneratorSignal});
  // The label is filled once, with the name that the user has when the dialog is set up.
  ui->UsernameGeneratorLabel->SetText(Babel->Get("settings.change_username.info", "username",
                                                 UserLocalizer->Label(UserController->Me().get())));
  ui->ShowUsernameGeneratorHolder->SetActive(true);
}

void SettingsMediator::Init(const Value&) {
  listeners.Register(View->ResetAssetsSignal, [this] { ResetAssets(); })
      .Register(View->ShowUsernameGeneratorSignal, [this] {
        // The override is set before the scene changes, so that it is in place when the sign-in
        // starts.
        ProfileOverrides->ForceUsernameGenerator();
        LevelLoader->LoadSignin();
      });
}

// The next start downloads all files again.
void SettingsMediator::ResetAssets() {
  // Both the stored assets and the textures are dropped before the sign-in scene loads.
  AssetManager->Reset();
  TextureManager->Clear();
  LevelLoader->LoadSignin();
}

void SoundView::Init() {
  UIHelper::DetectClick(*ui->AmbientToggle, {lifetime, ToggleAmbient});
  UIHelper::DetectClick(*ui->EffectToggle, {lifetime, ToggleEffect});
}

void SoundView::Show(const Core::Models::AppSettings& settings) {
  // Shows stored values, not a player's input, so the toggles are set through their silent setter.
  ui->AmbientToggle->SetSilently(settings.soundAmbient());
  ui->EffectToggle->SetSilently(settings.soundEffect());
}

void SoundMediator::Init() {
  using Core::Models::AppSettings;
  // The new value is the opposite of the stored one, not the toggle's own state. With ambient
  // sound on, a click calls Set with false, which saves false and mutes the channel.
  listeners
      .Register(
          View->ToggleAmbient,
          [this] { Set(&AppSettings::SetSoundAmbient, !Settings->soundAmbient(), SoundManager->Ambient()); })
      .Register(View->ToggleEffect, [this] {
        // Set must come first: it unmutes the channel that the click is then played on. After
        // switching effects off, the condition is false and nothing is played.
        Set(&AppSettings::SetSoundEffect, !Settings->soundEffect(), SoundManager->Effect());
        // Played here, because effects were still muted when the click itself should have sounded.
        if (Settings->soundEffect()) SoundManager->Effect().Play(Utils::Sound::Effect::Click);
      });
}

// One path for both channels: the member pointer picks the setting and the caller passes the
// channel that belongs to it.
void SoundMediator::Set(void (Core::Models::AppSettings::*set)(bool), bool value,
                        Utils::Sound::IMuteable& channel) {
  ((*Settings).*set)(value);
  Settings->Save();
  value ? channel.Unmute() : channel.Mute();
  // Shown again from the model, so the toggles end up at the stored values.
  View->Show(*Settings);
}

// Takes the list by value because it sorts it.
void LocalesView::Fill(std::vector<const Locale*> locales, const Locale& current, const std::string& title) {
  const Culture culture(current.CultureValue);
  // The order follows the rules of the current language, while the names compared are the native
  // ones that the box displays.
  std::sort(locales.begin(), locales.end(), [&culture](const Locale* a, const Locale* b) {
    return culture.SortsBefore(NativeName(*a), NativeName(*b));
  });
  Qel::UI::SelectBox::EntryList entries;
  for (const Locale* locale : locales) entries.Add({Value(locale->QelValue), NativeName(*locale)});
  Qel::UI::SelectBox& box = *ui->SelectLocale;
  box.Init(entries, Value(current.QelValue), title);
  // The box deals in codes, so the choice is mapped back to a Locale before it is dispatched. Init
  // has already set the current entry by then.
  box.ChangeSignal.AddListener(lifetime, [this](const Value& code) {
    SelectCurrent.Dispatch(&Qel::I18n::Mapping::FromQel(code.As<std::string>()));
  });
  // With a single language there is nothing to choose and the whole part is hidden.
  GetObject().SetActive(locales.size() > 1);
}

void LocalesView::ResetTo(const Locale& current) { ui->SelectLocale->ResetTo(Value(current.QelValue)); }

void LocalesMediator::Init() {
  // Holds addresses of the mapping's own Locale objects, which must outlive the view and the
  // question.
  std::vector<const Locale*> locales;
  for (const std::string& code : Config->locales()->available()) {
    const Locale* locale = &Qel::I18n::Mapping::FromQel(code);
    // Compares addresses: if two configured codes map to the same Locale object, the second is
    // skipped and the language is listed once. The order found here doesn't matter, since Fill
    // sorts.
    if (std::find(locales.begin(), locales.end(), locale) == locales.end()) locales.push_back(locale);
  }
  const Locale& current = Babel->CurrentLocale();
  // An empty configuration still gives the box one entry, the current language; Fill then hides
  // it.
  if (locales.empty()) locales.push_back(&current);
  View->Fill(std::move(locales), current, Babel->Get("settings.locale"));
  listeners.Register(View->SelectCurrent, [this](const Locale* locale) { Ask(*locale); });
}

// The locale is captured by reference in the answer's callback, so it must live until the player
// has answered.
void LocalesMediator::Ask(const Locale& locale) {
  // The country tells the texts of one language apart, as in the list.
  const std::string name =
      Culture(locale.CultureValue)
          .LanguageIn(Culture(Babel->CurrentLocale().CultureValue), locale.ShouldAssumeSpecialVariant());
  const std::string key = "settings.change_locale.question.";
  // On a no, the select box already shows the new choice and has to be set back to the language
  // still in use.
  Notifier->ShowQuestion(Babel->Get(key + "title", "name", name), Babel->Get(key + "yes"),
                         Babel->Get(key + "no"),
                         {lifetime, [this, &locale] { LocaleChanger->ChangeLocale(locale); }},
                         {lifetime, [this] { View->ResetTo(Babel->CurrentLocale()); }});
}

void Bind(::Context& context) {
  // HomeMediator opens this section by the same name, "Settings".
  context.injector.Get<Qel::Sections::ISwitcher>()->Map<SettingsView>(
      "Settings", "Dashboard/Sections/Section - Settings");
  context.mediation.Bind<SettingsView>().To<SettingsMediator>();
  context.mediation.Bind<SoundView>().To<SoundMediator>();
  context.mediation.Bind<LocalesView>().To<LocalesMediator>();
}

void NameTypes() { Class::Names<SettingsMapping, SoundMapping, LocalesMapping>(); }

}  // namespace Dashboard::Settings
