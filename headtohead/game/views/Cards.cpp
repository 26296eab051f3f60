#include <map>

#include "base/Random.h"
#include "engine/animation/Tweens.h"
#include "engine/runtime/Runtime.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/KeyboardFocus.h"
#include "engine/ui/Keys.h"
#include "engine/ui/PointerEvent.h"
#include "framework/pooling/Pool.h"
#include "framework/ui/InputHelper.h"
#include "framework/ui/RectTransformHelper.h"
#include "framework/ui/ViewHelper.h"
#include "headtohead/game/views/Parts.h"

// Both hands, and the gestures with which a card is looked at and played.
namespace HeadToHead::Game::Views {

namespace {

using Qel::UI::InputHelper;
namespace Actions = Stores::Actions;

// Turns touches on a card into gestures. Lengths are shares of the screen.
class MobileInteraction : public Component, public IPointerDown, public IPointerEnter, public IPointerExit {
 public:
  Signal<> Enter, Exit, Drag;

  void OnPointerDown(const PointerEvent&) override { Begin(); }
  void OnPointerEnter(const PointerEvent& event) override {
    if (event.pressed && !dragging) Begin();
  }
  void OnPointerExit(const PointerEvent&) override {
    // A quick hand has left the card before `Update` sees it move.
    const bool isDrag = Movement().y > DragThreshold;
    const bool leavesUpwards = std::abs(Movement().x) < IgnoreExitThreshold && Movement().y > 0;
    if (dragging && !isDrag && !leavesUpwards) End();
  }
  void Update() override {
    if (!dragging) return;
    if (!InputHelper::IsDragging()) return End();
    if (Movement().y <= DragThreshold) return;
    Drag.Dispatch();
    End();
  }
  void OnDisable() override { dragging = false; }

 private:
  static constexpr float DragThreshold = 0.025f, IgnoreExitThreshold = 0.01f;

  Vector2 Movement() const { return InputHelper::PointerViewportPoint() - startedDragAt; }
  void Begin() {
    Enter.Dispatch();
    startedDragAt = InputHelper::PointerViewportPoint();
    dragging = true;
  }
  void End() {
    dragging = false;
    Exit.Dispatch();
  }

  Vector2 startedDragAt;
  bool dragging = false;
};

enum class GameCardState { Default, Interactive, Hidden, Hovered };

struct GameCardMapping : ViewMapping {
  Field<Object> CardHolder{this, "CardHolder"};
  Field<EngineUICardImage> CardImage{this, "CardImage"};
  Field<Transform> InteractionTransform{this, "InteractionTransform"};
  Field<float> TweenTime{this, "TweenTime", 0.1f};
  Field<Vector3> LocalHoverPosition{this, "LocalHoverPosition", {0, 100, 0}};
};

class GameCardView : public Part<GameCardMapping>, public Qel::Pooling::IPoolable, public IKeyboard {
 public:
  std::optional<float> FanOffset;  // drawn once, so that the card keeps its place in the fan

  void Render(const CardPtr& shown, GameCardState next) {
    GetObject().SetActive(true);
    card = shown;
    ShowCard(*ui->CardImage, *card, *CardRepository);
    if (next != GameCardState::Hidden) isLiftedByKeys = false;  // the time may have run out
    if (std::exchange(state, next) == next) return;
    ui->CardHolder->SetActive(state != GameCardState::Hidden);
    Tweens::Stop(*ui->InteractionTransform);
    const Vector3 place = state == GameCardState::Hovered ? *ui->LocalHoverPosition : Vector3{};
    Tweens::Move(*ui->InteractionTransform, place, ui->TweenTime);
  }
  void Acquire() override {}
  void Release() override {
    Render(card, GameCardState::Default);
    GetObject().SetActive(false);
    card = nullptr;
    isLiftedByKeys = false;
  }

  // Return lifts the card, and then plays it. Before the round opens it does nothing, because it was probably meant for
  // the result that has just closed.
  void OnKey(const KeyEvent& event) override {
    if (event.key == Key::Escape) PutBack();
    if (event.key != Key::Return || game->Store.State().Current != Phase::PlayCard) return;
    if (state == GameCardState::Interactive) {
      Act(Actions::CardFocus{card});
      isLiftedByKeys = true;
    } else if (isLiftedByKeys) {
      Act(Actions::CardPlay{card});
    }
  }
  // There is only one place for a lifted card, so Up doesn't lead past it to the buttons.
  bool Keeps(Key key) const override { return isLiftedByKeys && key == Key::Up; }
  bool HidesFocus() const override { return isLiftedByKeys; }  // the lifted card is larger, and stands higher
  void Update() override {
    if (isLiftedByKeys && Runtime::Current().System<KeyboardFocus>().Selected() != &GetObject()) PutBack();
  }

