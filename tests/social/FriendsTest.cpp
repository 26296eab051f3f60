/*
 * Plays the friends screens as a player would, with scripted clicks, keys and waits, and compares
 * what is shown with what the backend holds. A test sets up other people through NewMember,
 * NewFriend, ChallengeMe or Friendships, lets them act through their Person handles, and reads the
 * result with helpers such as Listed, Shows, Sees, Place and Backend::FriendsOf. Trouble is
 * injected through Server().interventions, which has to be armed before the step that sends the
 * command. FriendsTroubleTest runs its tests over the table Requests, so a new command gets both
 * trouble tests through one more entry there.
 */
#include "tests/social/FriendsTest.h"

#include "backend/commands/friends/Friends.h"
#include "backend/commands/match/MatchTable.h"
#include "core/tracking/Campaigns.h"
#include "core/tracking/Signals.h"
#include "engine/ui/HitTest.h"
#include "engine/ui/KeyboardFocus.h"
#include "framework/selectionpopup/SelectionPopupView.h"
#include "headtohead/lobbies/IEntry.h"
#include "tests/game/Census.h"

using namespace Friends::Views;
using Backend::Intervention;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

// Ten requests fill a page of eight and a second one of two. The test empties the second page,
// falls back to the first, and then checks that quick clicks there hit the people they were aimed
// at.
TEST_F(FriendsTest, RequestsAreAnsweredOverTwoPages) {
  Names events;
  // Declared after events, so it is destroyed before the vector that the listeners write to by
  // reference.
  Lifetime lifetime;
  auto& signals = *Get<Tracking::Signals::EventSignals>();
  signals.FriendshipRequestAccept.AddListener(lifetime, [&] { events.push_back("accept"); });
  signals.FriendshipRequestDecline.AddListener(lifetime, [&] { events.push_back("decline"); });
  signals.FriendshipRemove.AddListener(lifetime, [&] { events.push_back("remove"); });
  const auto& box = *Find<FriendsStatusBoxMapping>();
  EXPECT_FALSE(box.FriendRequestsBubble->ActiveSelf());
  // The order matters: the latest request is listed first, so Computer(1) and Computer(0), who
  // asked first of all, end up on the second page.
  for (int index = 0; index < 10; ++index) Friendships::Ask(Computer(index), Me());
  Do("wait 20");
  EXPECT_TRUE(box.FriendRequestsBubble->ActiveSelf());
  EXPECT_EQ(box.NewFriendRequestsText->Text(), "10");

  Do("click Friends");
  EXPECT_TRUE(Shows("friends.list.empty"));
  Do("click Requests");
  EXPECT_THAT(Listed<RequestRow>(), SizeIs(8));
  Do("click NextPage");
  EXPECT_THAT(Listed<RequestRow>(), ElementsAre(Computer(1).Name(), Computer(0).Name()));
  Do("click AcceptRequest");
  EXPECT_THAT(Listed<RequestRow>(), ElementsAre(Computer(0).Name()));
  Do("click DeclineRequest");  // the last of its page
  // With its last row gone the second page no longer exists, so the view shows the first one. The
  // count is 10 - 1 accepted - 1 declined = 8, which fits on one page and needs no NextPage.
  EXPECT_THAT(Listed<RequestRow>(), SizeIs(8));
  EXPECT_FALSE(Sees("NextPage"));
  EXPECT_EQ(box.NewFriendRequestsText->Text(), "8");

  // Everybody keeps his row, so quick clicks down the list hit those who stand there.
  Names waiting = Listed<RequestRow>();
  // The positions are read before the first click. If rows moved up after an answer, the second
  // click would hit a person further down and the remaining names would differ from the expected
  // ones.
  std::vector<std::string> places;
  for (const RequestRow* row : All<RequestRow>()) places.push_back(PointOf(row->DeclineButton->GetObject()));
  for (const int row : {0, 1, 2}) Step("click " + places[row], "wait 0.2");
  Do("wait 0");
  // Places 0, 1 and 2 were clicked, so exactly the first three names must be missing and the other
  // five must keep their order.
  waiting.erase(waiting.begin(), waiting.begin() + 3);
  EXPECT_EQ(Listed<RequestRow>(), waiting);

  Do("key Escape");
  // Escape leads from the requests back to the list of friends. The computer player accepted above
  // is there, but a row like this offers no Challenge.
  EXPECT_THAT(Listed<FriendRow>(), ElementsAre(Computer(1).Name()));
  EXPECT_FALSE(Shows("friends.list.empty") || Sees("Challenge"));
  EXPECT_EQ(Get<Tracking::Services::IFriendsService>()->NumberOfFriends(), 1);
  Do("click RemoveFriend");
  EXPECT_THAT(Listed<FriendRow>(), IsEmpty());
  // Four declines: one on the second page and three from the quick clicks. The order also shows
  // that a removal is reported as such and not as a decline.
  EXPECT_THAT(events, ElementsAre("accept", "decline", "decline", "decline", "decline", "remove"));
}

