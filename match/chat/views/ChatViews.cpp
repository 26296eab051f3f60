/*
 * Lets a player choose an emoji, shows the emojis that arrive and keeps the mute switch. A click
 * in the picker hides it and raises the message's number; SayView passes that on as `SaySignal`
 * and pauses its button. The same number picks the sprite in the picker and in the bubble.
 */
#include "match/chat/views/ChatViews.h"

#include "framework/ui/UIHelper.h"
#include "framework/ui/ViewHelper.h"
#include "match/chat/models/ChatMessages.h"

namespace Chat::Views {

using namespace Qel::UI;

bool EmojisMapping::TrySetImage(Image& image, int message) const {
  if (message < 0 || message >= Emojis.Count()) return false;
  image.SetSprite(Emojis[message]);
  return true;
}

void MessagePickerView::PostConstruct() {
  ViewHelper::EmptyTransform(*ui->EmojiHolder);
  for (const int message : Models::ChatMessages::All) AddButton(message);
  UIHelper::DetectClick(*ui->CloseButton, {this, &MessagePickerView::Hide});
  dialog.emplace(*ui->Dialog);
}

void MessagePickerView::AddButton(int message) {
  Object& button = ViewHelper::AddChild(ui->EmojiHolder.Get(), ui->EmojiPrefab.Get());
  const auto& emoji = *button.Get<EmojiMapping>();
  // A message without a sprite gets no place, name or click; its button stays hidden.
  if (!ui->Emojis->TrySetImage(*emoji.EmojiImage, message)) return button.SetActive(false);
  button.name = "Emoji" + std::to_string(message);
  // With four columns, message 5 lands in column 1, row -1: the integer division counts rows
  // downwards.
  const Vector2 cell{static_cast<float>(message % ui->Columns), static_cast<float>(-message / ui->Columns)};
  button.transform.SetAnchoredPosition(cell * button.transform.Size());
  const auto choose = [this, message] {
    Hide();
    MessageSignal.Dispatch(message);
  };
  UIHelper::DetectClick(*emoji.SelectButton, {lifetime, choose});
}

void SayView::PostConstruct() {
  picker = ui->MessagePicker->AddView<MessagePickerView>();
  picker->MessageSignal.AddListener(lifetime, [this](int message) {
    // A choice that arrives while saying isn't allowed is dropped.
    if (!ui->SayButton->GetObject().ActiveSelf()) return;
    // Has to come before the new timer, as Allow() aborts the one held in `pause`.
    Allow(false);
    pause = Timing->After(lifetime, DisableSayButtonForSeconds, [this] { Allow(true); });
    SaySignal.Dispatch(message);
  });
  UIHelper::DetectClick(*ui->SayButton, {lifetime, [this] { picker->Show(); }});
  Allow(false);
}

void SayView::Allow(bool canSay) {
  // Without this, an old timer could bring the button back after the match has forbidden it.
  if (pause) pause->Abort();
  ui->SayButton->GetObject().SetActive(canSay);
  if (!canSay) picker->Hide();
}

void BubbleView::PostConstruct() {
  UIHelper::DetectClick(ui->Widget->GetObject(), {this, &BubbleView::Hide});
  widget.emplace(std::make_shared<Animation::Pop>(*ui->Widget), ui->SecondsToShow);
}

void BubbleView::Show(int message) {
  // An unknown number hides the bubble instead of showing the previous emoji again.
  ui->Emojis->TrySetImage(*ui->EmojiImage, message) ? widget->In(false) : Hide();
}

void MuteView::PostConstruct() {
  // Remembers the template's own picture, which is needed to switch back.
  const auto toggle = [this, unmuted = ui->MuteImage->GetPicture()] {
    muted = !muted;
    ui->MuteImage->SetPicture(muted ? ui->MuteAsset.Get() : unmuted);
  };
  UIHelper::DetectClick(*ui->MuteButton, {lifetime, toggle});
}

void NameTypes() {
  RegisterData<EmojisMapping>();
  Class::Names<EmojiMapping, MessagePickerMapping, PublicChatSendMapping, BubbleMapping, MuteMapping>("Chat");
}

}  // namespace Chat::Views
