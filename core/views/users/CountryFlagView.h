#pragma once

#include <string>

#include "core/services/HostServices.h"
#include "engine/mediation/Mapped.h"
#include "engine/render/Label.h"
#include "engine/templates/Field.h"
#include "engine/ui/Image.h"

namespace Core::Views::Users {

struct CountryFlagMapping : Qel::Mediation::ViewMapping {
  Field<Image> FlagImage{this, "FlagImage"};
  Field<Sprite> FallbackFlag{this, "FallbackFlag"};
  Field<Object> CountryCodeHolder{this, "CountryCodeHolder"};
  Field<Label> CountryCodeText{this, "CountryCodeText"};
};

// The flag of a country by its three letters, with or without them beside it.
class CountryFlagView : public Qel::Mediation::Mapped<CountryFlagMapping> {
 public:
  void PostConstruct() override { Clear(); }
  void Render(const std::string& code, bool showCode);  // an empty code clears
  void Clear();

 private:
  void ShowFlag(std::shared_ptr<Sprite> flag);
  Injected<Services::ISpriteLoader> SpriteLoader{this};
  std::string countryCode;
};

}  // namespace Core::Views::Users
