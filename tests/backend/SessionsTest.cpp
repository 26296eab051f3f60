/*
 * Sends web requests to the server and checks how players sign in, how guests are merged into
 * accounts, how sessions end and which input is refused. Requests go through Ask, which runs
 * frames until the answer is there. Act adds the session and reads the JSON, and SignIn turns a
 * login into a Visitor whose token and session later requests use. Where a realtime connection
 * matters, a Person plays the same player beside it.
 */
#include <zlib.h>

#include "backend/commands/Console.h"
#include "backend/commands/cups/CupPrizes.h"
#include "backend/commands/shop/Shop.h"
#include "base/Json.h"
#include "engine/net/WebRequests.h"
#include "tests/backend/Books.h"
#include "tests/game/ServerTest.h"

// Web requests that the game's own client wouldn't send.
namespace {

using namespace Backend;
using Form = Dictionary<std::string, std::string>;

class SessionsTest : public ServerTest {
 protected:
  // The token comes from the login's answer and can sign in again later. The session goes into the
  // header of requests made while signed in.
  struct Visitor {
    Player player;
    std::string token, session;
  };

  // The callback writes to a local variable, so the function may not return before the answer has
  // come.
  WebAnswer Ask(WebRequest request) {
    std::optional<WebAnswer> answer;
    Lifetime lifetime;
    runtime.System<WebRequests>().Send(std::move(request), lifetime,
                                       [&](WebAnswer got) { answer = std::move(got); });
    while (!answer) Frames();
    return *answer;
  }
  ValueDictionary Act(const std::string& action, const Form& form, const std::string& session = "none") {
    auto request = WebRequest::Form(Server().Address() + "/mobile/v1.8/" + action + ".json", form);
    request.headers["X-Session-Id"] = session;
    return Json::Parse(Ask(request).body).As<ValueDictionary>();
  }
  // The answer gives the uid and the token, while the session is opened directly at the server's
  // accounts.
  Visitor SignIn(const std::string& action, const Form& form) {
    const ValueDictionary answer = Act("session/login_via_" + action, form);
    const Player player(Server(), answer.At("user").As<ValueDictionary>().At("uid").As<std::string>());
    return {player, answer.At("access_token").As<std::string>(), Server().accounts.OpenSession(player)};
  }
  // The device identifies the guest: asking twice with the same one gives the same player.
  Visitor Guest(const std::string& device) {
    return SignIn("device", {{"device_unique_identifier", device}});
  }
  // Signs with the server's own accounts, so the login accepts the name. The default time is taken
  // anew at each call; a test can pass another, which is then signed just as correctly.
  Form Identity(const std::string& name, const std::string& time = std::to_string(std::time(nullptr))) {
    return {{"uid", name},
            {"signature_timestamp", time},
            {"uid_signature", Server().accounts.Signature(name, time)}};
  }
  // Goes in two steps: the first request gets an offer with a token, the second sends the same
  // form with that token added. An account that nobody has played gets no offer, so it can't be
  // used here.
  ValueDictionary Merge(const Visitor& guest, const std::string& account) {
    Form form = Identity(account);
    form["access_token"] = guest.token;
    const ValueDictionary offer = Act("connect/with_gigya", form).At("require_merge").As<ValueDictionary>();
    form["merge_token"] = offer.At("merge_token").As<std::string>();
    return Act("merge/with_token", form);
  }
  // The names of all tables that contain the text.
  std::vector<std::string> TablesWith(const std::string& text) {
    std::vector<std::string> tables;
    Database& database = Server().database;
    // Looks through each column of each table. Names can't be bound as parameters, so those from
    // the schema are put into the text. A table is listed once for each column that matches, which
    // doesn't matter where only emptiness is checked.
    for (const auto& column : database.Run("SELECT t.name AS t, c.name AS c FROM sqlite_schema t, "
                                           "pragma_table_info(t.name) c WHERE t.type = 'table'")) {
      if (database.First("SELECT 1 FROM " + column.Text("t") + " WHERE \"" + column.Text("c") + "\" = ?",
                         {text}))
        tables.push_back(column.Text("t"));
    }
    return tables;
  }
};

TEST_F(SessionsTest, AnAccountTakesOneGuestADay) {
  const Player mira = SignIn("gigya", Identity("Mira")).player;
  // Connecting makes this an account that has been played, so the guest is offered a merge instead
  // of simply taking it over.
  Person(runtime, mira, [this] { Frames(); }).Connect();
  const Visitor first = Guest("one"), second = Guest("two");
  // The expected sum is worked out beforehand, because the merge removes the guest.
  std::map<int, int> cards = mira.Cards();
  for (const auto& [card, copies] : first.player.Cards()) cards[card] += copies;
  // Five codes unlock the bonus and the fact below marks it as used. Both have to move to the
  // account.
  for (int code = 0; code < 5; ++code) Backend::CodeBonus{first.player}.Count();
  first.player.SetFact("bought/bonus_card", true);

  EXPECT_FALSE(Merge(first, "Mira").Has("error"));
  EXPECT_EQ(mira.Cards(), cards);
  // 300 of the account's own and 300 of the guest's.
  EXPECT_EQ(mira.Coins(), 600);
  EXPECT_TRUE(Backend::CodeBonus{mira}.IsUnlocked());
  EXPECT_FALSE(Backend::CodeBonus{mira}.IsAvailable()) << "he has had his legend";
  EXPECT_THAT(TablesWith(first.player.uid), testing::IsEmpty());

  EXPECT_EQ(Merge(second, "Mira").Get("error"), Value(Text("en", "account.one_guest_a_day")));
  // The refusal has changed nothing: the second guest still exists, with his coins.
  EXPECT_EQ(std::tuple(mira.Coins(), Guest("two").player, second.player.Coins()),
            std::tuple(600, second.player, 300));
  // Just after midnight of another day the guest who was refused is taken, and 600 + 300 makes the
  // 900 below.
  SetCalendar("2026-03-12 00:01");
  const Visitor otherAccount = SignIn("gigya", Identity("Tom"));
  // The token of an account isn't accepted in place of a guest's, and the failed try doesn't use
  // up the day.
  EXPECT_TRUE(Merge(otherAccount, "Mira").Has("error"));
  EXPECT_FALSE(Merge(second, "Mira").Has("error"));
  EXPECT_EQ(mira.Coins(), 900);
  EXPECT_EQ(UnbalancedHoldings(Server().database), 0);
}

TEST_F(SessionsTest, AnAccountGoesOnWhereItsGuestWas) {
  const Player mira = SignIn("gigya", Identity("Mira")).player, guest = Guest("one").player;
  for (int code = 0; code < 9; ++code) Backend::CodeBonus{guest}.Count();
  AwardCup(guest, Rules::CupLobbies()[0].Next(Server().timers.Now()), 1);
  Database& database = Server().database;
  // The bare ? is the first parameter and ?1 means the same one, so a single uid serves all three
  // rows.
  database.Run("INSERT INTO saga_results VALUES (?, 1, 1, 0), (?1, 2, 3, 1), (?1, 3, 2, 1)", {guest.uid});
  database.Run("INSERT INTO saga_results VALUES (?, 1, 4, 1), (?1, 2, 0, 1)", {mira.uid});
  // Both directions of two friendships, one with a computer player and one between the guest and
  // the account itself. The latter would make the account its own friend after the merge.
  database.Run("INSERT INTO friendships VALUES (?1, 'computer_1'), ('computer_1', ?1), (?1, ?2), (?2, ?1)",
               {guest.uid, mira.uid});

  Server().accounts.Merge(guest, mira);
  EXPECT_EQ(Backend::CodeBonus{mira}.Entered(), 9);
  EXPECT_TRUE(Backend::MayEnter(mira, Rules::CupLobbies()[1])) << "he has won an open cup";
  std::vector<std::pair<int, int>> results;
  for (const auto& row :
       database.Run("SELECT * FROM saga_results WHERE player = ? ORDER BY level", {mira.uid}))
    results.emplace_back(row.Int("scored"), row.Int("received"));
  // The better value counts, for each level and column: (1, 0) and (4, 1) give (4, 1), (3, 1) and
  // (0, 1) give (3, 1), and level 3 comes from the guest alone.
  EXPECT_THAT(results, testing::ElementsAre(std::pair(4, 1), std::pair(3, 1), std::pair(2, 1)));
  EXPECT_EQ(database.Run("SELECT 1 FROM friendships WHERE 'computer_1' IN (player, friend)").size(), 2u);
  EXPECT_EQ(database.Run("SELECT 1 FROM friendships").size(), 2u) << "nobody is his own friend";
}

TEST_F(SessionsTest, AnAccountThatNobodyHasPlayedBecomesTheGuests) {
  SignIn("gigya", Identity("Mira"));  // and closes the page that asks about him
  const Visitor guest = Guest("one");
  // Written small on purpose: it must find the account "Mira".
  Form form = Identity("mira");
  form["access_token"] = guest.token;
  EXPECT_FALSE(Act("connect/with_gigya", form).Has("require_merge"));
  // The account now leads to the guest's player, and its own unplayed one is gone, which leaves
  // one player in all.
  EXPECT_EQ(SignIn("gigya", Identity("Mira")).player, guest.player);
  EXPECT_EQ(guest.player.Name(), "Mira");
  EXPECT_EQ(Server().players.People().size(), 1u);
}

// An account whose password an admin has reset takes a new one in the same way.
TEST_F(SessionsTest, AnAccountOfAnOlderFileTakesItsFirstPassword) {
  const Visitor first = SignIn("gigya", Identity("Mira"));
  const Player mira = first.player;
  // A password counts as right only if the signature in the answer also passes the login and leads
  // to the same player.
  const auto opens = [&](const std::string& action, const std::string& password) {
    const ValueDictionary answer = Act("identity/" + action, {{"account", "mira"}, {"password", password}});
    if (answer.Has("error")) return false;
    return SignIn("gigya", {{"uid", "mira"},
                            {"signature_timestamp", answer.At("signatureTimestamp").As<std::string>()},
                            {"uid_signature", answer.At("UIDSignature").As<std::string>()}})
               .player == mira;
  };
  EXPECT_FALSE(opens("register", "one")) << "the name is taken";
  // The account came in by signature and has no password yet, so the first one given becomes its
  // password and "two" is refused afterwards.
  EXPECT_TRUE(opens("login", "one"));
  EXPECT_FALSE(opens("login", "two"));
  Server().Feature<Console>().Run(mira, "password Mira");
  EXPECT_TRUE(Act("session/login_via_access_token", {{"access_token", first.token}}).Has("error"))
      << "who was in with the old one";
  EXPECT_TRUE(opens("login", "two"));
  EXPECT_FALSE(opens("login", "one"));
}

TEST_F(SessionsTest, WhoseAccountIsUsedElsewhereIsToldSo) {
  // The & belongs to the first name alone: elsewhere is an object of its own, which plays the same
  // player.
  Person &here = NewPerson(), elsewhere(runtime, here.player, [this] { Frames(); });
  elsewhere.Connect();
  EXPECT_EQ(here.Await("Server.Message").Get("msg"), Value(Text("en", "account.used_elsewhere")));
  EXPECT_FALSE(here.IsConnected());
  elsewhere.Connect();
  EXPECT_FALSE(elsewhere.Take("Server.Message")) << "it was he himself";
}

TEST_F(SessionsTest, AGameThatEndsForAnotherDoesntSignInAgainByItself) {
  const auto canReturn = [&](const Visitor& visitor) {
    return !Act("session/login_via_access_token", {{"access_token", visitor.token}}).Has("error");
  };
  const Visitor idle = SignIn("gigya", Identity("Mira")), playing = SignIn("gigya", Identity("Mira"));
  Person person(runtime, playing.player, [this] { Frames(); });
  person.Connect();
  EXPECT_TRUE(canReturn(playing)) << "after a lost connection";
  // Signing in while the game is running ends the token that the game was started with, so the two
  // can't keep throwing each other out.
  const Visitor elsewhere = SignIn("gigya", Identity("Mira"));
  EXPECT_FALSE(canReturn(playing));
  EXPECT_TRUE(canReturn(elsewhere));
  person.Disconnect();
  // This login had no game running, so its token still works.
  EXPECT_TRUE(canReturn(idle));
}

TEST_F(SessionsTest, LoggingOutEndsSessionAndPasswordAndAGuestLeavesNoRow) {
  for (const Visitor& visitor : {SignIn("gigya", Identity("Mira")), Guest("one")}) {
    const bool isGuest = visitor.player.IsGuest();
    // Read before the logout, after which it must no longer open the connection.
    const std::string password = visitor.player.Password();
    Person person(runtime, visitor.player, [this] { Frames(); });
    person.Connect();
    EXPECT_FALSE(Act("terms/accept", {}, visitor.session).Has("error"));
    // Being in a match puts off the deletion of a guest until End, so Grant still finds him.
    visitor.player.Begin(Whereabouts::Match);

    Act("session/disconnect", {{"access_token", visitor.token}, {"device_unique_identifier", "one"}});
    EXPECT_EQ(Act("terms/accept", {}, visitor.session).Get("error"), Value("session_ended"));
    EXPECT_TRUE(Act("session/login_via_access_token", {{"access_token", visitor.token}}).Has("error"));
    person.Send("KeepAlive");
    Frames(6);
    EXPECT_FALSE(person.IsConnected());
    EXPECT_NE(person.LogIn("en", password), "");

    EXPECT_TRUE(visitor.player.Grant({.coins = 1}))
        << "a player who is being deleted must still be able to end his match";
    visitor.player.End(Whereabouts::Match);
    // The guest's rows are gone once his match is over, while those of the account stay.
    EXPECT_EQ(TablesWith(visitor.player.uid).empty(), isGuest);
  }
}

TEST_F(SessionsTest, NamesThatWouldLockHimOutAreRefused) {
  const Visitor ann = Guest("one");
  // Judges by the name that the player has afterwards, not by the answer.
  const auto isTaken = [&](const std::string& name) {
    Act("user_profile/update", {{"username", name}}, ann.session);
    return ann.player.Name() == name;
  };
  // Invalid UTF-8, one letter too many, nothing, only blanks, a line break, and one letter too
  // few. "Än" has three bytes but two letters, so its refusal shows that letters are counted.
  for (const std::string& name :
       std::vector<std::string>{"A\xFFnn", std::string(25, 'a'), "", "  ", "A\nnn", "Än"})
    EXPECT_FALSE(isTaken(name)) << name;
  // 24 letters in 27 bytes, exactly the longest name allowed.
  EXPECT_TRUE(isTaken("Ännchen von Überall-Süd!"));

  EXPECT_TRUE(Act("session/login_via_gigya", Identity("Mi\xFFra")).Has("error"));
  EXPECT_EQ(Server().players.People().size(), 1u);
  // A long account name is cut to 24 letters for the player instead of being refused.
  EXPECT_EQ(SignIn("gigya", Identity(std::string(40, 'm'))).player.Name(), std::string(24, 'm'));

  EXPECT_EQ(Act("identity/register", {{"account", "Än"}, {"password", "kick-off"}}).Get("error"),
            Value(Text("en", "account.short_name")));
  EXPECT_EQ(SignIn("gigya", Identity("Än")).player.Name(), "Än") << "his account is older than that rule";
}

TEST_F(SessionsTest, AGuestIsNamedAfterHisAccountUnlessHeHasChosenANewName) {
  for (const bool isNew : {false, true}) {
    const std::string account = isNew ? "Mira" : "Tom";
    const Visitor guest = Guest(account);
    const auto offered = Act("username_generator/retrieve", {{"amount", "1"}}, guest.session);
    // One guest sends back the name he already has, which isn't a choice, so his account's name
    // replaces it. The other takes an offered name and keeps it.
    const std::string chosen =
        isNew ? offered.At("usernames").As<ValueList>()[0].As<std::string>() : guest.player.Name();
    Act("username_generator/update", {{"username", chosen}}, guest.session);
    Form form = Identity(account);
    form["access_token"] = guest.token;
    Act("connect/with_gigya", form);
    EXPECT_EQ(guest.player.Name(), isNew ? chosen : account);
  }
}

TEST_F(SessionsTest, OddRequestsGetOrdinaryAnswers) {
  // The smallest 64-bit number, correctly signed, so that only its age can be the reason to refuse
  // it. Subtracting it from the present time would overflow.
  EXPECT_EQ(Act("session/login_via_gigya", Identity("Mira", "-9223372036854775808")).Get("error"),
            Value("Unauthorized"));
  // Longer than the 255 bytes that common file systems allow for a name, and still it must simply
  // count as not found.
  EXPECT_EQ(Ask(WebRequest::Get(Server().Address() + "/pages/" + std::string(300, 'a'))).status, 404);
}

TEST_F(SessionsTest, PagesInABrowserAreRefused) {
  // Each header alone must be enough for a refusal. The last host begins with the local address,
  // so comparing the beginning wouldn't do.
  for (const auto& [header, value] : {std::pair{"Origin", "https://stranger.example"},
                                      {"Host", "stranger.example"},
                                      {"Sec-Fetch-Site", "cross-site"},
                                      {"Sec-Purpose", "prefetch"},
                                      {"Host", "127.0.0.1.stranger.example:80"}}) {
    auto request = WebRequest::Get(Server().Address() + "/assets/manifest.json");
    // Without the header the same request succeeds, so the refusal below can only come from the
    // header.
    EXPECT_EQ(Ask(request).status, 200);
    request.headers[header] = value;
    EXPECT_EQ(Ask(request).status, 403) << value;
  }
}

TEST_F(SessionsTest, ABodyIsBoundedOnceItIsUnpacked) {
  const auto statusOf = [&](const char* method, std::size_t size) {
    const std::string plain(size, 'x');
    // Equal letters shrink so much that the plain size is room enough. The length goes in as that
    // room and comes back as the packed size.
    std::string packed(size, '\0');
    uLongf length = packed.size();
    compress(reinterpret_cast<Bytef*>(packed.data()), &length, reinterpret_cast<const Bytef*>(plain.data()),
             size);
    WebRequest request{
        Server().Address() + "/mobile/v1.8/version.json", method, {}, packed.substr(0, length)};
    request.headers["Content-Encoding"] = "deflate";
    return Ask(request).status;
  };
  EXPECT_EQ(statusOf("POST", 100'000), 200);
  // Packed, this is only about a kilobyte, so the refusal shows that the size after unpacking
  // counts.
  EXPECT_EQ(statusOf("POST", 1'000'000), 413);
  // The method is refused first, whatever the size of the body.
  EXPECT_EQ(statusOf("PATCH", 1'000'000), 405);
}

}  // namespace
