#pragma once

#include <string>
#include <vector>

#include "base/collections/Dictionary.h"
#include "engine/inject/Injected.h"
#include "framework/i18n/IBabel.h"

namespace Core::Localizers {

// Texts with values that the server numbers: the placeholders "arg0", "arg1", and the names in `additionalArgs`.
class IArgsLocalizer {
 public:
  virtual ~IArgsLocalizer() = default;
  virtual std::string Localize(const std::string& key, const std::vector<std::string>& args,
                               const Dictionary<std::string, std::string>& additionalArgs = {}) const = 0;
};

class ArgsLocalizer : public IArgsLocalizer, public Injectable {
 public:
  std::string Localize(const std::string& key, const std::vector<std::string>& args,
                       const Dictionary<std::string, std::string>& additionalArgs) const override;

 private:
  Injected<Qel::I18n::IBabel> Babel{this};
};

}  // namespace Core::Localizers
