/*
 * Finds out which controls the keys can operate at the moment, by asking the hit test what the
 * pointer could reach. `Reach::Controls` gathers the bodies of the 3D scene first, then the
 * controls of the top layer in drawing order, and drops what can't be pointed at. It then puts the
 * contents of scroll views into reading order, thins out the arrow groups and moves the escape
 * keys back. `MainButton` chooses from that list, while `Contains` puts similar questions to a
 * single control.
 */
#include "engine/ui/Reach.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <utility>

#include "engine/render/Backdrop.h"
#include "engine/render/Camera.h"
#include "engine/render/Label.h"
#include "engine/render/Screen.h"
#include "engine/render/Surface.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Object.h"
#include "engine/scene/Scene.h"
#include "engine/ui/ArrowKeys.h"
#include "engine/ui/BoxCollider.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Handlers.h"
#include "engine/ui/HitTest.h"
#include "engine/ui/KeyMarks.h"
#include "engine/ui/Keys.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Selectable.h"

namespace {

// Lists recycle their rows, so the order in the tree doesn't match the order on screen. Controls of one row may differ
// in height: a small button in the corner of the last tile doesn't come before the first tile.
void SortScrolledControls(std::vector<Object*>& controls) {
  // The list is cut into runs of neighbours with the same scroll view. A run outside any scroll
  // view has a null `scroll` and keeps its order, so the lambdas below must not be called for it.
  for (auto first = controls.begin(); first != controls.end();) {
    const auto* scroll = (*first)->GetInParents<ScrollView>();
    const auto end = std::find_if(first, controls.end(), [scroll](Object* other) {
      return other->GetInParents<ScrollView>() != scroll;
    });
    // The place along the scrolling direction or across it. Upward coordinates are negated so that
    // the top comes first, and rounding keeps tiny differences from deciding the order.
    const auto centre = [scroll](const Object* control, bool along) {
      const Transform& own = control->transform;
      const Vector2 point(scroll->GetTransform().ToLocal(own.ToWorld(own.LocalRect().Centre())));
      return std::round(along == scroll->vertical ? -point.y : point.x);
    };
    // Half of the larger size decides. From a tile 200 high with its centre at 100, a button 40
    // high at 180 is 80 away and stays in the row; a tile at 310 is 210 away and begins the next.
    const auto isBeyond = [&](const Object* row, const Object* other) {
      const Vector2 a = row->transform.LocalRect().Size(), b = other->transform.LocalRect().Size();
      const float half = (scroll->vertical ? std::max(a.y, b.y) : std::max(a.x, b.x)) / 2;
      return centre(other, true) - centre(row, true) > half;
    };
    if (scroll)
      std::stable_sort(first, end, [&](Object* a, Object* b) { return centre(a, true) < centre(b, true); });
    // Works only on a run sorted along the scrolling direction, where the members of a row are
    // neighbours. A control is never beyond itself, so each round takes at least one.
    while (scroll && first != end) {
      const auto next = std::find_if(first, end, [&](Object* other) { return isBeyond(*first, other); });
      std::stable_sort(first, next,
                       [&](Object* a, Object* b) { return centre(a, false) < centre(b, false); });
      first = next;
    }
    first = end;
  }
}

// The current control of a group is kept if it is in the list, otherwise the group's first one
// there. That is why the list has to be sorted and free of unreachable controls by now.
void KeepOneOfEachArrowGroup(std::vector<Object*>& controls, const ArrowGroup* open) {
  std::map<const ArrowGroup*, const Object*> kept;
  for (const Object* control : controls) {
    const auto* group = control->GetInParents<ArrowGroup>();
    if (group && (!kept[group] || group->current == control)) kept[group] = control;
  }
  std::erase_if(controls, [&](const Object* control) {
    const auto* group = control->GetInParents<ArrowGroup>();
    return group && group != open && kept[group] != control;
  });
}

void MoveEscapeKeysLast(std::vector<Object*>& controls) {
  std::ranges::stable_partition(controls, [](const Object* control) {
    const auto* key = control->Get<EscapeKey>();
    return !key || !key->ComesLast;
  });
}

Vector2 PositionOnScreen(const Object& body) {
  return WorldToScreen(body.transform.Position(), Camera::Main());
}

// The controls of the 3D scene in reading order, because pooled ones have no meaningful order in the tree either.
std::vector<Object*> BodiesWithKeyboard() {
  // Heights are rounded to bands: 401 and 403 both give 50 and count as one row, ordered by x. A
  // body at 440 gives 55 and comes earlier, since the band is negated.
  constexpr float RowHeight = 8;  // pixels
  std::vector<Object*> bodies;
  if (!Camera::Main()) return bodies;
  for (const Object* root : Scene::Current().Roots()) {
    for (BoxCollider* box : root->GetAllInChildren<BoxCollider>()) {
      Object* const body = &box->GetObject();
      if (box->IsActiveAndEnabled() && ControlAt(body) == body) bodies.push_back(body);
    }
  }
  std::ranges::stable_sort(bodies, {}, [](const Object* body) {
    const Vector2 position = PositionOnScreen(*body);
    return std::pair(-std::round(position.y / RowHeight), position.x);
  });
  return bodies;
}

// A button in a row of a list isn't the main button of the page.
bool IsMain(const Object* control) {
  const auto* surface = control->Get<Surface>();
  return surface && surface->GetStyle() && surface->GetStyle()->takesReturn && control->Get<Label>() &&
         !control->GetInParents<ScrollView>();
}

}  // namespace

