/*
 * Shows the friends' results for a level as a sorted list. The mediator waits for the controller's
 * answer and passes it to the view, which sorts a copy and puts it into an observable collection.
 * The list view is bound to that collection once and makes an item view for each slot that needs
 * one.
 */
#include "tournament/saga/views/FriendResults.h"

#include "engine/mediation/Mapped.h"
#include "framework/ui/listview/RectTransformListView.h"
#include "tournament/saga/SagaLocalizer.h"

namespace Saga::Views {

using Core::Views::Users::UserItemView;
using Models::FriendLevelResult;
using namespace Qel::UI::ListView;

namespace {

class FriendResultView
    : public Qel::Mediation::Mapped<FriendResultMapping, RectTransformItemView<FriendLevelResult>> {
  // The user's view is added once and then given a new user by each Fill.
  void PostConstruct() override { user = ui->User->AddView<UserItemView>(); }
  void Fill(const std::shared_ptr<FriendLevelResult>& entry, int) override {
    user->SetUser(entry->friend_->user());
    ui->FriendName->SetText(Localizer->FriendLabel(*entry->friend_));
    ui->Result->SetText(Localizer->MatchResultLabel(*entry->match_result()));
    ui->Stars->Render(entry->match_result()->beaten_stars());
  }
  // Lets go of the user, so that an item without an entry doesn't keep showing or holding the last
  // friend.
  void Clear() override { user->SetUser(nullptr); }

  Injected<Localizers::SagaLocalizer> Localizer{this};
  Ref<UserItemView> user;
};

class ResultsListView : public RectTransformListView<FriendLevelResult> {
  RectTransformItemView<FriendLevelResult>* AddItemView(RectTransformSlotView& slot) override {
    return slot.GetObject().Add<FriendResultView>();
  }
};

}  // namespace

void FriendResultsView::Init() {
  // The list is bound to the collection, not to its present content, so Show and OnHidden need
  // only change the collection.
  ui->ResultsList->AddView<ResultsListView>()->InitCollection(results);
  InitDialog(CloseSignal);
}

void FriendResultsView::Show(const Models::LevelFriendsInfo& info) {
  // Qualified because the Show below takes an argument and hides the base method of the same name.
  DialogView::Show();
  // A copy, since the info is const and shared with the signal's other listeners.
  Models::FriendResults sorted = info.friends();
  // Must be declared before the comparer, which keeps a reference to it. The player's current
  // language decides how names sort.
  const Culture culture(Babel->CurrentLocale().CultureValue);
  const Models::Filter::Comparer::FriendLevelResultComparer comparer(culture);
  // Strictly less than zero: equal entries must not count as being before each other, or the sort
  // would have no valid order.
  sorted.Sort([&](const auto& x, const auto& y) { return comparer.Compare(*x, *y) < 0; });
  results->Reset(std::move(sorted));
}

void FriendResultsMediator::Init() {
  // Closing hides only this dialog; the level's detail stays open beneath it.
  listeners.Register(View->CloseSignal, [this] { View->Hide(); })
      .Register(LevelController->ReceivedLevelFriendsSignal,
                [this](const std::shared_ptr<Models::LevelFriendsInfo>& info) { View->Show(*info); });
}

}  // namespace Saga::Views
