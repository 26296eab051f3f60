#pragma once

#include <optional>

#include "cards/shared/views/Card3D.h"
#include "cards/sound/SoundManager.h"
#include "engine/mediation/Mapped.h"
#include "engine/ui/BoxCollider.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Keys.h"
#include "engine/ui/PointerEvent.h"
#include "framework/pooling/Pool.h"
#include "framework/ui/approaching/Updaters.h"
#include "match/stores/GameStore.h"

namespace Match::Views::Classic::Cards {

// A place that a dragged card can be let go on. It stands on the object of its collider, which is on layer 20.
class IDropZone {
 public:
  virtual ~IDropZone() = default;
  virtual Transform& Target() const = 0;  // where the card waits while it is held over the zone
};

namespace DropHelper {
IDropZone* FindDropZone();  // under the pointer, or none
}

// The neighbour in the arrow's direction, or none. Things on the pitch lie in rows: left and right stay in the row, up
// and down lead to the nearest of the next row.
Object* NextOnPitch(Key arrow, const Transform& from,
                    const std::vector<std::pair<Object*, const Transform*>>& all);

struct FocusingConfig {
  float HeightMin, HeightMax;  // in the world: the higher on the screen, the higher a card is lifted
  float LowerY, UpperY;        // shares of the screen's height between which the card stays
  float Tilt;                  // degrees about x
};

struct HandConfig {
  FocusingConfig FocusOnPhone, FocusOnTablet;
  float FollowingHeight;
};

struct MovingCardMapping : Qel::Mediation::ViewMapping {
  Field<Shared::Views::Card3D::Card3DMapping> Card{this, "Card"};
  Field<BoxCollider> Collider{this, "Collider"};
  Field<Canvas> Face{this, "Face"};  // all that is seen of it
  Field<Transform> Shadow{this, "Shadow"};
  Field<int> LiftedOrder{this, "LiftedOrder", -4};  // of the face while it is off the ground
};

// A card of the 3D scene that glides to its place and can be taken into the hand. Gestures only tell the store; the
// card moves when it is rendered with the state that came of them.
//
// By keys, Return holds a card over a zone that takes it, the arrows then lead to the other zones, and Return lets it go
// there.
class MovingCard : public Qel::Mediation::Mapped<MovingCardMapping>,
                   public Qel::Pooling::IPoolable,
                   public IPointerDown,
                   public IPointerUp,
                   public IPointerDrag,
                   public IKeyboard {
 public:
  void PostConstruct() override;
  void Update() override;
  void Acquire() override {}
  void Release() override;

  void OnPointerDown(const PointerEvent&) override;
  void OnDrag(const PointerEvent&) override;
  void OnPointerUp(const PointerEvent&) override;
  void OnKey(const KeyEvent& event) override;
  bool Keeps(Key key) const override;

 protected:
  using Action = Actions::Game::GameAction;
  enum class Motion {
    Released,
    Hidden,
    OnSlot,
    Hovered,
    Selected,
    Available,
    Selectable,
    Snapped,
    Focusing,
    Following
  };
  enum class Gesture { Focus, Follow, Snap, Return, Drop };

  explicit MovingCard(const HandConfig& hand) : hand(hand) {}

  // `zone` only counts for snapping and dropping. There is no action if the gesture means nothing, or the zone doesn't
  // take the card.
  virtual std::optional<Action> ActionFor(Gesture gesture, IDropZone* zone) const = 0;

  // Moves the card from its present position, even if `next` is its current motion. A card from the pool doesn't glide.
  void Move(Motion next, Transform& target);
  Motion CurrentMotion() const { return motion; }
  bool IsInHand() const { return motion >= Motion::Snapped; }
  bool IsHeldByKeys() const { return isHeldByKeys; }
  float FocusY() const;  // where on the screen a lifted card is, as a share of the height

  Stores::GameStore* store = nullptr;  // none in the pool
  Ref<Shared::Views::Card3D::Card3DView> cardView;

 private:
  void GlideTo(Transform& target, bool atOnce);
  void Fly(float seconds);
  void ShowHeight();
  void Tell(Gesture gesture);
  void HoldOverZone(std::optional<Key> towards);
  const FocusingConfig& Focus() const;

  struct Glide {
    Qel::UI::Approaching::Position position;
    Qel::UI::Approaching::Rotation rotation;
    Qel::UI::Approaching::Scale scale;
  };

  Injected<Utils::Sound::ISoundManager> Sound{this};
  const HandConfig hand;
  Motion motion = Motion::Released;
  std::optional<Glide> glide;
  Ref<IDropZone> snappedTo;
  bool isHeldByKeys = false;
  Vector2 pointerAtFocus;
  Vector3 restingShadow;
  int restingOrder = 0;
};

}  // namespace Match::Views::Classic::Cards
