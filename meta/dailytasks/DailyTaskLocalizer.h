/*
 * Builds the texts about a task's reward from translation keys. Stem picks the first part by
 * whether the reward is earned, and each method adds the ending for its text.
 */
#pragma once

#include "core/localizers/ITypeLocalizer.h"
#include "framework/i18n/IBabel.h"
#include "framework/ui/tooltip/TooltipArea.h"
#include "meta/dailytasks/Models.h"

namespace DailyTasks::Localizers {

class IDailyTaskLocalizer {
 public:
  virtual ~IDailyTaskLocalizer() = default;
  virtual std::string EarnLabel(bool isEarned) const = 0;
  virtual std::string TaskTooltipTitle(const Models::Task& task) const = 0;  // what it pays, or has paid
  virtual Qel::UI::Tooltip::TooltipInfo ToolTip(const Models::Task& task) const = 0;
};

class DailyTaskLocalizer : public IDailyTaskLocalizer, public Injectable {
 public:
  std::string EarnLabel(bool isEarned) const override { return Babel->Get(Stem(isEarned) + "_label"); }
  std::string TaskTooltipTitle(const Models::Task& task) const override {
    const auto reward = task.reward();
    // Without cards the plain title is used, whatever the coins. A fulfilled task with cards and
    // coins gets "daily_tasks.earned_with_cards_title"; an open one with cards alone gets
    // "daily_tasks.earn_title_cards".
    const char* ending = !reward->HasCards()  ? "_title"
                         : reward->HasCoins() ? "_with_cards_title"
                                              : "_title_cards";
    // The coins are passed along in all three cases, even for a reward of cards alone.
    return Babel->Get(Stem(task.fulfilled()) + ending, "coins", TypeLocalizer->HumanNumber(reward->coins()));
  }
  Qel::UI::Tooltip::TooltipInfo ToolTip(const Models::Task& task) const override {
    return {TaskTooltipTitle(task), task.description()};
  }

 private:
  // Has no separator at its end, so each ending must bring its own underscore.
  static std::string Stem(bool isEarned) { return isEarned ? "daily_tasks.earned" : "daily_tasks.earn"; }

  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Core::Localizers::ITypeLocalizer> TypeLocalizer{this};
};

}  // namespace DailyTasks::Localizers
