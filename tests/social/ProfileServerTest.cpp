/*
 * Asks the server for profiles, lists and emblems as a client would and checks the answers,
 * without any screen. Matches, events and goods are put in directly through the players, and the
 * answers are then read with `At`, by keys and places. The calendar matters throughout: a season
 * lasts a week, and moving the date past a Monday closes it and hands out what it has earned.
 * `ann` is at hand in each test of the fixture, and further people are made where needed.
 */
#include "backend/commands/Achievements.h"
#include "backend/commands/missions/Missions.h"
#include "backend/commands/shop/Shop.h"
#include "backend/pictures/Flags.h"
#include "tests/game/ServerTest.h"
#include "tests/social/Results.h"

namespace {

using namespace Backend;
using Results::Computer;
using Results::Win;
using testing::HasSubstr;
using testing::Not;

// Keys, and numbers for the places in lists. Null where there is nothing.
template <class Step, class... Rest>
Value At(const Value& value, Step step, Rest... rest) {
  // Stays null if the value is of the wrong kind, the key is missing or the list is too short. The
  // remaining steps then run on null and give null again, so a long path needs no checks between.
  // A place must be an `int`, as any other type is taken for a key.
  Value inner;
  if constexpr (std::is_same_v<Step, int>) {
    if (const auto* list = value.If<ValueList>(); list && step < list->Count()) inner = (*list)[step];
  } else if (const auto* object = value.If<ValueDictionary>()) {
    inner = object->Get(step);
  }
  if constexpr (sizeof...(rest) == 0)
    return inner;
  else
    return At(inner, rest...);
}

struct ProfileServer : ServerTest {
  Person& ann = NewPerson();
};

// Bob asks about Ann: her two wins and the friendly one make 3, while her loss in the other mode
// counts there and not among the classic ones.
TEST_F(ProfileServer, DetailsCountAllMatchesAlsoFriendlyOnes) {
  Person& bob = NewPerson("de");
  Win(ann.player, bob.player, 2);
  Win(bob.player, ann.player, 1, {.mode = Mode::HeadToHead});
  Win(ann.player, bob.player, 1, {.friendly = true});
  // Four cups of 10 points give 40. The fifth place adds to the score but to neither count of
  // places.
  for (const int place : {1, 2, 2, 5}) Server().events.Tell(CupEnded{ann.player, "daily", place, 10});
  Goods legends;
  for (const Card* card : AllCards())
    if (card->IsCollection("legends")) legends.cards.push_back(card->id());
  ann.player.Grant(legends);
  SetCalendar("2026-03-13 10:00");
  // A second copy, two days after the set was complete, must not move the date of completion.
  ann.player.Grant({.cards = {legends.cards[0]}});

  const Value details = bob.Ask("User.Details", {{"uid", ann.player.uid}}).Get("details");
  EXPECT_EQ(At(details, "user", "uid"), Value(ann.player.uid));
  for (const auto& [key, amount] : {std::pair{"challenges_won", 3},
                                    {"challenges_lost", 0},
                                    {"cup_score", 40},
                                    {"cups_first", 1},
                                    {"cups_second", 2}})
    EXPECT_EQ(At(details, "stats_classic", key), Value(amount)) << key;
  EXPECT_EQ(At(details, "stats_h2h", "challenges_lost"), Value(1));
  EXPECT_EQ(At(details, "collections", 0, "completed_at"), Value());
  EXPECT_EQ(At(details, "collections", 1, "completed_at"), Value("11.3.26"));
  EXPECT_TRUE(bob.IsRefused("User.Details", {{"uid", "nobody"}}, "profile.unknown_player"));
}

TEST_F(ProfileServer, APlayerIsToldHisRankWhenItChanges) {
  ann.Connect();
  // This message comes with connecting. The next one has to come by itself after the win, since
  // Ann asks for nothing in between.
  const Value unlisted = At(ann.Await("Me.User"), "tracking", "rank");
  EXPECT_EQ(unlisted, Value(301));
  Win(ann.player, Player(Server(), ComputerPlayers()[0].uid), 1, {.occasion = Occasion::ChosenComputer});
  ASSERT_EQ(ann.player.Level(Mode::Classic), 1) << "a new level would be told anyway";
  EXPECT_LT(At(ann.Await("Me.User"), "tracking", "rank").As<int>(), 301);
}

TEST(Flags, EveryComputerPlayerHasHis) {
  const auto flags = Pictures::DrawFlags();
  for (const ComputerPlayer& computer : ComputerPlayers())
    ASSERT_TRUE(flags.ContainsKey(computer.country)) << computer.country;
}

TEST_F(ProfileServer, TheListsHoldHisOwnRowsOfOneSeasonNewestFirst) {
  const Player gone = Server().players.Create();
  // Kept now, because the account is removed below while the match must go on showing the name.
  const std::string name = gone.Name();
  Win(ann.player, Computer(gone), 8);
  Win(gone, ann.player, 1, {.friendly = true});
  Server().players.Remove(gone);
  // Redeemed in this order, so the list gives them the other way round: the pack, the card, and
  // the welcome code last.
  for (const std::string& code :
       {std::string("welcome"), PrintedCodes(Server())[0], PrintedCodes(Server())[6]})
    ann.Ask("Code.Redeem", {{"code", code}});
  Achieve(ann.player, {.key = "once", .type = "coin", .args = {"Hat-trick"}});  // older files hold only words
  Achieve(ann.player, {.key = "star", .type = "coin", .args = {Phrase("solo.stars.1", {{"level", 3}})}});
  Server().events.Tell(TaskDone{ann.player, "task", 40, {600}});
  // Two Mondays later: the week of the matches and the running one make two seasons, the oldest
  // first. The restart shows that all of it is read back from what was saved.
  SetCalendar("2026-03-24 10:00");
  Restart();
  ann.Connect();

  const Value seasons = ann.Ask("UserProfile.Hub").Get("seasons");
  ASSERT_EQ(seasons.As<ValueList>().Count(), 2) << "he has nothing from the week between";
  EXPECT_EQ(At(seasons, 0, "reached_level_classic"), Value(4));
  EXPECT_EQ(At(seasons, 0, "num_played_matches"), Value(9));
  EXPECT_EQ(At(seasons, 1, "reached_level_classic"), Value(1));
  EXPECT_EQ(At(seasons, 1, "num_played_matches"), Value(0));
  const auto page = [&](Person& person, const std::string& list, int number = 1) -> Value {
    return person.Ask("UserProfile.Get" + list,
                      {{"season_uid", At(seasons, 0, "season_uid")}, {"page", number}});
  };

  const Value latest = At(page(ann, "PlayedMatches"), "played_matches", 0);
  EXPECT_EQ(At(latest, "friendly"), Value(true));
  EXPECT_EQ(At(latest, "date"), Value("11 Mar, 10:00"));
  // Ann's side comes first in her own list, although `Win` was given the other player first. She
  // scored one goal and lost.
  EXPECT_EQ(At(latest, "teams", 0, "score"), Value(1));
  EXPECT_EQ(At(latest, "teams", 1, "user", "label"), Value(name));
  EXPECT_EQ(At(latest, "teams", 1, "won"), Value(true));
  // Nine matches at eight a page make two pages, so a number far too high leads to the second,
  // with one match on it.
  const Value last = page(ann, "PlayedMatches", 99);
  EXPECT_EQ(At(last, "page", "current"), Value(2));
  EXPECT_EQ(At(last, "played_matches").As<ValueList>().Count(), 1);

  const Value codes = At(page(ann, "EnteredCodes"), "entered_codes");
  EXPECT_EQ(At(codes, 0, "type"), Value("Pack"));
  EXPECT_GE(ann.player.Copies(At(codes, 1, "card_image").As<int>()), 1);  // a pack may hold it as well
  EXPECT_EQ(At(codes, 2, "code"), Value("WELCOME"));
  EXPECT_EQ(At(codes, 2, "card_image"), Value());
  // The same entry reads differently by the language of the connection, because a phrase is put
  // into words only when asked for. Plain words stay as they are.
  for (const auto& [language, star] :
       {std::pair{"en", "Saga level 3: one star"}, {"de", "Saga-Level 3: ein Stern"}}) {
    ann.Connect(language);
    const Value earned = At(page(ann, "Achievements"), "achievements");
    EXPECT_EQ(At(earned, 0, "name"), Value(star));
    EXPECT_EQ(At(earned, 1, "name"), Value("Hat-trick"));
  }
  EXPECT_EQ(At(page(ann, "CompletedDailyTasks"), "completed_daily_tasks", 0, "reward_cards"),
            Value(std::vector{600}));
  // The season is taken from Ann's list, and a newcomer who has nothing in it gets an error, not
  // an empty page.
  EXPECT_NE(At(page(NewPerson(), "PlayedMatches"), "error"), Value());
}

// An emblem's layer in the form that a client sends. The icons below take two colors where
// background and shape take one.
Value Layer(const char* uid, const char* option, std::vector<int> colors, const char* url = "") {
  return ValueDictionary{{"uid", uid},
                         {"option", ValueDictionary{{"uid", option}, {"colors", colors}, {"url", url}}}};
}
const Value Background = Layer("background", "background_plain", {1}),
            Shape = Layer("shape", "shape_crest", {2});

// Puts the layer between the two that no emblem can do without. Given `Shape` itself, it makes an
// emblem with two shapes.
ValueDictionary With(const Value& layer) { return {{"layers", ValueList{Background, layer, Shape}}}; }

TEST_F(ProfileServer, AnEmblemIsMadeOfWhatIsOffered) {
  // In turn: no shape, no background, two shapes, an icon that does not exist, a shape in the
  // place of an icon, one color too few, and a color one above the highest, 0xFFFFFF.
  const ValueDictionary wrong[] = {{{"layers", ValueList{Background}}},
                                   {{"layers", ValueList{Shape}}},
                                   With(Shape),
                                   With(Layer("icon", "icon_unicorn", {1, 2})),
                                   With(Layer("icon", "shape_round", {1, 2})),
                                   With(Layer("icon", "icon_fox", {1})),
                                   With(Layer("icon", "icon_fox", {1, 0x1000000}))};
  for (const ValueDictionary& request : wrong)
    EXPECT_TRUE(ann.IsRefused("Me.SaveEmblem", request, "account.bad_emblem")) << ToText(request);

  const Value lion = Layer("icon", "icon_lion", {1, 2});
  EXPECT_TRUE(ann.IsRefused("Me.SaveEmblem", With(lion), "profile.locked.refusal"));
  // Writes the locked icon past the check. What a player wears already he may save again, even if
  // he has not earned it.
  ann.player.SetFact("emblem_layers", With(lion).At("layers"));
  EXPECT_TRUE(ann.Ask("Me.SaveEmblem", With(lion)).Has("emblem")) << "he wears it already";

  // The request is accepted but the stars are left out, as only the server gives them.
  EXPECT_THAT(ToText(ann.Ask("Me.SaveEmblem", With(Layer("deco", "deco_stars3", {1, 2}))).At("emblem")),
              Not(HasSubstr("deco")));
  // The address of a picture is written by the server, whatever the request says.
  EXPECT_THAT(ToText(ann.Ask("Me.SaveEmblem", With(Layer("icon", "icon_ball", {}, "file:///etc/passwd")))),
              testing::AllOf(HasSubstr(Server().Address()), Not(HasSubstr("passwd"))));
}

TEST_F(ProfileServer, LockedIconsAreEarnedAndAWonDivisionBringsAStar) {
  Server().eventful = true;
  std::vector<std::string> earned;
  Server().events.On<Achieved>([&](const Achieved& event) {
    if (event.achievement.type == "emblem_option")
      earned.push_back(At(event.achievement.emblemOption, "option", "uid").As<std::string>());
  });
  // Asks by really saving, so a yes also changes the emblem. As a worn icon may always be saved
  // again, each one has to be refused before it is earned for the yes to prove anything.
  const auto mayWear = [&](const char* icon) {
    return ann.Ask("Me.SaveEmblem", With(Layer("icon", icon, {1, 2}))).Has("emblem");
  };

  // Nine wins are not enough for the lion. The tenth, in the other mode, brings it.
  Win(ann.player, Computer(ann.player), 9);
  EXPECT_FALSE(mayWear("icon_lion"));
  Win(ann.player, Computer(ann.player), 1, {.mode = Mode::HeadToHead});
  EXPECT_TRUE(mayWear("icon_lion"));

  EXPECT_FALSE(mayWear("icon_castle"));
  // The win above has already paid some experience, so only the rest up to level 5 is granted.
  ann.player.Grant({.headToHeadXp = XpForLevel(5) - ann.player.Xp(Mode::HeadToHead)});
  EXPECT_TRUE(mayWear("icon_castle"));

  ann.player.Grant({.classicXp = 5000});
  EXPECT_FALSE(mayWear("icon_crown"));
  // The experience alone does not bring the crown. It takes the end of the week, when the division
  // is won, and the star is then added to an emblem that was saved without one.
  SetCalendar("2026-03-16 00:00");
  EXPECT_TRUE(mayWear("icon_crown"));
  EXPECT_THAT(ToText(ann.player.User()), HasSubstr("deco_stars1"));
  // Each icon is told once and in the order in which it was earned, although it was asked for
  // several times.
  EXPECT_THAT(earned, testing::ElementsAre("icon_lion", "icon_castle", "icon_crown"));
}

}  // namespace
