#pragma once

#include "engine/mediation/ViewMapping.h"
#include "engine/templates/Field.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/sections/viewbased/DialogSectionView.h"

namespace Account::Views {

struct DialogMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
};

// A screen whose dialog pops up and away.
using DialogView = Qel::Sections::ViewBased::DialogSectionView<DialogMapping, Transition::Popping>;

}  // namespace Account::Views
