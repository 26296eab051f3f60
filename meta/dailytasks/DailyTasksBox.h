/*
 * Splits the box into a view for each row and marker, all filled from one DailyTaskInfo. The
 * mediator draws them when the box is prepared and again whenever the controller reports a new
 * state. The views keep no state of the server's beyond the task each row shows, so a fresh Render
 * is enough to bring the box up to date.
 */
#pragma once

#include "core/localizers/ITypeLocalizer.h"
#include "engine/mediation/Mapped.h"
#include "engine/render/Label.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/VectorImage.h"
#include "framework/sections/viewbased/SubSectionMediator.h"
#include "meta/dailytasks/IDailyTasksController.h"
#include "meta/dailytasks/IPlugin.h"
#include "meta/dailytasks/Models.h"

// The tasks of the day, as rows, as markers or both. Home has two boxes: the markers in its corner, and all of it in
// the missions menu.
namespace DailyTasks::Views {

using TaskPointer = std::shared_ptr<Models::Task>;

// Adds the coin text to what the missions' reward already has; the view likewise sets that text
// itself and leaves the rest to the inherited Show.
struct RewardMapping : Missions::RewardMapping {
  Field<Label> CoinCountText{this, "CoinCountText"};
};
class RewardView : public Qel::Mediation::Mapped<RewardMapping, Missions::RewardView> {
 public:
  void Render(const Models::Reward& reward);

 private:
  Injected<Core::Localizers::ITypeLocalizer> TypeLocalizer{this};
};

struct TaskMapping : Qel::Mediation::ViewMapping {
  Field<Label> TaskTitle{this, "TaskTitle"};
  Field<Label> TaskDescription{this, "TaskDescription"};
  Field<Object> FulfillIndicator{this, "FulfillIndicator"};
  Field<CanvasGroup> TextualInfos{this, "TextualInfos"};
  Field<RewardMapping> Reward{this, "Reward"};
  Field<Object> LinkButtonHolder{this, "LinkButtonHolder"};
  Field<Button> FollowLinkButton{this, "FollowLinkButton"};
  // May be absent, and Render checks for it. The other parts are used unchecked, so a row must
  // have them.
  Field<Label> LinkButtonLabel{this, "LinkButtonLabel", Optional};
};
class TaskView : public Qel::Mediation::Mapped<TaskMapping> {
 public:
  // Dims the texts of a fulfilled task to half, while its indicator and reward keep their own
  // look.
  static constexpr float NotFulfilledAlpha = 1, FulfilledAlpha = 0.5f;
  Signal<TaskPointer> OpenLinkSignal;

  void PostConstruct() override;
  void Render(TaskPointer shown);  // none hides the row

 private:
  // Null while the row is hidden. Sharing ownership keeps the task alive for a tap even if the
  // controller's info has moved on to new ones.
  TaskPointer task;
  Ref<RewardView> rewardView;
};

struct TaskMarkerMapping : Qel::Mediation::ViewMapping {
  Field<VectorImage> ProgressImage{this, "ProgressImage"};
  Field<Picture> FulfilledSprite{this, "FulfilledSprite"};
  Field<Picture> NotFulfilledSprite{this, "NotFulfilledSprite"};
};
class TaskMarkerView : public Qel::Mediation::Mapped<TaskMarkerMapping> {
 public:
  // Tells three states apart: no task, an open one and a fulfilled one. A plain bool could not
  // express the first.
  void Render(std::optional<bool> fulfilled);  // none hides it
};

struct DailyTasksBoxMapping : Qel::Mediation::ViewMapping {
  // Optional, so a box can do with markers alone.
  Fields<TaskMapping> Tasks{this, "Tasks", Optional};
  Fields<TaskMarkerMapping> TaskMarkers{this, "TaskMarkers"};
  Field<Label> CalendarLabel{this, "CalendarLabel", Optional};
  Field<Label> OpenTasksAmountText{this, "OpenTasksAmountText", Optional};
  Field<Object> OpenTasksBubble{this, "OpenTasksBubble", Optional};
};
class DailyTasksBoxView
    : public Qel::Mediation::Mapped<DailyTasksBoxMapping, Qel::Sections::ViewBased::SubSectionView> {
 public:
  // Repeats the signals of all rows, so the mediator needs just one listener.
  Signal<TaskPointer> OpenLinkSignal;

  void Init() override;
  void Render(const Models::DailyTaskInfo& info);  // neither opens nor closes the box's menu

 private:
  // Filled once by Init in the mapping's order, so the index is the slot. The layout fixes how
  // many there are, and tasks beyond that number get no row.
  std::vector<Ref<TaskView>> taskViews;
  std::vector<Ref<TaskMarkerView>> markerViews;
};

class DailyTasksBoxMediator : public Qel::Sections::ViewBased::SubSectionMediator {
  void Init() override;
  // Draws what the controller already holds and sends no request. Before the first reply that is
  // empty, so rows and markers are hidden.
  void Prepare() override { Render(); }
  void Render() { View->Render(Controller->DailyTaskInfo()); }
  // Needs a task that is not null. Taps meet this, as a row without a task is inactive.
  void OpenLink(const TaskPointer& task);

  Injected<DailyTasksBoxView> View{this};
  Injected<Controllers::IDailyTasksController> Controller{this};
  Injected<Services::IPlugin> Plugin{this};
};

}  // namespace DailyTasks::Views
