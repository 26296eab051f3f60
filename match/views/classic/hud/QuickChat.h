#pragma once

#include "core/controllers/IUserController.h"
#include "engine/mediation/Mapped.h"
#include "framework/async/ITiming.h"
#include "match/chat/views/ChatViews.h"
#include "match/views/classic/base/GameMediator.h"

namespace Match::Views::Classic::Hud {

struct PublicChatSendMapping : Qel::Mediation::ViewMapping {
  Field<Button> SayButton{this, "SayButton"};
  Field<Chat::Views::MessagePickerMapping> MessagePicker{this, "MessagePicker"};
};

// The key that opens the emojis.
class PublicChatSendView : public Qel::Mediation::Mapped<PublicChatSendMapping> {
 public:
  Signal<int> SaySignal;

  void PostConstruct() override;
  void Render(bool canSay);

 private:
  Ref<Chat::Views::MessagePickerView> picker;
};

class PublicChatSendMediator : public Base::GameMediator {
  static constexpr float DisableSayButtonForSeconds = 10;

  void OnMatchReady() override;
  void OnMatchFinish() override;
  void Say(int message);

  std::shared_ptr<Qel::Async::IDeferred> pause;
  Injected<PublicChatSendView> view{this};
  Injected<Qel::Async::ITiming> Timing{this};
};

struct ChatBubbleMapping : Qel::Mediation::ViewMapping {
  Field<Chat::Views::BubbleMapping> MessageBubble{this, "MessageBubble"};
  Field<Chat::Views::MuteMapping> Mute{this, "Mute"};
};

// What one player says. The opponent can be muted.
class ChatBubbleView : public Qel::Mediation::Mapped<ChatBubbleMapping> {
 public:
  void PostConstruct() override;
  void Bind(std::string userUid);
  void Hear(const Models::ChatMessage& message);  // of anybody

 private:
  std::string boundTo;
  Ref<Chat::Views::BubbleView> bubble;
  Ref<Chat::Views::MuteView> mute;
  Injected<Core::Controllers::IUserController> UserController{this};
};

class ChatBubbleMediator : public Base::GameMediator {
  void OnMatchInitialize() override;
  Injected<ChatBubbleView> view{this};
};

}  // namespace Match::Views::Classic::Hud
