/*
 * Sends and receives the emoji numbers of one match over its scoped realtime connection. Receiving
 * begins with construction and ends with Deactivate(); what passes the check is raised as
 * `ReceiveSignal`.
 */
#pragma once

#include "base/signals/Signal.h"
#include "framework/models/Model.h"
#include "framework/remote/ScopedRealtimeApi.h"
#include "match/chat/models/ChatMessages.h"

namespace Match::Models {

struct ChatMessage : Qel::Models::Model {
  std::string user_uid() const { return Val("user_uid", ""); }
  // A missing number reads as -1, which IsValid() rejects, so such a message is never raised.
  int msg() const { return Val("msg", -1); }
};

}  // namespace Match::Models

namespace Match::Controllers::Classic {

// The quick chat of one match. Numbers that aren't messages pass in neither direction.
class ChatController {
 public:
  explicit ChatController(Qel::Remote::ScopedRealtimeApi& api) : api(api) {
    listeners.Register(api.dispatcher, "Match.Classic.PublicChat.Receive", this, &ChatController::OnReceive)
        .AddAll();
  }

  void Say(int msg) {
    if (Chat::Models::ChatMessages::IsValid(msg)) api.Send("Match.Classic.PublicChat.Send", {{"msg", msg}});
  }
  void Deactivate() { listeners.Clear(); }

  Signal<std::shared_ptr<Models::ChatMessage>> ReceiveSignal;

 private:
  void OnReceive(const ServerEvent& event) {
    const auto message = Make<Models::ChatMessage>(event.o);
    if (Chat::Models::ChatMessages::IsValid(message->msg())) ReceiveSignal.Dispatch(message);
  }

  // Only a reference: the connection must live longer than this controller.
  Qel::Remote::ScopedRealtimeApi& api;
  Listeners listeners;
};

}  // namespace Match::Controllers::Classic