Reach::Reach(Runtime& runtime) : runtime(runtime), hits(runtime.System<HitTest>()) {}

// Just the one handler found is judged: if it belongs to a backdrop or to a control that can't be
// used, the answer is none, and the search doesn't go on further up.
Object* ControlAt(Object* hit) {
  Object* const control = FindHandler<IKeyboard>(hit);
  if (!control || control->Get<Backdrop>()) return nullptr;
  const auto* selectable = control->Get<Selectable>();
  return !selectable || selectable->IsUsable() ? control : nullptr;
}

bool Reach::CanBePointedAt(const Object& control) {
  if (const auto* box = control.Get<BoxCollider>(); box && Camera::Main()) {
    if (!box->IsActiveAndEnabled()) return false;
    const Vector2 point = PositionOnScreen(control);
    const Object* const hit = hits.At(point).object;
    // Any body with a collider will do as the hit, so bodies that overlap don't hide one another,
    // but an element without one in front does.
    return runtime.System<Screen>().SafeArea().Contains(point) && hit && hit->Get<BoxCollider>();
  }
  const auto* canvas = control.GetInParents<Canvas>();
  if (!canvas) return false;
  // A control that is scrolled out of view can be brought back, so the scroll view is tested in
  // its place.
  const auto* scroll = control.GetInParents<ScrollView>();
  const Transform& transform = scroll ? scroll->GetTransform() : control.transform;
  const Rect rect = transform.LocalRect();
  // One free point is enough, so a control that is partly covered, or partly outside the safe
  // area, still counts.
  for (const Vector2 share : {Vector2{0.5f, 0.5f}, {0.2f, 0.5f}, {0.8f, 0.5f}, {0.5f, 0.1f}, {0.5f, 0.9f}}) {
    const Vector2 local{rect.x + rect.width * share.x, rect.y + rect.height * share.y};
    const Vector2 point = WorldToScreen(transform.ToWorld(local), canvas->WorldCamera());
    if (runtime.System<Screen>().SafeArea().Contains(point) &&
        !hits.IsCovered(scroll ? scroll->GetObject() : control, point))
      return true;
  }
  return false;
}

std::vector<Object*> Reach::Controls(const ArrowGroup* open) {
  std::vector<Object*> controls = BodiesWithKeyboard();
  for (const auto& [graphic, canvas, group, clip] : hits.TopLayer()) {
    if (!graphic->CatchesHits() || (group && (!group->AllBlockHits() || group->TotalAlpha() <= 0))) continue;
    Object* const control = ControlAt(&graphic->GetObject());
    // A control with several graphics enters once, at the place of the first of them.
    if (control && std::find(controls.begin(), controls.end(), control) == controls.end())
      controls.push_back(control);
  }
  std::erase_if(controls, [this](const Object* control) {
    return control->GetInParents<PointerOnly>() || !CanBePointedAt(*control);
  });
  SortScrolledControls(controls);
  KeepOneOfEachArrowGroup(controls, open);
  MoveEscapeKeysLast(controls);
  return controls;
}

// Doesn't build the list, so a member of an arrow group passes here even when `Controls` keeps
// another one for the group.
bool Reach::Contains(Object* control) {
  return control && control->ActiveInHierarchy() && ControlAt(control) == control && CanBePointedAt(*control);
}

Object* Reach::MainButton() {
  const auto controls = Controls();
  // With two or more main buttons none is preferred, and the rule below, which wants a single
  // control, can't choose one either.
  if (std::ranges::count_if(controls, IsMain) == 1) return *std::ranges::find_if(controls, IsMain);
  if (controls.size() != 1 || !controls[0]->Get<Button>()) return nullptr;
  const auto layer = hits.TopLayer();
  const bool isPopup = !layer.empty() && layer.front().graphic->Get<Backdrop>();
  return isPopup || controls[0]->Get<EscapeKey>() ? controls[0] : nullptr;
}
