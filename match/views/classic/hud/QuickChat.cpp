#include "match/views/classic/hud/QuickChat.h"

#include "framework/ui/UIHelper.h"

namespace Match::Views::Classic::Hud {

void PublicChatSendView::PostConstruct() {
  picker = ui->MessagePicker->AddView<Chat::Views::MessagePickerView>();
  picker->MessageSignal.AddListener(lifetime, [this](int message) {
    if (ui->SayButton->GetObject().ActiveSelf()) SaySignal.Dispatch(message);
  });
  Qel::UI::UIHelper::DetectClick(*ui->SayButton, {lifetime, [this] { picker->Show(); }});
  Render(false);
}

void PublicChatSendView::Render(bool canSay) {
  ui->SayButton->GetObject().SetActive(canSay);
  if (!canSay) picker->Hide();
}

void PublicChatSendMediator::OnMatchReady() {
  view->Render(true);
  listeners.Register(view->SaySignal, this, &PublicChatSendMediator::Say);
}

void PublicChatSendMediator::OnMatchFinish() {
  if (pause) pause->Abort();
  view->Render(false);
}

void PublicChatSendMediator::Say(int message) {
  view->Render(false);
  pause = Timing->After(lifetime, DisableSayButtonForSeconds, [this] { view->Render(true); });
  GameController->PublicChat->Say(message);
}

void ChatBubbleView::PostConstruct() {
  bubble = ui->MessageBubble->AddView<Chat::Views::BubbleView>();
  mute = ui->Mute->AddView<Chat::Views::MuteView>();
}

void ChatBubbleView::Bind(std::string userUid) {
  boundTo = std::move(userUid);
  ui->Mute->SetActiveSelf(boundTo != UserController->Me()->uid());
}

void ChatBubbleView::Hear(const Models::ChatMessage& message) {
  if (message.user_uid() == boundTo && !mute->Muted()) bubble->Show(message.msg());
}

void ChatBubbleMediator::OnMatchInitialize() {
  listeners.Register(GameController->PublicChat->ReceiveSignal,
                     [this](const std::shared_ptr<Models::ChatMessage>& message) { view->Hear(*message); });
}

}  // namespace Match::Views::Classic::Hud
