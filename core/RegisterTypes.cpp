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
  Class::Name<Tracking::Behaviours::TrackClick>("TrackClick");
  Class::Name<Emblem::EmblemLayerMapping>("EmblemLayerMapping");
  Class::Name<Emblem::EmblemMapping>("EmblemMapping");
  Class::Name<Users::CountryFlagMapping>("CountryFlagMapping");
  Class::Name<Users::UserItemMapping>("UserItemMapping");
  Class::Name<Users::UserInfoHolder>("UserInfoHolder");
  Class::Name<Users::UserDivisionMapping>("UserDivisionMapping");
  Class::Name<Users::UserLevelMapping>("UserLevelMapping");
  Class::Name<Users::GameModeMapping>("GameModeMapping");
  Class::Name<Paging::PageButtonsMapping>("PageButtonsMapping");
  Class::Name<Countdown::CountdownMapping>("CountdownMapping");
  Class::Name<Countdown::CountdownHolder>("CountdownHolder");
  Class::Name<Countdown::CountDownHighlight>("CountDownHighlight");
  Class::Name<Countdown::CountDownWobbleAnimator>("CountDownWobbleAnimator");
  Class::Name<TransientWindows::TransientPositionsMapping>("TransientPositionsMapping");
  Class::Name<TransientWindows::TransientWindowMapping>("TransientWindowMapping");
  Class::Name<Backdrops::SimpleBackdropMapping>("SimpleBackdropMapping");
  Class::Name<BrivantorToken::BrivantorTokenMapping>("BrivantorTokenMapping");
}