// Typing goes on while the answer to an earlier search is held back. No key may get lost, and the
// later text has to be searched once the answer is there.
TEST_F(FriendsTest, TheSearchLosesNoLetterWhileAnAnswerIsAwaited) {
  for (const char* name : {"Quixote", "Quixada"}) NewMember(name);
  Names searched;
  Lifetime lifetime;
  Get<Tracking::Signals::EventSignals>()->FriendshipSearch.AddListener(
      lifetime, [&](const auto& search) { searched.push_back(search.Term); });
  // Two letters are too few, even when Return asks for the search at once.
  Do("click Friends", "click FindPlayers", "type qu", "key Return");
  EXPECT_TRUE(Shows("friends.search.min_chars"));

  // Held until Release, so that the following keys surely arrive while the popup blocks the input.
  Server().interventions.Next("Friends.SearchUsers", {.delay = Intervention::UntilReleased});
  // The 0.3 between the letters is shorter than the pause that starts a search. So "qui" is never
  // sent, and the first term in searched is "quix".
  program->journey.DoAll("type i\nwait 0.3\ntype x\nwait 1");
  ASSERT_TRUE(Find<Qel::Suspending::BlockPopupView>());
  // The text becomes "quixoz", then "quixo", then "quixot". The last t arrives although Tab and
  // Return came before it, so neither key may take the focus out of the field during the block.
  program->journey.DoAll("type oz\nkey Backspace\nkey Tab\nkey Return\ntype t\nwait 0.1");
  Server().interventions.Release("Friends.SearchUsers");
  program->journey.Wait(0.2);
  // First comes the answer to "quix", which fits both names. The search for "quixot" follows after
  // its own pause and leaves only Quixote.
  EXPECT_THAT(Listed<ResultRow>(), ElementsAre("Quixada", "Quixote"));
  Do("wait 1");
  EXPECT_THAT(Listed<ResultRow>(), ElementsAre("Quixote"));
  EXPECT_THAT(searched, ElementsAre("quix", "quixot"));

  // Only the blocker lets keys pass.
  Get<Qel::Notifications::INotifier>()->ShowNotification("A word");
  // An ordinary notification, unlike the blocker, swallows the x, so the field still reads
  // "quixot" afterwards.
  Do("wait 0", "type x", "key Return");
  EXPECT_EQ(Find<SearchUsersMapping>()->QueryInput->Text(), "quixot");

  program->journey.DoAll("type x\nkey Return\nwait 0.2");  // doesn't wait for the pause
  EXPECT_TRUE(Shows("friends.search.empty"));
  program->journey.DoAll("type x");
  // The x just typed has a search pending, which clearing the field must drop. "ab" is too short
  // to be sent, so the third and last term is the one that Return sent above.
  Do("click ClearQuery", "type ab");
  EXPECT_EQ(Find<SearchUsersMapping>()->QueryInput->Text(), "ab");
  EXPECT_THAT(searched, SizeIs(3));
}

