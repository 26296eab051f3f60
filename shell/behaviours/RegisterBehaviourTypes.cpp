#include "shell/behaviours/RegisterBehaviourTypes.h"

#include "engine/scene/Class.h"
#include "shell/behaviours/CameraManInitializer.h"
#include "shell/behaviours/ScreenRatioScaler.h"
#include "shell/spare/Backgrounds.h"
#include "shell/spare/HierarchyIcon.h"
#include "shell/spare/Spinner.h"
#include "shell/spare/SpriteAnimation.h"
#include "shell/spare/UIScaler.h"
#include "shell/spare/Visibility.h"
#include "shell/spare/WorldSpecific.h"

void RegisterBehaviourTypes() {
  using namespace Behaviours;
  Class::Name<CameraManInitializer>("CameraManInitializer");
  Class::Name<ContinousRotation>("ContinousRotation");
  Class::Name<PopKringlerPieces>("PopKringlerPieces");
  Class::Name<Assets::Scripts::Behaviours::SpriteAnimation>("SpriteAnimation");
  Class::Name<UIScaler>("UIScaler");
  Class::Name<ScreenRatioScaler>("ScreenRatioScaler");
  Class::Name<PlatformVisibility>("PlatformVisibility");
  Class::Name<OptionalNoteFromBabel>("OptionalNoteFromBabel");
  Class::Name<MimicGraphicColor>("MimicGraphicColor");
  Class::Name<AppBackgroundSwitcher>("AppBackgroundSwitcher");
  Class::Name<WorldSpecificActivation>("WorldSpecificActivation");
  Class::Name<WorldSpecificImage>("WorldSpecificImage");
  Class::Name<WorldSpecificBackground>("WorldSpecificBackground");
  Class::Name<HierarchyIcon>("HierarchyIcon");
  Class::Name<Utils::ExclusiveViewStates::WithExclusiveViewStates>("WithExclusiveViewStates");
}
