#pragma once

#include "collection/lineups/views/ManageLineups.h"
#include "framework/ui/UIHelper.h"

namespace Lineups::Views::ManageLineups {

struct NewLineupMapping : Qel::Mediation::ViewMapping {
  Field<Button> CreateButton{this, "CreateButton"};
};

// A button for a new line-up, which any template can have.
class NewLineupView : public Qel::Mediation::Mapped<NewLineupMapping> {
  void PostConstruct() override {
    UIHelper::DetectClick(*ui->CreateButton, {lifetime, Signals->CreateLineupSignal});
  }
  Injected<ManageLineupsSignals> Signals{this};
};

}  // namespace Lineups::Views::ManageLineups
