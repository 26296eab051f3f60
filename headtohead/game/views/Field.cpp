/*
 * Draws the cards on the field and the dialogs of a round. FieldView, RevealCardValueTypeView and
 * PlayCardView receive the whole game state on a render and work out from it what to show, keeping
 * just enough of the last render to tell a change from a repeat. RevealCardsView takes no states:
 * between Ready and Finished it listens for the entry into RevealCards and then plays one of three
 * goal animations. The mappings hold the objects, colours and timings, and parent views attach
 * their child views in Build, so that these exist before the first render.
 */
#include "cards/sound/SoundManager.h"
#include "core/localizers/ITypeLocalizer.h"
#include "engine/animation/Tweens.h"
#include "engine/render/Label.h"
#include "engine/ui/Image.h"
#include "framework/animation/AnimatorCrossFade.h"
#include "framework/i18n/IBabel.h"
#include "framework/particles/decors/Decor.h"
#include "framework/queues/Q.h"
#include "headtohead/game/views/Parts.h"

// The cards on the field, and the dialogs of a round.
namespace HeadToHead::Game::Views {

namespace {

using Core::Models::CardValueType;
using Qel::Queues::Q;

struct LetterMapping : ViewMapping {
  Field<Object> Attack{this, "Attack"}, Defense{this, "Defense"}, GameControl{this, "GameControl"};

  // A letter that equals none of the three constants switches all three objects off.
  void Show(std::string_view letter) {
    Attack->SetActive(letter == CardValueType::ATTACK);
    Defense->SetActive(letter == CardValueType::DEFENSE);
    GameControl->SetActive(letter == CardValueType::GAME_CONTROL);
  }
};

// A gamer needs a value type to be in play. Given that, the phases PlayCard and RevealCards
// suffice, and in other phases a card on his own field or on mine does. So once my card lies
// there, the opponent's value shows too, even if his slot is still empty.
bool IsInPlay(const GameState& state, const GamerInfo& gamer) {
  return !gamer.CardValueType.empty() && (state.Current == Phase::RevealCards ||
                                          state.Current == Phase::PlayCard || gamer.Field || state.Me.Field);
}

struct SlotMapping : ViewMapping {
  Field<LetterMapping> Letter{this, "Letter"};
  Field<EngineUICardImage> CardImage{this, "CardImage"};
  // A card that is turned over shows its back until the stop, and from there on its face, which is then seen from
  // behind and therefore mirrored.
  Field<float> RevealDuration{this, "RevealDuration", 0.5f};
  Field<Vector3> RevealRotationStop{this, "RevealRotationStop", {0, 117.5f, 0}};
  Field<Vector3> RevealRotationEnd{this, "RevealRotationEnd", {0, 180, 0}};
  Field<Vector3> RevealScaleStop{this, "RevealScaleStop", {0.8f, 1, 1}};
  // Has to match RevealScaleStop except for the sign of x. Flip sets it in one step when it puts
  // the face in, so another size would make the card jump.
  Field<Vector3> RevealScaleStopInverse{this, "RevealScaleStopInverse", {-0.8f, 1, 1}};
  // At 180 degrees the card is seen mirrored, and an x scale of -1 mirrors it back. It then looks
  // as it does at rest, so Straighten can reset rotation and scale without a visible change.
  Field<Vector3> RevealScaleEnd{this, "RevealScaleEnd", {-1, 1, 1}};
};

class SlotView : public Part<SlotMapping> {
 public:
  // Compares the gamer's card with the one from the last render and acts only on a difference. An
  // unchanged card returns early, so the many renders that concern something else don't disturb a
  // flip.
  void Render(const GameState& state, const GamerInfo& gamer) {
    ui->Letter->Show(IsInPlay(state, gamer) ? gamer.CardValueType : "");
    // The new card is stored before the early return, so a flip under way finds the latest one
    // when it reaches its middle step.
    const CardPtr card = gamer.Field, before = std::exchange(shown, card);
    const bool isSame = card && before && card->iuid() == before->iuid();
    if (isSame && card->card_id() == before->card_id()) return;  // a flip goes on

    // A flip that is cut short leaves the card turned, shrunk or mirrored. It has to stop first,
    // or it would go on changing what Straighten resets.
    flip.Stop();
    Straighten();
    ui->CardImage->GetObject().SetActive(card != nullptr);
    if (!card) return ui->CardImage->Clear();
    // Only a card that enters an empty slot makes this sound. One that is turned over gets the
    // sound in Flip.
    if (!before) Sound->Effect().Play(Utils::Sound::Effect::CardPlaceOnHand);
    // Returns without ShowCard, because Flip puts the face in halfway. Drawing it here would show
    // the face before the card has turned.
    if (before && before->IsFaceDown() && !card->IsFaceDown()) return Flip();
    ShowCard(*ui->CardImage, *card, *CardRepository);
  }

