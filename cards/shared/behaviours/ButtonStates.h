#pragma once

#include "engine/render/Picture.h"
#include "engine/render/Sprite.h"
#include "engine/runtime/Routine.h"
#include "engine/templates/Field.h"
#include "engine/ui/BoxCollider.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/VectorImage.h"

// What gives pictures and card slots the feel of buttons. Ordinary buttons show their states through their surface.
namespace Shared::Behaviours {

// Every button and toggle of a template has this component. It makes a sound when the control acts, by pointer or key,
// and none while the control is greyed.
class ButtonSoundEffect : public Component {
 public:
  void Wake() override;
};

namespace ButtonStates {

enum class State { Idle, Highlighted, Pressed, Disabled };

// Follows the pointer and, in each frame, whether its control can be used.
class StateMachine : public Component,
                     public IPointerEnter,
                     public IPointerExit,
                     public IPointerDown,
                     public IPointerUp {
 public:
  State state() const { return current; }
  void SetState(State value);

  void Update() override;
  void OnPointerEnter(const PointerEvent&) override { Hover(true); }
  void OnPointerExit(const PointerEvent&) override { Hover(false); }
  void OnPointerDown(const PointerEvent&) override { SetState(State::Pressed); }
  void OnPointerUp(const PointerEvent&) override { SetState(isOver ? State::Highlighted : State::Idle); }

 protected:
  virtual bool IsUsable() const = 0;
  virtual void AllOut() {}
  virtual void In(State) {}

 private:
  void Hover(bool value);

  State current = State::Idle;
  bool isOver = false;
};

// Follows the button or toggle on its object.
class ButtonStates : public StateMachine {
 public:
  void Start() override { Update(); }

 protected:
  bool IsUsable() const override { return Get<Selectable>()->Interactable(); }
};

// Follows the collider on its object.
class ButtonStates3D : public StateMachine {
 public:
  void Wake() override { Update(); }

 protected:
  bool IsUsable() const override { return Get<BoxCollider>()->Enabled(); }
};

// Moves a target from the pose in which it rests. Before that pose is recorded, nothing moves.
class Poser {
 public:
  void Record(const Transform& target) { rest = {target.LocalPosition(), target.LocalScale()}; }
  Vector3 RestPosition() const { return rest ? rest->position : Vector3(); }
  void Show(Transform* target, State state, Vector3 move, Vector3 scale) const;

 private:
  struct Pose {
    Vector3 position, scale;
  };
  std::optional<Pose> rest;
};

enum class ImageTypes { SVG, Texture, Sprite };
constexpr auto NamesOf(ImageTypes) {
  return NamedValues<ImageTypes>(
      {{"svg", ImageTypes::SVG}, {"texture", ImageTypes::Texture}, {"sprite", ImageTypes::Sprite}});
}

// A component that drives one image, of one of three kinds.
template <class Base>
struct WithImage : Base {
  Field<ImageTypes> ImageType{this, "ImageType", ImageTypes::SVG};
  Field<VectorImage> SvgImageTarget{this, "SvgImageTarget", Optional};
  Field<RawImage> TextureImageTarget{this, "TextureImageTarget", Optional};
  Field<Image> SpriteImageTarget{this, "SpriteImageTarget", Optional};

  Graphic* ImageTarget() const {  // or none
    if (*ImageType == ImageTypes::SVG) return SvgImageTarget.Get();
    if (*ImageType == ImageTypes::Texture) return TextureImageTarget.Get();
    return SpriteImageTarget.Get();
  }
};

class AnimatedButtonStates : public WithImage<ButtonStates> {
 public:
  Field<Transform> AnimationTarget{this, "AnimationTarget", Optional};
  Field<Picture> HighlightedSvg{this, "HighlightedSvg", Optional}, PressedSvg{this, "PressedSvg", Optional},
      DisabledSvg{this, "DisabledSvg", Optional};
  Field<Texture> HighlightedTexture{this, "HighlightedTexture", Optional},
      PressedTexture{this, "PressedTexture", Optional}, DisabledTexture{this, "DisabledTexture", Optional};
  Field<Sprite> HighlightedSprite{this, "HighlightedSprite", Optional},
      PressedSprite{this, "PressedSprite", Optional}, DisabledSprite{this, "DisabledSprite", Optional};
  Field<float> MoveOnHighlighted{this, "MoveOnHighlighted", 5},
      ScaleOnHighlighted{this, "ScaleOnHighlighted", 1.05f};
  Field<float> MoveOnPressed{this, "MoveOnPressed", -2.5f}, ScaleOnPressed{this, "ScaleOnPressed", 0.975f};
  Fields<Object> DeactivateWhileDisabled{this, "DeactivateWhileDisabled", Optional};
  Field<Graphic> RecolorWhileDisabled{this, "RecolorWhileDisabled", Optional};
  Field<Color> ColorWhileDisabled{this, "ColorWhileDisabled", Color::White};
  // Records the target's pose at the end of the frame, for a target that a layout places.
  Field<bool> CacheAnimationTargetLate{this, "CacheAnimationTargetLate", false};
  Color ColorWhileEnabled = Color::White;

  void Start() override;
  void OnDestroy() override { AllOut(); }

 private:
  void AllOut() override;
  void In(State state) override;
  void ShowImage(State state);
  Routine Record();

  Poser poser;
  bool hasStarted = false;
  std::shared_ptr<Picture> idleSvg;
  std::shared_ptr<Texture> idleTexture;
  std::shared_ptr<Sprite> idleSprite;
};

class AnimatedButtonStates3D : public ButtonStates3D {
 public:
  Field<RawImage> ImageTarget{this, "ImageTarget", Optional};
  Field<Transform> AnimationTarget{this, "AnimationTarget", Optional};
  Field<Texture> Highlighted{this, "Highlighted", Optional}, Pressed{this, "Pressed", Optional},
      Disabled{this, "Disabled", Optional};
  Field<Vector3> MoveOnHighlighted{this, "MoveOnHighlighted", Vector3()},
      ScaleOnHighlighted{this, "ScaleOnHighlighted", Vector3{1, 1, 1}};
  Field<Vector3> MoveOnPressed{this, "MoveOnPressed", Vector3()},
      ScaleOnPressed{this, "ScaleOnPressed", Vector3{1, 1, 1}};

  Vector3 localMove(Vector3 addThis) const { return poser.RestPosition() + addThis; }
  void Start() override;
  void OnDestroy() override { AllOut(); }

 private:
  void AllOut() override;
  void In(State state) override;

  Poser poser;
  bool hasStarted = false;
  std::shared_ptr<Texture> idle;
};

}  // namespace ButtonStates
}  // namespace Shared::Behaviours
