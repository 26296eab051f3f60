#include "social/challenges/ChallengeView.h"

#include <algorithm>

#include "engine/runtime/Runtime.h"
#include "engine/ui/DrawOrder.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/HitTest.h"
#include "engine/ui/Keyboard.h"
#include "framework/notifications/PopupViews.h"
#include "framework/ui/UIHelper.h"
#include "headtohead/lobbies/views/RandomNotes.h"

namespace UserChallenges::Views {

using namespace Core::Views::Users;

void ChallengeView::PostConstruct() {
  challenger = ui->ChallengerItem->AddView<UserItemView>();
  reminder = ui->ReminderUser->AddView<UserItemView>();
  gameMode = ui->GameMode->AddView<GameModeView>();
  userLevel = ui->UserLevel->AddView<UserLevelView>();
  UIHelper::DetectClick(*ui->AcceptButton, {lifetime, [this] { Answer(Signals->AcceptChallenge); }});
  UIHelper::DetectClick(*ui->RefuseButton, {lifetime, [this] { Answer(Signals->RefuseChallenge); }});
  UIHelper::DetectClick(*ui->Reminder, {this, &ChallengeView::AskForAnswer});
  pop.emplace(*ui->Popup);
}

void ChallengeView::UpdateChallenges(const Models::ChallengeList& challenges) {
  const int further = challenges.Count() - 1;
  if (further < 0) return Hide();
  if (const auto newest = challenges[further]; newest->uid() != currentChallengeUid) {
    Graphic::Renew(ui->Popup->GetObject());  // somebody may be about to answer the one before
    pop->Out(true);
    question.reset();
    currentChallengeUid = newest->uid();
    Render(*newest);
  }
  ui->OpenChallengesInfo->SetText(Babel->Get("user_challenges.more", "amount", further));
  ui->OpenChallengesBubble->SetActive(further > 0);
  pop->Set(true);
}

void ChallengeView::Render(const Models::MatchChallengeItem& challenge) {
  const auto user = challenge.challenger();
  const std::string gameType = challenge.config()->game_type();
  challenger->SetUser(user);
  reminder->SetUser(user);
  ui->ChallengerInfo->SetText(Babel->Get("user_challenges.info", "username", user ? user->label() : ""));
  ui->GameTypeText->SetText(TypeLocalizer->GameType(gameType));
  Lobbies::Views::ShowRandomNotes(*ui->Type30RandomWithClassic, *ui->Type30RandomWithoutClassic, gameType,
                                  GameConfigController->Config());
  gameMode->Render(gameType);
  ui->UserLevel->SetActiveSelf(user != nullptr);
  if (user) userLevel->Render(user, gameType);
}

// A dialog hides the notice, whose time runs.
void ChallengeView::Update() {
  Runtime& runtime = Runtime::Current();
  const std::uint64_t order = runtime.System<DrawOrder>().HitVersion();
  if (std::exchange(seenOrder, order) == order) return;
  ui->Reminder->GetObject().SetActive(!currentChallengeUid.empty() &&
                                      runtime.System<HitTest>().IsBehindDialog(ui->Popup->GetObject()));
}

// The player asks for this question himself, so it doesn't wait in the queue of popups, for example behind an open pack.
void ChallengeView::AskForAnswer() {
  std::string who = ui->ChallengerInfo->Text();  // in two lines, for a narrow column
  std::ranges::replace(who, '\n', ' ');
  Lightbox->Hide();  // accepting closes one dialog, and that may be the one below an enlarged card
  question.emplace();
  const Callback<bool> answer{*question, [this](bool accepts) {
                                if (!accepts) return Answer(Signals->RefuseChallenge);
                                // The open dialog would lie over the room of the match.
                                HitTest& hits = Runtime::Current().System<HitTest>();
                                Keyboard& keyboard = Runtime::Current().System<Keyboard>();
                                if (hits.IsBehindDialog(ui->Popup->GetObject()))
                                  keyboard.Press({Key::Escape});
                                Answer(Signals->AcceptChallenge);
                              }};
  auto& popup = Qel::Notifications::QuestionView::CreateInstance();
  popup.Init(who + "\n" + ui->GameTypeText->Text(), Babel->Get("user_challenges.accept"),
             Babel->Get("user_challenges.refuse"));
  popup.CloseSignal.AddOnce(lifetime, answer);
  popup.isObsolete = [answer] { return !answer.Alive(); };
  popup.Show();
}

void ChallengeView::Hide() {
  pop->Set(false);
  question.reset();
  ui->Reminder->GetObject().SetActive(false);
  currentChallengeUid.clear();
}

// A second tap while it goes has no challenge any more.
void ChallengeView::Answer(Signal<std::string>& signal) {
  const std::string uid = currentChallengeUid;
  Hide();
  if (!uid.empty()) signal.Dispatch(uid);
}

void ChallengeMediator::OnRegister() {
  Signals->AcceptChallenge.AddListener(lifetime, this, &ChallengeMediator::Accept);
  Signals->RefuseChallenge.AddListener(lifetime,
                                       [this](const std::string& uid) { Controller->RefuseChallenge(uid); });
}

void ChallengeMediator::Accept(const std::string& uid) {
  const std::shared_ptr<Core::Models::MatchInfo> match =
      Controller->ChallengeListItems().Find([&](const auto& challenge) { return challenge->uid() == uid; });
  if (!match) return;
  // The way back doesn't lead to the search for an opponent, which would begin again by itself.
  const auto current = Switcher->CurrentHistoryEntry();
  const bool isSearching = current && current->Name == "GameLobby";
  isSearching ? Switcher->ForgetAndTo("PreMatch", match) : Switcher->To("PreMatch", match);
}

}  // namespace UserChallenges::Views
