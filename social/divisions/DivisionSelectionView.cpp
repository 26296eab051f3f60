/*
 * Fills the selection dialog and opens and closes it. OpenSelection makes the mediator render the
 * controller's current models before the dialog appears, and each level then picks its own
 * divisions from the overview. A tap on a division dispatches its uid, which closes the dialog
 * here while the hub requests the table.
 */
#include "social/divisions/DivisionSelectionView.h"

#include "framework/ui/UIHelper.h"
#include "framework/ui/ViewHelper.h"

namespace Divisions::Views {

using Qel::UI::ViewHelper;

namespace {

class DivisionView : public Qel::Mediation::Mapped<DivisionMapping> {
 public:
  void Render(const Models::Division& division, bool isCurrent) {
    GetObject().name = division.uid();
    ui->UserDivision->AddView<Core::Views::Users::UserDivisionView>()->Render(division.icon());
    ui->CurrentHighlight->SetActive(isCurrent);
    // The uid is copied into the callback, which runs long after the reference to the division is
    // gone.
    UIHelper::DetectClick(*ui->SelectButton, {lifetime, [this, uid = division.uid()] {
                                                Signals->SelectDivision.Dispatch(uid);
                                              }});
  }

 private:
  Injected<HubSignals> Signals{this};
};

}  // namespace

void LevelView::Render(const Models::OverviewInfo& overview, const Models::StandingsInfo& standings) {
  // The dialog is rendered at each opening, so without this the divisions of the last time would
  // stay and pile up.
  ViewHelper::EmptyTransform(*ui->DivisionsHolder);
  bool isEmpty = true;
  for (const auto& division : overview.divisions()) {
    if (division->level() != ui->ForLevel) continue;
    // The highlight marks the division whose table is on display, which needn't be the player's
    // own.
    ViewHelper::AddChild(ui->DivisionsHolder.Get(), ui->DivisionPrefab)
        .Add<DivisionView>()
        ->Render(*division, division->uid() == standings.division()->uid());
    isEmpty = false;
  }
  // For level 2 and divisions of levels 1, 2 and 2, two children are added and the empty notice is
  // hidden. With no match it is shown.
  ui->EmptyHolder->SetActive(isEmpty);
}

void DivisionSelectionView::Init() {
  for (const auto& level : ui->Levels) levels.emplace_back(level->AddView<LevelView>());
  for (Button* button : {ui->BackdropButton.Get(), ui->CloseButton.Get()})
    UIHelper::DetectClick(*button, {lifetime, Signals->CloseSelection});
  motion.Init(*ui->Dialog, *ui->Backdrop);
  GetObject().SetActive(false);
}

void DivisionSelectionView::Render(const Models::OverviewInfo& overview,
                                   const Models::StandingsInfo& standings) {
  for (const auto& level : levels) level->Render(overview, standings);
}

void DivisionSelectionMediator::Init() {
  listeners
      .Register(Signals->OpenSelection,
                [this] {
                  // Rendered at this moment only: a reply that arrives while the dialog is open
                  // shows at the next opening.
                  View->Render(Controller->Overview, Controller->Standings);
                  View->Show();
                })
      .Register(Signals->CloseSelection, [this] { View->Hide(); })
      .Register(Signals->SelectDivision, [this](const std::string&) { View->Hide(); });
}

}  // namespace Divisions::Views
