#pragma once

#include <gmock/gmock.h>
#include <sys/resource.h>

#include <csignal>
#include <list>

#include "tests/game/Person.h"
#include "tests/support/EngineTest.h"

// The local server without the game, for the rules of its commands. Its random numbers are the same each time, and its
// calendar begins on a Wednesday morning.
//
//   Person& ann = NewPerson();
//   EXPECT_TRUE(ann.IsRefused("Binder.BurnCard", {{"card_id", 600}}, "club.card_not_owned"));
//   SetCalendar("2026-03-16 00:00");
//   Restart();
class ServerTest : public EngineTest {
 protected:
  explicit ServerTest(bool eventful = false) : eventful(eventful) {
    SetWall(*time, LocalTime(AWednesdayMorning));
    Start();
  }

  Backend::GameServer& Server() { return *server; }
  // A new guest who is connected and ready, with an empty inbox.
  Person& NewPerson(const std::string& language = "en") {
    Person& person = people.emplace_back(runtime, server->players.Create(), [this] { Frames(); });
    person.Connect(language);
    person.Heard();
    return person;
  }

  void SetCalendar(const char* localTime) {
    SetWall(*time, LocalTime(localTime));
    Frames();
  }
  void Skip(std::chrono::seconds span) { Frame(static_cast<double>(span.count())); }  // in one frame

  // Each `Person` and `Player` stays valid, but the people have to connect again.
  void Stop() {
    for (Person& person : people) person.Disconnect();
    server.reset();
  }
  void Start() {
    server.emplace(runtime, Backend::GameServerOptions{.data = data, .seed = seed++, .eventful = eventful});
  }
  void Restart() {
    Stop();
    Start();
  }

  // Plays while no file can be written, as on a full disk: the server's commits fail.
  void OnFullDisk(const std::function<void()>& play) {
    std::signal(SIGXFSZ, SIG_IGN);
    rlimit usual{};
    getrlimit(RLIMIT_FSIZE, &usual);
    const rlimit none{0, usual.rlim_max};
    setrlimit(RLIMIT_FSIZE, &none);
    Guarded(play);
    setrlimit(RLIMIT_FSIZE, &usual);
    EXPECT_TRUE(TakeLog("disk I/O error"));
    TakeLog("transaction has been rolled back");
  }

  // Options of the next `Start`.
  std::uint32_t seed = 1;
  bool eventful;

 private:
  std::optional<Backend::GameServer> server;
  std::list<Person> people;
};