 private:
  // Starts from an empty state and an empty gamer, which takes the same path as a card leaving the
  // slot: the image is cleared and its object switched off.
  void Build() override { Render({}, {}); }

  // Turns the card in two halves with the change of picture between them. With the default of 0.5
  // s, the back turns to 117.5 degrees and narrows to 0.8 in 0.25 s, the face goes in at -0.8, and
  // another 0.25 s take it to 180 degrees and -1. Straighten then brings it back to the normal
  // pose.
  void Flip() {
    Transform& card = ui->CardImage->GetTransform();
    const float half = ui->RevealDuration / 2;
    Sound->Effect().Play(Utils::Sound::Effect::CardFlipOver);
    Sequence turn;
    turn.Append(Tweens::Rotate(card, Quaternion::FromEuler(ui->RevealRotationStop), half))
        .Join(Tweens::Scale(card, ui->RevealScaleStop, half))
        .Append([this, &card] {
          // The card is read from the member at this moment. It can't be null, since a render that
          // empties the slot also stops the flip.
          ShowCard(*ui->CardImage, *shown, *CardRepository);
          card.SetLocalScale(ui->RevealScaleStopInverse);
        })
        .Append(Tweens::Rotate(card, Quaternion::FromEuler(ui->RevealRotationEnd), half))
        .Join(Tweens::Scale(card, ui->RevealScaleEnd, half))
        .Append([this] { Straighten(); });
    flip = turn.EndWith(lifetime);
  }
  void Straighten() {
    ui->CardImage->GetTransform().SetLocalScale({1, 1, 1});
    ui->CardImage->GetTransform().SetLocalEulerAngles({});
  }

