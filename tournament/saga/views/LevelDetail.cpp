#include "tournament/saga/views/LevelDetail.h"

#include "core/config/AppConfig.h"
#include "engine/resources/Resources.h"

namespace Saga::Views {

using Models::LevelDetail;

namespace {

std::string WithoutWorld(const std::string& uid) {
  for (const std::string_view prefix : {Models::ClassicPrefix, Models::EvoPrefix})
    if (uid.starts_with(prefix)) return uid.substr(prefix.size());
  return uid;
}

}  // namespace

void LevelDetailView::Init() {
  const auto& ui = Ui();
  defaultPicture = ui.Opponent->LevelBackground->GetTexture();
  if (ui.Opponent->Emblem) emblem = ui.Opponent->Emblem->AddView<EmblemView>();
  Map(*ui.PrevLevelButton, Signals->PrevLevel);
  Map(*ui.NextLevelButton, Signals->NextLevel);
  Map(*ui.StartLevel->StartButton, Signals->StartLevel);
  Map(*ui.OwnLineup->EditButton, Signals->EditOwnActive);
  Map(*ui.FriendResults->ShowAllButton, Signals->ShowFriendResults);
  Qel::UI::UIHelper::DetectClick(*ui.FullSagaUser->BonusInfoButton,
                                 {lifetime, [this] { Plugin->ShowEnterCodesPopup(); }});
  InitDialog(Signals->Close);
}

void LevelDetailView::Render(const LevelDetail& detail, bool hasPrevious, bool hasNext) {
  Ui().TitleLabel->SetText(Localizer->LevelTitle(detail));
  Ui().LevelLabel->SetText(Localizer->LevelSubtitle(detail));
  RenderOpponent(*detail.level());
  RenderStart(detail);
  RenderTiers(detail.star_tiers());
  RenderRestrictions(detail);
  RenderOwnActive(detail);
  RenderFriends(*detail.level());
  RenderRequirement(*detail.full_saga_user_requirement());
  Ui().PrevLevelButton->SetInteractable(hasPrevious);
  Ui().NextLevelButton->SetInteractable(hasNext);
}

void LevelDetailView::RenderOpponent(const Models::Level& level) {
  const std::string path = std::string(AppConfig::Saga::LevelDetailTexturePath) + WithoutWorld(level.uid());
  const auto picture = Resources::Current().Load<Texture>(path);
  Ui().Opponent->LevelBackground->SetTexture(picture ? picture : defaultPicture);
  if (emblem) emblem->SetEmblemFrom(level.opponent());
}

// What the full saga requires is left to the server, which refuses with its reason.
void LevelDetailView::RenderStart(const LevelDetail& detail) {
  const auto& ui = *Ui().StartLevel;
  const bool locked = detail.level()->locked();
  ui.StartButton->SetInteractable(!locked && detail.restriction_fulfillment()->fulfilled());
  ui.LevelLockedIcon->SetActive(locked);
}

void LevelDetailView::RenderTiers(const LevelDetail::StarTiers& tiers) {
  const auto& ui = *Ui().RewardTiers;
  int stars = 0;
  for (int i = 0; i < ui.RewardTiers.Count(); ++i) {
    const auto tier = i < tiers.Count() ? tiers[i] : Make<Models::StarTier>();
    RenderReward(*ui.RewardTiers[i], *tier->reward());
    if (tier->IsCompleted()) stars = i + 1;
  }
  for (const auto& row : ui.StarsOfAllTiers) row->Render(stars);
}

void LevelDetailView::RenderReward(const RewardTierMapping& ui, const Models::LevelReward& reward) {
  ui.Coins->SetActiveSelf(reward.coins() > 0);
  ui.Coins->CoinsLabel->SetText(TypeLocalizer->HumanNumber(reward.coins()));
  ui.Cards->SetActiveSelf(reward.HasCards());
  for (int i = 0; i < ui.Cards->Cards.Count(); ++i) {
    CardMapping& place = *ui.Cards->Cards[i];
    place.SetActiveSelf(i < reward.cards().Count());
    if (!place.ActiveSelf()) continue;
    const auto& won = *reward.cards()[i];
    place.CardOverlay->Card = CardRepository->Get(won.card_id());
    place.CardImage->SetCard(place.CardOverlay->Card);
    place.AmountLabel->SetText(TypeLocalizer->Amount(won.amount()));
    place.AmountBubble->SetActive(won.amount() > 1);
  }
}

void LevelDetailView::RenderRestrictions(const LevelDetail& detail) {
  const auto& ui = *Ui().Restrictions;
  const std::string lines = RestrictionLocalizer->LocalizeRestrictions(*detail.restriction()).Join("\n");
  ui.RestrictionsText->SetText(lines);
  ui.RestrictionsHolder->SetActive(!lines.empty());
  ui.ViolationText->SetText(detail.restriction_fulfillment()->violation());
  ui.ViolationHolder->SetActive(detail.restriction_fulfillment()->HasViolation());
}

void LevelDetailView::RenderOwnActive(const LevelDetail& detail) {
  auto& ui = *Ui().OwnLineup;
  ui.SetActiveSelf(detail.own_lineup() || detail.own_deck());
  if (!ui.ActiveSelf()) return;
  ui.InfoText->SetText(Localizer->ActiveInfo(detail));
  ui.EditText->SetText(Localizer->EditActiveLabel(detail));
}

void LevelDetailView::RenderFriends(const Models::Level& level) {
  const auto& ui = *Ui().FriendResults;
  const bool hasFriends = FriendsController->HasFriends();
  ui.Friends->Render(level);
  ui.NoFriendsHolder->SetActive(!hasFriends);
  ui.FriendResultsHolder->SetActive(hasFriends && level.HasFriendResults());
  ui.NoFriendResultsHolder->SetActive(hasFriends && !level.HasFriendResults());
}

void LevelDetailView::RenderRequirement(const Models::FullSagaUserRequirement& requirement) {
  auto& ui = *Ui().FullSagaUser;
  ui.SetActiveSelf(requirement.required() && !requirement.fulfilled());
  ui.GeneralReasonText->SetText(requirement.unfulfilled_reason());
  ui.GeneralReasonText->GetObject().SetActive(!requirement.HasEnterCodesBonusType());
  ui.BonusInfoHolder->SetActive(requirement.HasEnterCodesBonusType());
}

void LevelDetailMediator::Init() {
  listeners.Register(LevelController->ReceivedDetailsSignal, this, &LevelDetailMediator::Show)
      .Register(LevelController->StartLevelSignal, this, &LevelDetailMediator::Close)
      .Register(LevelController->ErrorSignal,
                [this](const std::shared_ptr<Core::Models::Error>& error) { ShowError(*Notifier, error); });
  whileShown.Register(Signals->Close, this, &LevelDetailMediator::Close)
      .Register(Signals->StartLevel, [this] { LevelController->StartLevel(detail->level()); })
      .Register(Signals->EditOwnActive, this, &LevelDetailMediator::EditOwnActive)
      .Register(Signals->ShowFriendResults, [this] { LevelController->GetLevelFriends(detail->level()); })
      .Register(Signals->PrevLevel, [this] { LevelController->RequestDetails(previous); })
      .Register(Signals->NextLevel, [this] { LevelController->RequestDetails(next); });
}

void LevelDetailMediator::Show(Models::DetailPtr received) {
  detail = std::move(received);
  LastLevel->SetLastLevel(detail->level());
  previous = Models::LevelAfter(Worldmap->Levels, *detail->level(), -1);
  next = Models::LevelAfter(Worldmap->Levels, *detail->level(), 1);
  View->Render(*detail, previous != nullptr, next != nullptr);
  View->Show();
  whileShown.AddAll();
}

void LevelDetailMediator::Close() {
  LastLevel->Clear();
  Hide();
}

void LevelDetailMediator::Hide() {
  detail = nullptr;
  whileShown.RemoveAll();
  View->Hide();
}

void LevelDetailMediator::EditOwnActive() {
  if (detail->own_lineup()) return Switcher->To("ManageLineups");
  if (detail->own_deck()) Switcher->To("DecksList");
}

}  // namespace Saga::Views