 private:
  void PutBack() {
    if (std::exchange(isLiftedByKeys, false) && game->Store.State().Me.FocusedCard == card)
      Act(Actions::CardReturn{});
  }
  void Build() override {
    auto& touch = *GetObject().Add<MobileInteraction>();
    touch.Enter.AddListener(lifetime, [this] { Act(Actions::CardFocus{card}); });
    touch.Exit.AddListener(lifetime, [this] { Act(Actions::CardReturn{}); });
    touch.Drag.AddListener(lifetime, [this] { Act(Actions::CardFollow{card}); });
  }
  // A card that is carried across its neighbours isn't exchanged for one of them.
  void Act(const Stores::Action& action) {
    const bool isInteractable = state == GameCardState::Interactive || state == GameCardState::Hidden;
    if (isInteractable && !game->Store.State().Me.FollowingCard) game->Store.Dispatch(action);
  }

  Injected<Core::Services::ICardRepository> CardRepository{this};
  CardPtr card;
  GameCardState state = GameCardState::Default;
  bool isLiftedByKeys = false;
};

// Lengths are those of the world, angles degrees.
struct HandMapping : ViewMapping {
  Field<Template> CardPrefab{this, "CardPrefab"};
  Field<Transform> HandHolder{this, "HandHolder"};
  Field<Transform> FanTop{this, "FanTop"}, FanCenter{this, "FanCenter"};
  Field<Transform> FanCardsRectangle{this, "FanCardsRectangle"};
  Field<float> FixedCardAngle{this, "FixedCardAngle", 3.5f};
  Field<float> DynamicCardAngleFixer{this, "DynamicCardAngleFixer", 0.9f};
  // The cards point to the centre of their circle, with its height divided by this. A value below 0 turns them round.
  Field<float> CardRotationAmount{this, "CardRotationAmount", 2};
  Field<Vector3> CardsScale{this, "CardsScale", {1, 1, 1}};
  Field<Vector2> RandomPositionOffsetRange{this, "RandomPositionOffsetRange", {-0.2f, 0.1f}};
  Field<float> ReorganizeFanTime{this, "ReorganizeFanTime", 0.5f};
  Field<float> AngleOffset{this, "AngleOffset", 0};
};

class HandView : public Part<HandMapping> {
 public:
  GameCardView* ViewOf(const CardPtr& card) const {
    const auto found = card ? views.find(card->iuid()) : views.end();
    return found == views.end() ? nullptr : found->second.Get();
  }

  // Whether the ray meets the place of a card, also of one that is lifted, or the narrow gap beside it.
  bool IsMetBy(const Ray& ray) const {
    return std::ranges::any_of(views, [&ray](const auto& view) {
      const Transform& place = view.second->GetTransform();
      const auto point = ray.Meet(place);
      Rect rect = place.LocalRect();
      rect.x -= rect.width * 0.05f;
      rect.width *= 1.1f;
      return point && rect.Contains(*point);
    });
  }

  void Render(const GamerInfo& gamer) {
    using enum GameCardState;
    auto obsolete = std::exchange(views, {});
    std::vector<GameCardView*> fan, fresh;
    for (const CardPtr& card : gamer.Cards) {
      const auto kept = obsolete.extract(card->iuid());
      const Ref<GameCardView> view = views[card->iuid()] = kept ? kept.mapped() : pool.Acquire();
      (kept ? fan : fresh).push_back(view.Get());
      const bool isTouched = card == gamer.Touched();
      view->Render(card, gamer.IsMe ? (isTouched ? Hidden : Interactive) : (isTouched ? Hovered : Default));
    }
    for (const auto& [iuid, view] : obsolete) pool.Release(view);
    if (obsolete.empty() && fresh.empty()) return;
    for (GameCardView* view : fresh) {
      view->GetTransform().SetLocalPosition({});
      view->GetTransform().SetLocalRotation(Quaternion::FromEuler({0, 0, ui->AngleOffset}));
    }
    fan.insert(fan.end(), fresh.begin(), fresh.end());
    LayOut(fan);
  }

 private:
  void LayOut(const std::vector<GameCardView*>& fan) {
    layout.Stop();
    if (fan.empty()) return;
    constexpr float Radians = Pi / 180;
    const Vector3 centre = ui->FanCenter->Position(), top = ui->FanTop->Position();
    const float radius = top.y - centre.y, count = static_cast<float>(fan.size());
    const float room =
        std::atan(Qel::UI::RectTransformHelper::WidthInWorld(*ui->FanCardsRectangle) / radius) / Radians;
    const float step =
        room > count * ui->FixedCardAngle ? *ui->FixedCardAngle : room / count * ui->DynamicCardAngleFixer;

    Sequence moves;
    for (int index = 0; GameCardView * view : fan) {
      view->GetObject().SetSiblingIndex(index);
      const Vector2 range = ui->RandomPositionOffsetRange;
      if (!view->FanOffset) view->FanOffset = Random::Shared().Between(range.x, range.y);
      const float angle = (static_cast<float>(index++) - (count - 1) / 2) * step + ui->AngleOffset;
      const float reach = radius + *view->FanOffset, seconds = ui->ReorganizeFanTime;
      const Vector3 place{centre.x + std::sin(angle * Radians) * reach,
                          centre.y + std::cos(angle * Radians) * reach, top.z};
      const float down = ui->CardRotationAmount > 0 ? -90 : 90;
      const float lean =
          std::atan2(centre.y / ui->CardRotationAmount - place.y, centre.x - place.x) / Radians - down;
      Transform& card = view->GetTransform();
      for (Tween move : {Tween(Tweens::MoveInWorld(card, place, seconds)),
                         Tween(Tweens::RotateInWorld(card, Quaternion::FromEuler({0, 0, lean}), seconds)),
                         Tween(Tweens::Scale(card, ui->CardsScale, seconds))})
        moves.Insert(0, move.SetEase(Ease::InOutCubic));
    }
    layout = moves.EndWith(lifetime);
  }

