#pragma once

#include "backend/commands/cups/Cups.h"
#include "backend/commands/match/MatchTable.h"
#include "tests/match/MatchTest.h"
#include "tests/tournament/GivenLineups.h"
#include "tournament/cups/controllers/CupController.h"

// The first cup of that brand which hasn't opened yet.
inline Backend::Rules::Fixture ComingCup(Backend::GameServer& server, std::string_view brand) {
  for (const auto& lobby : Backend::Rules::CupLobbies()) {
    auto cup = lobby.Next(server.timers.Now() + 60 * Backend::Rules::CupJoinMinutes);
    for (std::size_t i = 0; i < lobby.kinds.size(); ++i, cup = lobby.Next(cup.start))
      if (cup.Kind().brand == brand) return cup;
  }
  throw std::invalid_argument("No cup has this brand.");
}

// Gives him a line-up of several clubs that is too strong for any limit.
inline void GiveStrongLineup(const Backend::Player& player) {
  GiveLineup(player, Backend::Rules::LineupFor(player.HomeClub(), 3600));
}

// A new guest on his way through cups. The test decides his matches.
class CupsTest : public MatchTest {
 protected:
  using Fixture = Backend::Rules::Fixture;
  static constexpr const char *Lobby = "Dashboard, CupsLobby", *InCup = "Dashboard, Cup",
                              *Editor = "Dashboard, EditOrCreateLineup";

  void SetClock(std::int64_t moment) {
    SetWall(*program->time, std::chrono::system_clock::from_time_t(moment));
  }
  // Like `Until`, but in long frames, for when he only waits.
  [[nodiscard]] bool Await(const std::function<bool()>& holds, double seconds = 130) {
    for (; !holds() && seconds > 0; seconds -= 0.25) program->journey.Frame(0.25);
    return holds();
  }
  void Pass(double seconds) {
    (void)Await([] { return false; }, seconds);
  }
  bool IsFree() { return !Find<Qel::Suspending::BlockPopupView>(); }
  void AwaitPlace(const char* place) {
    ASSERT_TRUE(Await([&] { return Place() == place && IsFree(); })) << Place() << " instead of " << place;
    Pass(0.5);
  }
  void Tap(const std::string& target) {
    Step("click " + target);
    for (int frame = 0; frame < 20; ++frame) program->journey.Frame(0.08);
  }

  void EnterLobby(const char* title = "Open cups") {
    for (const char* target : {"Classic", "Cups", title}) Tap(target);
  }
  // Enters the lobby when a cup of that brand is about to start, and so stands in the first row.
  Fixture EnterLobbyBefore(std::string_view brand, int seconds = 20) {
    const Fixture cup = ComingCup(Server(), brand);
    SetClock(cup.start - seconds);
    EnterLobby();
    return cup;
  }
  Fixture Join(std::string_view brand = "unlimited") {
    const Fixture cup = EnterLobbyBefore(brand);
    Tap("Join");
    EXPECT_EQ(Place(), InCup);
    return cup;
  }

  Tournament::Controllers::ICupController& Cup() {
    return *Get<Tournament::Controllers::ICupControllerRepository>()->CupController;
  }
  void AwaitOpponent() {
    ASSERT_TRUE(Await([&] { return Shows("cup.state.wait_for_match.title"); }));
  }
  // From the cup's screen to the result's.
  void Decide(int own, int other) {
    ASSERT_TRUE(Await([&] { return Place() == Pitch && IsPlaying(); }));
    Backend::DecideMatch(Me(), own, other);
    AwaitPlace(Result);
  }
  void Play(int own, int other) {
    Decide(own, other);
    AwaitPlace(InCup);  // the result leads back by itself
  }
};
