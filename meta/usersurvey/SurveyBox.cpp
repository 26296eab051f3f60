/*
 * Shows the survey box while the player can take part and opens the survey on a click. The view
 * just signals the click; the mediator decides what follows from it.
 */
#include "meta/usersurvey/SurveyBox.h"

#include "framework/ui/UIHelper.h"

namespace UserSurvey::Views {

void SurveyBoxView::Init() { UIHelper::DetectClick(*ui->ParticipateButton, {lifetime, ShowSurveySignal}); }

void SurveyBoxView::Render(const Models::SurveySummaryInfo& summary) {
  const bool isOffered = summary.CanParticipate();
  ui->InfoBoxHolder->SetActive(isOffered);
  ui->TeaserHolder->SetActive(isOffered);
  ui->RewardHolder->SetActive(isOffered && summary.HasCoinsAsReward());
  // Without an offer the text is emptied, so no old amount stays in the label.
  ui->CoinsRewardText->SetText(isOffered ? Localizer->CoinsRewardLabel(summary) : "");
}

void SurveyBoxMediator::Init() {
  earlyListeners.Register(Controller->Info, this, &SurveyBoxMediator::Render);
  listeners.Register(View->ShowSurveySignal, [this] {
    // The server must know of a survey and the game must know a page for it; if either is missing,
    // the click does nothing.
    if (Controller->Info.survey_exists() && Plugin->HasSurvey()) Plugin->OpenSurvey();
  });
}

}  // namespace UserSurvey::Views
