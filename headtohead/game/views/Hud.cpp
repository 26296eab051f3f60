/*
 * Shows the frame around the game and the short notices over it. HudView takes the state on each
 * render and hands each player to a GamerView, while countdown, chat, timeouts and round starts
 * arrive as signals of the controller. Those listeners are registered in OnMatchReady, so they
 * work between Ready and Finished only. In the other direction, a confirmed surrender goes to the
 * store and a chat message to the controller.
 */
#include "cards/shared/behaviours/CountdownAlert.h"
#include "core/localizers/ITypeLocalizer.h"
#include "core/views/countdown/Countdowns.h"
#include "core/views/users/UserItemView.h"
#include "engine/render/Label.h"
#include "framework/i18n/IBabel.h"
#include "framework/notifications/Notifier.h"
#include "framework/ui/UIHelper.h"
#include "framework/ui/animation/AutoOutAnimation.h"
#include "headtohead/game/views/Parts.h"
#include "match/chat/views/ChatViews.h"
#include "tournament/cups/views/CupsReminderBox.h"

// The frame of the game: both players, the round, the time, the chat, and two notices.
namespace HeadToHead::Game::Views {

namespace {

struct GamerMapping : ViewMapping {
  Field<Core::Views::Users::UserItemMapping> User{this, "User"};
  Field<Chat::Views::BubbleMapping> MessageBubble{this, "MessageBubble"};
  Field<Chat::Views::MuteMapping> Mute{this, "Mute", Optional};  // nobody mutes himself
  Field<Label> GoalsLabel{this, "GoalsLabel"};
  Field<float> GoalTimeout{this, "GoalTimeout", 1};
};

class GamerView : public Part<GamerMapping> {
 public:
  // The first score appears without delay, and a later change waits for GoalTimeout, 1 s by
  // default. A render with the same score starts no timer. The callback reads goals when it fires,
  // so if the score changes twice within the second, both timers write the latest number.
  void Render(const GamerInfo& gamer) {
    // An empty id means that there is no gamer yet, so user, score and id keep what they had.
    if (gamer.Iuid.empty()) return;
    iuid = gamer.Iuid;
    user->SetUser(gamer.User);
    // A goal is counted once the cards have been turned over.
    if (const auto before = std::exchange(goals, gamer.Goals); before != goals)
      Timing->After(lifetime, before ? *ui->GoalTimeout : 0,
                    [this] { ui->GoalsLabel->SetText(std::to_string(*goals)); });
  }

 private:
  void Build() override {
    user = ui->User->AddView<Core::Views::Users::UserItemView>();
    bubble = ui->MessageBubble->AddView<Chat::Views::BubbleView>();
    if (ui->Mute) mute = ui->Mute->AddView<Chat::Views::MuteView>();
  }
  void OnMatchReady() override {
    listeners.Register(game->Controller.ChatSignal,
                       [this](const std::shared_ptr<Models::ChatMessage>& message) {
                         // Both gamers' views receive each message, and the sender's id decides
                         // whose bubble opens. Before the first render the id is empty and nothing
                         // is shown. Without a mute control a gamer counts as not muted.
                         if (!iuid.empty() && message->gamer() == iuid && !(mute && mute->Muted()))
                           bubble->Show(message->msg());
                       });
  }

  Injected<Qel::Async::ITiming> Timing{this};
  Ref<Core::Views::Users::UserItemView> user;
  Ref<Chat::Views::BubbleView> bubble;
  Ref<Chat::Views::MuteView> mute;
  std::string iuid;
  // Stays empty until the first render with a gamer, which tells a first score from a changed one,
  // even when that score is 0.
  std::optional<int> goals;
};

struct HudMapping : ViewMapping {
  Field<GamerMapping> Me{this, "Me"}, Opponent{this, "Opponent"};
  Field<Label> CurrentRoundLabel{this, "CurrentRoundLabel"}, TotalRoundsLabel{this, "TotalRoundsLabel"};
  Field<Button> SurrenderButton{this, "SurrenderButton"};
  Field<Core::Views::Countdown::CountdownHolder> Countdown{this, "Countdown"};
  Field<Object> ScreenshotButtonConfig{this, "ScreenshotButtonConfig"};
  Field<Tournament::Views::CupsReminder::CupsReminderBoxMapping> CupsReminder{this, "CupsReminder"};
};

class HudView : public Part<HudMapping>, public IStoreView {
  void Build() override {
    me = ui->Me->AddView<GamerView>();
    opponent = ui->Opponent->AddView<GamerView>();
    ui->CupsReminder->AddView<Tournament::Views::CupsReminder::CupsReminderBoxView>();
    alert = ui->Countdown->GetObject().Add<Shared::Behaviours::CountdownAlert>();
    // Hides the countdown until the controller sends one, since a null countdown switches its
    // object off.
    ShowCountdown(nullptr);
    UIHelper::DetectClick(*ui->SurrenderButton, {this, &HudView::AskForSurrender});
  }
  void OnMatchReady() override {
    listeners.Register(game->Controller.CountdownSignal, this, &HudView::ShowCountdown);
  }
  void Render(const GameState& state) override {
    me->Render(state.Me);
    opponent->Render(state.Opponent);
    // The alert is tied to the phase as well as the countdown, so time that runs in another phase
    // doesn't set it off.
    alert->SetEnabled(state.Current == Phase::PlayCard);
    ui->CurrentRoundLabel->SetText(Localizer->HumanNumber(state.CurrentRound));
    ui->TotalRoundsLabel->SetText(Babel->Get("head_to_head.match.rounds.total_rounds_format", "rounds",
                                             Localizer->HumanNumber(state.TotalRounds)));
  }
  // Serves both as the listener for new countdowns and as the way to hide the display, by passing
  // null.
  void ShowCountdown(const std::shared_ptr<Core::Models::Countdown>& countdown) {
    ui->Countdown->GetObject().SetActive(countdown != nullptr);
    ui->Countdown->Init(countdown);
  }
  // Only the answer to the question dispatches the surrender. The callback is bound to the view's
  // lifetime, so an answer after the view is gone has no effect.
  void AskForSurrender() {
    Notifier->ShowQuestion(Babel->Get("head_to_head.match.surrender.label"), {}, {},
                           {lifetime, [this] { game->Store.Dispatch(Stores::Actions::Surrender{}); }});
  }

