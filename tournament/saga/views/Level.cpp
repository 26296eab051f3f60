/*
 * Draws a level on the map, together with its stars, friends and status, which the detail dialog
 * partly reuses. Render copies the model's state into the scene and can be called again when the
 * level changes. A click dispatches the chosen level and marks it at once. Show and Remove don't
 * act themselves but return steps for a queue to run.
 */
#include "tournament/saga/views/Level.h"

#include "engine/runtime/Runtime.h"
#include "engine/ui/KeyboardFocus.h"
#include "framework/queues/Q.h"
#include "framework/ui/UIHelper.h"

namespace Saga::Views {

using Qel::Queues::Q;
using Qel::Queues::Step;

void LevelStarsMapping::Render(int numberOfStars) const {
  // Changes only the alpha and keeps each star's colour. With 2 of 3 stars, the first two get
  // AlphaActive and the last AlphaInactive; a number above the count lights them all.
  for (int i = 0; i < Stars.Count(); ++i)
    Stars[i]->SetColor(Stars[i]->GetColor().WithAlpha(i < numberOfStars ? AlphaActive : AlphaInactive));
}

// Most places on the map stay empty, and get no view.
void FriendsMapping::Render(const Models::Level& level) const {
  // Goes by the places in the scene: with three places and five friends, the first three friends
  // are shown.
  for (int i = 0; i < Emblems.Count(); ++i) {
    EmblemMapping& place = *Emblems[i];
    place.SetActiveSelf(i < level.friends().Count());
    if (!place.ActiveSelf()) continue;
    // A view from an earlier Render is used again, so repeated calls don't pile up views in one
    // place.
    EmblemView* emblem = place.Get<EmblemView>();
    (emblem ? emblem : place.AddView<EmblemView>())->SetEmblemFrom(level.friends()[i]->friend_->user());
  }
}

void LevelStatusMapping::Render(const Models::Level& level, int currentLevel) const {
  const bool beaten = level.match_result()->beaten();
  NotBeatenBg->SetActive(!beaten);
  BeatenBg->SetActive(beaten);
  CurrentIndicator->SetActive(level.IsNextToPlay());
  LockedIndicator->SetActive(level.locked());
  // A currentLevel of -1 matches no level, so nothing is marked while no detail is open.
  for (const auto& indicator : ViewedIndicators) indicator->SetActive(level.number() == currentLevel);
}

void LevelView::PostConstruct() { UIHelper::DetectClick(*ui->SelectButton, {this, &LevelView::Select}); }

void LevelView::Render(Models::LevelPtr value, int currentLevel) {
  // Must not be null, as it is dereferenced from here on. It is kept for Select, so Render has to
  // come before the first click.
  level = std::move(value);
  for (const auto& label : ui->NumberLabel) label->SetText(std::to_string(level->number()));
  ui->LevelStatus->Render(*level, currentLevel);
  const int stars = level->match_result()->beaten_stars();
  ui->LevelStars->Render(stars);
  // The empty stars of locked levels would crowd the map.
  ui->LevelStars->SetActiveSelf(stars > 0 || !level->locked());
  ui->Friends->Render(*level);
}

void LevelView::SetFirstSelected() {
  Runtime::Current().System<KeyboardFocus>().Lead(ui->SelectButton->GetObject());
}

void LevelView::Select() {
  Signals->ChooseLevel.Dispatch(level);
  // Marks this level without waiting for the server's detail, by passing its own number as the
  // current one. Other levels aren't touched here.
  ui->LevelStatus->Render(*level, level->number());
}

// Changes without an animation only switch the object: a fade would make the scene sort all its graphics again.
Step LevelView::Show(bool pops) {
  CanvasGroup& widget = *ui->Widget;
  if (!pops) return Q::Delegation(lifetime, [&widget] { widget.GetObject().SetActive(true); });
  // Kept in a member because the animation is used after this method has returned, when the queue
  // runs the step.
  pop.emplace(widget);
  // The timeout is as long as the animation, so whatever is queued next waits until the level has
  // popped up.
  return Q::Script(Q::Delegation(lifetime, [this] { pop->In(AniDuration); }), Q::Timeout(AniDuration));
}

Step LevelView::Remove() {
  // Tied to the view's lifetime, like the steps of Show, because the queue may reach it after the
  // view is gone.
  return Q::Delegation(lifetime, [this] {
    GetObject().SetActive(false);
    GetObject().Destroy();
  });
}

}  // namespace Saga::Views
