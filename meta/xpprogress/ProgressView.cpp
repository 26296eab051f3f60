/*
 * Draws the XP bar in two parts, the XP that was there before and remains, and the part gained or
 * lost, with the change written on one of two sides. Render sets every part anew from the given
 * info, so nothing is left over from an earlier call.
 */
#include "meta/xpprogress/ProgressView.h"

#include <cmath>

namespace XpProgress::Views {

using namespace XpProgressVisualizer;

void ProgressView::Render(const XpProgressInfo& info, bool namesLevel) {
  // The larger value counts, because a loss is drawn too: with a level starting at 1000, going
  // from 1250 to 1150 or back both reach 250.
  const int reached = std::max(info.current_xp(), info.previous_xp()) - info.current_level_xp();
  // A level that has just been filled leaves an empty bar. Where levels have no names, that would look like no progress.
  const bool isJustFull = !namesLevel && HasNewLevel(info) && reached == 0;
  // With a span of 400, a reach of 250 is past the middle and puts the text on the left. A level
  // without a span counts as filled.
  const bool isHalfFilled = isJustFull || LevelSpan(info) <= 0 || reached > LevelSpan(info) / 2;
  ui->ChangeLeftText->SetText(isHalfFilled ? Localizer->Change(info) : "");
  ui->ChangeRightText->SetText(isHalfFilled ? "" : Localizer->Change(info));
  // Without a previous value there is nothing to compare, so no claim of a standstill is made.
  const bool isUnchanged = info.HasPreviousXP() && !HasProgress(info);
  ui->NoChangeLeft->SetActive(isUnchanged && isHalfFilled);
  ui->NoChangeRight->SetActive(isUnchanged && !isHalfFilled);

  ui->NewLevel->SetActive(namesLevel && HasNewLevel(info));
  ui->NewLevelText->SetText(Localizer->NewLevel(info));

  const float bar = ui->BarBounds->Width();
  // A loss can come as a negative share, and a width can't be negative. Rounding down comes first,
  // so -24.6 becomes 25 but 24.6 becomes 24.
  const auto pixels = [bar](float share) { return std::abs(std::floor(bar * share)); };
  const float owned = std::min(pixels(XPBarWidth(info)), bar);
  ui->XP->SetWidth(owned);
  const float progress = isJustFull ? 1 : CurrentLevelProgressRelative(info);
  // The change gets at most what the first part leaves: on a bar of 200 with 150 owned, a share of
  // 0.5 is cut from 100 to 50.
  ui->Progress->SetWidth(std::min(pixels(progress), bar - owned));
  ui->Progress->GetObject().SetActive(HasProgress(info));
  // Without progress this sprite is chosen as well, but then Progress has been switched off above.
  ui->ProgressAddedSprite->SetActive(!IsNegativeProgress(info));
  ui->ProgressRemovedSprite->SetActive(IsNegativeProgress(info));
}

}  // namespace XpProgress::Views