// Follows one friendship from the request through its acceptance to the end, and checks on the way
// that keys pressed in places where a button is absent don't remove anybody.
TEST_F(FriendsTest, TwoPeopleBecomeFriendsAndPart) {
  Person& bob = NewMember("Quixote");
  const Backend::Player guest = NewPerson().player;
  // The guest's name fits the search term too, so his absence from the results comes from his
  // being a guest and not from his name.
  guest.Rename("Quixotic guest");
  Do("click Friends", "click FindPlayers", "type quixot", "click AddFriend");
  EXPECT_THAT(Listed<ResultRow>(), ElementsAre("Quixote"));
  EXPECT_FALSE(Get<Friends::Services::IFriendValidator>()->AvailableForFriendship(
      Make<Core::Models::User>(guest.User())));
  EXPECT_TRUE(RowOf<ResultRow>("Quixote").Friendship->IsFriendToggleButton->GetObject().ActiveSelf());
  Do("click CloseSearch");
  EXPECT_TRUE(Shows("Request sent"));
  EXPECT_FALSE(Sees("Challenge"));

  // Bob toggles from his side. As my request is already waiting, this makes the two friends, and
  // Challenge appears in place of the sent request.
  bob.Ask("Friends.Toggle", {{"uid", Uid()}});
  Do("wait 0");
  EXPECT_TRUE(Sees("Challenge"));
  EXPECT_EQ(Find<FriendsStatusBoxMapping>()->FriendsOnlineText->Text(), "1");
  program->runtime.System<KeyboardFocus>().GoTo(RowOf<FriendRow>("Quixote").User->OverlayHolder->GetObject());
  Do("key Return");
  EXPECT_TRUE(Sees("CloseDetails"));
  // The first Return opened the profile and this one closes it. Challenge must still be there,
  // which it would not be if the key had reached the button that removes him.
  Do("wait 1", "key Return");
  EXPECT_TRUE(Sees("Challenge") && !Sees("CloseDetails"))
      << "looking at a friend's profile ends no friendship";

  Do("click Visibility");
  EXPECT_TRUE(Find<FriendsStatusBoxMapping>()->InvisibleIndicator->ActiveSelf());
  // Being invisible counts on the server too: Bob is still my friend, but sees nobody online.
  EXPECT_EQ(bob.Ask("Friends.Status").Get("friends_online"), Value(0));
  bob.Disconnect();
  Do("wait 0");
  EXPECT_TRUE(Shows("Offline"));
  NewFriend("Aaron");
  Do("wait 0");
  KeyboardFocus& focus = program->runtime.System<KeyboardFocus>();
  focus.GoTo(RowOf<FriendRow>("Aaron").User->OverlayHolder->GetObject());
  Do("key Right");
  EXPECT_EQ(focus.Selected()->name, "Challenge");
  // Quixote is offline and has no Challenge button. Moving right from his name must not land on
  // the button that removes him instead.
  focus.GoTo(RowOf<FriendRow>("Quixote").User->OverlayHolder->GetObject());
  Do("key Right", "key Return");
  EXPECT_THAT(Backend::FriendsOf(Me()), SizeIs(2)) << "where the challenge was, no press ends the friendship";
  focus.GoTo(*program->runtime.System<Scene>().Find("FindPlayers"));
  Do("key Right", "key Return");
  EXPECT_THAT(Backend::FriendsOf(Me()), SizeIs(2)) << "nor does it where no requests can be opened";

  // Starts anew to show that the choice to be invisible was kept and that the toggle comes up
  // switched off.
  Start();
  Do("click Friends");
  EXPECT_FALSE(Find<FriendsListMapping>()->OnlineToggle->IsOn());
  Do("click RemoveFriend");
  EXPECT_THAT(Backend::FriendsOf(Me()), SizeIs(1));
}

// Takes a challenge through its possible ends: refused, left unanswered until it expires, played
// to a result, and withdrawn because the challenger disconnects.
TEST_F(FriendsTest, AChallengeIsRefusedThenRunsOutAndThenLeadsToAMatch) {
  Person& bob = NewFriend("Bob");
  // Challenges Bob from the list and returns the entry that he receives. Heard comes before the
  // clicks, so that Await deals with the news of this challenge and not with that of an earlier
  // one.
  const auto challenge = [&] {
    bob.Heard();
    Do("click Friends", "click Challenge", "click Random 30");
    EXPECT_EQ(Place(), Room);
    EXPECT_FALSE(Find<FriendsListView>());
    return bob.Await("Match.Pre.Challenge.List").At("update").As<ValueList>()[0].As<ValueDictionary>();
  };
  const ValueDictionary first = challenge();
  EXPECT_EQ(first.Get("config"),
            Value(ValueDictionary{{"game_type", "pick_from_random"}, {"friendly", true}}));
  bob.Ask("Match.Pre.Challenge.Refuse", {{"challenge_match_uid", first.Get("uid")}});
  Do("wait 0");
  EXPECT_TRUE(Shows("match.pre.match_cancelled"));
  Do("key Return");

  challenge();
  // Bob doesn't answer this one. After 120 it has run out, and Return closes the message and leads
  // home.
  program->journey.Frame(120);
  Do("wait 0", "key Return");
  EXPECT_EQ(Place(), Home);

  // Now Bob challenges, and Cleo's challenge waits behind the match.
  Person& cleo = NewFriend("Cleo");
  ChallengeMe(cleo);
  const std::string uid = ChallengeMe(bob);
  EXPECT_TRUE(ShowsChallengeOf("Bob") && Shows("1 more"));
  bob.Join(uid);
  for (const char* step : {"Match.Pre.Sit", "Match.Pre.ToggleReady"})
    bob.Ask(step, {{"scope", "match_" + uid}});
  Do("click AcceptChallenge", "click BeReady", "wait 4");
  EXPECT_EQ(Place(), "Dashboard, HeadToHead.Game");
  EXPECT_FALSE(Sees("AcceptChallenge"));
  Backend::DecideMatch(Me(), 1, 0);
  Do("wait 6");
  ASSERT_EQ(Place(), "Dashboard, MatchFinished");
  EXPECT_TRUE(Sees("RemoveFriend") && !Sees("AddFriend"));
  // Remove and add again, both by click. Return must then leave the result screen instead of
  // pressing the toggle once more, and only behind that screen does Cleo's waiting challenge
  // appear.
  Do("click RemoveFriend", "wait 1", "click AddFriend", "wait 1", "key Return");
  EXPECT_TRUE(ShowsChallengeOf("Cleo")) << "after a click Return goes on, and doesn't undo it";
  cleo.Disconnect();
  Do("wait 0");
  EXPECT_FALSE(Sees("AcceptChallenge"));
}

