#pragma once

#include <string>

#include "framework/modelpersistence/ModelPersistence.h"
#include "framework/models/Model.h"

namespace Core::Models {

// What the player has set on this device. There is one for the process; a change is kept by `Save`.
class AppSettings : public Qel::Models::Model {
 public:
  AppSettings();

  std::string locale() const { return Val("locale", ""); }
  bool has_locale() const { return !locale().empty(); }
  bool soundAmbient() const { return Val("soundAmbient", true); }
  bool soundEffect() const { return Val("soundEffect", true); }
  void SetLocale(std::string value) { Set("locale", std::move(value)); }
  void SetSoundAmbient(bool value) { Set("soundAmbient", value); }
  void SetSoundEffect(bool value) { Set("soundEffect", value); }

  void Save() { persistence.Save(); }

 private:
  Qel::ModelPersistence::ModelPersistence persistence;
};

}  // namespace Core::Models