  Injected<Core::Localizers::ITypeLocalizer> Localizer{this};
  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
  Ref<GamerView> me, opponent;
  Ref<Shared::Behaviours::CountdownAlert> alert;
};

class PublicChatSendView : public Part<Chat::Views::PublicChatSendMapping> {
  void Build() override { say = ui->AddView<Chat::Views::SayView>(); }
  // The listener registered here becomes active when Part calls AddAll, right after this method
  // returns.
  void OnMatchReady() override {
    say->Allow(true);
    listeners.Register(say->SaySignal, [this](int message) { game->Controller.Say(message); });
  }
  // Sending is closed together with the match, just before Part clears the listeners.
  void OnMatchFinish() override { say->Allow(false); }

  Ref<Chat::Views::SayView> say;
};

struct NoticeMapping : ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<Label> Text{this, "Text"};
};

// Base for notices that open with a text and close by themselves. Build creates the toast that
// Show uses, so a derived class that needs its own Build would have to keep that step. The derived
// classes here add only the signal that triggers them.
class NoticeView : public Part<NoticeMapping> {
 protected:
  void Show(std::string text) {
    ui->Text->SetText(std::move(text));
    toast->In(false);
  }
  Injected<Utils::Sound::ISoundManager> Sound{this};

 private:
  // Handed to AutoOutAnimation, which takes the notice away again, so nothing here has to close
  // it.
  static constexpr float SecondsToShow = 2;
  void Build() override {
    toast.emplace(std::make_shared<Qel::UI::Animation::Pop>(*ui->Dialog), SecondsToShow);
  }
  std::optional<Qel::UI::Animation::AutoOutAnimation> toast;
};

class TimeoutView : public NoticeView {
  void OnMatchReady() override {
    listeners.Register(game->Controller.TimeoutSignal,
                       [this](const std::shared_ptr<Models::Timeout>& timeout) {
                         Show(timeout->message());
                         Sound->Effect().Play(Utils::Sound::Effect::Timeout);
                       });
  }
};

class RoundStartView : public NoticeView {
  void OnMatchReady() override {
    listeners.Register(game->Controller.RoundStartSignal,
                       [this](const std::shared_ptr<Models::RoundStart>& start) {
                         Show(std::to_string(start->round()));
                         // Each round shows its number, but only the first has a sound: round 1
                         // shows "1" and plays it, round 3 shows "3" silently.
                         if (start->round() == 1) Sound->Effect().Play(Utils::Sound::Effect::StartGame);
                       });
  }
};

}  // namespace

void AddHud(Qel::UI::PrefabLoader& loader) {
  loader.Register<HudView>("HeadToHead/Game/Hud")
      .Register<PublicChatSendView>("HeadToHead/Game/PublicChatSend");
}

// Kept apart from AddHud because GameView adds the notices last, after cards and field, and so
// they are drawn on top.
void AddNotices(Qel::UI::PrefabLoader& loader) {
  loader.Register<TimeoutView>("HeadToHead/Game/Timeout")
      .Register<RoundStartView>("HeadToHead/Game/RoundStart");
}

// Names only the mappings declared here. Those for users, chat and cups come from other modules.
void NameHudTypes() { Class::Names<GamerMapping, HudMapping, NoticeMapping>("HeadToHead"); }

}  // namespace HeadToHead::Game::Views
