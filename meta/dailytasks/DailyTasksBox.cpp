/*
 * Draws the tasks of the day into a fixed set of rows and markers and opens the link of a tapped
 * task. The box gives the task at each index to the row and the marker with that index, and hides
 * those left over. A tap travels from the row's signal to the box's and on to the mediator, which
 * calls the plugin.
 */
#include "meta/dailytasks/DailyTasksBox.h"

#include "framework/ui/UIHelper.h"

namespace DailyTasks::Views {

void RewardView::Render(const Models::Reward& reward) {
  ui->CoinCountText->SetText(TypeLocalizer->HumanNumber(reward.coins()));
  Show(reward);
}

void TaskView::PostConstruct() {
  // Reads the task at the time of the tap, so it is the one the row shows by then.
  UIHelper::DetectClick(*ui->FollowLinkButton, {lifetime, [this] { OpenLinkSignal.Dispatch(task); }});
  rewardView = ui->Reward->AddView<RewardView>();
  // Hides the row until the box has a task for it. The reward view must exist by now, as Render
  // uses it even without a task.
  Render(nullptr);
}

void TaskView::Render(TaskPointer shown) {
  task = std::move(shown);
  GetObject().SetActive(task != nullptr);
  // Rendered for a hidden row too, with an empty reward in place of the last task's.
  rewardView->Render(task ? *task->reward() : *Models::Reward::Empty());
  if (!task) return;
  ui->TaskTitle->SetText(task->title());
  ui->TaskDescription->SetText(task->description());
  ui->TextualInfos->SetAlpha(task->fulfilled() ? FulfilledAlpha : NotFulfilledAlpha);
  ui->FulfillIndicator->SetActive(task->fulfilled());
  // A fulfilled task loses its button even if it has a link.
  ui->LinkButtonHolder->SetActive(!task->fulfilled() && task->HasLink());
  if (ui->LinkButtonLabel) ui->LinkButtonLabel->SetText(task->link_label());
}

void TaskMarkerView::Render(std::optional<bool> fulfilled) {
  GetObject().SetActive(fulfilled.has_value());
  if (fulfilled) ui->ProgressImage->SetPicture(*fulfilled ? ui->FulfilledSprite : ui->NotFulfilledSprite);
}

void DailyTasksBoxView::Init() {
  for (const auto& row : ui->Tasks) {
    taskViews.emplace_back(row->AddView<TaskView>())->OpenLinkSignal.AddListener(lifetime, OpenLinkSignal);
  }
  for (const auto& marker : ui->TaskMarkers) markerViews.emplace_back(marker->AddView<TaskMarkerView>());
}

void DailyTasksBoxView::Render(const Models::DailyTaskInfo& info) {
  // Gives null for a slot past the last task, which hides the row or marker there. With four rows
  // and three tasks, one of them fulfilled, the fourth row is hidden and open ends at 2.
  const auto taskAt = [&tasks = info.tasks()](int slot) {
    return slot < tasks.Count() ? tasks[slot] : nullptr;
  };
  int open = 0;
  for (int slot = 0; slot < std::ssize(taskViews); ++slot) {
    const TaskPointer task = taskAt(slot);
    if (task && !task->fulfilled()) ++open;
    taskViews[slot]->Render(task);
  }
  for (int slot = 0; slot < std::ssize(markerViews); ++slot) {
    const TaskPointer task = taskAt(slot);
    markerViews[slot]->Render(task ? std::optional(task->fulfilled()) : std::nullopt);
  }
  if (ui->CalendarLabel) ui->CalendarLabel->SetText(info.short_date());
  if (ui->OpenTasksAmountText) ui->OpenTasksAmountText->SetText(std::to_string(open));
  if (ui->OpenTasksBubble) ui->OpenTasksBubble->SetActive(open > 0);
}

void DailyTasksBoxMediator::Init() {
  earlyListeners.Register(Controller->StateChangedSignal, this, &DailyTasksBoxMediator::Render);
  listeners.Register(View->OpenLinkSignal, this, &DailyTasksBoxMediator::OpenLink);
}

void DailyTasksBoxMediator::OpenLink(const TaskPointer& task) {
  using Models::TaskDoor;
  // A uid that matches none of these doors opens nothing.
  const std::string door = task->link_to_door_uid();
  if (door == TaskDoor::RevealDateOfBirth) Plugin->OpenRevealDateOfBirth();
  if (door == TaskDoor::Survey) Plugin->OpenSurvey();
  if (door == TaskDoor::RevealFavouriteClub) Plugin->OpenRevealFavouriteClub();
}

}  // namespace DailyTasks::Views
