/*
 * Connects the match's public chat with its views: sent messages go from the view's signal to the
 * controller, received ones to the bubble.
 */
#include "match/views/classic/hud/QuickChat.h"

namespace Match::Views::Classic::Hud {

void PublicChatSendMediator::OnMatchReady() {
  View->Allow(true);
  listeners.Register(View->SaySignal, [this](int message) { GameController->PublicChat->Say(message); });
}

void ChatBubbleView::PostConstruct() {
  bubble = ui->MessageBubble->AddView<Chat::Views::BubbleView>();
  mute = ui->Mute->AddView<Chat::Views::MuteView>();
}

void ChatBubbleView::Bind(std::string userUid) {
  boundTo = std::move(userUid);
  // Only the opponent's bubble shows the mute button.
  ui->Mute->SetActiveSelf(boundTo != UserController->Me()->uid());
}

// Each bubble hears every message and picks its own by the sender's uid. A message that arrives
// while muted is dropped, not shown later.
void ChatBubbleView::Hear(const Models::ChatMessage& message) {
  if (message.user_uid() == boundTo && !mute->Muted()) bubble->Show(message.msg());
}

void ChatBubbleMediator::OnMatchInitialize() {
  listeners.Register(GameController->PublicChat->ReceiveSignal,
                     [this](const std::shared_ptr<Models::ChatMessage>& message) { View->Hear(*message); });
}

}  // namespace Match::Views::Classic::Hud
