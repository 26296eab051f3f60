/*
 * Declares the screen that lists the line-ups, in three layers: a mediator, the view of the whole
 * list, and a row view with a small formation. The layers talk through ManageLineupsSignals, so a
 * row knows neither the mediator nor the controllers. Data comes down the other way, from the
 * controller's list through ManageLineupsView::Render to each row. Prepare asks for the list, and
 * the rows are made when it arrives.
 */
#pragma once

#include "collection/lineups/Controllers.h"
#include "collection/lineups/Localizer.h"
#include "engine/mediation/Mapped.h"
#include "engine/render/Label.h"
#include "engine/ui/Button.h"
#include "engine/ui/LayoutGroup.h"
#include "framework/sections/viewbased/DialogSectionView.h"
#include "framework/sections/viewbased/SectionMediator.h"

// The list of line-ups. It changes nothing by itself: it asks, and shows the list that the server sends next.
namespace Lineups::Views {

// Rows, mediator and NewLineupView must all be given the same object, or clicks reach no listener.
// The signals in the second group carry the line-up they are about.
struct ManageLineupsSignals {
  Signal<> OpenCardTrainingSignal, CreateLineupSignal;
  Signal<Models::LineupPointer> EditLineupSignal, DeleteLineupSignal, ActivateLineupSignal,
      DuplicateLineupSignal;
};

namespace ManageLineups {

struct FormationMapping : Qel::Mediation::ViewMapping {
  Fields<Object> PlayerCardSlots{this, "PlayerCardSlots"};
  Field<GridLayoutGroup> AddonsLayouter{this, "AddonsLayouter"};
  // Optional: a template without sizes keeps the cell width of its layouter. The index is the
  // number of visible add-ons, so the first entry is for none.
  Fields<int> AddonSlotSizesByCount{this, "AddonSlotSizesByCount", Optional};
  Field<Graphic> LogoSlot{this, "LogoSlot"}, MascotSlot{this, "MascotSlot"}, TrainerSlot{this, "TrainerSlot"},
      StadiumSlot{this, "StadiumSlot"}, TeamLogoSlot{this, "TeamLogoSlot"},
      TeamLineupSlot{this, "TeamLineupSlot"}, TeamMomentSlot{this, "TeamMomentSlot"},
      TeamSkinSlot{this, "TeamSkinSlot"};
  // The first colour is for an add-on with a card, the second for one that is offered but still
  // empty.
  Field<Color> AddonColor{this, "AddonColor"}, EmptyAddonColor{this, "EmptyAddonColor"};
};

// A line-up in miniature: the slots that are taken, and the add-ons that it offers.
class FormationView : public Qel::Mediation::Mapped<FormationMapping> {
 public:
  void Render(const Models::Lineup& lineup);
};

struct LineupItemMapping : Qel::Mediation::ViewMapping {
  Field<Object> WithLineup{this, "WithLineup"}, NoLineup{this, "NoLineup"},
      ActiveMarker{this, "ActiveMarker"};
  Field<Qel::UI::Tooltip::TooltipArea> ActiveTooltip{this, "ActiveTooltip"};
  Field<Label> TitleLabel{this, "TitleLabel"}, CardSumLabel{this, "CardSumLabel"};
  Field<FormationMapping> Formation{this, "Formation"};
  Field<Button> EditButton{this, "EditButton"}, SetActiveButton{this, "SetActiveButton"},
      DuplicateButton{this, "DuplicateButton"}, DeleteButton{this, "DeleteButton"},
      AddButton{this, "AddButton"};
  Field<Graphic> SetActiveIcon{this, "SetActiveIcon"}, DuplicateIcon{this, "DuplicateIcon"},
      DeleteIcon{this, "DeleteIcon"};
  Field<Color> ActiveColor{this, "ActiveColor", Color::White};
  // White at half opacity, so a button that is not offered still shows a faint icon.
  Field<Color> InactiveColor{this, "InactiveColor", Color{1, 1, 1, 0.5f}};
  // Opacity 0 makes the icon vanish while its object stays active. It is used for the activate
  // button, which has nothing to offer on the active line-up.
  Field<Color> HiddenColor{this, "HiddenColor", Color{1, 1, 1, 0}};
};

class LineupItemView : public Qel::Mediation::Mapped<LineupItemMapping> {
 public:
  // All flags start as false, so a caller names only what it offers. Designated initializers must
  // follow the order of declaration, so moving a flag can break the callers.
  struct ButtonsActivation {
    bool AddActivation = false, SetActiveActivation = false, DeleteActivation = false,
         DuplicateActivation = false;
  };

  void PostConstruct() override;
  void Render(ButtonsActivation buttons, Models::LineupPointer lineup);  // or none

 private:
  Injected<Localizers::ILineupLocalizer> Localizer{this};
  Injected<ManageLineupsSignals> Signals{this};
  // Made in PostConstruct, which therefore has to run before the first Render with a line-up.
  Ref<FormationView> formation;
  // What the buttons send when clicked. Each Render replaces it, and it is null in a row without a
  // line-up.
  Models::LineupPointer currentLineup;
};

}  // namespace ManageLineups

struct ManageLineupsMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<Label> InfoText{this, "InfoText"};
  Field<Template> LineupPrefab{this, "LineupPrefab"};
  Field<Object> LineupHolder{this, "LineupHolder"};
  // Markers for the places that the game's configuration allows. Those at or above the limit are
  // hidden once, in Init.
  Fields<Object> FreePlaces{this, "FreePlaces"};
  Field<Button> CardTrainingButton{this, "CardTrainingButton"};
};

class ManageLineupsView : public Qel::Sections::ViewBased::DialogSectionView<ManageLineupsMapping> {
 public:
  void Init() override;
  void Render(const List<Models::LineupPointer>& lineups);

 private:
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
  Injected<Localizers::ILineupLocalizer> Localizer{this};
  Injected<ManageLineupsSignals> Signals{this};
  // Index i belongs to line-up i of the last list. The vector can be longer than the list, as it
  // never shrinks.
  std::vector<Ref<ManageLineups::LineupItemView>> lineupViews;
};

class ManageLineupsMediator : public Qel::Sections::ViewBased::SectionMediator {
  void Init(const Value&) override;
  // Only sends the request. The view is drawn by the listener that Init registers for the list.
  void Prepare() override { Controller->RequestLineupList(); }
  void AskToDelete(const Models::LineupPointer& lineup);

  Injected<ManageLineupsSignals> Signals{this};
  Injected<ManageLineupsView> View{this};
  Injected<Localizers::ILineupLocalizer> Localizer{this};
  Injected<Controllers::IManageLineupsController> Controller{this};
  Injected<Controllers::IEditOrCreateLineupController> EditController{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
};

}  // namespace Lineups::Views
