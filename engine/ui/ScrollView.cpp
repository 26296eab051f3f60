/*
 * Scrolls a content element by changing its anchored position, with each direction calculated on
 * its own as a `Span`. Drags, the wheel, the bars and `Reveal` work out a way and hand it to
 * `Move`, which drops a direction that is switched off. `LateUpdate` lets the content coast or
 * spring back while nobody drags it. It then compares the extents with those it saw last, and if
 * they differ, whatever the cause, it updates the bars and raises `Moved`.
 */
#include "engine/ui/ScrollView.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "base/Maths.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"

namespace {

// Long contents have coordinates in the millions, where a float can't represent smaller steps.
constexpr float Noticeable = 0.25f;

// One direction of a scroll view: an interval of the content over the interval of the view.
struct Span {
  float view, viewEnd, content, contentEnd;

  // The way back for a content that has been moved beyond one of its ends.
  float WayBack(float moved = 0) const {
    // For a view from 0 to 100, a content from 30 to 330 gets -30, and one from -250 to 50 gets
    // 50. Both can't apply at once, because `CurrentExtents` widens a small content to the size of
    // the view.
    if (content + moved > view + Noticeable) return view - content - moved;
    if (contentEnd + moved < viewEnd - Noticeable) return viewEnd - contentEnd - moved;
    return 0;
  }
  float Length() const { return viewEnd - view; }
  float Hidden() const { return contentEnd - content - Length(); }
};

Span Across(const Rect& view, const Rect& content) {
  return {view.x, view.Right(), content.x, content.Right()};
}
Span Upwards(const Rect& view, const Rect& content) { return {view.y, view.Top(), content.y, content.Top()}; }

// Content dragged beyond its end follows more and more slowly, by at most the length of the view.
constexpr float Softness = 0.55f;
// With a length of 100, a pull of 100 shows as about 35.5. The length must not be zero.
float Yielding(float pull, float length) {
  return std::copysign((1 - 1 / (std::abs(pull) * Softness / length + 1)) * length, pull);
}
// The inverse of `Yielding`. The limit of 0.99 keeps the divisor away from zero.
float PullOf(float shown, float length) {
  const float share = std::min(std::abs(shown) / length, 0.99f);
  return std::copysign((1 / (1 - share) - 1) * length / Softness, shown);
}

float DragWay(const Span& span, float way, ScrollView::Movement movement) {
  if (movement == ScrollView::Movement::Free || span.Length() <= 0) return way;
  // `shown` is how far the content is already beyond an end, and `inside` is the way counted from
  // that end. The softened pull must be turned back into the real one before more is added. So
  // with a length of 100, a drag by 100 beyond the end shows 35.5, and dragging back by 100 leads
  // exactly to the end again.
  const float shown = -span.WayBack();
  const float inside = way - shown;
  if (movement == ScrollView::Movement::Clamped) return inside + span.WayBack(inside);
  const float wanted = inside + PullOf(shown, span.Length());
  const float pull = -span.WayBack(wanted);
  return wanted - pull + Yielding(pull, span.Length());
}

// A damped spring that never swings through. Returns the way of this step.
float SpringWay(float target, float& velocity, float time, float seconds) {
  const float pace = 2 / time;
  const float x = pace * seconds;
  // Approximates e to the power of -x and stays between 0 and 1 however long the frame is, so the
  // spring can't blow up.
  const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
  const float pull = (velocity - pace * target) * seconds;
  velocity = (velocity - pace * pull) * decay;
  const float way = target + (pull - target) * decay;
  // Once the target is passed or nearly reached, the content is put right on it and stops;
  // otherwise the approach would never quite end.
  const bool isBeyond = (target > 0) == (way > target);
  if (!isBeyond && std::abs(target - way) > Noticeable) return way;
  velocity = 0;
  return target;
}

float OwnWay(const Span& span, float& velocity, const ScrollView& view, float seconds) {
  const float wayBack = view.movement == ScrollView::Movement::Free ? 0 : span.WayBack();
  if (wayBack != 0) {
    if (view.movement == ScrollView::Movement::Elastic && view.elasticity > 0)
      return SpringWay(wayBack, velocity, view.elasticity, seconds);
    velocity = 0;
    return wayBack;
  }
  const float before = velocity;
  // The rate is the share of the velocity left after a second, and has to be below 1, whose
  // logarithm is 0. With 0.135, a velocity of 1000 falls to 135 in a second, and the way is -865 /
  // -2.0, about 432.
  velocity = view.inertia ? velocity * std::pow(view.decelerationRate, seconds) : 0;
  if (std::abs(velocity) < 1) velocity = 0;
  // The integral, so that frames of any length lead equally far.
  const float way = view.inertia ? (velocity - before) / std::log(view.decelerationRate) : 0;
  // An elastic view may coast past its end with its velocity kept; the spring takes over in the
  // next frame.
  if (view.movement != ScrollView::Movement::Clamped || span.WayBack(way) == 0) return way;
  velocity = 0;
  return way + span.WayBack(way);
}

// A view from 0 to 100 over a content from -50 to 250 hides 200, which gives 50 / 200 = 0.25. With
// nothing hidden there is nothing to divide by, so the caller says what to show.
float ShareOf(const Span& span, float whenAllIsSeen) {
  return span.Hidden() > Noticeable ? (span.view - span.content) / span.Hidden() : whenAllIsSeen;
}

void ShowBar(ScrollBar* bar, const Span& span, float position) {
  if (!bar) return;
  bar->GetObject().SetActive(span.Hidden() > Noticeable);
  bar->SetSize(span.Length() / (span.contentEnd - span.content));
  bar->Set(position);
}

}  // namespace