  Qel::Pooling::Pool<GameCardView> pool{
      [this] {
        return Ref(Qel::UI::ViewHelper::AddChild(&*ui->HandHolder, ui->CardPrefab.Get()).Add<GameCardView>());
      },
      [](Ref<GameCardView> view) { view->GetObject().Destroy(); }, 0};
  std::map<std::string, Ref<GameCardView>> views;  // by instance id
  Tween layout;
};

struct CardsMapping : ViewMapping {
  Field<HandMapping> MeCards{this, "MeCards"}, OpponentCards{this, "OpponentCards"};
  Field<EngineUICardImage> FocusedCard{this, "FocusedCard"}, FollowingCard{this, "FollowingCard"};
  Field<Transform> FallbackPosition{this, "FallbackPosition"};  // the lowest position of the focused card
};

class CardsView : public Part<CardsMapping>, public IStoreView {
 public:
  void Update() override {
    if (!game) return;
    const GameState& state = game->Store.State();
    if (!state.Me.FollowingCard) return;
    if (InputHelper::IsDragging()) return FollowPointer();
    // Hiding the window has ended the press, too, but the player hasn't let go.
    if (isOnPitch && !Runtime::Current().IsPaused() && state.Current == Phase::PlayCard)
      game->Store.Dispatch(Actions::CardPlay{state.Me.FollowingCard});
    else
      game->Store.Dispatch(Actions::CardReturn{});
  }

 private:
  static constexpr float ReturnCardThreshold = 0.2f;

  void Build() override {
    mine = ui->MeCards->AddView<HandView>();
    theirs = ui->OpponentCards->AddView<HandView>();
    Render({});
  }

  void Render(const GameState& state) override {
    mine->Render(state.Me);
    theirs->Render(state.Opponent);
    // Who plays by keys has no time to look for the cards, so each round brings the focus back from wherever it went
    // meanwhile. Whoever still presses Return then doesn't mean the card that has it.
    const bool opens = std::exchange(phase, state.Current) != state.Current && phase == Phase::PlayCard;
    if (opens && !state.Me.Cards.empty()) {
      KeyboardFocus& focus = Runtime::Current().System<KeyboardFocus>();
      const bool isOnCard = focus.HasKeyboard() && focus.Selected()->Get<GameCardView>();
      focus.Lead(isOnCard ? *focus.Selected() : mine->ViewOf(state.Me.Cards.front())->GetObject());
    }
    Show(*ui->FocusedCard, state.Me.FocusedCard);
    Show(*ui->FollowingCard, state.Me.FollowingCard);
    if (!state.Me.FollowingCard) isOnPitch = false;
    if (const GameCardView* view = mine->ViewOf(state.Me.FocusedCard)) {
      Vector3 place = view->GetTransform().Position();
      place.y = std::max(place.y, ui->FallbackPosition->Position().y);
      ui->FocusedCard->GetTransform().SetPosition(place);
    }
    if (state.Me.FollowingCard && InputHelper::IsDragging()) FollowPointer();
  }

  void Show(EngineUICardImage& image, const CardPtr& card) {
    image.GetObject().SetActive(card != nullptr);
    if (card) ShowCard(image, *card, *CardRepository);
  }

  void FollowPointer() {
    Transform& card = ui->FollowingCard->GetTransform();
    const Ray ray = Ray::Through(InputHelper::PointerScreenPoint(), GetInParents<Canvas>()->WorldCamera());
    // The hand reaches higher than that. A card that is put back into it isn't played.
    isOnPitch = InputHelper::PointerViewportPoint().y > ReturnCardThreshold && !mine->IsMetBy(ray);
    if (const auto point = ray.Meet(*card.Parent())) card.SetLocalPosition(*point);
  }

  Injected<Core::Services::ICardRepository> CardRepository{this};
  Ref<HandView> mine, theirs;
  Phase phase = Phase::None;
  bool isOnPitch = false;  // the dragged card, when the pointer last touched
};

}  // namespace

void AddCards(Qel::UI::PrefabLoader& loader) { loader.Register<CardsView>("HeadToHead/Game/Cards"); }

void NameCardsTypes() { Class::Names<GameCardMapping, HandMapping, CardsMapping>("HeadToHead"); }

}  // namespace HeadToHead::Game::Views
