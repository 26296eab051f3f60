/*
 * Declares the dialog that lists friends' results, its scene fields and its mediator. It opens
 * when the answer about friends arrives, not at the click that asks for them. The view owns the
 * collection behind the list, fills it on Show and empties it once hidden.
 */
#pragma once

#include "core/views/users/UserItemView.h"
#include "framework/ui/listview/RectTransformListMapping.h"
#include "tournament/saga/Controllers.h"
#include "tournament/saga/views/Dialog.h"
#include "tournament/saga/views/Level.h"

// What the player's friends have achieved in one level, the best first.
namespace Saga::Views {

struct FriendResultMapping : ViewMapping {
  Field<Core::Views::Users::UserItemMapping> User{this, "User"};
  Field<Label> FriendName{this, "FriendName"};
  Field<Label> Result{this, "Result"};
  // The same stars as on the map and in the detail, so a change to their mapping affects all
  // three.
  Field<LevelStarsMapping> Stars{this, "Stars"};
};

struct FriendResultsMapping : DialogMapping {
  Field<Qel::UI::ListView::RectTransformListMapping> ResultsList{this, "ResultsList"};
};

class FriendResultsView : public DialogView<FriendResultsMapping> {
 public:
  Signal<> CloseSignal;
  void Init() override;
  void Show(const Models::LevelFriendsInfo& info);

 private:
  using Results = Qel::Models::EventCollection<Models::FriendLevelResult>;
  // Emptied through the hook of the hide motion rather than in Hide, so that the rows don't have
  // to vanish at the call.
  void OnHidden() override { results->Clear(); }
  Injected<Qel::I18n::IBabel> Babel{this};
  // The pointer is const because the list view is bound to this very collection in Init: change
  // its content, but don't replace it.
  const std::shared_ptr<Results> results = std::make_shared<Results>();
};

class FriendResultsMediator : public Qel::Sections::ViewBased::SubSectionMediator {
  void Init() override;
  // Leaving the section hides the dialog, so it isn't still open on return.
  void Deactivate() override { View->Hide(); }
  Injected<FriendResultsView> View{this};
  Injected<Controllers::ILevelController> LevelController{this};
};

}  // namespace Saga::Views