Transform* ScrollView::Content() const { return content ? &content->transform : nullptr; }
void ScrollView::SetContent(Ref<Object> element) { content = std::move(element); }

ScrollView::Extents ScrollView::CurrentExtents() const {
  Extents extents{GetTransform().LocalRect(), {}};
  const Transform& inner = content->transform;
  // This is in the coordinates of the content's parent, so the content has to be a direct child of
  // the view, neither scaled nor rotated.
  const Vector2 corner = Vector2(inner.LocalPosition()) + inner.LocalRect().Corner();
  // A small content stays at its pivot.
  const Vector2 size = inner.Size();
  const Vector2 room{std::max(extents.view.width - size.x, 0.0f),
                     std::max(extents.view.height - size.y, 0.0f)};
  // A content 200 high in a view of 500 leaves 300 of room. With its pivot at the top, all of that
  // is added below, and the content rests at the upper edge.
  const Vector2 start = corner - room * inner.Pivot();
  extents.content = {start.x, start.y, size.x + room.x, size.y + room.y};
  return extents;
}

// Sets no limits of its own; callers have to limit the way beforehand.
void ScrollView::Move(Vector2 way) {
  if (!horizontal) way.x = 0;
  if (!vertical) way.y = 0;
  if (way == Vector2{}) return;
  Transform& inner = content->transform;
  inner.SetAnchoredPosition(inner.AnchoredPosition() + way);
}

Vector2 ScrollView::Position() const {
  if (!content) return {0, 1};
  const auto [view, inner] = CurrentExtents();
  return {ShareOf(Across(view, inner), 0), ShareOf(Upwards(view, inner), 1)};
}

void ScrollView::SetPosition(Vector2 shares) {
  if (!content) return;
  const auto [view, inner] = CurrentExtents();
  const Vector2 hidden = inner.Size() - view.Size();
  // Shares count from the left and from the bottom, so a y of 1 shows the top.
  Move(view.Corner() - shares * hidden - inner.Corner());
}

void ScrollView::LateUpdate() {
  if (!content) return;
  const float seconds = GetObject().GetScene().runtime.clock.UnscaledDelta();
  if (seconds > 0) {
    if (!isDragged) {
      MoveByItself(seconds);
    } else if (inertia) {
      // Blends in the speed of this frame, at 0.02 seconds by a fifth, so a finger that rests
      // before it lets go throws the content less and less. Taking the way out also keeps it from
      // counting twice.
      velocity = Lerp(velocity, std::exchange(draggedWay, {}) / seconds, seconds * 10);
    }
  }
  const Extents now = CurrentExtents();
  if (now == lastExtents) return;
  // Stored before anyone is told, so that a listener that moves the content again is noticed in
  // the next frame.
  lastExtents = now;
  ShowBars(now);
  Moved.Raise(Position());
}

void ScrollView::MoveByItself(float seconds) {
  const auto [view, inner] = CurrentExtents();
  const float across = horizontal ? OwnWay(Across(view, inner), velocity.x, *this, seconds) : 0;
  const float up = vertical ? OwnWay(Upwards(view, inner), velocity.y, *this, seconds) : 0;
  Move({across, up});
}

// Without this, a view disabled in the middle of a drag could believe itself still dragged when it
// comes back.
void ScrollView::OnDisable() {
  isDragged = false;
  velocity = {};
}

std::optional<Vector2> ScrollView::PointOf(const PointerEvent& event) const {
  // Uses the camera of the press, which stays the same when the drag passes over something that
  // another camera sees.
  return Ray::Through(event.position, event.pressCamera.Get()).Meet(GetTransform());
}

// Coasting stops with the press itself, before it is known whether a drag follows.
void ScrollView::OnDragPossible(const PointerEvent&) { velocity = {}; }

void ScrollView::OnDragBegin(const PointerEvent& event) {
  const auto point = PointOf(event);
  isDragged = point && content;
  // Counting starts here and not where the press began, so the content doesn't jump by the drag
  // threshold.
  if (isDragged) dragPoint = *point;
  draggedWay = {};
}

void ScrollView::OnDrag(const PointerEvent& event) {
  const auto point = PointOf(event);
  if (!isDragged || !point || !content) return;
  const Vector2 way = *point - std::exchange(dragPoint, *point);
  const auto [view, inner] = CurrentExtents();
  const Vector2 followed{DragWay(Across(view, inner), way.x, movement),
                         DragWay(Upwards(view, inner), way.y, movement)};
  // Counts what the content has really followed, so pulling at a softened end builds up little
  // speed.
  draggedWay += followed;
  Move(followed);
}