TEST_F(FriendsTest, TheLineupStepWaitsForBothAndEndsWhenOneLeavesTheRoom) {
  Person& bob = NewFriend("Bob");
  std::string uid;
  // The uid is handed out through the captured variable because ASSERT_EQ can be used only in a
  // function that returns void.
  const auto reachTheEditor = [&] {
    bob.Heard();
    uid = ChallengeMe(bob, "pick_from_random");
    bob.Join(uid);
    for (const char* step : {"Match.Pre.Sit", "Match.Pre.ToggleReady"})
      bob.Ask(step, {{"scope", "match_" + uid}});
    Do("click AcceptChallenge", "click BeReady", "wait 5");
    ASSERT_EQ(Place(), "Dashboard, EditOrCreateLineup");
  };
  reachTheEditor();
  Do("click Save", "click Back", "wait 1");
  EXPECT_EQ(Place(), Home);
  // Leaving has to release both players on the server. Otherwise the next round could not bring
  // them into a new match.
  EXPECT_TRUE(Me().IsFree() && bob.player.IsFree());

  reachTheEditor();
  const ValueDictionary his = bob.Await("Lineup.EditOrCreate");
  // Bob saves the slots just as they were offered to him, so that his leaving, and not a missing
  // lineup, ends the match.
  bob.Ask("Lineup.Save", {{"lineup_uid", his.Get("lineup_uid")}, {"slots", his.Get("slots")}});
  bob.Leave(uid);
  Do("wait 1");
  EXPECT_TRUE(Shows("match.pre.match_cancelled"));
  Do("click Ok");
  EXPECT_EQ(Place(), Home);

  reachTheEditor();
  Do("click Save");
  EXPECT_EQ(Place(), Room);
  EXPECT_TRUE(Shows("match.pre.ready") && Shows("match.pre.not_ready"));
  // The time for the lineup runs out and the game begins without his having saved.
  program->journey.Frame(90);  // Bob never saves
  Do("wait 10");
  EXPECT_EQ(Place(), "Dashboard, Game");
}

TEST_F(FriendsTest, AChallengeIsAcceptedOutOfTheSearchForAnOpponent) {
  ChallengeMe(NewFriend("Bob"));
  Get<Lobbies::IEntry>()->EnterLobby("unlimited");
  Do("wait 0");
  ASSERT_EQ(Me().Where(), Backend::Whereabouts::Searching);
  // Accepting has to end the search as well, since the player's whereabouts change straight from
  // Searching to PreMatch.
  Do("click AcceptChallenge");
  EXPECT_EQ(Me().Where(), Backend::Whereabouts::PreMatch);
  Do("click Back");
  EXPECT_EQ(Place(), Home) << "no new search begins by itself";
}

// A notice that has just appeared ignores clicks for a moment, and it must not lie over the
// buttons of the game panels.
TEST_F(FriendsTest, AChallengeTakesNoClickThatWasMeantForSomethingElse) {
  for (const char* name : {"Bob", "Cleo"}) {  // her notice takes the place of his
    NewFriend(name).Send("Match.Pre.Challenge.Create", {{"challengee", Uid()}, {"game_type", "unlimited"}});
    ASSERT_TRUE(Until([&] { return Sees("AcceptChallenge") && ShowsChallengeOf(name); }));
    // 0.3 after the notice is seen a click still has no effect. The second round shows that the
    // delay starts again when Cleo's notice replaces Bob's under the same button.
    Step("wait 0.3");
    ClickOn(*program->runtime.System<Scene>().Find("AcceptChallenge"));
    Do("wait 1");
    EXPECT_EQ(Place(), Home) << name;
  }

  // The label to click and the name inside the objects differ: "Head-to-head" opens the panel
  // whose buttons are PlayHeadToHead, TrainHeadToHead and CloseHeadToHead.
  for (const auto& [label, name] :
       {std::pair<std::string, std::string>{"Classic", "Classic"}, {"Head-to-head", "HeadToHead"}}) {
    Do("click " + label);
    for (const char* way : {"Play", "Train", "Close"}) {
      const Object* button = program->runtime.System<Scene>().Find(way + name);
      Object* hit = program->runtime.System<HitTest>().At(Journey::CentreOf(*button)).object;
      // The hit may be a child of the button, such as its label, so the test asks for an object
      // below it and not for the button itself.
      EXPECT_TRUE(hit && hit->IsBelow(*button)) << way << name;
    }
    Do("click Close" + name);
  }
  Get<Qel::Sections::ISwitcher>()->To("EditEmblem");
  Do("wait 0");
  EXPECT_FALSE(Sees("AcceptChallenge")) << "it waits until the new emblem is saved";
  Do("click Back", "click AcceptChallenge");
  EXPECT_EQ(Place(), Room);
}