  Injected<Core::Services::ICardRepository> CardRepository{this};
  Injected<Utils::Sound::ISoundManager> Sound{this};
  CardPtr shown;
  Tween flip;
};

struct CardValueMapping : ViewMapping {
  Field<CanvasGroup> Holder{this, "Holder"};
  Field<Transform> Animated{this, "Animated"};
  Field<LetterMapping> Letter{this, "Letter"};
  Field<Label> ValueLabel{this, "ValueLabel"}, TypeLabel{this, "TypeLabel"};
  Field<Color> ColorDefault{this, "ColorDefault"}, ColorPreview{this, "ColorPreview"};
  Field<float> TweenDuration{this, "TweenDuration", 0.1f};
  Field<float> ScaleWon{this, "ScaleWon", 1.1f}, ScaleLost{this, "ScaleLost", 0.9f};
};

// The number that counts for a gamer.
class CardValueView : public Part<CardValueMapping> {
 public:
  // Picks the number from the best source there is. A reveal comes first, then the text for a
  // concealed card if the opponent's lies face down, and then the repository's value for the
  // touched or the played card. If none of these gives a text, the name of the value type stands
  // in its place.
  void Render(const GameState& state, const GamerInfo& gamer) {
    const bool isInPlay = IsInPlay(state, gamer);
    badge->Set(isInPlay);
    const Models::Reveal* reveal = state.GetRevealFor(gamer);
    // Comes before the early return, so that a badge that goes out of play also returns to its
    // normal size.
    Grow(reveal ? reveal->won() : std::nullopt);
    if (!isInPlay) return;

    ui->Letter->Show(gamer.CardValueType);
    // Only my own card is previewed, and only while cards are played. It takes precedence over a
    // card that already lies on the field.
    const CardPtr preview = gamer.IsMe && state.Current == Phase::PlayCard ? gamer.Touched() : nullptr;
    std::string value;
    if (reveal)
      value = std::to_string(reveal->card_values().ForType(reveal->card_value_type()));
    else if (gamer.Field && !gamer.IsMe && gamer.Field->IsFaceDown())
      value = Babel->Get("head_to_head.match.concealed_card_value");
    else if (const CardPtr card = preview ? preview : gamer.Field)
      if (const auto known = CardRepository->Get(card->card_id()))
        value = std::to_string(known->card_values().ForType(gamer.CardValueType));
    // Exactly one of the two labels is meant to carry text, so the type is blanked as soon as
    // there is a value.
    ui->TypeLabel->SetText(value.empty() ? Localizer->CardValueType(gamer.CardValueType) : "");
    ui->ValueLabel->SetText(value);
    ui->ValueLabel->SetColor(preview ? *ui->ColorPreview : *ui->ColorDefault);
  }

 private:
  void Build() override { badge.emplace(*ui->Holder); }
  // No result gives size 1, a win 1.1 and a loss 0.9 with the defaults. The last target is kept in
  // scale, so renders that repeat a result don't restart the tween.
  void Grow(std::optional<bool> won) {
    const float size = !won ? 1 : *won ? *ui->ScaleWon : *ui->ScaleLost;
    if (std::exchange(scale, size) == size) return;
    // The old tween has to end first, or two of them would pull the same transform towards
    // different sizes.
    Tweens::Stop(*ui->Animated);
    Tweens::Scale(*ui->Animated, {size, size, size}, ui->TweenDuration);
  }

  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Core::Localizers::ITypeLocalizer> Localizer{this};
  Injected<Core::Services::ICardRepository> CardRepository{this};
  std::optional<Qel::UI::Animation::Pop> badge;
  float scale = 1;
};

struct FallbackMapping : ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<float> InTimeout{this, "InTimeout", 0.5f};
  Field<Label> MeValueLabel{this, "MeValueLabel"}, OpponentValueLabel{this, "OpponentValueLabel"};
};

// The totals of both cards, when the round's values were too close.
class FallbackView : public Part<FallbackMapping> {
 public:
  // Shows the totals only when both reveals are there and at least one of them used the fallback.
  // Otherwise it closes the popup and drops the timer.
  void Render(const GameState& state) {
    const auto *mine = state.GetRevealFor(state.Me), *theirs = state.GetRevealFor(state.Opponent);
    if (!mine || !theirs || !(mine->fallback_used() || theirs->fallback_used())) {
      // Without this, a timer from the last round could open the popup after the condition has
      // passed. Clearing the pointer also lets the next fallback start a new timer.
      if (deferred) std::exchange(deferred, nullptr)->Abort();
      return popup->Set(false);
    }
    ui->MeValueLabel->SetText(std::to_string(mine->card_values().TotalSum));
    ui->OpponentValueLabel->SetText(std::to_string(theirs->card_values().TotalSum));
    // The pointer stays set after the timer has fired, so further renders of the same reveal
    // update the labels but don't schedule the popup again.
    if (!deferred) deferred = Timing->After(lifetime, ui->InTimeout, [this] { popup->Set(true); });
  }

 private:
  void Build() override { popup.emplace(*ui->Dialog); }

