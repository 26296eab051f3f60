/*
 * Turns pointer events and the usability of a control into one of four states, and shows a change
 * of state on a picture and a transform. SetState first calls AllOut, which stops the running
 * tweens, and then In, which starts those of the new state. The animated classes ignore In until
 * their Start has stored the idle pictures, to which states without a picture of their own fall
 * back. Poser counts moves from the recorded rest position, so repeated hovering doesn't add up.
 */
#include "cards/shared/behaviours/ButtonStates.h"

#include "cards/sound/SoundManager.h"
#include "engine/animation/Tweens.h"
#include "engine/inject/Context.h"
#include "engine/ui/Button.h"

namespace Shared::Behaviours {

void ButtonSoundEffect::Wake() {
  // The context is looked up at the click and not here, so a control that wakes before there is a
  // context still sounds later.
  const auto click = [] {
    using Utils::Sound::ISoundManager;
    if (Context* const context = Context::Current())  // the first scene has none
      context->injector.Get<ISoundManager>()->Effect().Play(Utils::Sound::Effect::Click);
  };
  if (auto* button = Get<Button>()) button->Clicked.AddListener(lifetime, click);
  if (auto* toggle = Get<Toggle>()) toggle->Changed.AddListener(lifetime, click);
}

namespace ButtonStates {

namespace {

// The state's own picture if it has one.
template <class T>
std::shared_ptr<T> For(State state, const std::shared_ptr<T>& idle, const Field<T>& highlighted,
                       const Field<T>& pressed, const Field<T>& disabled) {
  // The order must be that of the enum State, whose value is the index. Pressed is 2 and takes the
  // pressed picture, or the idle one if that is null.
  const std::shared_ptr<T> all[] = {idle, highlighted, pressed, disabled};
  const std::shared_ptr<T>& own = all[static_cast<int>(state)];
  return own ? own : idle;
}

Vector3 Uniform(float scale) { return {scale, scale, scale}; }

}  // namespace

void StateMachine::SetState(State value) {
  // The new value is stored before the comparison. Setting the same state again ends here, so its
  // tweens don't start anew.
  if (std::exchange(current, value) == value) return;
  AllOut();
  In(value);
}

void StateMachine::Update() {
  // True when state and control disagree: a usable control that is Disabled becomes Idle, an
  // unusable one in another state becomes Disabled. A usable control that is Highlighted or
  // Pressed is left alone.
  if (IsUsable() == (current == State::Disabled)) SetState(IsUsable() ? State::Idle : State::Disabled);
}

void StateMachine::Hover(bool value) {
  SetState(value ? State::Highlighted : State::Idle);
  // Remembered for OnPointerUp, which goes back to Highlighted if the pointer is still over the
  // control and to Idle if not.
  isOver = value;
}

void Poser::Show(Transform* target, State state, Vector3 move, Vector3 scale) const {
  if (!target || !rest) return;
  // A disabled control takes its rest pose at once, without a tween. AllOut has to stop older
  // tweens first, or they would move it away again.
  if (state == State::Disabled) {
    target->SetLocalPosition(rest->position);
    target->SetLocalScale(rest->scale);
    return;
  }
  const bool isIdle = state == State::Idle, isPressed = state == State::Pressed;
  const float seconds = isIdle ? 1 : isPressed ? 0.2f : 0.3f;
  // The move is an offset from the rest position: with a rest at y = 100 and a move of -2.5 the
  // target goes to 97.5. Idle has no offset and so leads back to 100.
  Tweens::Move(*target, rest->position + (isIdle ? Vector3() : move), seconds)
      .SetEase(isPressed ? Ease::OutBack : Ease::OutCirc);
  Tweens::Scale(*target, isIdle ? Uniform(1) : scale, seconds)
      .SetEase(isIdle ? Ease::OutCirc : Ease::OutBack);
}

void AnimatedButtonStates::Start() {
  hasStarted = true;
  if (SvgImageTarget) idleSvg = SvgImageTarget->GetPicture();
  if (TextureImageTarget) idleTexture = TextureImageTarget->GetTexture();
  if (SpriteImageTarget) idleSprite = SpriteImageTarget->GetSprite();
  Run(Record());
  if (RecolorWhileDisabled) ColorWhileEnabled = RecolorWhileDisabled->GetColor();
  // This comes last because its Update may enter Disabled at once. That swaps the picture and the
  // colour, so the idle ones must have been read by then.
  ButtonStates::Start();
}

Routine AnimatedButtonStates::Record() {
  if (CacheAnimationTargetLate) co_await EndOfFrame();
  if (AnimationTarget) poser.Record(*AnimationTarget);
}

void AnimatedButtonStates::AllOut() {
  if (AnimationTarget) Tweens::Stop(*AnimationTarget);
}

void AnimatedButtonStates::In(State state) {
  // Before Start the idle pictures are null, and showing a state would replace the image with
  // nothing.
  if (!hasStarted) return;
  const bool isEnabled = state != State::Disabled, isPressed = state == State::Pressed;
  for (const Ref<Object>& object : DeactivateWhileDisabled) {
    if (object) object->SetActive(isEnabled);
  }
  if (RecolorWhileDisabled)
    RecolorWhileDisabled->SetColor(isEnabled ? ColorWhileEnabled : *ColorWhileDisabled);
  ShowImage(state);
  poser.Show(AnimationTarget.Get(), state, {0, isPressed ? *MoveOnPressed : *MoveOnHighlighted, 0},
             Uniform(isPressed ? *ScaleOnPressed : *ScaleOnHighlighted));
}

void AnimatedButtonStates::ShowImage(State state) {
  // ImageTarget gives the target that belongs to ImageType, so after this check the chosen branch
  // can use its own target without another test.
  if (!ImageTarget()) return;
  switch (*ImageType) {
    case ImageTypes::SVG:
      return SvgImageTarget->SetPicture(For(state, idleSvg, HighlightedSvg, PressedSvg, DisabledSvg));
    case ImageTypes::Texture:
      return TextureImageTarget->SetTexture(
          For(state, idleTexture, HighlightedTexture, PressedTexture, DisabledTexture));
    case ImageTypes::Sprite:
      return SpriteImageTarget->SetSprite(
          For(state, idleSprite, HighlightedSprite, PressedSprite, DisabledSprite));
  }
}

void AnimatedButtonStates3D::Start() {
  hasStarted = true;
  if (ImageTarget) idle = ImageTarget->GetTexture();
  if (AnimationTarget) poser.Record(*AnimationTarget);
  // Wake has already run Update, and a change to Disabled at that time was dropped because
  // hasStarted was false. It is shown here, now that the idle texture and the pose are known.
  if (state() == State::Disabled) In(State::Disabled);
}

void AnimatedButtonStates3D::AllOut() {
  if (AnimationTarget) Tweens::Stop(*AnimationTarget);
}

void AnimatedButtonStates3D::In(State state) {
  if (!hasStarted) return;
  if (ImageTarget) ImageTarget->SetTexture(For(state, idle, Highlighted, Pressed, Disabled));
  const bool isPressed = state == State::Pressed;
  poser.Show(AnimationTarget.Get(), state, isPressed ? *MoveOnPressed : *MoveOnHighlighted,
             isPressed ? *ScaleOnPressed : *ScaleOnHighlighted);
}

}  // namespace ButtonStates
}  // namespace Shared::Behaviours