// When a dialog covers the notice, ShowChallenge offers it from the corner. Accepting there must
// also clear away whatever covers the room.
TEST_F(FriendsTest, AChallengeBelowADialogIsAnsweredFromTheCorner) {
  Person& bob = NewFriend("Bob");
  ChallengeMe(bob);
  EXPECT_FALSE(Sees("ShowChallenge"));
  Do("click Friends");
  EXPECT_FALSE(Presses("AcceptChallenge"));
  Do("click ShowChallenge");
  EXPECT_TRUE(Sees("Yes"));
  // Bob's new connection ends his challenge, so the open question and the button in the corner
  // have to go as well.
  bob.Connect();
  Do("wait 0");
  EXPECT_FALSE(Sees("Yes") || Sees("ShowChallenge"));

  Do("key Escape");
  Me().Push("Announcement.Show", {{"uid", "news"}, {"title", "News"}});
  ChallengeMe(bob);
  Do("click ShowChallenge", "click Yes");
  EXPECT_EQ(Place(), Room);
  // The message appears only when the check fails and names what would then be wrong. The same
  // goes for the search and the pack below.
  EXPECT_TRUE(Presses("I'm ready")) << "the news covers it";

  Do("click Back", "click Friends", "click FindPlayers", "type Ann");
  ChallengeMe(bob);
  Do("click ShowChallenge", "click Yes");
  EXPECT_TRUE(Presses("I'm ready")) << "the search covers it";

  Do("click Back");
  Me().Push("Pack.Opened",
            {{"pack_type", "starter"}, {"cards", ValueList{ValueDictionary{{"card_id", 1}, {"amount", 1}}}}});
  ASSERT_TRUE(Until([&] { return Sees("Continue"); }));
  // Opens a card, so that a lightbox on top of the pack has to give way too.
  Do("wait 2", "click Card");
  ASSERT_TRUE(Sees("CloseLightbox"));
  ChallengeMe(bob);
  Do("click ShowChallenge", "click Yes");
  EXPECT_TRUE(Presses("I'm ready")) << "the pack covers it";
}

TEST_F(FriendsTest, WhoeverGoesOnPressingReturnStaysVisibleAndAnswersNobody) {
  Friendships::Ask(Computer(0), Me());
  Do("wait 20", "key Tab");
  KeyboardFocus& focus = program->runtime.System<KeyboardFocus>();
  // Opens a dialog by Return and tells where the focus is a second later, which is what another
  // Return would press.
  const auto open = [&](const char* button) {
    focus.GoTo(*program->runtime.System<Scene>().Find(button));
    Do("key Return", "wait 1");
    return focus.Selected()->name;
  };
  // The focus lands on harmless buttons: not on Visibility, which would hide the player, and not
  // on an answer to the waiting request.
  EXPECT_EQ(open("Friends"), "FindPlayers");
  EXPECT_EQ(open("Requests"), "CloseRequests");
}

TEST_F(FriendsTest, WhoeverGoesOnPressingReturnAfterAPackDeclinesNoChallenge) {
  Me().Grant({.coins = 500});
  Do("click Store", "key Tab");
  ChallengeMe(NewFriend("Bob"));
  program->runtime.System<KeyboardFocus>().GoTo(*program->runtime.System<Scene>().Find("Buy"));
  // Buys and then goes on pressing Return as one does to get through a pack. None of these presses
  // may reach the buttons of the notice.
  Do("key Return", "wait 3", "key Return", "wait 1", "key Return", "wait 1", "key Escape");
  EXPECT_TRUE(ShowsChallengeOf("Bob")) << "which stands beside the price of the pack";
}

TEST_F(FriendsTest, TheKeyboardPassesComputerPlayersAndASecondReturnEndsNoFriendship) {
  Friendships::Ask(Computer(0), Me());
  Do("wait 20", "click Friends", "click Requests");
  // Four stops in a row, none of them on the computer player's name.
  for (int stop = 0; stop < 4; ++stop) {
    Do("key Tab");
    const Object* selected = program->runtime.System<KeyboardFocus>().Selected();
    ASSERT_TRUE(selected);
    EXPECT_FALSE(selected->IsBelow(RowOf<RequestRow>(Computer(0).Name()).User->GetObject()));
  }

  NewMember("Quixote");
  Do("key Escape", "click FindPlayers", "type quix");
  Do("key Tab", "key Tab", "key Tab", "key Return");  // the clear button, his name, the toggle
  EXPECT_THAT(Backend::FriendsOf(Me()), SizeIs(1));
  Do("wait 1", "key Return");
  EXPECT_THAT(Backend::FriendsOf(Me()), SizeIs(1));

  NewFriend("Abe");
  Do("wait 0");
  program->runtime.System<KeyboardFocus>().GoTo(*program->runtime.System<Scene>().Find("RemoveFriend"));
  Do("key Return", "wait 1", "key Return");
  // Quixote and Abe make two. The first Return removes one of them, and the second must leave the
  // other alone.
  EXPECT_THAT(Backend::FriendsOf(Me()), SizeIs(1)) << "nor does it go on to the next friend in his list";
}