  Injected<Qel::Async::ITiming> Timing{this};
  std::optional<Qel::UI::Animation::Pop> popup;
  std::shared_ptr<Qel::Async::IDeferred> deferred;
};

struct FieldMapping : ViewMapping {
  Field<SlotMapping> MeSlot{this, "MeSlot"}, OpponentSlot{this, "OpponentSlot"};
  Field<CardValueMapping> MeValue{this, "MeValue"}, OpponentValue{this, "OpponentValue"};
  Field<FallbackMapping> Fallback{this, "Fallback"};
};

class FieldView : public Part<FieldMapping>, public IStoreView {
  void Build() override {
    // Index 0 is me and 1 the opponent, in both arrays. Render picks the gamer by the same index,
    // so the order must agree.
    slots = {ui->MeSlot->AddView<SlotView>(), ui->OpponentSlot->AddView<SlotView>()};
    values = {ui->MeValue->AddView<CardValueView>(), ui->OpponentValue->AddView<CardValueView>()};
    fallback = ui->Fallback->AddView<FallbackView>();
  }
  void Render(const GameState& state) override {
    for (const int side : {0, 1}) {
      const GamerInfo& gamer = side == 0 ? state.Me : state.Opponent;
      slots[side]->Render(state, gamer);
      values[side]->Render(state, gamer);
    }
    fallback->Render(state);
  }

  std::array<Ref<SlotView>, 2> slots;
  std::array<Ref<CardValueView>, 2> values;
  Ref<FallbackView> fallback;
};

struct RevealCardValueTypeMapping : ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<Label> CardValueTypeLabel{this, "CardValueTypeLabel"};
  Field<LetterMapping> Letter{this, "Letter"};
};

class RevealCardValueTypeView : public Part<RevealCardValueTypeMapping>, public IStoreView {
  void Build() override { dialog.emplace(*ui->Dialog); }
  void Render(const GameState& state) override {
    dialog->Set(state.Current == Phase::RevealCardValueType);
    // Returning here leaves the old text and letter in place while the dialog goes out, even if
    // the state already holds other values.
    if (!dialog->IsIn()) return;
    ui->CardValueTypeLabel->SetText(Localizer->CardValueType(state.CardValueType));
    ui->Letter->Show(state.CardValueType);
  }

  Injected<Core::Localizers::ITypeLocalizer> Localizer{this};
  std::optional<Qel::UI::Animation::Pop> dialog;
};

struct PlayCardMapping : ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<CanvasGroup> Hint{this, "Hint"};  // where to, in the first round
};

class PlayCardView : public Part<PlayCardMapping>, public IStoreView {
  void Build() override {
    dialog.emplace(*ui->Dialog);
    hint.emplace(*ui->Hint);
  }
  void Render(const GameState& state) override {
    dialog->Set(state.Current == Phase::PlayCard);
    // Needs both the phase and round 1, so the hint goes out together with the dialog.
    hint->Set(dialog->IsIn() && state.CurrentRound == 1);
  }

  std::optional<Qel::UI::Animation::Pop> dialog, hint;
};

struct GoalMapping : ViewMapping {
  Field<bool> Me{this, "Me", false}, Nobody{this, "Nobody", false};  // whose goal it is
  Field<Animator> Band{this, "Band"};
  Field<Image> Backdrop{this, "Backdrop"};
  Field<Qel::Particles::Decors::Decor> GoalDecor{this, "GoalDecor", Optional};
  Field<float> Timeout{this, "Timeout", 0.45f};
  // Where nobody scores, the backdrop only catches the pointer.
  Field<float> BackdropAlpha{this, "BackdropAlpha", 0.39f};
  Field<float> BackdropTweenTime{this, "BackdropTweenTime", 1};
  Field<float> BackdropOutTimeout{this, "BackdropOutTimeout", 0.3f};
};

