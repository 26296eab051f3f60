/*
 * Draws the progress of a challenge as a row of steps, with an optional text beside it.
 * ProgressView makes one ProgressStepView for each step in the layout and gives each its state on
 * every Render. The layout thus sets how many objectives can be shown.
 */
#pragma once

#include "engine/mediation/Mapped.h"
#include "engine/render/Label.h"
#include "engine/ui/VectorImage.h"
#include "meta/weeklychallenge/WeeklyChallengeLocalizer.h"

// A row with a step for each objective.
namespace WeeklyChallenge::Views {

struct ProgressStepMapping : Qel::Mediation::ViewMapping {
  Field<VectorImage> ProgressImage{this, "ProgressImage"};  // with the picture of an empty step
  Field<Picture> FullSprite{this, "FullSprite"};
  Field<Picture> FailSprite{this, "FailSprite"};
};
class ProgressStepView : public Qel::Mediation::Mapped<ProgressStepMapping> {
 public:
  void PostConstruct() override;
  // The state is Full, Empty or Fail; a step without a state belongs to no objective.
  void Render(std::optional<Models::ProgressStepState> state);  // none hides it

 private:
  // Taken from the layout before the first change, because the mapping has no field for the empty
  // picture.
  std::shared_ptr<Picture> emptySprite;
};

struct ProgressMapping : Qel::Mediation::ViewMapping {
  Fields<ProgressStepMapping> ProgressSteps{this, "ProgressSteps"};
  // A layout may do without this text, so Render tests for it before use.
  Field<Label> ProgressText{this, "ProgressText", Optional};
};
class ProgressView : public Qel::Mediation::Mapped<ProgressMapping> {
 public:
  void PostConstruct() override;
  void Render(const Models::ChallengeInfo& challenge);

 private:
  // In the order of the layout, so the index of a step is also the number of the objective it
  // stands for.
  std::vector<Ref<ProgressStepView>> steps;
  Injected<Localizers::IWeeklyChallengeLocalizer> Localizer{this};
};

}  // namespace WeeklyChallenge::Views