// Eleven requests are more than one page holds, so after an answer somebody else can move up to
// where the focus was.
TEST_F(FriendsTest, ByKeysOnePressChangesOneFriendshipAlsoWhenSomebodyElseMovesUp) {
  for (int index = 0; index < 11; ++index) Friendships::Ask(Computer(index), Me());
  for (int index = 11; index < 21; ++index) Friendships::Befriend(Computer(index), Me());
  Do("wait 20", "click Friends", "click Requests");
  // The second press comes after the first has taken effect, when a neighbour might already stand
  // under the focus.
  const auto pressTwice = [this](const char* button) {
    program->runtime.System<KeyboardFocus>().GoTo(*program->runtime.System<Scene>().Find(button));
    Do("key Return", "wait 1", "key Return");
  };
  const auto& requests = *Find<FriendsStatusBoxMapping>()->NewFriendRequestsText;
  pressTwice("AcceptRequest");
  // 11 requests become 10 here and 9 after the decline. Had the second press counted, they would
  // be 9 and then 7.
  EXPECT_EQ(requests.Text(), "10");
  Do("click Requests");
  pressTwice("DeclineRequest");
  EXPECT_EQ(requests.Text(), "9");
  pressTwice("RemoveFriend");
  // Ten friends and the one just accepted make 11, and two presses remove only one of them.
  EXPECT_THAT(Backend::FriendsOf(Me()), SizeIs(10));
  Do("click Friends", "click RemoveFriend", "wait 1", "key Return");
  EXPECT_THAT(Backend::FriendsOf(Me()), SizeIs(9)) << "nor does Return after a click";
}

// Abe arrives while the choice of a game for Zoe is open. He is added below her, although by name
// he would come first, and the challenge still goes to Zoe.
TEST_F(FriendsTest, FriendsKeepTheirRowsAndAChallengeGoesToWhoWasChosen) {
  Person& zoe = NewFriend("Zoe");
  Do("click Friends", "click Challenge");
  NewFriend("Abe").Connect();
  Do("wait 0");
  EXPECT_THAT(Listed<FriendRow>(), ElementsAre("Zoe", "Abe")) << "in order only when it opens";
  zoe.Heard();
  Do("click Random 30");
  EXPECT_TRUE(zoe.Take("Match.Pre.Challenge.List"));
}

TEST_F(FriendsTest, ASilentServerBlocksAnOpenListNoLongerThanAnyOtherRequest) {
  Do("click Friends", "click CloseFriends", "wait 10");
  Server().interventions.Next("Friends.GetFriends", {.delay = Intervention::UntilReleased}, 100);
  Step("click Friends");
  const auto isBlocked = [&] { return Find<Qel::Suspending::BlockPopupView>() != nullptr; };
  ASSERT_TRUE(Until(isBlocked));
  // The popup gives up while the answer is still missing. The refreshes that follow in the next 60
  // must not bring it back.
  EXPECT_TRUE(Until([&] { return !isBlocked(); }, 21));
  EXPECT_FALSE(Until(isBlocked, 60));
  Server().interventions.Release("Friends.GetFriends");
}

TEST_F(FriendsTest, AnOpenListComesBackAfterARefusedRefreshAndBlocksNoInputForIt) {
  NewFriend("Bob");
  Do("click Friends", "wait 0");
  Server().interventions.Next("Friends.GetFriends", {.error = "Not now"});
  Do("wait 20");
  ASSERT_THAT(Listed<FriendRow>(), IsEmpty());
  Server().interventions.Next("Friends.GetFriends", {.delay = 3});
  // Until is expected to run out here: it looks for the popup the whole time, during which the
  // delayed refresh fills the list again.
  EXPECT_FALSE(Until([&] { return Find<Qel::Suspending::BlockPopupView>() != nullptr; }, 22));
  EXPECT_THAT(Listed<FriendRow>(), ElementsAre("Bob"));
}

