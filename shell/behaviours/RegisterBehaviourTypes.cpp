/*
 * Gives the shell's behaviour components the names by which template files refer to them.
 */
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
  // A new behaviour has to join this list before a template can use it. The types come from
  // several namespaces: the directive above lets ScreenRatioScaler stand without its prefix, while
  // CameraManInitializer is global and needs none.
  Class::Names<CameraManInitializer, ContinousRotation, PopKringlerPieces,
               Assets::Scripts::Behaviours::SpriteAnimation, UIScaler, ScreenRatioScaler, PlatformVisibility,
               OptionalNoteFromBabel, MimicGraphicColor, AppBackgroundSwitcher, WorldSpecificActivation,
               WorldSpecificImage, WorldSpecificBackground, HierarchyIcon,
               Utils::ExclusiveViewStates::WithExclusiveViewStates>();
}
