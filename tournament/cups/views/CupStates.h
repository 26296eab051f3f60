/*
 * Declares the layout fields of the cup's state views and the outer view that holds them.
 * CupStatesView creates a child view for each of its four fields, and its static Bind pairs those
 * child views with their mediators. The child views themselves are local to the .cpp.
 */
#pragma once

#include "core/views/users/UserItemView.h"
#include "core/views/users/UserLevelView.h"
#include "engine/mediation/Mapped.h"
#include "engine/ui/Button.h"
#include "tournament/cups/views/Cup.h"

// The poster that tells the player what he is waiting for, or how it has ended. It has a view for each state.
namespace Tournament::Views::Cup {

// Base for the states that run against a clock. The holder is switched off when there is no time
// to show, so whatever belongs to the countdown should sit inside it.
struct CountdownMapping : Qel::Mediation::ViewMapping {
  Field<Label> CountdownLabel{this, "CountdownLabel"};
  Field<Object> CountdownHolder{this, "CountdownHolder"};
};
struct CupWaitMapping : CountdownMapping {
  Field<Label> TypeLabel{this, "TypeLabel"};
};
struct CupWaitForMatchMapping : CountdownMapping {
  Field<Core::Views::Users::UserItemMapping> UserItem{this, "UserItem"};
  Field<Core::Views::Users::UserLevelMapping> UserLevel{this, "UserLevel"};
};
struct DroppedOutMapping : Qel::Mediation::ViewMapping {
  // The shared end view reaches this field through its template parameter, so both end mappings
  // must have a LeaveButton of this name.
  Field<Button> LeaveButton{this, "LeaveButton"};
  Field<Label> RoundInfoLabel{this, "RoundInfoLabel"};
};
struct CupFinishedMapping : Qel::Mediation::ViewMapping {
  Field<Button> LeaveButton{this, "LeaveButton"};
  Field<Core::Views::Users::UserItemMapping> Winner{this, "Winner"}, RunnerUp{this, "RunnerUp"};
  Field<Core::Views::Users::UserLevelMapping> WinnerUserLevel{this, "WinnerUserLevel"};
  Field<Core::Views::Users::UserLevelMapping> RunnerUpUserLevel{this, "RunnerUpUserLevel"};
  Field<Label> WinnerScore{this, "WinnerScore"}, RunnerUpScore{this, "RunnerUpScore"};
  // Shown only if the cup has a winner; there is no counterpart for the runner-up.
  Field<Object> WinnerBackground{this, "WinnerBackground"};
};

struct CupStatesMapping : Qel::Mediation::ViewMapping {
  Field<CupWaitMapping> Wait{this, "Wait"};
  Field<CupWaitForMatchMapping> WaitForMatch{this, "WaitForMatch"};
  Field<CupFinishedMapping> CupFinished{this, "CupFinished"};
  Field<DroppedOutMapping> DroppedOut{this, "DroppedOut"};
};

class CupStatesView : public Qel::Mediation::Mapped<CupStatesMapping> {
 public:
  // Registers the pairs for the child views, not for CupStatesView itself.
  static void Bind(Context& context);
  void PostConstruct() override;
};

}  // namespace Tournament::Views::Cup
