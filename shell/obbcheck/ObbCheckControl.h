#pragma once

#include "engine/render/Label.h"
#include "engine/scene/Component.h"
#include "engine/templates/Field.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"

namespace ObbCheck {

// The whole first scene: are the game's resources readable? Then the player never sees it. Otherwise he can grant
// access to the storage, first in the system's own question, later in its settings. No service exists yet.
class ObbCheckControl : public Component {
 public:
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<Button> RestartButton{this, "RestartButton"};
  Field<Button> PermissionButton{this, "PermissionButton"};
  Field<Label> TitleText{this, "TitleText"};
  Field<Label> Info1Text{this, "Info1Text"};
  Field<Label> Info2Text{this, "Info2Text"};
  Field<Label> BtnLeaveText{this, "BtnLeaveText"};
  Field<Label> BtnGrantAccessText{this, "BtnGrantAccessText"};
  Field<Color> HighlightColor{this, "HighlightColor"};

  void Wake() override;
  void Start() override { Check(); }

 private:
  void Check();
  void ShowDialog();
  void OnGrantAccess();
  void OpenSettings();
  Routine CheckLater();
  bool HasPermission() const;

  bool hasAskedForPermission = false;
};

}  // namespace ObbCheck
