#pragma once

#include "engine/mediation/View.h"
#include "engine/templates/Field.h"
#include "framework/i18n/IBabel.h"

namespace Qel::I18n::Behaviours {

// Fills a label of a template, or the hint of an input field, with a text of the locale files, and again when it is
// enabled under another locale.
class AbstractLocalize : public Mediation::View {
 public:
  Field<std::string> key{this, "key", std::string()};        // otherwise the object's name
  Field<std::string> format{this, "format", std::string()};  // "Level: {0}"

  void PostConstruct() override { Localize(); }
  void OnEnable() override { Localize(); }

 protected:
  virtual void Fill(const std::string& text) = 0;
  Injected<IBabel> Babel{this};

 private:
  void Localize();
  const Locale* lastLocale = nullptr;
};

class RichTextLocalize : public AbstractLocalize {
  void Fill(const std::string& text) override;
};

}  // namespace Qel::I18n::Behaviours
