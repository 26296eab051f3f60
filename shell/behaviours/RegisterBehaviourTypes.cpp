#include "shell/behaviours/RegisterBehaviourTypes.h"

#include "engine/scene/Class.h"
#include "shell/behaviours/Backgrounds.h"
#include "shell/behaviours/CameraManInitializer.h"
#include "shell/behaviours/HierarchyIcon.h"
#include "shell/behaviours/Scalers.h"
#include "shell/behaviours/Spinner.h"
#include "shell/behaviours/SpriteAnimation.h"
#include "shell/behaviours/Visibility.h"
#include "shell/behaviours/WorldSpecific.h"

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
