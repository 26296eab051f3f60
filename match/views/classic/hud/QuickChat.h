/*
 * Declares both ends of the public chat in a match: a view with which the player speaks, and a
 * bubble for what one player says. The mediators carry messages between these views and the
 * match's controller. Sending is allowed from the moment the match is ready until it finishes,
 * while bubbles listen from its initialization.
 */
#pragma once

#include "core/controllers/IUserController.h"
#include "engine/mediation/Mapped.h"
#include "match/chat/views/ChatViews.h"
#include "match/views/classic/base/GameMediator.h"

namespace Match::Views::Classic::Hud {

// Adds nothing to SayView but a type of its own, by which its mediator asks for it.
class PublicChatSendView : public Chat::Views::SayView {};

class PublicChatSendMediator : public Base::GameMediator {
  void OnMatchReady() override;
  void OnMatchFinish() override { View->Allow(false); }

  Injected<PublicChatSendView> View{this};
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
  // Hear() compares the sender with this uid, so Bind() has to come before the first message.
  std::string boundTo;
  Ref<Chat::Views::BubbleView> bubble;
  Ref<Chat::Views::MuteView> mute;
  Injected<Core::Controllers::IUserController> UserController{this};
};

class ChatBubbleMediator : public Base::GameMediator {
  void OnMatchInitialize() override;
  Injected<ChatBubbleView> View{this};
};

}  // namespace Match::Views::Classic::Hud
