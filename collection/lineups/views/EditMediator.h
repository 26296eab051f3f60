#pragma once

#include "collection/Parts.h"
#include "collection/lineups/Controllers.h"
#include "collection/lineups/Localizer.h"
#include "framework/sections/viewbased/SubSectionMediator.h"

namespace Lineups::Views::Edit {

using Models::EditLineup;
using Shared::Views::CardPointer;

// The signals that parts of the editor raise for the screen.
struct EditOrCreateSignals {
  Signal<> Close, Save;
  Signal<int> Autocomplete;  // with the highest card sum
  Signal<std::string> LabelChange;
  Signal<Models::Slots> SlotsChange;
};

// Base of the mediators of the editor's parts. It starts when a line-up is ready, and follows its changes.
template <class PartView>
class EditMediator : public Qel::Sections::ViewBased::SubSectionMediator {
 protected:
  virtual void LineupReady() {}
  virtual void OnEditLineupChange() {}
  // Another line-up is ready, or the screen goes: what was opened for the present line-up must close.
  virtual void LeaveLineup() {}

  Injected<Controllers::IEditOrCreateLineupController> Controller{this};
  Injected<PartView> View{this};
  std::shared_ptr<EditLineup> lineup;
  Listeners lineupListeners;  // for as long as this line-up is edited

 private:
  void Init() final {
    earlyListeners.Register(Controller->LineupsReadySignal, [this] { Begin(); });
  }
  void Deactivate() final { End(); }

  void Begin() {
    End();
    lineup = Controller->EditLineup();
    lineupListeners.Register(*lineup, [this] { OnEditLineupChange(); }).AddAll();
    LineupReady();
    OnEditLineupChange();
  }
  void End() {
    lineupListeners.Clear();
    if (lineup) LeaveLineup();
  }
};

}  // namespace Lineups::Views::Edit
