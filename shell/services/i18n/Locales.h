#pragma once

#include "core/models/AppSettings.h"
#include "core/models/boot/Config.h"
#include "core/services/LevelLoader.h"
#include "engine/device/SystemLanguage.h"
#include "engine/inject/Injected.h"
#include "framework/i18n/IBabel.h"

namespace Services::I18n {

// Chooses the language at the start: the player's own choice, else the device's if the server offers it, else English.
class ILocaleInitializer {
 public:
  virtual ~ILocaleInitializer() = default;
  virtual void InitLocale(SystemLanguage systemLanguage) = 0;
};

class LocaleInitializer : public Service, public ILocaleInitializer {
 public:
  void InitLocale(SystemLanguage systemLanguage) override;

 private:
  Injected<Core::Models::AppSettings> Settings{this};
  Injected<Core::Models::Boot::Config> Config{this};
  Injected<Qel::I18n::IBabel> Babel{this};
};

// Keeps the player's choice and signs in again in the new language.
class ILocaleChanger {
 public:
  virtual ~ILocaleChanger() = default;
  virtual void ChangeLocale(const Qel::I18n::Locale& locale) = 0;
};

class MobileLocaleChanger : public Service, public ILocaleChanger {
 public:
  void ChangeLocale(const Qel::I18n::Locale& locale) override;

 private:
  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Core::Models::AppSettings> AppSettings{this};
  Injected<Core::Services::ILevelLoader> LevelLoader{this};
};

}  // namespace Services::I18n
