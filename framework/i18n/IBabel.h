#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "base/collections/Dictionary.h"
#include "base/text/Culture.h"
#include "base/text/ToText.h"
#include "framework/i18n/Locale.h"

namespace Qel::I18n {

namespace Backends {
class IBackend;
}

// Texts by key in the player's language, and numbers and dates as his country writes them.
//
//   babel->Get("menu.title")
//   babel->Get("friends.greeting", "name", user.label)    // "Hello %{name}"
//   babel->Localize(coins, "##,0")
//
// A change of the locale raises no signal: screens are rebuilt after it, and labels check it when they are enabled.
class IBabel {
 public:
  virtual ~IBabel() = default;

  virtual const Locale& CurrentLocale() const = 0;
  // Reloads all texts, also for the locale that is current already. A locale that isn't one of
  // `Mapping::KnownLocales` changes nothing.
  virtual void SetCurrentLocale(const Locale& locale) = 0;
  virtual void SetLocaleFromQel(std::string_view code) = 0;

  virtual const std::shared_ptr<Backends::IBackend>& Backend() const = 0;
  virtual void SetBackend(std::shared_ptr<Backends::IBackend> backend) = 0;

  virtual bool Has(std::string_view key) const = 0;
  virtual std::string Get(std::string_view key) const = 0;
  virtual std::string Get(std::string_view key, const Dictionary<std::string, std::string>& values) const = 0;
  // The same with names and values in turn.
  template <class... Rest>
  std::string Get(std::string_view key, std::string_view name, const auto& value, const Rest&... rest) const {
    Dictionary<std::string, std::string> values;
    Collect(values, name, value, rest...);
    return Get(key, values);
  }

  virtual std::string GetMonthName(int month) const = 0;  // 1 to 12
  // A number or a time in the current culture; see `Culture` for the patterns.
  template <class T>
  std::string Localize(const T& value, std::string_view pattern = {}) const {
    return CurrentCulture().Format(value, pattern);
  }

 protected:
  virtual const Culture& CurrentCulture() const = 0;

 private:
  static void Collect(Dictionary<std::string, std::string>&) {}
  template <class... Rest>
  static void Collect(Dictionary<std::string, std::string>& values, std::string_view name, const auto& value,
                      const Rest&... rest) {
    values[name] = ToText(value);
    Collect(values, rest...);
  }
};

}  // namespace Qel::I18n
