/*
 * Moves a card through the 3D scene and reads pointer and keys. A gesture goes through Tell to the
 * store, and the state that comes of it returns through Move, which sets the motion. Update then
 * either glides the card to a fixed target or, while it is lifted or dragged, lets it fly after
 * the pointer. `snappedTo` links the two ways: it is set before Tell, which hands it to ActionFor,
 * and Move later takes the card to that zone.
 */
#include "match/views/classic/cards/MovingCard.h"

#include "base/Maths.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "engine/ui/KeyboardFocus.h"
#include "engine/ui/Pointer.h"
#include "framework/ui/ViewHelper.h"

namespace Match::Views::Classic::Cards {

namespace {

constexpr float FocusRadius = 30;  // pixels that the pointer may move before a lifted card follows it

Vector2 PointerPosition() { return Runtime::Current().System<Pointer>().Now().position; }
float ScreenHeight() { return static_cast<float>(Runtime::Current().System<Screen>().Height()); }
Quaternion Tilted(float degrees) { return Quaternion::About(Vector3::Right, degrees); }

// So that a lifted card isn't cut by the sides of a narrow screen.
float InsideTheScreen(float x) {
  // On a screen 600 wide and 1000 high, x stays between 170 and 430.
  const float room = ScreenHeight() * 0.17f;
  return std::max(room, std::min(x, static_cast<float>(Runtime::Current().System<Screen>().Width()) - room));
}

bool IsArrow(Key key) { return key == Key::Left || key == Key::Right || key == Key::Up || key == Key::Down; }

// The world position under a point of the screen, at the card's present distance from the camera, moved to `height`.
Vector3 Under(Vector2 point, const Transform& card, float height) {
  const Camera& camera = *Camera::Main();
  const Vector3 position = camera.ScreenToWorld({point.x, point.y, camera.WorldToScreen(card.Position()).z});
  return {position.x, height, position.z};
}

}  // namespace

Object* NextOnPitch(Key arrow, const Transform& from,
                    const std::vector<std::pair<Object*, const Transform*>>& all) {
  const auto onScreen = [](const Transform& place) {
    return Camera::Main()->WorldToScreen(place.Position());
  };
  const Vector3 start = onScreen(from);
  Object* next = nullptr;
  float nearest = std::numeric_limits<float>::max();
  for (const auto& [one, place] : all) {
    const Vector3 way = onScreen(*place) - start;
    const bool isLevel = arrow == Key::Left || arrow == Key::Right;
    const float ahead = (isLevel ? way.x : way.y) * (arrow == Key::Right || arrow == Key::Up ? 1.0f : -1.0f);
    const float aside = std::abs(isLevel ? way.y : way.x);
    // Leaving the row is dear for left and right, and skipping a row is dear for up and down.
    // Going up, a thing 50 ahead and 80 aside counts 280 and beats one 100 straight ahead, which
    // counts 400.
    const float distance = isLevel ? ahead + 4 * aside : 4 * ahead + aside;
    // The first test drops what lies behind and also the starting place itself, whose way is zero.
    // The second keeps to a cone around the arrow. Of equal distances the first in the list wins.
    if (ahead <= 1 || aside > (isLevel ? 2 : 3) * ahead || distance >= nearest) continue;
    nearest = distance;
    next = one;
  }
  return next;
}

IDropZone* DropHelper::FindDropZone() {
  constexpr float Distance = 25;
  constexpr std::uint32_t Layers = 1u << 20;
  const BoxCollider* hit = Runtime::Current().System<Colliders>().Nearest(
      Ray::Through(PointerPosition(), Camera::Main()), Distance, Layers);
  // Only the nearest collider counts. If it has no zone, one behind it isn't tried.
  return hit ? hit->Get<IDropZone>() : nullptr;
}

void MovingCard::PostConstruct() {
  cardView = ui->Card->AddView<Shared::Views::Card3D::Card3DView>();
  // The resting shadow and order are read before ShowHeight can change them for a lifted card.
  restingShadow = ui->Shadow->LocalPosition();
  restingOrder = ui->Face->SortingOrder();
  MovingCard::Release();
}

void MovingCard::Release() {
  store = nullptr;
  // This motion tells the next Move that the card comes from the pool and has to be placed without
  // a glide.
  motion = Motion::Released;
  isHeldByKeys = false;
  glide.reset();
  GetObject().SetActive(false);
}

void MovingCard::Move(Motion next, Transform& target) {
  // The motion is exchanged first, since IsInHand, GlideTo and ShowHeight all read the new one.
  const bool isFromPool = std::exchange(motion, next) == Motion::Released;
  GetObject().SetActive(motion != Motion::Hidden);
  if (!IsInHand()) isHeldByKeys = false;
  ui->Collider->SetEnabled(motion == Motion::Available || motion == Motion::Selectable || isHeldByKeys);
  if (motion == Motion::Focusing) pointerAtFocus = PointerPosition();
  glide.reset();
  // Lifted and dragged cards get no glide, as Fly aims anew in each frame. A snapped card goes to
  // the zone it was held over, and to `target` only if there is none.
  if (motion != Motion::Focusing && motion != Motion::Following)
    GlideTo(motion == Motion::Snapped && snappedTo ? snappedTo->Target() : target, isFromPool);
  ShowHeight();
}

void MovingCard::GlideTo(Transform& target, bool atOnce) {
  constexpr float TurnSpeed = 15;
  Vector3 position = target.Position();
  Quaternion rotation = target.Rotation();
  if (motion == Motion::Hovered) {
    position = position + Vector3{0, 0.04f, 0.01f};
    rotation = rotation * Tilted(-14);
  } else if (motion == Motion::Snapped) {
    position = position + target.Up() * 0.03f;
    rotation = rotation * Tilted(-7.6f);
  }

  Transform& card = GetTransform();
  // Once placed, the card passes the check for resting cards below, so no glide starts.
  if (atOnce) {
    card.SetPosition(position);
    card.SetRotation(rotation);
    card.SetLocalScale(target.LocalScale());
  }
  // Every change of the store renders all cards. Cards that rest in place must not cause a redraw.
  constexpr float Near = 1e-4f;
  if ((card.Position() - position).Length() < Near &&
      (card.LocalScale() - target.LocalScale()).Length() < Near &&
      AngleBetween(card.Rotation(), rotation) < 0.2f)
    return;
  // This relies on the order of Motion, as IsInHand does: cards up to Hovered glide at 12, the
  // later ones at 8. A new motion has to be put in the right place.
  const float speed = motion <= Motion::Hovered ? 12 : 8;
  glide.emplace(
      Glide{{card, position, speed}, {card, rotation, TurnSpeed}, {card, target.LocalScale(), speed}});
}

void MovingCard::Update() {
  if (isHeldByKeys && IsInHand()) {
    // A card held by keys goes back as soon as the keyboard's focus is elsewhere.
    if (Runtime::Current().System<KeyboardFocus>().Selected() != &GetObject())
      Tell(Gesture::Return);
    else if (motion == Motion::Focusing)
      HoldOverZone({});  // the zones open only for a card that is in the hand
  }
  const float seconds = Runtime::Current().clock.Delta();
  if (motion == Motion::Focusing || motion == Motion::Following) {
    Fly(seconds);
  } else if (glide) {
    glide->rotation.Tick(seconds);  // the quickest of the three
    glide->scale.Tick(seconds);
    // The position decides when the whole glide ends.
    if (!glide->position.Tick(seconds)) glide.reset();
  } else {
    // A resting card leaves here, before its shadow is touched.
    return;
  }
  ShowHeight();
}

void MovingCard::Fly(float seconds) {
  constexpr float TurnSpeed = 10, LeanPerUnit = 2;
  Transform& card = GetTransform();
  const bool follows = motion == Motion::Following;
  const Vector3 goal = follows ? Under(PointerPosition(), card, hand.FollowingHeight)
                               : Under({InsideTheScreen(PointerPosition().x), FocusY() * ScreenHeight()},
                                       card, Lerp(Focus().HeightMin, Focus().HeightMax, FocusY()));
  // The card leans in the direction of the drag, the more the further it lags behind the pointer.
  const Vector3 lag = goal - card.Position();
  // The lean is unclamped so that it can pass the direction of the lag. A lag of 0.25 gives half
  // the turn towards it, a lag of 1 twice the turn.
  const Quaternion pose =
      follows
          ? SlerpUnclamped({}, Quaternion::FromTo(Vector3::Up, lag), LeanPerUnit * lag.Length()) * Tilted(-14)
          : Tilted(Focus().Tilt);

  // The share of the lag made up in this frame: at 60 frames a second a focused card covers 0.5 of
  // it. From 1/30 second on it would overshoot without the clamp.
  const float step = Clamp01((follows ? 20 : 30) * seconds);
  card.SetPosition(card.Position() + lag * step);
  card.SetRotation(Slerp(card.Rotation(), pose, TurnSpeed * seconds));  // clamped, for long frames
  card.SetLocalScale(Lerp(card.LocalScale(), Vector3{1, 1, 1}, step));
}

// A lifted card covers the others until it has landed. Its shadow stays flat on the ground where the eye sees the card,
// and falls the further the higher it is.
void MovingCard::ShowHeight() {
  constexpr float Landed = 0.005f, FallPerUnit = 9;
  const Vector3 card = GetTransform().Position();
  const bool isUp = card.y >= Landed;
  Transform& shadow = *ui->Shadow;
  // The resting pose is restored first. A landed card keeps it, and the scale read below must not
  // contain the growth of the frame before.
  shadow.SetLocalRotation({});
  shadow.SetLocalPosition(restingShadow);
  shadow.SetLocalScale({1, 1, 1});
  if (isUp) {
    const Vector3 eye = Camera::Main()->GetTransform().Position();
    // This stretches the line from the eye through the card down to the ground. With the eye at 10
    // and the card at 2 it is 10 / 8 = 1.25, and 10 - 8 * 1.25 = 0. The camera has to be above the
    // card.
    const float growth = eye.y / (eye.y - card.y);
    const Vector3 fall = restingShadow * shadow.Scale().x * (1 + FallPerUnit * card.y);
    shadow.SetPosition(eye + (card - eye) * growth + Vector3{fall.x, 0, fall.y});
    shadow.SetRotation(Tilted(90));
    shadow.SetLocalScale({growth, growth, 1});
  }
  const int order = IsInHand() || isUp ? *ui->LiftedOrder : restingOrder;
  if (order != ui->Face->SortingOrder()) ui->Face->SetSortingOrder(order);
}

const FocusingConfig& MovingCard::Focus() const {
  return Qel::UI::ViewHelper::IsTablet() ? hand.FocusOnTablet : hand.FocusOnPhone;
}

float MovingCard::FocusY() const {
  return std::clamp(PointerPosition().y / ScreenHeight(), Focus().LowerY, Focus().UpperY);
}

void MovingCard::Tell(Gesture gesture) {
  const auto action = ActionFor(gesture, snappedTo.Get());
  // No action means no sound either.
  if (!action) return;
  if (gesture == Gesture::Focus) Sound->Effect().Play(Utils::Sound::Effect::Click);
  if (gesture == Gesture::Drop) Sound->Effect().Play(Utils::Sound::Effect::CardPlaceOnHand);
  store->Dispatch(*action);
}

void MovingCard::OnPointerDown(const PointerEvent&) {
  if (motion != Motion::Available) return;
  isHeldByKeys = false;
  Tell(Gesture::Focus);
}

// The server may have taken the card out of the hand while the finger is still down.
void MovingCard::OnDrag(const PointerEvent&) {
  if (!IsInHand()) return;
  IDropZone* const zone = DropHelper::FindDropZone();
  if (zone && ActionFor(Gesture::Snap, zone)) {
    // Drag events over the same zone would otherwise dispatch the snap again and again.
    if (motion == Motion::Snapped && snappedTo.Get() == zone) return;
    snappedTo = zone;
    Tell(Gesture::Snap);
  } else if (motion == Motion::Snapped ||
             (motion == Motion::Focusing && (PointerPosition() - pointerAtFocus).Length() > FocusRadius)) {
    Tell(Gesture::Follow);
  }
}

void MovingCard::OnPointerUp(const PointerEvent&) {
  if (!IsInHand()) return;
  // A touch that was cut short returns the card, even over a zone that would take it.
  const bool wasLetGo = !Runtime::Current().System<Pointer>().IsCutShort();
  Tell(motion == Motion::Snapped && wasLetGo ? Gesture::Drop : Gesture::Return);
}

void MovingCard::OnKey(const KeyEvent& event) {
  if (motion == Motion::Available && event.key == Key::Return) {
    // Set before Tell, so that a Render that follows from it already finds the card held by keys.
    isHeldByKeys = true;
    snappedTo = {};
    Tell(Gesture::Focus);
  } else if (isHeldByKeys && motion == Motion::Snapped) {
    if (event.key == Key::Return) Tell(Gesture::Drop);
    if (event.key == Key::Escape) Tell(Gesture::Return);
    if (IsArrow(event.key)) HoldOverZone(event.key);
  }
}

bool MovingCard::Keeps(Key key) const { return isHeldByKeys && (IsArrow(key) || key == Key::Escape); }

// Holds the card over the first zone that takes it, or with an arrow key over the next one in that direction.
void MovingCard::HoldOverZone(std::optional<Key> towards) {
  std::vector<std::pair<Object*, const Transform*>> zones;
  for (const Object* root : Scene::Current().Roots()) {
    for (const BoxCollider* box : root->GetAllInChildren<BoxCollider>()) {
      IDropZone* const zone = box->IsActiveAndEnabled() ? box->Get<IDropZone>() : nullptr;
      // Asking for the action is the test whether the zone takes the card; nothing is dispatched
      // here.
      if (zone && ActionFor(Gesture::Snap, zone)) zones.emplace_back(&box->GetObject(), &zone->Target());
    }
  }
  if (zones.empty()) return Tell(Gesture::Return);
  // The card's own zone may be in the list, but NextOnPitch passes over it. Without an arrow, or
  // if the old zone is gone, the first one is taken.
  const Object* const next =
      towards && snappedTo ? NextOnPitch(*towards, snappedTo->Target(), zones) : zones.front().first;
  // No neighbour in that direction: the card stays where it is.
  if (!next) return;
  snappedTo = next->Get<IDropZone>();
  Tell(Gesture::Snap);
}

}  // namespace Match::Views::Classic::Cards
