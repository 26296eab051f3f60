/*
 * Lets the player challenge the user in a row. The view passes its user and its taps on as
 * signals, and the mediator remembers the user, decides whether he can be challenged and sends the
 * challenge. A prepared configuration is used at once, otherwise a selection popup offers the game
 * types first.
 */
#include "social/challenges/UserChallengeView.h"

#include "framework/ui/UIHelper.h"

namespace UserChallenges::Views {

void UserChallengeView::PostConstruct() {
  UIHelper::DetectClick(*ui->ChallengeUserButton, {lifetime, ChallengeSignal});
  // Off until a user arrives, since a tap before that would have nobody to challenge.
  UpdateChallengeState(false);
}

void UserChallengeView::UpdateChallengeState(bool isChallengable) {
  if (ui->ChallengeItemHolder)
    ui->ChallengeItemHolder->SetActive(isChallengable);
  else
    ui->ChallengeUserButton->SetInteractable(isChallengable);
}

void UserChallengeMediator::OnRegister() {
  View->UpdateChallengeeSignal.AddListener(lifetime, this, &UserChallengeMediator::OnChallengee);
  View->ChallengeSignal.AddListener(lifetime, this, &UserChallengeMediator::OnChallenge);
}

// A null user is stored too: it turns the button off and makes OnChallenge return early. The other
// conditions aren't checked again on a tap, they hold through the state of the button.
void UserChallengeMediator::OnChallengee(const std::shared_ptr<Core::Models::User>& user) {
  currentUser = user;
  View->UpdateChallengeState(GameConfigController->Config().challenge()->can_play() && user && !user->ai() &&
                             !UserController->IsMe(user));
}

void UserChallengeMediator::OnChallenge() {
  if (!currentUser) return;
  Preparer->Config ? Controller->CreateChallenge(currentUser->uid(), *Preparer->Config) : AskForKind();
}

void UserChallengeMediator::AskForKind() {
  const auto& config = GameConfigController->Config();
  const struct {
    const char *label, *gameType;
    bool isOffered;
  } kinds[] = {{"type.game.classic", "unlimited", true},
               {"type.game.30random", "pick_from_random", true},
               {"type.game.reality", "reality", config.reality()->enabled()},
               {"type.game.head_to_head", "head_to_head", config.head_to_head()->enabled()},
               {"type.game.evolution", "evolution", config.evolution()->enabled()}};

  // With the three configurable types disabled, this ends up with two entries, classic and
  // 30random.
  List<std::shared_ptr<Qel::SelectionPopup::SelectionEntry>> entries;
  for (const auto& kind : kinds) {
    if (!kind.isOffered) continue;
    // One configuration for each entry, kept alive by the callback until the player has picked.
    const auto match = Make<Core::Models::MatchConfig>({{"game_type", kind.gameType}, {"friendly", true}});
    // Copied, because the list may reuse this row for another player while the question is open.
    const Callback<> challenge(
        lifetime, [this, uid = currentUser->uid(), match] { Controller->CreateChallenge(uid, *match); });
    entries.Add(std::make_shared<Qel::SelectionPopup::SelectionEntry>(Babel->Get(kind.label), challenge));
  }
  SelectionPopup->Ask(entries, Babel->Get("friends.challenge.pick_gamemode_title"));
}

}  // namespace UserChallenges::Views
