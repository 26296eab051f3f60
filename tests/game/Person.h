#pragma once

#include <gtest/gtest.h>

#include <algorithm>
#include <ctime>
#include <deque>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "backend/GameServer.h"
#include "engine/realtime/RealtimeClient.h"
#include "engine/runtime/Runtime.h"

// Somebody who plays with a bare realtime client. `ServerTest` and `JourneyTest` make one with `NewPerson()`. Calls
// that wait let the test's frames pass.
//
//   Person& bob = NewPerson();                                   // connected and ready
//   bob.player.Grant({.coins = 500});
//   EXPECT_EQ(bob.Ask("Shop.UpdateCoins").Get("coins"), Value(800));
//   EXPECT_EQ(bob.Join("lobby"), "");
//   const ValueDictionary start = bob.Await("Match.GameStart");
class Person {
 public:
  struct Message {
    std::string command;
    ValueDictionary content;
  };

  Person(Runtime& runtime, Backend::Player player, std::function<void()> frame)
      : player(std::move(player)), client(runtime), frame(std::move(frame)) {
    runtime.On(FrameStep::Fixed, lifetime, [this] { client.ProcessEvents(); });
    using enum RealtimeEvent;
    for (const RealtimeEvent event : {Connection, Login, LoginError, RoomJoin, RoomJoinError}) {
      client.events.AddSubscriber(lifetime, event, [this](const ValueDictionary& told) {
        const auto* error = told.Get("errorMessage").If<std::string>();
        outcome = error ? *error : "";
      });
    }
    client.events.AddSubscriber(lifetime, ExtensionResponse, [this](const ValueDictionary& told) {
      const auto* content = told.Get("params").If<ValueDictionary>();
      const Message message{told.At("cmd").As<std::string>(), content ? *content : ValueDictionary()};
      inbox.push_back(message);
      if (onMessage) onMessage(message);
    });
  }

  // These give the server's refusal, or nothing.
  std::string LogIn(const std::string& language = "en") { return LogIn(language, player.Password()); }
  std::string LogIn(const std::string& language, const std::string& password) {
    client.Disconnect();
    Outcome([&] { client.Connect({"127.0.0.1", player.Server().RealtimePort()}); });
    return Outcome([&] { client.Login(player.uid, password, "Game", {{"locale", language}}); });
  }
  std::string Join(const std::string& room) {
    return Outcome([&] { client.JoinRoom(room); });
  }

  // Logs in and says "ClientReady". All that has come with it stays in the inbox, except that answer.
  void Connect(const std::string& language = "en") {
    EXPECT_EQ(LogIn(language), "");
    Ask("ClientReady");
  }
  void Disconnect() {
    client.Disconnect();
    Settle();
  }
  void Leave(const std::string& room) {
    if (const auto found = client.FindRoom(room)) client.LeaveRoom(*found);
    Settle();
  }
  bool IsConnected() const { return !client.ConnectionMode().empty(); }
  bool IsIn(const std::string& room) const { return client.FindRoom(room) != nullptr; }

  void Send(const std::string& command, const ValueDictionary& request = {}) {
    client.Send(command, request);
  }
  // The answer. Earlier messages of that name are thrown away.
  ValueDictionary Ask(const std::string& command, const ValueDictionary& request = {}) {
    Settle();
    while (Take(command)) continue;
    Send(command, request);
    return Await(command);
  }
  // Whether the command is refused with the server's text of this key, or with the key itself when there is none.
  testing::AssertionResult IsRefused(const std::string& command, const ValueDictionary& request,
                                     const std::string& key) {
    const ValueDictionary answer = Ask(command, request);
    if (answer.Get("error") == Value(player.Text(key, {{"arg", answer.Get("error_arg")}})))
      return testing::AssertionSuccess();
    return testing::AssertionFailure() << command << " was answered with " << ToText(answer);
  }

  // Takes the oldest message of that name out of the inbox.
  std::optional<ValueDictionary> Take(const std::string& command) {
    const auto found = std::ranges::find(inbox, command, &Message::command);
    if (found == inbox.end()) return {};
    ValueDictionary content = std::move(found->content);
    inbox.erase(found);
    return content;
  }
  // Waits for a message of that name and takes it. The test fails when none comes.
  ValueDictionary Await(const std::string& command, double seconds = 5) {
    std::optional<ValueDictionary> content;
    EXPECT_TRUE(Until([&] { return (content = Take(command)).has_value(); }, seconds)) << "no " << command;
    return content.value_or(ValueDictionary());
  }
  // Empties the inbox, and gives the names of all messages that were in it or on their way, in order.
  std::vector<std::string> Heard() {
    Settle();
    std::vector<std::string> commands;
    for (const Message& message : std::exchange(inbox, {})) commands.push_back(message.command);
    return commands;
  }

  Backend::Player player;
  std::deque<Message> inbox;
  // For a person who plays by himself. It may `Send`, but not wait.
  std::function<void(const Message&)> onMessage;

 private:
  bool Until(const std::function<bool()>& isDone, double seconds) {
    for (int left = static_cast<int>(seconds * 60); !isDone(); --left) {
      if (left == 0) return false;
      frame();
    }
    return true;
  }
  void Settle() {  // long enough for a message's way there and back
    for (int i = 0; i < 4; ++i) frame();
  }
  std::string Outcome(const std::function<void()>& ask) {
    outcome.reset();
    ask();
    return Until([&] { return outcome.has_value(); }, 5) ? *outcome : "no answer";
  }

  RealtimeClient client;
  std::function<void()> frame;
  std::optional<std::string> outcome;
  Lifetime lifetime;
};

// A moment of the local calendar: "2026-03-11 10:00".
inline std::chrono::system_clock::time_point LocalTime(const char* text) {
  std::tm date{.tm_isdst = -1};
  if (!strptime(text, "%Y-%m-%d %H:%M", &date)) throw std::invalid_argument(text);
  return std::chrono::system_clock::from_time_t(std::mktime(&date));
}
inline constexpr const char* AWednesdayMorning = "2026-03-11 10:00";

// Moves the calendar alone; what counts seconds notices nothing.
inline void SetWall(ManualTime& time, std::chrono::system_clock::time_point wall) {
  ManualTime running;
  running.Pass(time.Seconds());
  time = ManualTime(wall - running.Wall().time_since_epoch());
  time.Pass(running.Seconds());
}
