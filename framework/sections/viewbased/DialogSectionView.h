#pragma once

#include "engine/mediation/Mapped.h"
#include "framework/sections/viewbased/SectionView.h"
#include "framework/sections/viewbased/Transition.h"

namespace Qel::Sections::ViewBased {

// A screen whose mapping has a `Dialog` that comes and goes:
//
//   class CreditsView : public DialogSectionView<CreditsMapping> { … };
//   class WebViewView : public DialogSectionView<WebViewMapping, Transition{.fades = true, .in = 0.2f, .out = 0.1f}> { … };
template <class Mapping, Transition transition = Transition::FromBelow>
class DialogSectionView : public Mediation::Mapped<Mapping, SectionView> {
 public:
  Queues::Step GetInTransition() override { return transition.In(*this->ui->Dialog); }
  Queues::Step GetOutTransition() override { return transition.Out(*this->ui->Dialog); }
};

}  // namespace Qel::Sections::ViewBased
