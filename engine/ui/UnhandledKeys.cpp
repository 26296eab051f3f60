#include "engine/ui/UnhandledKeys.h"

#include <algorithm>

#include "engine/render/Backdrop.h"
#include "engine/scene/Object.h"
#include "engine/ui/ArrowKeys.h"
#include "engine/ui/Button.h"
#include "engine/ui/HitTest.h"
#include "engine/ui/InputField.h"
#include "engine/ui/KeyMarks.h"
#include "engine/ui/Keyboard.h"
#include "engine/ui/KeyboardFocus.h"
#include "engine/ui/Reach.h"
#include "engine/ui/ScrollView.h"

namespace {

constexpr float ArrowKeyWay = 150;
constexpr float PageShare = 0.9f;    // the last line stays to read on from
constexpr float WholeWay = 1000000;  // it stops at the ends

template <class Mark>
Object* LastWith(const std::vector<Object*>& controls) {
  const auto found = std::find_if(controls.rbegin(), controls.rend(),
                                  [](const Object* control) { return control->Get<Mark>() != nullptr; });
  return found == controls.rend() ? nullptr : *found;
}

}  // namespace

UnhandledKeys::UnhandledKeys(Runtime& runtime, bool wasFocusSeen)
    : keyboard(runtime.System<Keyboard>()),
      focus(runtime.System<KeyboardFocus>()),
      reach(runtime.System<Reach>()),
      layer(runtime.System<HitTest>().TopLayer()),
      wasFocusSeen(wasFocusSeen) {}

void UnhandledKeys::Take(Key key) {
  if (layer.empty()) return;
  const auto scroll = [this](float up, float share) {
    if (ScrollView* const view = FindScroll({0, -up}))
      view->MoveContent({0, -up * (share > 0 ? share * view->GetTransform().Size().y : WholeWay)});
  };
  // The focus goes along, because the arrows begin there.
  const auto scrollAlong = [&](float up, float share) {
    const Object* const own = focus.HasKeyboard() ? focus.Selected() : nullptr;
    ScrollView* const list = own ? own->GetInParents<ScrollView>() : nullptr;
    const ArrowGroup* const group = own ? own->GetInParents<ArrowGroup>() : nullptr;
    scroll(up, share);
    if (!list) return;
    list->LateUpdate();  // a long list now fills the rows at its end, perhaps with the one that had the focus
    std::vector<Object*> controls = reach.Controls(group);
    std::erase_if(controls, [list](const Object* control) {
      return control->GetInParents<ScrollView>() != list || !list->IsNear(control->transform, 0);
    });
    const Vector2 position = list->Position();
    if (!controls.empty()) focus.GoTo(up > 0 ? *controls.front() : *controls.back());
    list->SetPosition(position);  // moving on to show the whole control would skip others
  };
  const auto turnOrScroll = [&](Object* pageButton, float up) {
    pageButton ? keyboard.Click(pageButton) : scrollAlong(up, PageShare);
  };
  switch (key) {
    case Key::Return:
      return keyboard.Click(MainButton());
    case Key::Escape: {
      Object* const way = WayOut();
      const auto* back = way ? way->Get<BackKey>() : nullptr;
      if (back && back->Warns && focus.HasKeyboard() && focus.Selected()->Get<InputField>())
        return keyboard.Click(focus.Selected());  // he has only finished typing
      const bool isAnnounced = wasFocusSeen && way == focus.Selected();
      return back && back->Warns && !isAnnounced ? focus.GoTo(*way) : keyboard.Click(way);
    }
    case Key::Left:
    case Key::Right:
      if (TurnPage(key)) return;
      [[fallthrough]];
    case Key::Up:
    case Key::Down:
      return GoTo(key);
    case Key::PageUp:
      return turnOrScroll(LastWith<LeftKey>(reach.Controls()), 1);
    case Key::PageDown:
      return turnOrScroll(LastWith<RightKey>(reach.Controls()), -1);
    case Key::Home:
      return scrollAlong(1, 0);
    case Key::End:
      return scrollAlong(-1, 0);
    default:
      return;
  }
}

