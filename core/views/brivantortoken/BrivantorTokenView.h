/*
 * Pairs a label and two colours from the template with the game config, from which PostConstruct
 * fills the label.
 */
#pragma once

#include "core/controllers/RealtimeControllers.h"
#include "engine/mediation/Mapped.h"
#include "engine/render/Label.h"
#include "engine/templates/Field.h"

namespace Core::Views::BrivantorToken {

struct BrivantorTokenMapping : Qel::Mediation::ViewMapping {
  Field<Label> TokenLabel{this, "TokenLabel"};
  // Channels run from 0 to 1, so 93 of 255 is about 0.36. The float divisor matters, as whole
  // numbers would divide to 0.
  Field<Color> DefaultColor{this, "DefaultColor", Color(93 / 255.0f, 93 / 255.0f, 93 / 255.0f)};
  Field<Color> DigitColor{this, "DigitColor", Color(50 / 255.0f, 188 / 255.0f, 172 / 255.0f)};
};

// The player's token, with its digits in a colour of their own.
class BrivantorTokenView : public Qel::Mediation::Mapped<BrivantorTokenMapping> {
 public:
  void PostConstruct() override;

 private:
  Injected<Controllers::IGameConfigController> ConfigController{this};
};

}  // namespace Core::Views::BrivantorToken
