#pragma once

#include "engine/mediation/ViewMapping.h"
#include "engine/templates/Field.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/sections/viewbased/CanvasGroupTransitions.h"
#include "framework/sections/viewbased/SectionView.h"

namespace Account::Views {

struct DialogMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
};

// A screen whose dialog pops up and away.
class DialogView : public Qel::Sections::ViewBased::SectionView {
  using Pop = Qel::Sections::ViewBased::CanvasGroupTransitions::Pop;
  static constexpr float Seconds = 0.3f;

 protected:
  Qel::Queues::Step GetInTransition() override { return Pop::In(*Get<DialogMapping>()->Dialog, Seconds); }
  Qel::Queues::Step GetOutTransition() override { return Pop::Out(*Get<DialogMapping>()->Dialog, Seconds); }
};

}  // namespace Account::Views
