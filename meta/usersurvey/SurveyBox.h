/*
 * Declares the survey box: its text, its layout, its view and the mediator between the view and
 * the summary. A change of the controller's Info leads to the mediator's Render, which hands the
 * whole model to the view. Clicks go the other way, through ShowSurveySignal to the mediator and
 * on to the plugin.
 */
#pragma once

#include "core/localizers/ITypeLocalizer.h"
#include "engine/mediation/Mapped.h"
#include "engine/render/Label.h"
#include "engine/templates/Field.h"
#include "engine/ui/Button.h"
#include "framework/i18n/IBabel.h"
#include "framework/sections/viewbased/SubSectionMediator.h"
#include "meta/usersurvey/IPlugin.h"
#include "meta/usersurvey/SummaryController.h"

// The invitation in the more menu, for as long as the player can take part.
namespace UserSurvey {

namespace Localizers {

class SurveyLocalizer : public Injectable {
 public:
  std::string CoinsRewardLabel(const Models::SurveySummaryInfo& summary) const {
    // The amount is formatted first and then filled in for the "coins" placeholder of the
    // translated text.
    return Babel->Get("main_menu.hint_survey_reward", "coins",
                      TypeLocalizer->HumanNumber(summary.reward_coins()));
  }

 private:
  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Core::Localizers::ITypeLocalizer> TypeLocalizer{this};
};

}  // namespace Localizers

namespace Views {

struct SurveyBoxMapping : Qel::Mediation::ViewMapping {
  Field<Object> InfoBoxHolder{this, "InfoBoxHolder"};
  Field<Object> TeaserHolder{this, "TeaserHolder"};
  Field<Object> RewardHolder{this, "RewardHolder"};
  Field<Label> CoinsRewardText{this, "CoinsRewardText"};
  Field<Button> ParticipateButton{this, "ParticipateButton"};
};
class SurveyBoxView
    : public Qel::Mediation::Mapped<SurveyBoxMapping, Qel::Sections::ViewBased::SubSectionView> {
 public:
  // Carries no data; the mediator looks up the current summary itself when it fires.
  Signal<> ShowSurveySignal;

  void Init() override;
  // Works out each part of the box from the summary alone, so it can be called again for any new
  // state.
  void Render(const Models::SurveySummaryInfo& summary);

 private:
  Injected<Localizers::SurveyLocalizer> Localizer{this};
};

class SurveyBoxMediator : public Qel::Sections::ViewBased::SubSectionMediator {
  void Init() override;
  // Draws what Info holds already, since no further change may come to trigger Render.
  void Prepare() override { Render(); }
  void Render() { View->Render(Controller->Info); }

  Injected<SurveyBoxView> View{this};
  Injected<Controllers::SummaryController> Controller{this};
  Injected<Services::IPlugin> Plugin{this};
};

}  // namespace Views
}  // namespace UserSurvey