TEST_F(FriendsTest, OneComputerFriendIsRefusedAndTheOtherPlayed) {
  for (int index = 0; index < 4; ++index) Friendships::Ask(Computer(index), Me());
  Me().SetFact("tour", "skipped");
  Do("wait 20", "click Friends", "click Requests");
  // Makes the computer friends challenge on their own from here on, so it comes before the
  // requests are accepted.
  Server().eventful = true;
  for (int left = 4; left > 0; --left) Do("click AcceptRequest");
  Do("click CloseRequests", "click CloseFriends");
  const auto awaitChallenge = [&](const char* kind) {
    program->journey.Frame(60);
    Do("wait 0");
    EXPECT_TRUE(Shows(kind));
  };
  awaitChallenge("type.game.unlimited");
  Do("click RefuseChallenge");
  awaitChallenge("type.game.head_to_head");
  // Nobody acts for the opponent here: a computer player joins and gets ready by himself.
  Do("click AcceptChallenge", "click BeReady", "wait 4");
  EXPECT_EQ(Place(), "Dashboard, HeadToHead.Game");
}

// Refuses first and accepts second, because accepting leads into the room and ends the chance for
// another notice.
TEST_F(FriendsTest, ANoticeWithoutAChallengerCanBeAnswered) {
  Person& bob = NewFriend("Bob");
  for (const char* answer : {"click RefuseChallenge", "click AcceptChallenge"}) {
    Server().interventions.Next("Match.Pre.Challenge.List", {.change = [](ValueDictionary& list) {
                                  // This is a copy, so the shortened entry has to be put back into
                                  // the list, or the client would still get the challenger.
                                  auto item = list.At("update").As<ValueList>()[0].As<ValueDictionary>();
                                  item.Remove("challenger");
                                  list["update"] = ValueList{item};
                                }});
    ChallengeMe(bob);
    EXPECT_TRUE(ShowsChallengeOf(""));
    Do(answer);
  }
  EXPECT_EQ(Place(), Room);
}

TEST_F(FriendsTest, WhatTheConfigurationLeavesOutIsNotOffered) {
  NewFriend("Quixote");
  // Alters the next configuration and makes the client fetch it. The section is replaced as a
  // whole, so it holds nothing but this key. The lambda copies only the pointers, so the texts
  // must live until the answer is made.
  const auto configure = [&](const char* section, const char* key, bool value) {
    Server().interventions.Next("GameConfig", {.change = [=](ValueDictionary& config) {
                                  config[section] = ValueDictionary{{key, value}};
                                }});
    Get<Qel::Remote::IRealtimeApi>()->Send("GameConfig");
    Do("wait 0");
  };
  const auto offeredKinds = [&] {
    Do("click Challenge");
    const auto labels =
        Find<Qel::SelectionPopup::SelectionPopupView>()->GetObject().GetAllInChildren<Label>();
    // Counts the labels that are buttons themselves, which leaves out plain text such as a
    // heading.
    const int count =
        std::ranges::count_if(labels, [](const Label* label) { return label->Get<Button>() != nullptr; });
    Do("key Escape");
    return count;
  };
  Do("click Friends");
  EXPECT_EQ(offeredKinds(), 3);
  // The changes don't add up, as each applies to one answer: 3 - 1 = 2, then 3 + 1 = 4 twice. If
  // they were kept, "reality" would give 2 + 1 = 3.
  for (const auto& [mode, isOn, kinds] :
       {std::tuple{"head_to_head", false, 2}, {"reality", true, 4}, {"evolution", true, 4}}) {
    configure(mode, "enabled", isOn);
    EXPECT_EQ(offeredKinds(), kinds) << mode;
  }
  configure("challenge", "can_play", false);
  Do("wait 20");
  EXPECT_FALSE(RowOf<FriendRow>("Quixote").UserChallenge->ChallengeUserButton->IsUsable());

  Do("click FindPlayers");
  for (const std::string mode : {"lite_mode", "beginners_mode", "divisions"}) {
    configure(mode.c_str(), "enabled", true);
    Do("type quixote");
    // The player is found in all three modes, but the button to befriend him is missing in the
    // first two.
    EXPECT_EQ(RowOf<ResultRow>("Quixote").Friendship->ActiveSelf(), mode == "divisions") << mode;
    Do("key Escape");  // clears the search first
  }
}

