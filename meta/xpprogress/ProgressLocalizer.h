/*
 * Writes XP amounts, their change and a new level as translated texts. Change builds on Xp, so
 * both format numbers alike, and the questions of whether there is progress and in which direction
 * go to XpProgressVisualizer, as they do in the view.
 */
#pragma once

#include "core/localizers/ITypeLocalizer.h"
#include "engine/inject/Injected.h"
#include "framework/i18n/IBabel.h"
#include "meta/xpprogress/XpProgressVisualizer.h"

namespace XpProgress::Localizers {

class IProgressLocalizer {
 public:
  virtual ~IProgressLocalizer() = default;
  virtual std::string Xp(int xpValue) const = 0;
  virtual std::string Change(const XpProgressInfo& info) const = 0;  // with its sign; empty for none
  virtual std::string NewLevel(const XpProgressInfo& info) const = 0;
};

class ProgressLocalizer : public IProgressLocalizer, public Injectable {
 public:
  std::string Xp(int xpValue) const override {
    return Babel->Get("type.xp", "value", TypeLocalizer->HumanNumber(xpValue));
  }
  std::string Change(const XpProgressInfo& info) const override {
    if (!XpProgressVisualizer::HasProgress(info)) return "";
    const int change = info.current_xp() - info.previous_xp();
    // Just a gain gets a sign added here: from 120 to 150 a plus goes before Xp(30). A loss is
    // passed to Xp as a negative number.
    return (change > 0 ? "+" : "") + Xp(change);
  }
  std::string NewLevel(const XpProgressInfo& info) const override {
    // Anything but a loss gets the text for a level up, even if the level hasn't changed, so the
    // caller must decide whether to show it.
    return Babel->Get(
        XpProgressVisualizer::IsNegativeProgress(info) ? "xp_progress.level_down" : "xp_progress.level_up",
        "level", std::to_string(info.current_level()));
  }

 private:
  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Core::Localizers::ITypeLocalizer> TypeLocalizer{this};
};

}  // namespace XpProgress::Localizers
