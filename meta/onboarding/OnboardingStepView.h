#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/mediation/Mapped.h"
#include "engine/render/Label.h"
#include "engine/templates/Field.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/ui/animation/CanvasGroupAnimations.h"

namespace Onboarding::Views {

// Where the dialog stands.
enum class Gravity { Center, Top, Right, Bottom, Left };

// Empty texts are left out.
struct StepInfo {
  std::string Title, Instruction, Hint;
  Views::Gravity Gravity = Views::Gravity::Center;
  bool WithSkip = false;
  bool WithContinue = false;  // and a backdrop, through which nothing can be pressed
  std::string Target;
};

// What a step can point at. The arrow aims at the middle of this element and ends at its edge.
//
//   <Button name="Binder" mapping="OnboardingTargetable" Target="classic_binder_button" Button="."/>
struct OnboardingTargetable : Component {
  Field<std::string> Target{this, "Target"};
  Field<::Button> Button{this, "Button", Optional};  // the one that the step unlocks

  static OnboardingTargetable* Find(const std::string& target);  // the first that is active, or none
};

struct OnboardingStepMapping : Qel::Mediation::ViewMapping {
  Field<Object> FullSizeContainer{this, "FullSizeContainer"};  // the dialog's parent
  Field<Object> Backdrop{this, "Backdrop"};
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<CanvasGroup> Everything{this, "Everything"};
  Field<Label> TitleLabel{this, "TitleLabel"};
  Field<Label> InstructionLabel{this, "InstructionLabel"};
  Field<Label> HintLabel{this, "HintLabel"};
  Field<Object> ActionsHolder{this, "ActionsHolder"};
  Field<Button> SkipButton{this, "SkipButton"};
  Field<Button> ContinueButton{this, "ContinueButton"};
  Field<Object> Arrow{this, "Arrow"};  // hangs down from the dialog's middle
  Field<float> WidthWhenCentered{this, "WidthWhenCentered", 1200};
  Field<float> WidthWhenASide{this, "WidthWhenASide", 500};
  Field<Vector2> AnchorWhenCentered{this, "AnchorWhenCentered", Vector2{0.5f, 0.5f}};
  Field<Vector2> AnchorWhenTop{this, "AnchorWhenTop", Vector2{0.5f, 0.7f}};
  Field<Vector2> AnchorWhenRight{this, "AnchorWhenRight", Vector2{0.82f, 0.5f}};
  Field<Vector2> AnchorWhenBottom{this, "AnchorWhenBottom", Vector2{0.5f, 0.3f}};
  Field<Vector2> AnchorWhenLeft{this, "AnchorWhenLeft", Vector2{0.18f, 0.5f}};
  Field<float> RoomForArrow{this, "RoomForArrow", 130};  // at least this much lies between dialog and target
  // The arrow's length, counted from the dialog's middle. A dialog that is farther away moves towards its target.
  Field<float> LongestArrow{this, "LongestArrow", 640};
};

// One step of a tour: a dialog, and an arrow from it to the one button that may be pressed.
class OnboardingStepView : public Qel::Mediation::Mapped<OnboardingStepMapping> {
 public:
  Signal<> SkipSignal, ContinueSignal, TargetButtonSignal;

  void PostConstruct() override;
  void Render(std::optional<StepInfo> step);  // none hides it; the former target's button is locked again
  void Update() override;

 private:
  void Fill(const StepInfo& step) const;
  void AttachTarget();
  void DetachTarget();
  void OnTargetClicked() { TargetButtonSignal.Dispatch(); }
  void PointAtTarget() const;
  void FollowPointer();

  std::optional<Qel::UI::Animation::Pop> pop;
  std::optional<StepInfo> currentStep;
  Ref<OnboardingTargetable> target;
  std::optional<std::uint64_t> searchedTree;  // the scene's tree version at the last search for the target
};

}  // namespace Onboarding::Views
