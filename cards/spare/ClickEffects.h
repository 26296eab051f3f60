/*
 * Animates two kinds of controls with tweens: a flash on an image at each click, and a mark that
 * follows a toggle. The flash is started by the click event, the mark by comparing the toggle with
 * its last known state in each Update. Both stop the running tweens of their target before they
 * start new ones.
 */
#pragma once

#include "cards/shared/behaviours/ButtonStates.h"
#include "engine/animation/Tweens.h"

namespace Shared::Behaviours::ButtonStates {

// White without alpha, so a tint from white to this changes only the opacity.
inline constexpr Color ColorHidden{1, 1, 1, 0};

// A flash that widens and fades.
class SwooshOnClick : public WithImage<Component>, public IPointerClick {
 public:
  Field<Vector3> StartScale{this, "StartScale", Vector3{0.3f, 1, 1}},
      EndScale{this, "EndScale", Vector3{1, 1, 1}};
  Field<float> Duration{this, "Duration", 0.5f};

  void Start() override {
    if (Graphic* image = ImageTarget()) image->SetColor(ColorHidden);
  }
  void OnPointerClick(const PointerEvent&) override {
    Graphic* const image = ImageTarget();
    if (!image || !Get<Selectable>()->Interactable()) return;
    // A quick second click comes while the first flash still runs; its tweens would go on writing
    // colour and scale over the values set here.
    Stop();
    image->SetColor(Color::White);
    image->GetTransform().SetLocalScale(StartScale);
    Tweens::Tint(*image, ColorHidden, Duration).SetEase(Ease::OutCubic);
    Tweens::Scale(image->GetTransform(), EndScale, Duration).SetEase(Ease::OutCubic);
  }
  void OnDestroy() override { Stop(); }

 private:
  void Stop() {
    Graphic* const image = ImageTarget();
    if (!image) return;
    Tweens::Stop(*image);
    Tweens::Stop(image->GetTransform());
  }
};

// The mark of the toggle on its object pops in and out.
class ToggleStates : public Component {
 public:
  Field<VectorImage> Target{this, "Target"};

  void Start() override {
    wasVisible = Get<Toggle>()->IsOn();
    Target->GetTransform().SetLocalScale({1, 1, 1});
    Target->SetColor(wasVisible ? Color::White : ColorHidden);
  }
  void Update() override {
    // Polling also notices a change made by code, without a click.
    if (Get<Toggle>()->IsOn() == wasVisible) return;
    wasVisible = !wasVisible;
    Transform& mark = Target->GetTransform();
    Tweens::Stop(mark);
    if (wasVisible) {
      Target->SetColor(Color::White);
      mark.SetLocalScale({0.3f, 0.3f, 0.3f});
      Tweens::Scale(mark, {1, 1, 1}, 0.2f).SetEase(Ease::OutBack);
    } else {
      // The colour is hidden only at the end, so that the shrinking can be seen. The callback uses
      // this object, hence the tie to its lifetime.
      Tweens::Scale(mark, {0.4f, 0.4f, 0.4f}, 0.1f).EndWith(lifetime).OnComplete([this] {
        Target->SetColor(ColorHidden);
      });
    }
  }

 private:
  bool wasVisible = false;
};

}  // namespace Shared::Behaviours::ButtonStates
