/*
 * Registers the core's mappings, holders and behaviours with the scene's class register, in one
 * call and without creating any of them. The includes are needed for the complete types.
 */
#include "core/RegisterTypes.h"

#include "core/tracking/TrackingController.h"
#include "core/views/backdrops/SimpleBackdropView.h"
#include "core/views/brivantortoken/BrivantorTokenView.h"
#include "core/views/countdown/Countdowns.h"
#include "core/views/emblem/EmblemView.h"
#include "core/views/paging/PageButtonsView.h"
#include "core/views/transientwindows/TransientUpperWindowView.h"
#include "core/views/users/UserItemView.h"
#include "core/views/users/UserLevelView.h"
#include "engine/scene/Class.h"

void RegisterCoreTypes() {
  using namespace Core::Views;
  // A new core type that a template names must be added to this list, or the template cannot find
  // it. Types used from code alone can stay out.
  Class::Names<Tracking::Behaviours::TrackClick, Emblem::EmblemLayerMapping, Emblem::EmblemMapping,
               Users::CountryFlagMapping, Users::UserItemMapping, Users::UserInfoHolder,
               Users::UserDivisionMapping, Users::UserLevelMapping, Users::GameModeMapping,
               Paging::PageButtonsMapping, Countdown::CountdownMapping, Countdown::CountdownHolder,
               Countdown::CountDownHighlight, Countdown::CountDownWobbleAnimator,
               TransientWindows::TransientPositionsMapping, TransientWindows::TransientWindowMapping,
               Backdrops::SimpleBackdropMapping, BrivantorToken::BrivantorTokenMapping>();
}
