/*
 * Runs the dialog with the details of a level. An answer from the server reaches the mediator's
 * Show, which remembers the level, looks up its neighbours and has the view draw everything.
 * Buttons only dispatch signals, which the mediator turns into requests or a change of section.
 * Those listeners are active only while a detail is held, since they dereference it. Close also
 * forgets the last level, whereas Hide leaves it for the map to reopen.
 */
#include "tournament/saga/views/LevelDetail.h"

#include "core/config/AppConfig.h"
#include "engine/resources/Resources.h"

namespace Saga::Views {

using Models::LevelDetail;

namespace {

// Turns "classic_12" into "12", and "evo_12" too, so both worlds share their pictures. At most one
// prefix is cut, and a uid without one is returned whole.
std::string WithoutWorld(const std::string& uid) {
  for (const std::string_view prefix : {Models::ClassicPrefix, Models::EvoPrefix})
    if (uid.starts_with(prefix)) return uid.substr(prefix.size());
  return uid;
}

}  // namespace

void LevelDetailView::Init() {
  // Must be read before the first Render, which replaces the texture. It is the fallback for
  // levels without a picture of their own.
  defaultPicture = ui->Opponent->LevelBackground->GetTexture();
  // The emblem is optional in the scene. Without it, the view stays null and RenderOpponent skips
  // it.
  if (ui->Opponent->Emblem) emblem = ui->Opponent->Emblem->AddView<EmblemView>();
  UIHelper::DetectClick(*ui->PrevLevelButton, {lifetime, Signals->PrevLevel});
  UIHelper::DetectClick(*ui->NextLevelButton, {lifetime, Signals->NextLevel});
  UIHelper::DetectClick(*ui->StartLevel->StartButton, {lifetime, Signals->StartLevel});
  UIHelper::DetectClick(*ui->OwnLineup->EditButton, {lifetime, Signals->EditOwnActive});
  UIHelper::DetectClick(*ui->FriendResults->ShowAllButton, {lifetime, Signals->ShowFriendResults});
  UIHelper::DetectClick(*ui->FullSagaUser->BonusInfoButton,
                        {lifetime, [this] { Plugin->ShowEnterCodesPopup(); }});
  InitDialog(Signals->Close);
}

// Sets every part anew, so the dialog can go from one level to the next without being closed. A
// part that is left out here would still show the level before.
void LevelDetailView::Render(const LevelDetail& detail, bool hasPrevious, bool hasNext) {
  ui->TitleLabel->SetText(Localizer->LevelTitle(detail));
  ui->LevelLabel->SetText(Localizer->LevelSubtitle(detail));
  RenderOpponent(*detail.level());
  RenderStart(detail);
  RenderTiers(detail.star_tiers());
  RenderRestrictions(detail);
  RenderOwnActive(detail);
  RenderFriends(*detail.level());
  RenderRequirement(*detail.full_saga_user_requirement());
  ui->PrevLevelButton->SetInteractable(hasPrevious);
  ui->NextLevelButton->SetInteractable(hasNext);
}

void LevelDetailView::RenderOpponent(const Models::Level& level) {
  const std::string path = std::string(AppConfig::Saga::LevelDetailTexturePath) + WithoutWorld(level.uid());
  const auto picture = Resources::Current().Load<Texture>(path);
  // Falls back to the picture from the scene; otherwise a level without one would keep that of the
  // level shown before.
  ui->Opponent->LevelBackground->SetTexture(picture ? picture : defaultPicture);
  if (emblem) emblem->SetEmblemFrom(level.opponent());
}

// The requirement for the full saga doesn't disable the button: the server refuses the start with a reason.
void LevelDetailView::RenderStart(const LevelDetail& detail) {
  const auto& startLevel = *ui->StartLevel;
  const bool locked = detail.level()->locked();
  // A level can be open and still not playable, when the player's line-up or deck breaks its
  // restriction. The lock icon shows only the first case.
  startLevel.StartButton->SetInteractable(!locked && detail.restriction_fulfillment()->fulfilled());
  startLevel.LevelLockedIcon->SetActive(locked);
}

void LevelDetailView::RenderTiers(const LevelDetail::StarTiers& tiers) {
  const auto& rewardTiers = *ui->RewardTiers;
  int stars = 0;
  for (int i = 0; i < rewardTiers.RewardTiers.Count(); ++i) {
    // Goes by the places in the scene. Where the server sends fewer tiers, an empty one takes the
    // place: it has no coins or cards and is not completed. Tiers beyond the last place aren't
    // shown.
    const auto tier = i < tiers.Count() ? tiers[i] : Make<Models::StarTier>();
    RenderReward(*rewardTiers.RewardTiers[i], *tier);
    // Ends as the number of the highest completed tier: if those at 0 and 1 are completed, it is
    // 2. It can't exceed the number of places.
    if (tier->IsCompleted()) stars = i + 1;
  }
  for (const auto& row : rewardTiers.StarsOfAllTiers) row->Render(stars);
}

void LevelDetailView::RenderReward(const RewardTierMapping& ui, const Models::StarTier& tier) {
  // A reward already earned is faded and marked as paid, but stays readable.
  ui.Prize->SetAlpha(tier.IsCompleted() ? 0.3f : 1);
  ui.PaidMark->SetActive(tier.IsCompleted());
  const auto reward = tier.reward();
  ui.Coins->SetActiveSelf(reward->coins() > 0);
  ui.Coins->CoinsLabel->SetText(TypeLocalizer->HumanNumber(reward->coins()));
  ui.Cards->SetActiveSelf(reward->HasCards());
  for (int i = 0; i < ui.Cards->Cards.Count(); ++i) {
    CardMapping& place = *ui.Cards->Cards[i];
    place.SetActiveSelf(i < reward->cards().Count());
    // Places without a card are switched off and left as they are, since the list has no entry to
    // read for them.
    if (!place.ActiveSelf()) continue;
    const auto& won = *reward->cards()[i];
    // The card is looked up once and given to the overlay first, because the next line reads it
    // from there.
    place.CardOverlay->Card = CardRepository->Get(won.card_id());
    place.CardImage->SetCard(place.CardOverlay->Card);
    place.AmountLabel->SetText(TypeLocalizer->Amount(won.amount()));
    // A single card needs no number, so the bubble appears from two on.
    place.AmountBubble->SetActive(won.amount() > 1);
  }
}

void LevelDetailView::RenderRestrictions(const LevelDetail& detail) {
  const auto& restrictions = *ui->Restrictions;
  const std::string lines = RestrictionLocalizer->LocalizeRestrictions(*detail.restriction()).Join("\n");
  restrictions.RestrictionsText->SetText(lines);
  // The holder is hidden with its text, so a level without restrictions shows no empty box.
  restrictions.RestrictionsHolder->SetActive(!lines.empty());
  restrictions.ViolationText->SetText(detail.restriction_fulfillment()->violation());
  restrictions.ViolationHolder->SetActive(detail.restriction_fulfillment()->HasViolation());
}

void LevelDetailView::RenderOwnActive(const LevelDetail& detail) {
  auto& ownLineup = *ui->OwnLineup;
  // This check is what ActiveInfo relies on: it needs a line-up or a deck. With neither, the whole
  // part is hidden and the texts aren't asked for.
  ownLineup.SetActiveSelf(detail.own_lineup() || detail.own_deck());
  if (!ownLineup.ActiveSelf()) return;
  ownLineup.InfoText->SetText(Localizer->ActiveInfo(detail));
  ownLineup.EditText->SetText(Localizer->EditActiveLabel(detail));
}

void LevelDetailView::RenderFriends(const Models::Level& level) {
  const auto& friendResults = *ui->FriendResults;
  // Concerns the player's friends in general, not this level. So exactly one of the three holders
  // below is shown: no friends at all, friends with results here, or friends who haven't any here.
  const bool hasFriends = FriendsController->HasFriends();
  friendResults.Friends->Render(level);
  friendResults.NoFriendsHolder->SetActive(!hasFriends);
  friendResults.FriendResultsHolder->SetActive(hasFriends && level.HasFriendResults());
  friendResults.NoFriendResultsHolder->SetActive(hasFriends && !level.HasFriendResults());
}

void LevelDetailView::RenderRequirement(const Models::FullSagaUserRequirement& requirement) {
  auto& fullSagaUser = *ui->FullSagaUser;
  // Shown only while something is still missing. A requirement that is met, or that doesn't apply,
  // takes no room.
  fullSagaUser.SetActiveSelf(requirement.required() && !requirement.fulfilled());
  fullSagaUser.GeneralReasonText->SetText(requirement.unfulfilled_reason());
  // The reason and the bonus info exclude each other: codes have a popup that explains them, other
  // types have just the server's text.
  fullSagaUser.GeneralReasonText->GetObject().SetActive(!requirement.HasEnterCodesBonusType());
  fullSagaUser.BonusInfoHolder->SetActive(requirement.HasEnterCodesBonusType());
}

void LevelDetailMediator::Init() {
  // These listeners are there even while the dialog is closed, since an answer with details is
  // what opens it.
  listeners.Register(LevelController->ReceivedDetailsSignal, this, &LevelDetailMediator::Show)
      .Register(LevelController->StartLevelSignal, this, &LevelDetailMediator::Close)
      .Register(LevelController->ErrorSignal,
                [this](const std::shared_ptr<Core::Models::Error>& error) { ShowError(*Notifier, error); });
  // Only collected here; Show activates them and Hide removes them. Several use detail without a
  // check, which holds because it is set for just that time.
  whileShown.Register(Signals->Close, this, &LevelDetailMediator::Close)
      .Register(Signals->StartLevel, [this] { LevelController->StartLevel(detail->level()); })
      .Register(Signals->EditOwnActive, this, &LevelDetailMediator::EditOwnActive)
      .Register(Signals->ShowFriendResults, [this] { LevelController->GetLevelFriends(detail->level()); })
      .Register(Signals->PrevLevel, [this] { LevelController->RequestDetails(previous); })
      .Register(Signals->NextLevel, [this] { LevelController->RequestDetails(next); });
}

// Also runs while the dialog is open, when the previous or next level arrives, and then replaces
// the detail in place.
void LevelDetailMediator::Show(Models::DetailPtr received) {
  detail = std::move(received);
  LastLevel->SetLastLevel(detail->level());
  // Looked up in the loaded map, so both are null when the map has no neighbouring number. The
  // view then disables the matching button.
  previous = Models::LevelAfter(Worldmap->Levels, *detail->level(), -1);
  next = Models::LevelAfter(Worldmap->Levels, *detail->level(), 1);
  View->Render(*detail, previous != nullptr, next != nullptr);
  View->Show();
  whileShown.AddAll();
}

// For a deliberate end: the player closes the dialog or the game starts. Forgetting the level
// makes LastLevelController signal the change, so that it is no longer treated as open.
void LevelDetailMediator::Close() {
  LastLevel->Clear();
  Hide();
}

// Leaves the last level in place, so a detour to another section can come back to it.
void LevelDetailMediator::Hide() {
  detail = nullptr;
  whileShown.RemoveAll();
  View->Hide();
}

void LevelDetailMediator::EditOwnActive() {
  // The line-up goes first, as in the texts of the localizer, so the button leads where its label
  // says. The last level isn't cleared on the way.
  if (detail->own_lineup()) return Switcher->To("ManageLineups");
  if (detail->own_deck()) Switcher->To("DecksList");
}

}  // namespace Saga::Views