namespace {

// One command to disturb and the way to make the client send it, starting from the home screen.
struct Request {
  const char* command;
  // Steps that run undisturbed, before the trouble is armed.
  std::vector<std::string> before;
  // The step that sends the command. For Friends.Status it is mere waiting, as the client asks for
  // that by itself.
  std::string asks;
};
const Request Requests[] = {
    {"Friends.GetFriends", {}, "click Friends"},
    {"Friends.Status", {}, "wait 20"},
    {"Friends.SetVisibility", {"click Friends"}, "click Visibility"},
    {"Friends.Toggle", {"click Friends"}, "click RemoveFriend"},
    {"Friends.GetFriendRequests", {"click Friends"}, "click Requests"},
    {"Friends.DeclineFriendRequest", {"click Friends", "click Requests"}, "click DeclineRequest"},
    {"Friends.SearchUsers", {"click Friends", "click FindPlayers"}, "type bob"},
    {"Match.Pre.Challenge.Create", {"click Friends", "click Challenge"}, "click Random 30"},
    {"Match.Pre.Challenge.Refuse", {}, "click RefuseChallenge"}};

class FriendsTroubleTest : public FriendsTest {
 protected:
  // Arms the trouble last, so that it meets the step under test and not the way there. The fixed
  // second afterwards lets a caller look at the client while an answer is still held back.
  void Try(const Request& request, const Intervention& trouble, Person& bob) {
    // A refusal needs a notice to refuse, and this is the one entry whose steps don't provide it.
    if (request.asks == "click RefuseChallenge") ChallengeMe(bob);
    for (const std::string& step : request.before) Do(step);
    Server().interventions.Next(request.command, trouble);
    program->journey.Do(request.asks);
    program->journey.Wait(1);
  }
  void SetUp() override {
    // Gives the entry for DeclineRequest something to decline.
    Friendships::Ask(Computer(0), Me());
    Do("wait 20");
  }
};

}  // namespace

TEST_F(FriendsTroubleTest, ALateRefusalFreesTheInputAndChangesNothing) {
  Person& bob = NewFriend("Bob");
  int reported = 0;
  Lifetime lifetime;
  auto& signals = *Get<Tracking::Signals::EventSignals>();
  // These may be reported only after the server has agreed, so a refusal must leave the count at
  // zero.
  for (Signal<>* signal :
       {&signals.FriendshipRemove, &signals.FriendshipRequestDecline, &signals.UserChallenge})
    signal->AddListener(lifetime, [&] { ++reported; });
  for (const Request& request : Requests) {
    SCOPED_TRACE(request.command);
    const std::string_view command = request.command;
    Try(request, {.error = "Not now", .delay = Intervention::UntilReleased}, bob);
    // The status is fetched in the background and must not block the player.
    EXPECT_EQ(Find<Qel::Suspending::BlockPopupView>() != nullptr, command != "Friends.Status");
    Server().interventions.Release(request.command);
    Do("wait 0");
    // Only these three refusals are shown as a message. The others leave the input free without
    // one.
    EXPECT_EQ(Shows("Not now"), command == "Friends.Toggle" || command == "Friends.DeclineFriendRequest" ||
                                    command == "Match.Pre.Challenge.Create");
    if (Shows("Not now")) Do("key Return");
    if (command == "Friends.Toggle") EXPECT_THAT(Listed<FriendRow>(), ElementsAre("Bob"));
    if (command == "Friends.DeclineFriendRequest") EXPECT_THAT(Listed<RequestRow>(), SizeIs(1));
    if (command == "Friends.SetVisibility") {
      // The refused switch corrects itself with the next refresh, which shows the player as
      // visible again.
      Do("wait 20");
      EXPECT_TRUE(Find<FriendsListMapping>()->OnlineToggle->IsOn());
    }
    if (command == "Friends.SearchUsers") Do("key Escape");  // empties the field
    Do("key Escape", "key Escape");
    EXPECT_FALSE(Find<FriendsListView>());
    EXPECT_EQ(Place(), Home);
  }
  EXPECT_EQ(reported, 0);
}

TEST_F(FriendsTroubleTest, ALostConnectionEndsInAnErrorThatCanBeClosed) {
  for (const Request& request : Requests) {
    SCOPED_TRACE(request.command);
    Me().SetFact("invisible", {});
    // Puts the request back in case an earlier round used it up. When it is still there, OR IGNORE
    // leaves it as it is.
    Server().database.Run("INSERT OR IGNORE INTO friendships VALUES (?, ?)", {Computer(0).uid, Uid()});
    Try(request, {.cut = true}, NewFriend("Bob"));
    program->journey.Frame(20);  // an open list would refresh now
    Do("wait 0");
    EXPECT_TRUE(Shows("sf_error.error_type.connectionLost"));
    Do("key Return", "wait 2");
    // The next entry starts from the home screen, so going on from anywhere else would only cause
    // failures that follow from this one.
    ASSERT_EQ(Place(), Home);
  }
}

TEST_F(FriendsTest, RoundsLeaveNothingBehind) {
  Person& bob = NewFriend("Bob");
  Friendships::Ask(Computer(0), Me());
  Do("wait 20");
  // Each round closes what it opens, leaves the room and refuses the challenge, so the next one
  // finds the same state and anything that grows over the ten rounds was left behind.
  ExpectNothingLeftBehind(10, [&] {
    Do("click Friends", "click Requests", "click CloseRequests", "click FindPlayers", "type bob");
    program->journey.DoAll("type x\nclick CloseSearch");  // with a search that is still held back
    Do("wait 0", "click Challenge", "click Random 30", "click Back");
    ChallengeMe(bob);
    Do("click RefuseChallenge");
  });
}
