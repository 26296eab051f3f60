/*
 * Talks to the server as several players at once and checks what each of them is answered and told
 * about friends, searches and challenges. An entry in a list of friends goes one way: two entries
 * make a friendship, a single one is a request to the other side. Messages pile up for each person
 * until they are taken, so Heard often serves to empty the pile before the step that matters. Time
 * and calendar are moved by hand. The tests at the end let computer players ask and challenge by
 * themselves.
 */
#include "backend/club/Popups.h"
#include "backend/commands/friends/Friends.h"
#include "tests/game/ServerTest.h"
#include "tests/social/Friendships.h"

namespace {

using namespace Friendships;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

constexpr char Create[] = "Match.Pre.Challenge.Create", Challenges[] = "Match.Pre.Challenge.List";

// The value at the end of these keys, for each item of a list.
std::vector<Value> Each(const Value& list, std::initializer_list<const char*> keys) {
  std::vector<Value> values;
  for (Value item : list.As<ValueList>()) {
    // Each key leads one level down: with user and label, the item is first the row, then its
    // user, then the user's label.
    for (const char* key : keys) item = Value(item.As<ValueDictionary>().Get(key));
    values.push_back(item);
  }
  return values;
}

class FriendsServerTest : public ServerTest {
 protected:
  using ServerTest::ServerTest;
  // NewPerson alone gives a guest. Signing up under a name makes the member whom others can find
  // and ask.
  Person& NewMember(const std::string& name) {
    Person& person = NewPerson();
    SignUp(person.player, name);
    return person;
  }
  static ValueDictionary Uid(const Person& person) { return {{"uid", person.player.uid}}; }
  static ValueDictionary To(const Person& person, const char* kind = "unlimited") {
    return {{"challengee", person.player.uid}, {"game_type", kind}};
  }
  // Requests about a match are addressed to its room by this scope.
  static ValueDictionary InRoom(const ValueDictionary& match) {
    return {{"scope", "match_" + match.At("uid").As<std::string>()}};
  }
  static void EnterRoom(Person& person, const ValueDictionary& match) {
    // Join returns the reason for a refusal, so an empty text means that the person is in.
    EXPECT_EQ(person.Join(match.At("uid").As<std::string>()), "");
    person.Ask("Match.Pre.Sit", InRoom(match));
  }
  // Opens both players' editors with lent cards, and describes their match.
  ValueDictionary PickLineups(Person& ann, Person& bob) {
    Befriend(ann.player, bob.player);
    const ValueDictionary match = ann.Ask(Create, To(bob, "pick_from_random"));
    for (Person* person : {&ann, &bob}) {
      EnterRoom(*person, match);
      person->Ask("Match.Pre.ToggleReady", InRoom(match));
    }
    // By the end of these five seconds both editors are open, and the callers can await
    // Lineup.EditOrCreate.
    for (int seconds = 0; seconds < 5; ++seconds) Skip(std::chrono::seconds(1));
    return match;
  }
  // What a list sends when one entry goes, with the uid of a friend or of a challenge's match.
  static Value Removal(const std::string& uid) { return ValueDictionary{{"remove", std::vector{uid}}}; }
};

TEST_F(FriendsServerTest, EntriesAreOneWayAndBothSidesHearOfThem) {
  Person &ann = NewMember("Ann"), &bob = NewMember("Bob");
  ann.Send("Friends.Toggle", Uid(bob));
  // The list and the counts come before the answer to the request that changed them.
  EXPECT_THAT(ann.Heard(), ElementsAre("Friends.List", "Friends.Status", "Friends.Toggle"));
  EXPECT_EQ(bob.Await("Friends.List"), ValueDictionary());
  EXPECT_EQ(bob.Await("Friends.Status").Get("open_friend_requests"), Value(1));
  const Value rows = ann.Ask("Friends.GetFriends").Get("friends");
  // Bob is connected, but as long as the entry is one-way the row tells nothing of that.
  for (const char* flag : {"mutual", "online", "challengeable"})
    EXPECT_THAT(Each(rows, {flag}), ElementsAre(false));

  // Declining deletes the asker's entry, so it is Ann whose list loses a row.
  bob.Ask("Friends.DeclineFriendRequest", {{"user_uid", ann.player.uid}});
  EXPECT_EQ(Value(ann.Await("Friends.List")), Removal(bob.player.uid));

  // A friend has no request that could be declined.
  ann.Ask("Friends.Toggle", Uid(bob));
  bob.Ask("Friends.Toggle", Uid(ann));
  bob.Ask("Friends.DeclineFriendRequest", {{"user_uid", ann.player.uid}});
  // What follows must come from the database, not from memory. Bob's place in the list shows that
  // his decline of a friend did nothing.
  Restart();
  ann.Heard();
  ann.Connect();
  EXPECT_THAT(Each(ann.Await("Friends.List").Get("init"), {"uid"}), ElementsAre(bob.player.uid));
  bob.Connect();
  ann.Heard();

  // Whoever is removed keeps his entry as a request, which is accepted, withdrawn or declined like any other.
  const auto requests = [](Person& person) {
    return person.Await("Friends.Status").Get("open_friend_requests");
  };
  // They begin as friends. Bob's first toggle removes his entry and leaves Ann's as 1 request, the
  // second accepts it and leaves 0, the third removes again.
  for (const int left : {1, 0, 1}) {  // removed by mistake, accepted, removed again
    bob.Heard();
    bob.Ask("Friends.Toggle", Uid(ann));
    EXPECT_EQ(ann.Await("Friends.List"), ValueDictionary());
    EXPECT_EQ(requests(bob), Value(left));
  }
  bob.Heard();
  // Ann takes her own entry back, which withdraws the request, and neither side has anything left.
  ann.Ask("Friends.Toggle", Uid(bob));
  EXPECT_EQ(bob.Await("Friends.List"), ValueDictionary());
  EXPECT_EQ(requests(bob), Value(0));
  for (const Person* person : {&ann, &bob}) EXPECT_THAT(Backend::FriendsOf(person->player), IsEmpty());
}

TEST_F(FriendsServerTest, NotEverybodyCanBeAdded) {
  Person &ann = NewMember("Ann"), &guest = NewPerson();
  // A guest and a computer can't be asked, but either may ask first, as the guest does below.
  for (const auto& [uid, refusal] : {std::pair{ann.player.uid, "friends.yourself"},
                                     {guest.player.uid, "friends.must_ask_first"},
                                     {Computer(Server(), 0).uid, "friends.must_ask_first"},
                                     {"nobody", "friends.unknown"}})
    EXPECT_TRUE(ann.IsRefused("Friends.Toggle", {{"uid", uid}}, refusal));

  guest.Ask("Friends.Toggle", Uid(ann));
  // One transaction for all the entries spares a commit for each.
  Server().database.Transact([&] {
    // These 199 and the guest make 200, which is still allowed. Bob would be one more.
    for (int index = 0; index < 199; ++index) Befriend(ann.player, Computer(Server(), index));
  });
  EXPECT_FALSE(ann.Ask("Friends.Toggle", Uid(guest)).Has("error"));
  EXPECT_TRUE(ann.IsRefused("Friends.Toggle", Uid(NewMember("Bob")), "friends.too_many"));
}

TEST_F(FriendsServerTest, OnlineFriendsComeFirstAndAnInvisibleOneLeavesNoTrace) {
  Person &ann = NewMember("Ann"), &abe = NewMember("abe"), &bob = NewMember("Bob"), &zoe = NewMember("Zoe");
  for (Person* other : {&zoe, &bob, &abe}) Befriend(ann.player, other->player);
  const auto names = [&] { return Each(ann.Ask("Friends.GetFriends").Get("friends"), {"user", "label"}); };
  // Case is ignored, or Bob and Zoe would come before abe.
  EXPECT_THAT(names(), ElementsAre("abe", "Bob", "Zoe"));
  abe.Ask("Friends.SetVisibility", {{"visibility", "invisible"}});
  EXPECT_EQ(ann.Await("Friends.Status").Get("friends_online"), Value(2));
  // Whoever is invisible is listed as offline, behind those online, even though his name comes
  // first.
  EXPECT_THAT(names(), ElementsAre("Bob", "Zoe", "abe"));

  const ValueDictionary whileInvisible = ann.Ask("Friends.GetFriends");
  ann.Heard();
  abe.Disconnect();
  // A message at this moment would betray that he had been there all along.
  EXPECT_THAT(ann.Heard(), IsEmpty());
  EXPECT_EQ(ann.Ask("Friends.GetFriends"), whileInvisible);
}

TEST_F(FriendsServerTest, OthersHearOfANewNameAndOfWhoLeavesForGood) {
  Person &ann = NewMember("Ann"), &bob = NewMember("Bob"), &guest = NewPerson();
  Befriend(ann.player, guest.player);
  // Ann is a friend and Bob has only been asked, so the two hear of the guest in different ways
  // below.
  Ask(guest.player, bob.player);
  guest.player.Rename("Gus");
  for (Person* other : {&ann, &bob}) EXPECT_EQ(other->Await("Friends.List"), ValueDictionary());

  guest.player.Begin(Backend::Whereabouts::Match);  // which keeps him in the database
  for (Person* other : {&ann, &bob}) other->Heard();
  Server().database.Transact([&] { Server().accounts.Delete(guest.player); });
  // The friend loses a row and the one who was asked loses a request.
  EXPECT_EQ(Value(ann.Await("Friends.List")), Removal(guest.player.uid));
  EXPECT_EQ(bob.Await("Friends.Status").Get("open_friend_requests"), Value(0));
  EXPECT_TRUE(bob.IsRefused("Friends.Toggle", Uid(guest), "friends.unknown"));
}

TEST_F(FriendsServerTest, TheSearchIsLiteralIgnoresCaseAndAccentsAndPages) {
  Person& ann = NewMember("Ann");
  for (const char* name : {"Zoë QÄX", "aqäxb", "Qäx Kim"}) NewMember(name);
  const auto search = [&](const std::string& query, int page = 1, int perPage = 10) {
    return ann.Ask("Friends.SearchUsers", {{"query", query}, {"page", page}, {"per_page", perPage}});
  };
  for (const char* query : {"qÄx", "Qax"})  // not every keyboard has the letter
    EXPECT_THAT(Each(search(query).Get("users"), {"label"}), ElementsAre("aqäxb", "Qäx Kim", "Zoë QÄX"));
  // The first two hold wildcards of SQL's LIKE and the last one of regular expressions. Here they
  // stand for themselves and match no name.
  for (const char* pattern : {"q_x", "q%x", "q.x"})
    EXPECT_THAT(search(pattern).At("users").As<ValueList>(), IsEmpty());
  // The first has three bytes in UTF-8 but only two letters, and is too short. 41 letters are too
  // many.
  for (const std::string& query : {std::string("qä"), std::string(41, 'a')})
    EXPECT_TRUE(search(query).Has("error"));
  // Computers and guests can't be found, even by their full name.
  for (const Backend::Player& nobody : {Computer(Server(), 0), NewPerson().player})
    EXPECT_THAT(search(nobody.Name()).At("users").As<ValueList>(), IsEmpty());

  // Three names match. Page 9 of two each is taken as the last, 2, with one row. Zero per page
  // becomes one, so page 2 has a neighbour on both sides. Page -4 becomes 1, and -1 stands for no
  // such page.
  const struct {
    int page, perPage, rows, current, prev, next;
  } pages[] = {{1, 2, 2, 1, -1, 2}, {9, 2, 1, 2, 1, -1}, {2, 0, 1, 2, 1, 3}, {-4, 999, 3, 1, -1, -1}};
  for (const auto& wanted : pages) {
    const ValueDictionary answer = search("qäx", wanted.page, wanted.perPage);
    const auto& page = answer.At("page").As<ValueDictionary>();
    EXPECT_THAT(answer.At("users").As<ValueList>(), SizeIs(wanted.rows));
    EXPECT_THAT((std::array{page.Get("current"), page.Get("prev"), page.Get("next")}),
                ElementsAre(wanted.current, wanted.prev, wanted.next));
  }
}

TEST_F(FriendsServerTest, OnlyAFriendWhoCanPlayIsChallenged) {
  Person &ann = NewMember("Ann"), &bob = NewMember("Bob"), &cleo = NewMember("Cleo");
  // Only Ann's entry exists so far, which makes Bob a stranger still. His own follows two lines
  // below.
  Ask(ann.player, bob.player);
  EXPECT_TRUE(ann.IsRefused(Create, To(bob), "friends.cant.stranger"));
  Ask(bob.player, ann.player);
  EXPECT_TRUE(ann.IsRefused(Create, To(bob, "evolution"), "friends.challenge.unknown_kind"));
  Befriend(ann.player, Computer(Server(), 0));
  EXPECT_TRUE(ann.IsRefused(Create, {{"challengee", Computer(Server(), 0).uid}}, "friends.cant.computer"));
  Befriend(ann.player, Computer(Server(), 1));
  EXPECT_TRUE(ann.IsRefused(Create, {{"challengee", Computer(Server(), 1).uid}}, "friends.cant.offline"));
  bob.player.Begin(Backend::Whereabouts::Cup);
  EXPECT_TRUE(ann.IsRefused(Create, To(bob), "friends.cant.busy"));
  // The same cup gives another reason when it is the challenger himself who is in it.
  EXPECT_TRUE(bob.IsRefused(Create, To(ann), "club.busy.cup"));
  bob.player.End(Backend::Whereabouts::Cup);
  Server().players.ShowResult(bob.player);  // which covers the notice of a challenge
  EXPECT_EQ(ann.Await("Friends.List"), ValueDictionary());
  EXPECT_TRUE(ann.IsRefused(Create, To(bob), "friends.cant.busy"));
  // The result has to be left again, or Bob would stay busy for the challenges that follow.
  Server().players.LeaveResult(bob.player);
  Server().eventful = true;
  EXPECT_TRUE(ann.IsRefused(Create, To(bob), "friends.cant.tour"));
  Server().eventful = false;
  bob.Disconnect();
  EXPECT_TRUE(ann.IsRefused(Create, To(bob), "friends.cant.offline"));
  bob.Connect();

  const ValueDictionary match = ann.Ask(Create, To(bob));
  EXPECT_EQ(match.At("config").As<ValueDictionary>().Get("friendly"), Value(true));
  EXPECT_TRUE(ann.IsRefused(Create, To(bob), "friends.challenge.one_at_a_time"));
  bob.Heard();
  // The room is open to the two players only. Cleo can't enter it, and her refusal on the next
  // line must not end it, as Bob's list shows after he connects again.
  EXPECT_NE(cleo.Join(match.At("uid").As<std::string>()), "");
  cleo.Ask("Match.Pre.Challenge.Refuse", {{"challenge_match_uid", match.Get("uid")}});
  bob.Connect();
  EXPECT_THAT(Each(bob.Await(Challenges).Get("init"), {"challenger", "label"}), ElementsAre("Ann"));
}

TEST_F(FriendsServerTest, AChallengeLeavesTheListHoweverItEnds) {
  Person &ann = NewMember("Ann"), &bob = NewMember("Bob");
  Befriend(ann.player, bob.player);
  std::string uid;
  // The endings hold uid by reference, so each works on the challenge made just before it runs.
  const std::pair<const char*, std::function<void()>> endings[] = {
      {"refused", [&] { bob.Ask("Match.Pre.Challenge.Refuse", {{"challenge_match_uid", uid}}); }},
      {"run out", [&] { Skip(std::chrono::seconds(120)); }},
      {"left", [&] { ann.Join(uid), ann.Leave(uid); }},
      {"gone before he entered", [&] { ann.Connect(); }},
      {"gone from the room", [&] { ann.Join(uid), ann.Connect(); }},
      {"entered", [&] { bob.Join(uid); }}};
  for (const auto& [name, end] : endings) {
    SCOPED_TRACE(name);
    // This succeeds only if the ending before has really freed Ann, who may have one challenge at
    // a time.
    uid = ann.Ask(Create, To(bob)).At("uid").As<std::string>();
    bob.Heard();
    EXPECT_FALSE(Backend::HasHadQuiet(bob.player, 0)) << "a notice would hide it";
    end();
    EXPECT_EQ(Value(bob.Await(Challenges)), Removal(uid));
    EXPECT_TRUE(Backend::HasHadQuiet(bob.player, 0));
    // Bob is told of a cancelled match after every ending but his own entry. The std::string makes
    // this compare the text and not two pointers.
    EXPECT_EQ(bob.Take("Match.Pre.Cancelled").has_value(), name != std::string("entered"));
  }
}

TEST_F(FriendsServerTest, WhoWaitsHearsThatTheChallengedFriendPlaysOrHasGoneOffline) {
  Person &ann = NewMember("Ann"), &bob = NewMember("Bob");
  Befriend(ann.player, bob.player);
  const auto news = [&] {
    ann.Ask("Friends.Status");  // what was on its way comes before the answer
    // Gives a null value if there was no message, which equals the empty Value the test expects
    // for silence.
    return ann.Take("Server.Message").value_or(ValueDictionary()).Get("msg");
  };
  const auto text = [&](const char* key) { return Value(ann.player.Text(key, {{"name", "Bob"}})); };
  for (const auto where : {Backend::Whereabouts::Match, Backend::Whereabouts::Cup}) {
    const ValueDictionary match = ann.Ask(Create, To(bob));
    // Searching for a match isn't playing yet, so Ann hears nothing of it.
    bob.player.Begin(Backend::Whereabouts::Searching);
    bob.player.End(Backend::Whereabouts::Searching);
    EXPECT_EQ(news(), Value()) << "he can still accept";
    for (const Value& wanted : {text("friends.challenge.is_playing"), Value()}) {  // once for each challenge
      bob.player.Begin(where);
      EXPECT_EQ(news(), wanted);
      bob.player.End(where);
    }
    // Ends this challenge, so that the next turn can make a new one and the message may come once
    // more.
    bob.Ask("Match.Pre.Challenge.Refuse", {{"challenge_match_uid", match.Get("uid")}});
  }
  ann.Ask(Create, To(bob));
  bob.Disconnect();
  EXPECT_EQ(news(), text("friends.challenge.went_offline"));
}

TEST_F(FriendsServerTest, AChallengeToWhoHasChallengedHimIsTheAnswer) {
  Person &ann = NewMember("Ann"), &bob = NewMember("Bob");
  Befriend(ann.player, bob.player);
  const ValueDictionary match = ann.Ask(Create, To(bob));
  const auto expectHerRoom = [&] {
    // Another kind of game is refused with a reason that names the kind she has offered.
    EXPECT_TRUE(bob.IsRefused(Create, To(ann, "head_to_head"), "friends.challenge.other_kind.unlimited"));
    // The same kind makes no second match but leads to hers.
    EXPECT_EQ(bob.Ask(Create, To(ann)).Get("uid"), match.Get("uid"));
    EXPECT_THAT(Each(bob.Ask("Friends.GetFriends").Get("friends"), {"challengeable"}), ElementsAre(true));
  };
  expectHerRoom();
  EnterRoom(ann, match);
  EXPECT_FALSE(ann.player.IsFree());
  // Waiting in her own room makes Ann busy for others, but not for Bob, whom she is waiting for.
  expectHerRoom();
}

TEST_F(FriendsServerTest, WhoReturnsWhileTheyPickTheirLineupsIsLedToHis) {
  Person &ann = NewMember("Ann"), &bob = NewMember("Bob");
  const ValueDictionary match = PickLineups(ann, bob);
  for (Person* person : {&ann, &bob}) {
    EXPECT_EQ(person->Await("Lineup.EditOrCreate").At("cd").As<ValueDictionary>().At("total"), Value(90000));
    // A new connection is in no room, so he depends on the server to lead him back.
    person->Connect();
    // Clears the earlier messages. The one awaited below is then sure to be the answer to the
    // start.
    person->Heard();
    person->Send("StartupMessage");
    EXPECT_EQ(person->Await(Create).Get("uid"), match.Get("uid"));
    EnterRoom(*person, match);
    // Entering the room again sends the editor a second time.
    EXPECT_TRUE(person->Take("Lineup.EditOrCreate"));
  }
}

TEST_F(FriendsServerTest, WhoTakesBackThatHeIsReadySeesHowMuchOfHisTimeIsLeft) {
  Person &ann = NewMember("Ann"), &bob = NewMember("Bob");
  const ValueDictionary match = PickLineups(ann, bob);
  // Saving the lineup just as it was lent declares Ann ready.
  ann.Ask("Lineup.Save", ann.Await("Lineup.EditOrCreate"));
  Skip(std::chrono::seconds(45));
  ann.Ask("Match.Pre.ToggleReady", InRoom(match));
  Skip(std::chrono::seconds(1));
  const auto countdown = ann.Await("Lineup.EditOrCreate").At("cd").As<ValueDictionary>();
  EXPECT_EQ(countdown.At("total"), Value(90000));
  // 45 and 1 of the 90 seconds are gone, which leaves at most 44000. The range down to 42000
  // allows for time passed before the save.
  EXPECT_NEAR(countdown.At("left").As<int>(), 43000, 1000);
}

struct ComputerFriendsTest : FriendsServerTest {
  // The tests on this fixture rely on computers that act of their own accord.
  ComputerFriendsTest() : FriendsServerTest(true) {}
};

TEST_F(ComputerFriendsTest, TheyAskComeInShiftsAndChallengeOneAfterTheOther) {
  Person& ann = NewPerson();
  EXPECT_EQ(ann.Ask("Friends.Status").Get("open_friend_requests"), Value(0));  // she is on her tour
  ann.Heard();
  ann.Ask("Onboarding.Skip", {{"uid", "main_menu"}});
  EXPECT_EQ(ann.Await("Friends.Status").Get("open_friend_requests"), Value(3));
  const auto askers =
      Each(ann.Ask("Friends.GetFriendRequests", {{"per_page", 50}}).Get("requesting_users"), {"uid"});
  ASSERT_THAT(askers, SizeIs(3));
  const ValueDictionary asker{{"uid", askers[0]}};
  // As between people, a removed friend's entry turns back into a request: 3 become 2, then 3,
  // then 2.
  for (const int requests : {2, 3, 2}) {  // accepted, removed by mistake, accepted again
    ann.Ask("Friends.Toggle", asker);
    EXPECT_EQ(ann.Ask("Friends.Status").Get("open_friend_requests"), Value(requests));
  }
  // With the one accepted above, she has 18 friends.
  for (int index = 100; index < 117; ++index) Befriend(ann.player, Computer(Server(), index));
  Value challenge;  // the latest one's waiting room
  const auto kindsAfter = [&](int seconds) {
    ann.Heard();
    Skip(std::chrono::seconds(seconds));
    Frames(4);
    std::vector<Value> kinds;
    while (const auto list = ann.Take(Challenges)) {
      // Messages that bring the whole list or remove an entry are passed over. Only new or changed
      // challenges count.
      if (!list->Has("update")) continue;
      kinds.push_back(Each(list->Get("update"), {"config", "game_type"})[0]);
      challenge = Each(list->Get("update"), {"uid"})[0];
    }
    return kinds;
  };
  EXPECT_THAT(kindsAfter(50), IsEmpty());
  // The cup, short as it is, starts the wait anew. 50 seconds before it and 50 after bring
  // nothing, and the 10 after those complete the minute.
  ann.player.Begin(Backend::Whereabouts::Cup);
  ann.player.End(Backend::Whereabouts::Cup);
  EXPECT_THAT(kindsAfter(50), IsEmpty());
  EXPECT_THAT(kindsAfter(10), ElementsAre("unlimited"));
  EXPECT_THAT(kindsAfter(3600), IsEmpty());
  EXPECT_THAT(kindsAfter(60), IsEmpty());  // she may have left her desk, whatever friends have come since
  // The challenge has run out long ago, but the refusal shows that she is there, and a minute
  // later the next one comes.
  ann.Ask("Match.Pre.Challenge.Refuse", {{"challenge_match_uid", challenge}});
  EXPECT_THAT(kindsAfter(60), ElementsAre("head_to_head"));
  ann.Ask("Match.Pre.Challenge.Refuse", {{"challenge_match_uid", challenge}});
  // Two challenges have come today, and no third follows.
  EXPECT_THAT(kindsAfter(70), IsEmpty());

  const int online = ann.Ask("Friends.Status").At("friends_online").As<int>();
  SetCalendar("2026-03-11 12:00");
  // At noon the shifts change: those who were offline come and the others go. With 10 online
  // before, it would be 8.
  EXPECT_EQ(ann.Await("Friends.Status").Get("friends_online"), Value(18 - online));
  Restart();
  ann.Connect();
  // The day's count has survived the restart, or a third challenge would come now.
  EXPECT_THAT(kindsAfter(70), IsEmpty());
  SetCalendar("2026-03-12 09:00");
  EXPECT_THAT(kindsAfter(60), ElementsAre("pick_from_random"));
  ann.Ask("Match.Pre.Challenge.Refuse", {{"challenge_match_uid", challenge}});
  SetCalendar("2026-03-27 09:00");  // a Friday, and the week asks for two of these
  EXPECT_THAT(kindsAfter(60), ElementsAre("head_to_head"));
}

TEST_F(ComputerFriendsTest, TheyLeaveRoomForPeopleAndStandBehindThem) {
  Person &ann = NewMember("Ann"), &zoe = NewMember("Zoe");
  ann.Ask("Onboarding.Skip", {{"uid", "main_menu"}});
  for (int day = 0; day < 12; ++day) {
    for (const Value& asker : Each(ann.Ask("Friends.GetFriendRequests").Get("requesting_users"), {"uid"}))
      ann.Ask("Friends.Toggle", {{"uid", asker}});
    Skip(std::chrono::hours(24));
  }
  Befriend(ann.player, zoe.player);
  zoe.Disconnect();
  const auto names =
      Each(ann.Ask("Friends.GetFriends", {{"per_page", 50}}).Get("friends"), {"user", "label"});
  // Ten computers and Zoe: with ten such friends they stop asking.
  EXPECT_THAT(names, SizeIs(11));
  // Zoe is offline and late in the alphabet, but people stand before computers in any case.
  EXPECT_EQ(names[0], Value("Zoe"));
}

}  // namespace
