#pragma once

#include "core/views/users/UserItemView.h"
#include "core/views/users/UserLevelView.h"
#include "engine/animation/Animator.h"
#include "engine/mediation/Mapped.h"

namespace PreScreen::Views {

struct VsScreenMapping : Qel::Mediation::ViewMapping {
  Field<Core::Views::Users::UserItemMapping> UserMe{this, "UserMe"}, UserOpponent{this, "UserOpponent"};
  Field<Core::Views::Users::UserLevelMapping> UserLevelMe{this, "UserLevelMe"};
  Field<Core::Views::Users::UserLevelMapping> UserLevelOpponent{this, "UserLevelOpponent"};
  Field<Animator> AnimatorController{this, "AnimatorController"};
};

// The versus screen of both kinds of match, on the template "Match/VsScreen". It hides the pitch while the cards are
// laid out.
class VsScreenView : public Qel::Mediation::Mapped<VsScreenMapping> {
 public:
  // Each of these is raised at most once, in this order.
  Signal<> InDone;
  Signal<> ShowPlayfield;  // 0.65 s before the end, which is enough for the camera to arrive
  Signal<> OutDone;

  void PostConstruct() override;
  void Show(const std::shared_ptr<Core::Models::User>& userMe,
            const std::shared_ptr<Core::Models::User>& userOpponent, const std::string& gameMode);
  void Hide();  // its object stays active
};

}  // namespace PreScreen::Views