Object* UnhandledKeys::MainButton() const {
  // The button that he has just pressed may be disabled by now, and another press isn't meant for the main one.
  return wasFocusSeen && focus.Origin() ? nullptr : reach.MainButton();
}

// Escape first closes what is open inside a popup, or clears its search, and only then the popup.
Object* UnhandledKeys::WayOut() const {
  Object& lowest = layer.front().graphic->GetObject();
  const auto controls = reach.Controls();
  std::vector<Object*> inner = controls;
  std::erase_if(inner, [](const Object* control) {
    const auto* key = control->Get<EscapeKey>();
    return key && key->ComesLast;
  });
  for (const auto& closers : {inner, controls})
    if (Object* const closer = LastWith<EscapeKey>(closers)) return closer;
  return lowest.Get<Backdrop>() ? &lowest : LastWith<BackKey>(controls);
}

// Whoever has the focus on a card goes along its row first. At the last page the key does nothing, rather than
// something else.
bool UnhandledKeys::TurnPage(Key key) const {
  const auto controls = reach.Controls();
  Object *const left = LastWith<LeftKey>(controls), *const right = LastWith<RightKey>(controls);
  if (!left && !right) return false;
  const auto turns = [&](const Object* control) { return control == left || control == right; };
  Object* const own = wasFocusSeen && focus.HasKeyboard() ? focus.Selected() : nullptr;
  Object* const next = own && !turns(own) ? NextTowards(*own, key, controls, Aside::None) : nullptr;
  next && !turns(next) ? focus.GoTo(*next) : keyboard.Click(key == Key::Left ? left : right);
  return true;
}

void UnhandledKeys::GoTo(Key arrow) const {
  const Vector2 way = DirectionOf(arrow) * -ArrowKeyWay;
  std::vector<Object*> controls = reach.Controls();
  const Object* const from = focus.Origin();
  ScrollView* const scroll = FindScroll(way);
  // A list that is at its end still takes the focus. At the end of a text the key does nothing, so that the player
  // doesn't leave the text by accident.
  ScrollView* const view = scroll || from ? scroll : FindScroll(way * -1);
  // A list that lies beside the focused control moves only if the arrow leads to no other control.
  const bool isBeside = view && from && from->GetInParents<ScrollView>() != view &&
                        !NextTowards(*from, arrow, {&view->GetObject()});
  if (view && !isBeside) {
    std::erase_if(controls, [&](const Object* control) {
      return control->GetInParents<ScrollView>() != view || !view->IsNear(control->transform, ArrowKeyWay);
    });
  } else if (!from) {
    return keyboard.TabPressed.Dispatch();
  }
  Object* next = from               ? NextTowards(*from, arrow, controls)
                 : controls.empty() ? nullptr
                                    : &focus.Entrance(controls);
  // Rows may stand far aside, such as a button below the end of a long row of cards, or a small button on a large one.
  const auto* const list = from ? from->GetInParents<ScrollView>() : nullptr;
  const bool isInText = list && (way.y != 0 ? list->vertical : list->horizontal);
  if (!next && from && !isInText) next = NextTowards(*from, arrow, controls, Aside::Any);
  if (next) {
    focus.GoTo(*next);
  } else if (scroll) {
    scroll->MoveContent(way);
  } else if (from && !wasFocusSeen) {
    keyboard.TabPressed.Dispatch();  // the selection only marked his last click
  }
}

// A scroll view that can still move in that direction, preferably the one with the focus.
ScrollView* UnhandledKeys::FindScroll(Vector2 way) const {
  auto* const own = focus.HasKeyboard() ? focus.Selected()->GetInParents<ScrollView>() : nullptr;
  if (own && own->CanMove(way)) return own;
  for (auto entry = layer.rbegin(); entry != layer.rend(); ++entry) {
    auto* const scroll = entry->graphic->Get<ScrollView>();
    if (scroll && scroll->CanMove(way)) return scroll;
  }
  return nullptr;
}
