/*
 * Holds the current locale, its culture and the backend that supplies the texts, and answers
 * look-ups from these three. Locale and culture change together in SetCurrentLocale.
 */
#pragma once

#include "framework/i18n/IBabel.h"
#include "framework/logging/Logger.h"

namespace Qel::I18n {

// The process has one, which outlives all scenes.
class Babel : public IBabel {
 public:
  Babel();
  // Starts in English and hands that locale to the backend at once.
  explicit Babel(std::shared_ptr<Backends::IBackend> backend);

  const Locale& CurrentLocale() const override { return *currentLocale; }
  void SetCurrentLocale(const Locale& locale) override;
  void SetLocaleFromQel(std::string_view code) override;

  const std::shared_ptr<Backends::IBackend>& Backend() const override { return backend; }
  void SetBackend(std::shared_ptr<Backends::IBackend> value) override;

  using IBabel::Get;
  bool Has(std::string_view key) const override;
  std::string Get(std::string_view key) const override;
  std::string Get(std::string_view key, const Dictionary<std::string, std::string>& values) const override;

  std::string GetMonthName(int month) const override { return culture.MonthName(month); }

 protected:
  const Culture& CurrentCulture() const override { return culture; }

 private:
  std::string KeyFor(std::string_view key) const;

  // May be null; Has is then false and Get gives an empty text.
  std::shared_ptr<Backends::IBackend> backend;
  // Never null. Its address matters as well as its content, because it tells rows with the same
  // code apart.
  const Locale* currentLocale;
  Culture culture;  // the invariant one until the first change of the locale
  Logging::Logger logger{"Babel"};
};

}  // namespace Qel::I18n
