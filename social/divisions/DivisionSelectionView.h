/*
 * Declares a dialog that groups divisions by level. DivisionSelectionView owns one LevelView for
 * each mapped level and hands the overview and the standings on to all of them. The mediator links
 * it to the shared hub signals and to the controller's models. Init has to run before Render and
 * Show, as it creates the level views and prepares the motion.
 */
#pragma once

#include "core/views/popups/PopupMotion.h"
#include "core/views/users/UserLevelView.h"
#include "engine/mediation/Mapped.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/sections/viewbased/SubSectionMediator.h"
#include "social/divisions/HubSignals.h"
#include "social/divisions/IHubController.h"

// The dialog with the whole pyramid, in which the player picks a table to look at.
namespace Divisions::Views {

struct DivisionMapping : Qel::Mediation::ViewMapping {
  Field<Button> SelectButton{this, "SelectButton"};
  Field<Object> CurrentHighlight{this, "CurrentHighlight"};
  Field<Core::Views::Users::UserDivisionMapping> UserDivision{this, "UserDivision"};
};

struct LevelMapping : Qel::Mediation::ViewMapping {
  // Compared with the level of a division to decide whether it belongs here. It is 1 unless the
  // layout sets another.
  Field<int> ForLevel{this, "ForLevel", 1};
  Field<Transform> DivisionsHolder{this, "DivisionsHolder"};
  Field<Template> DivisionPrefab{this, "DivisionPrefab"};
  Field<Object> EmptyHolder{this, "EmptyHolder"};
};

struct DivisionSelectionMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<CanvasGroup> Backdrop{this, "Backdrop"};
  Field<Button> BackdropButton{this, "BackdropButton"};
  Field<Button> CloseButton{this, "CloseButton"};
  Fields<LevelMapping> Levels{this, "Levels"};
};

class LevelView : public Qel::Mediation::Mapped<LevelMapping> {
 public:
  // Hides the empty notice until the first Render knows whether the level has divisions.
  void PostConstruct() override { ui->EmptyHolder->SetActive(false); }
  void Render(const Models::OverviewInfo& overview, const Models::StandingsInfo& standings);
};

class DivisionSelectionView
    : public Qel::Mediation::Mapped<DivisionSelectionMapping, Qel::Sections::ViewBased::SubSectionView> {
 public:
  void Init() override;
  void Render(const Models::OverviewInfo& overview, const Models::StandingsInfo& standings);
  void Show() { motion.Show(); }
  void Hide() { motion.Hide(); }

 private:
  Injected<HubSignals> Signals{this};
  // In the order of the mapped Levels. Empty before Init, so a Render that early would draw
  // nothing.
  std::vector<Ref<LevelView>> levels;
  // Fades need the mapped Dialog and Backdrop, which Init passes in before Show or Hide may be
  // called.
  Core::Views::Popups::PopupMotion motion{*this, Transition::Rising};
};

class DivisionSelectionMediator : public Qel::Sections::ViewBased::SubSectionMediator {
  void Init() override;
  Injected<DivisionSelectionView> View{this};
  Injected<Controllers::IHubController> Controller{this};
  Injected<HubSignals> Signals{this};
};

}  // namespace Divisions::Views
