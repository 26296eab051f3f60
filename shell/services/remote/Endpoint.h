#pragma once

#include "engine/inject/Injected.h"
#include "framework/i18n/IBabel.h"
#include "framework/remote/IActionApi.h"

namespace Services::Remote {

// The web actions of the boot server, in the player's language.
class Endpoint : public Service, public Qel::Remote::IEndpoint {
 public:
  std::string UrlFor(const std::string& message) const override;
  ApiObject Parse(const std::string& body) const override;

 private:
  Injected<Qel::I18n::IBabel> Babel{this};
};

}  // namespace Services::Remote
