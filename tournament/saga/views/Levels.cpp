/*
 * Places a widget for each level, draws the legs between neighbouring levels and flies the plane.
 * New levels make LevelsMediator rebuild route and widgets, then start the flight once the redraw
 * has ended and no dialog covers the map; a change of the last level's number rebuilds the widgets
 * alone. The view finds places by uid in `markers`, which Init fills from the map and MarkerFor
 * extends. Animations come back as steps, which the mediator has to play.
 */
#include "tournament/saga/views/Levels.h"

#include <cmath>

#include "engine/animation/Tweens.h"
#include "engine/runtime/Runtime.h"
#include "engine/templates/Template.h"
#include "engine/ui/HitTest.h"
#include "framework/queues/Q.h"

namespace Saga::Views {

using Qel::Queues::Q;
using Qel::Queues::Step;

namespace {

// Counterclockwise from the x axis: (0, 5) gives 90 and (-3, 0) gives 180. A way of almost no
// length has no usable direction and counts as 0.
float DegreesOf(Vector3 way) { return way.Length() > 0.00001f ? std::atan2(way.y, way.x) * 180 / Pi : 0; }

}  // namespace

Step AirplaneView::BuildFlight(const LevelMarker& from, const LevelMarker& to) {
  Transform& plane = ui->Transform->transform;
  const Vector3 start = from.GetTransform().Position(), end = to.GetTransform().Position();
  // A distance of 100 takes 0.75 + 1.35 = 2.1 seconds; the base keeps short hops from being over
  // in an instant.
  const float duration = BaseFlightDuration + DurationPerUnit * (end - start).Length();

  // Append queues one tween after the other, while Insert sets a start time of its own, so the
  // scaling runs alongside the move. With a duration of 2.1 the plane fades in until 0.5, grows
  // until 1.55, shrinks until 2.6 and has faded out at 3.1.
  Sequence flight;
  flight.Append(Tweens::Fade(*ui->Symbol, 1, AirportDuration))
      .Append(Tweens::MoveInWorld(plane, end, duration).SetEase(Ease::InOutSine))
      .Append(Tweens::Fade(*ui->Symbol, 0, AirportDuration))
      .Insert(AirportDuration, Tweens::Scale(plane, {2, 2, 2}, duration / 2).SetEase(Ease::InOutSine))
      .Insert(AirportDuration + duration / 2,
              Tweens::Scale(plane, {1, 1, 1}, duration / 2).SetEase(Ease::InOutSine))
      .EndWith(lifetime);
  // Runs when the step is played, not when it is built, so the plane stays as it is until then.
  // Alpha must be 0 before the first tween, or there would be nothing to fade in.
  const auto board = [this, &plane, start, end] {
    GetObject().SetActive(true);
    ui->Symbol->SetColor(ui->Symbol->GetColor().WithAlpha(0));
    plane.SetPosition(start);
    // The nose points up at rotation 0, so a way straight up, 90 degrees, must turn the plane by
    // 0.
    plane.SetLocalEulerAngles({0, 0, DegreesOf(end - start) - 90});
  };
  return Q::Script(Q::Delegation(lifetime, board), Q::Tween(flight),
                   Q::Delegation(lifetime, [this] { GetObject().SetActive(false); }));
}

void LevelsView::Init() {
  airplane = ui->Airplane->AddView<AirplaneView>();
  for (LevelMarker* marker : ui->MappedLevels->GetAllInChildren<LevelMarker>(true)) Enter(*marker);
}

// Enters one marker under three keys, the bare uid and the uid behind each world's prefix, so a
// level finds the same place in any world. A later marker with the same uid replaces the earlier
// one.
void LevelsView::Enter(LevelMarker& marker) {
  for (const std::string_view prefix : {std::string_view(), Models::ClassicPrefix, Models::EvoPrefix})
    markers[std::string(prefix) + *marker.LevelUid] = &marker;
}

LevelMarker& LevelsView::MarkerFor(const std::string& uid) {
  if (!markers.ContainsKey(uid)) {
    Object& place = Template::Copy(ui->LevelMarkerPrefab, ui->FallbackLevelHolder.Get());
    place.name = uid.empty() ? "???" : uid;
    // Must come before Enter, which builds the keys from LevelUid. Once entered, the copy is found
    // again by the next call with this uid.
    place.Get<LevelMarker>()->LevelUid = uid;
    Enter(*place.Get<LevelMarker>());
  }
  return *markers[uid];
}

Step LevelsView::UpdateLevels(const Models::WorldmapLevels& levels, int currentLevel) {
  // Has to be read before the exchange below empties the list. It is also true after an update
  // without levels, so the next ones pop in again.
  const bool isFirst = widgets.IsEmpty();
  // -1 means that no level is being viewed; the one viewed before then stays remembered.
  if (currentLevel != -1) lastViewed = currentLevel;
  const auto removals = Q::Parallel(), shows = Q::Parallel();
  for (const auto& widget : std::exchange(widgets, {})) removals->Add(widget->Remove());
  for (const Models::LevelPtr& level : levels) {
    auto* widget = Template::Copy(ui->LevelPrefab, &MarkerFor(level->uid()).GetObject()).Add<LevelView>();
    widget->Render(level, currentLevel);
    widgets.Add(widget);
    shows->Add(widget->Show(isFirst));
    // Tests whether a number is remembered, not whether it differs from 0. If the remembered level
    // isn't in the list, no widget is selected.
    if (lastViewed ? level->number() == lastViewed : level->IsNextToPlay()) widget->SetFirstSelected();
  }
  return Q::Script(removals, shows);
}

void LevelsView::UpdateRoute(const Models::WorldmapLevels& levels) {
  for (Object* leg : ui->Route->Children()) leg->Destroy();
  // The first level has no predecessor and gets no leg, so three levels make two legs.
  for (const Models::LevelPtr& to : levels)
    if (const auto from = Models::LevelAfter(levels, *to, -1)) AddLeg(*from, *to);
}

void LevelsView::AddLeg(const Models::Level& from, const Models::Level& to) {
  // Legs are children of Route, so world positions are turned into its local space before they are
  // measured.
  const auto placeOf = [this](const Models::Level& level) {
    return ui->Route->transform.ToLocal(MarkerFor(level.uid()).GetTransform().Position());
  };
  const Vector3 start = placeOf(from), way = placeOf(to) - start;
  Object& leg = Template::Copy(ui->LegPrefab, ui->Route.Get());
  leg.transform.SetLocalPosition(start);
  leg.transform.SetLocalEulerAngles({0, 0, DegreesOf(way)});
  // A way of (30, 40) gives a width of 50 at about 53 degrees. The leg lies at `start`, so the
  // prefab's pivot must be at its left end.
  leg.transform.SetWidth(way.Length());
  leg.Get<LegMapping>()->Travelled->SetActive(!to.locked());
  leg.Get<LegMapping>()->Ahead->SetActive(to.locked());
}

Step LevelsView::UpdateProgress(const Models::Progress& progress) {
  // Looks up without MarkerFor, so an unknown uid creates no fallback marker and simply means no
  // flight.
  const Ref<LevelMarker> from = markers.Get(progress.from_level_uid()),
                         to = markers.Get(progress.to_level_uid());
  if (!progress.HasFromAndToLevelUid() || !from || !to) return Q::Base(true);
  return airplane->BuildFlight(*from, *to);
}

void LevelsMediator::Init() {
  earlyListeners.Register(Worldmap->Levels, this, &LevelsMediator::OnLevelsChanged);
  listeners.Register(LastLevel->LevelNumberChangeSignal, [this] { Redraw()->Play(); });
}

// A match may take the screen away while the levels pop in.
void LevelsMediator::OnRemove() {
  // The Finish in OnLevelsChanged is tied to `lifetime` and may not come once this mediator is
  // removed, which would leave the delay standing.
  if (Suspender.IsFilled()) Suspender->Finish(this);
  SubSectionMediator::OnRemove();
}

void LevelsMediator::OnLevelsChanged() {
  View->UpdateRoute(Worldmap->Levels);
  const Step redraw = Redraw();
  // Before Play, so that Finish can't come ahead of its Delay even if the redraw ends at once.
  Suspender->Delay(this, true);
  redraw->Play(lifetime, [this] {
    Suspender->Finish(this);
    Run(FlyOnceSeen());
  });
}

// The plane waits until the player sees the map, because his prizes may lie over it, one after the other.
Routine LevelsMediator::FlyOnceSeen() {
  while (Runtime::Current().System<HitTest>().IsBehindDialog(View->GetObject())) co_await Seconds(0.5f);
  // Progress is read after the wait, so the flight follows its state at that moment.
  View->UpdateProgress(Progress->Progress)->Play();
}

Step LevelsMediator::Redraw() {
  const Models::LevelPtr& viewed = LastLevel->LastLevel();
  return View->UpdateLevels(Worldmap->Levels, viewed ? viewed->number() : -1);
}

}  // namespace Saga::Views
