/*
 * Times the friends popups for a player with about two hundred friends and a hundred requests.
 * Replies are held back where needed, so that sliding in and filling the rows are measured apart.
 * At the end Bob takes over the friendships and asks the server directly, which gives the time of
 * the answers without any popup.
 */
#include <iostream>

#include "bench/stretches/Played.h"
#include "tests/social/FriendsTest.h"

using FriendsPopups = Played<FriendsTest>;
using Backend::Intervention;

TEST_F(FriendsPopups, WithAsManyFriendsAsThereCanBe) {
  Journey& journey = program->journey;
  Server().database.Transact([&] {
    // Computers 0 to 198 become friends and 200 to 299 send requests, so no computer is in both
    // groups.
    for (int index = 0; index < 199; ++index) Friendships::Befriend(Me(), Computer(index));
    for (int index = 200; index < 300; ++index) Friendships::Ask(Computer(index), Me());
    // Each of these names contains "ers", which the search below types.
    for (const char* name : {"Anders", "Bers", "Cers", "Ders", "Eers", "Fers", "Gers", "Hers"})
      Friendships::SignUp(Server().players.Create(), name);
  });
  Person& bob = NewFriend("Bob");
  Server().interventions.Next("Friends.GetFriends", {.delay = Intervention::UntilReleased});
  Stretch("the friends list slides in", [&] { journey.DoAll("click Friends\nwait 0.5"); });
  Stretch("its rows are filled", [&] {
    Server().interventions.Release("Friends.GetFriends");
    journey.Wait(0.5);
  });
  Stretch("a page is turned", [&] { journey.DoAll("click NextPage\nwait 0.5"); });
  Do("wait 20");
  Stretch("the requests slide in and are filled", [&] { journey.DoAll("click Requests\nwait 0.5"); });
  Do("click CloseRequests", "click FindPlayers");
  Stretch("a search is typed and answered", [&] { journey.DoAll("type ers\nwait 1"); });
  Do("click CloseSearch", "click CloseFriends");
  Stretch("a challenge pops up", [&] { ChallengeMe(bob); });

  // With the way there and back, and the frames that it takes.
  Server().database.Run("UPDATE friendships SET player = ?1 WHERE player = ?2 AND friend != ?1",
                        {bob.player.uid, Uid()});
  Server().database.Run("UPDATE friendships SET friend = ?1 WHERE friend = ?2 AND player != ?1",
                        {bob.player.uid, Uid()});
  for (const char* command : {"Friends.GetFriends", "Friends.GetFriendRequests", "Friends.SearchUsers"}) {
    const double span = MillisecondsOf([&] { bob.Ask(command, {{"query", "ers"}, {"per_page", 8}}); });
    std::cout << command << " is answered in " << span << " ms\n";
  }
}