void ScrollView::OnDragEnd(const PointerEvent&) { isDragged = false; }

void ScrollView::OnPointerWheel(const PointerEvent& event) {
  // A vertical wheel also moves content that only scrolls horizontally.
  Vector2 notches = event.wheel;
  // A wheel turned down gives y = -1 and so x = 1, which moves the content to the left and shows
  // what lies further right.
  if (horizontal && !vertical && notches.x == 0) notches.x = -notches.y;
  MoveContent(notches * -wheelSensitivity);
}

// Limits the way as for a clamped view even if the view is elastic, so the wheel and `Reveal`
// never pull the content beyond its end.
Vector2 ScrollView::Possible(Vector2 way) const {
  const auto [view, inner] = CurrentExtents();
  return {horizontal ? DragWay(Across(view, inner), way.x, Movement::Clamped) : 0,
          vertical ? DragWay(Upwards(view, inner), way.y, Movement::Clamped) : 0};
}

void ScrollView::MoveContent(Vector2 way) {
  if (!content) return;
  velocity = {};
  Move(Possible(way));
}

bool ScrollView::CanMove(Vector2 way) const {
  // Measures the possible way along the wanted direction, which must exceed `Noticeable`. A way of
  // zero gives false.
  return content && Dot(Possible(way), way) > Noticeable * way.Length();
}

Rect ScrollView::RectOf(const Transform& element) const {
  // Two opposite corners are enough as long as the element isn't rotated against the view.
  const Rect own = element.LocalRect();
  const Vector2 low(GetTransform().ToLocal(element.ToWorld(own.Corner())));
  const Vector2 high(GetTransform().ToLocal(element.ToWorld(own.Corner() + own.Size())));
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

// Also reveals the edge of its neighbour, because a list only creates visible rows.
void ScrollView::Reveal(const Transform& element) {
  constexpr float Beyond = 48;
  const Rect view = GetTransform().LocalRect(), rect = RectOf(element);
  // In a view from 0 to 500, an element from 600 to 700 lacks 200 behind. The content moves by
  // -248, and the element ends at 452, with 48 to spare.
  const auto way = [](float lacksBefore, float lacksBehind) {
    return std::max(lacksBefore + Beyond, 0.0f) - std::max(lacksBehind + Beyond, 0.0f);
  };
  MoveContent(
      {way(view.x - rect.x, rect.Right() - view.Right()), way(view.y - rect.y, rect.Top() - view.Top())});
}

bool ScrollView::IsNear(const Transform& element, float distance) const {
  const Rect view = GetTransform().LocalRect(), rect = RectOf(element);
  // At distance 0 an element has to overlap the view by more than `Noticeable`; one that merely
  // touches its edge doesn't count.
  distance -= Noticeable;
  return rect.x < view.Right() + distance && rect.Right() > view.x - distance &&
         rect.y < view.Top() + distance && rect.Top() > view.y - distance;
}

void ScrollView::SetHorizontalBar(Ref<ScrollBar> bar) {
  if (horizontalBar) horizontalBar->Changed.RemoveListener(this, &ScrollView::OnHorizontalBar);
  horizontalBar = std::move(bar);
  if (horizontalBar) horizontalBar->Changed.AddListener(lifetime, this, &ScrollView::OnHorizontalBar);
  // Forgetting the extents makes the next `LateUpdate` see a change and set up the new bar.
  lastExtents = {};
}

void ScrollView::SetVerticalBar(Ref<ScrollBar> bar) {
  if (verticalBar) verticalBar->Changed.RemoveListener(this, &ScrollView::OnVerticalBar);
  verticalBar = std::move(bar);
  if (verticalBar) verticalBar->Changed.AddListener(lifetime, this, &ScrollView::OnVerticalBar);
  lastExtents = {};
}

void ScrollView::OnHorizontalBar(float value) {
  if (!isShowingBars) SetPosition({value, Position().y});
}

void ScrollView::OnVerticalBar(float value) {
  if (!isShowingBars) SetPosition({Position().x, value});
}

void ScrollView::ShowBars(const Extents& extents) {
  // A bar raises `Changed` inside `Set`, so the flag is still up when the handlers above are
  // called. Without it, showing the position would set it anew from the bar's clamped value.
  isShowingBars = true;
  const Vector2 position = Position();
  ShowBar(HorizontalBar(), Across(extents.view, extents.content), position.x);
  ShowBar(VerticalBar(), Upwards(extents.view, extents.content), position.y);
  isShowingBars = false;
}

bool IsScrolledAway(const Object& control) {
  const auto* list = control.GetInParents<ScrollView>();
  // A control outside any scroll view can't be scrolled away; for nested ones, just the nearest
  // view is asked.
  return list && !list->IsNear(control.transform, 0);
}
