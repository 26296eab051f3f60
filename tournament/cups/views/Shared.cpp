/*
 * Draws how a cup's brand looks and who may enter the cup. Both views write straight into the
 * objects of their mapping and keep nothing of the cup, so a later call has to overwrite what an
 * earlier one left. A brand picks a pair of pictures from a table; a restriction becomes text, and
 * two conditions decide which holder is lit.
 */
#include "tournament/cups/views/Shared.h"

namespace Tournament::Views {

void CupBrandView::Show(std::string_view brand, const std::string& name) {
  using Models::CupBrand;
  const std::pair<std::string_view, const CupBrandMapping::Pictures*> brands[] = {
      {CupBrand::Unlimited, &ui->Unlimited},
      {CupBrand::EightRandom, &ui->EightRandom},
      {CupBrand::PickFromRandom, &ui->PickFromRandom},
      {CupBrand::TwoVsTwo, &ui->TwoVsTwo},
      {CupBrand::SingleTeam, &ui->SingleTeam},
      {CupBrand::SingleEdition, &ui->SingleEdition},
      {CupBrand::Youtuber, &ui->Youtuber},
      {CupBrand::Evolution, &ui->Evolution},
      {CupBrand::DoubleCoins, &ui->DoubleCoins}};
  // A brand that matches no row keeps this pair, so icon and background still come from one set.
  const CupBrandMapping::Pictures* pictures = &ui->Fallback;
  for (const auto& [known, its] : brands)
    if (known == brand) pictures = its;
  ui->BrandIcon->SetSprite(pictures->Icon.Get());
  ui->BrandColorBg->SetSprite(pictures->Color.Get());
  if (ui->BrandLabel) ui->BrandLabel->SetText(name);
}

void CupRestrictionView::PostConstruct() {
  ui->Overview->SetText("");
  ui->Violation->SetText("");
  for (const auto* holder :
       {&ui->OverviewHolder, &ui->ViolationHolder, &ui->NotYetJoinableHolder, &ui->UnrestrictedHolder})
    if (*holder) (*holder)->SetActive(false);
}

void CupRestrictionView::Render(const Models::Cup& cup) {
  const auto restriction = cup.config()->restriction();
  if (ui->UnrestrictedHolder) ui->UnrestrictedHolder->SetActive(!restriction->IsRelevant());
  ui->OverviewHolder->SetActive(restriction->IsRelevant());
  ui->Overview->SetText(PlayerRestrictionLocalizer->LocalizeRestrictions(*restriction).Join("\n"));

  const auto fulfillment = cup.restriction_fulfillment();
  const bool isEarly = cup.TimeUntilJoin() > Models::TimeSpan::zero();
  const bool violates = !cup.HasStarted() && fulfillment->HasViolation();
  // Being early outranks a violation: with a minute to go until joining and a violated
  // restriction, only the first of these three holders is lit. Once the cup has started, violates
  // is false whatever the fulfillment says.
  ui->NotYetJoinableHolder->SetActive(isEarly);
  ui->NoViolationHolder->SetActive(!isEarly && !violates);
  ui->ViolationHolder->SetActive(!isEarly && violates);
  ui->Violation->SetText(fulfillment->violation());
}

}  // namespace Tournament::Views
