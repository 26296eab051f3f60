/*
 * Declares the popup and the overlay that show another view's choice of user, and the factory that
 * makes them. Callers see them only through their interfaces, with Show and Hide. The popup keeps
 * the uid of its user to match answers that arrive later, while the overlay is driven by Update.
 * Both set up their parts in PostConstruct, which must come before any other call.
 */
#pragma once

#include "core/views/popups/PopupMotion.h"
#include "core/views/users/UserItemView.h"
#include "engine/mediation/Mapped.h"
#include "framework/ui/tooltip/Ani.h"
#include "social/friends/views/Widgets.h"
#include "social/userinfo/UserInfoPresenters.h"
#include "social/userinfo/views/UserDetailsView.h"

namespace UserInfo::Views {

struct UserInfoPopupMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Popup{this, "Popup"}, Backdrop{this, "Backdrop"};
  Fields<Button> CloseButtons{this, "CloseButtons"};
  Field<Object> StatsKringler{this, "StatsKringler"};  // until the details have come
  Field<Friends::Views::FriendshipMapping> Friendship{this, "Friendship"};
  Field<UserDetailsMapping> UserDetails{this, "UserDetails"};
};

class UserInfoPopupView : public Qel::Mediation::Mapped<UserInfoPopupMapping>, public IUserInfoPopupView {
 public:
  void PostConstruct() override;
  void Show(const UserPointer& user) override;
  void Hide() override;

 private:
  void OnDetails(const std::shared_ptr<Models::UserDetailsInfo>& details);

  // Stays set after Hide. It is the listeners in whileShown that keep a hidden popup from reacting
  // to an answer.
  std::string shownUid;
  Ref<UserDetailsView> detailsView;
  Ref<Friends::Views::FriendshipView> friendshipView;
  Core::Views::Popups::PopupMotion motion{*this, Transition::Appearing};
  // Active from Show to Hide only.
  Listeners whileShown;
  Injected<Controllers::IUserDetailsController> DetailsController{this};
};

struct UserInfoOverlayMapping : Qel::Mediation::ViewMapping {
  Field<Core::Views::Users::UserItemMapping> UserItem{this, "UserItem"};
  Field<Core::Views::Users::UserLevelMapping> LevelClassic{this, "LevelClassic"};
  Field<Core::Views::Users::UserLevelMapping> LevelSecondMode{this, "LevelSecondMode"};
  // The overlay is kept within the size of this area.
  Field<Transform> FullSize{this, "FullSize"};
  Field<Transform> OverlayHolder{this, "OverlayHolder"};  // stands at the pointer
  // Its position is an offset from OverlayHolder, so zero means that it stands right at the
  // pointer.
  Field<Transform> OverlayForResizing{this, "OverlayForResizing"};
};

class UserInfoOverlayView : public Qel::Mediation::Mapped<UserInfoOverlayMapping>,
                            public IUserInfoOverlayView {
 public:
  static constexpr float HeightIncreaseOnMobile = 150;  // lifts it above the finger

  void PostConstruct() override;
  void Show(const UserPointer& user) override;
  // Only starts the hiding. The object is switched off later by the callback that PostConstruct
  // gave to the animation.
  void Hide() override { ani->Hide(); }
  void Update() override;

 private:
  void KeepOnScreen();

  Ref<Core::Views::Users::UserItemView> userView;
  Ref<Core::Views::Users::UserLevelView> classicLevel, secondModeLevel;
  // This and the animation need objects of the mapping, so they are built in PostConstruct and not
  // with the view. Show, Hide and Update use them without a check.
  std::optional<Qel::UI::Tooltip::Follower> follower;
  std::optional<Qel::UI::Tooltip::Ani> ani;
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
};

// The overrides are private, so views can only be made through the factory interface.
class EngineUserInfoViewFactory : public IUserInfoViewFactory {
  Ref<IUserInfoOverlayView> CreateOverlayView() override;
  Ref<IUserInfoPopupView> CreatePopupView() override;
};

}  // namespace UserInfo::Views