class GoalView : public Part<GoalMapping> {
 public:
  // Runs one queue from the opening wait to switching the object off again. With the defaults the
  // wait takes 0.45 s, the two fades 1 s each and the closing wait 0.3 s, 2.75 s in all, or more
  // if the band or the decor needs longer than the fades.
  void Play() {
    GetObject().SetActive(true);
    // Pointer input is caught from here on, through the opening wait as well, and is let through
    // again only after the closing one.
    ui->Backdrop->SetCatchesHits(true);
    const auto entry =
        Q::Parallel(std::make_shared<Qel::Animation::AnimatorCrossFade>(Ref(&*ui->Band), "Goal", 0, 0, true));
    if (ui->GoalDecor) entry->Add(ui->GoalDecor->Build());
    // The backdrop goes at once, so that the totals that decided the round stay visible.
    entry->Add(Q::Script(FadeBackdrop(ui->BackdropAlpha), FadeBackdrop(0)));
    Q::Script(Q::Timeout(ui->Timeout), Q::Delegation(lifetime, [this] { Scream(); }), entry,
              Q::Timeout(ui->BackdropOutTimeout),
              Q::Delegation(lifetime, [this] { ui->Backdrop->SetCatchesHits(false); }))
        ->Play(lifetime, [this] { GetObject().SetActive(false); });
  }

 private:
  void Build() override { GetObject().SetActive(false); }
  // The tween is made when the queue reaches the step, not when the script is put together.
  // Otherwise the fades in and out would both be made at once, for the same backdrop.
  Qel::Queues::Step FadeBackdrop(float alpha) {
    return Q::Lazy(lifetime, [this, alpha] {
      return Q::Tween(Tweens::Fade(*ui->Backdrop, alpha, ui->BackdropTweenTime));
    });
  }
  void Scream() {
    using enum Utils::Sound::Effect;
    // Nobody is asked first, so it overrides Me. With both false the goal is the opponent's.
    Sound->Effect().Play(*ui->Nobody ? BoardWave : *ui->Me ? GoalScreamMe : GoalScreamOpponent);
  }

  Injected<Utils::Sound::ISoundManager> Sound{this};
};

struct RevealCardsMapping : ViewMapping {
  Field<GoalMapping> Won{this, "Won"}, Lost{this, "Lost"}, Draw{this, "Draw"};
};

class RevealCardsView : public Part<RevealCardsMapping> {
  void Build() override {
    won = ui->Won->AddView<GoalView>();
    lost = ui->Lost->AddView<GoalView>();
    draw = ui->Draw->AddView<GoalView>();
  }
  void OnMatchReady() override {
    // Re-entering counts too, so two reveals in a row each get their animation.
    listeners.Register(game->Controller.States.RevealCards->EnterOrReenterSignal, [this] {
      const GameState& state = game->Store.State();
      const Models::Reveal* reveal = state.GetRevealFor(state.Me);
      // The result is seen from my side: a set won() decides between Won and Lost, and draw() is
      // asked only when it is unset. Without a reveal for me nothing plays.
      if (reveal && reveal->won())
        (*reveal->won() ? won : lost)->Play();
      else if (reveal && reveal->draw())
        draw->Play();
    });
  }

  Ref<GoalView> won, lost, draw;
};

}  // namespace

void AddField(Qel::UI::PrefabLoader& loader) {
  loader.Register<FieldView>("HeadToHead/Game/Field")
      .Register<RevealCardValueTypeView>("HeadToHead/Game/RevealCardValueType")
      .Register<PlayCardView>("HeadToHead/Game/PlayCard")
      .Register<RevealCardsView>("HeadToHead/Game/RevealCards");
}

// Covers each mapping struct declared above. A new one belongs in this list as well.
void NameFieldTypes() {
  Class::Names<LetterMapping, SlotMapping, CardValueMapping, FallbackMapping, FieldMapping,
               RevealCardValueTypeMapping, PlayCardMapping, GoalMapping, RevealCardsMapping>("HeadToHead");
}

}  // namespace HeadToHead::Game::Views
