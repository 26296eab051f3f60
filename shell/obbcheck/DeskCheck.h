#pragma once

#include "engine/render/Label.h"
#include "engine/runtime/Routine.h"
#include "engine/templates/Field.h"
#include "engine/ui/Button.h"

namespace ObbCheck {

// Before anything reads who is signed in: can the data folder be written, and what does the key ring hold? The player
// only sees it when he has to do or decide something.
class DeskCheck : public Component {
 public:
  Field<Object> Dialog{this, "DeskDialog"};
  Field<Label> Title{this, "DeskTitle"};
  Field<Label> Text{this, "DeskText"};
  Field<Button> First{this, "DeskFirst"};
  Field<Button> Second{this, "DeskSecond"};

  void Wake() override;
  Routine CheckAndLoad(std::string scene);

 private:
  void Show(const std::string& matter, const std::string& folder = {});
  Routine Ask(std::string matter, std::string folder = {});

  const Button* answer = nullptr;
};

}  // namespace ObbCheck
