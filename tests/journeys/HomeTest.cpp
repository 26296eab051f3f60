/*
 * Walks through the menus around the home screen as a guest and checks that they lead back, that
 * the keyboard finds its place again and that nothing piles up. The fixture starts the game and
 * signs a guest in before a test begins; from then on Do plays the user's steps, while Server and
 * Me act from the other end by dropping connections, changing answers or pushing messages. Several
 * tests call Start again to see what outlives a restart.
 */
#include <malloc.h>

#include <functional>
#include <tuple>

#include "account/profile/views/UsernameGenerator.h"
#include "engine/device/Desktop.h"
#include "engine/resources/Resources.h"
#include "engine/ui/KeyboardFocus.h"
#include "engine/ui/Reach.h"
#include "meta/appheader/AppHeaderActions.h"
#include "meta/appheader/AppHeaderView.h"
#include "meta/xpprogress/XpProgressBoxView.h"
#include "shell/mainmenu/Home.h"
#include "tests/game/Census.h"
#include "tests/game/JourneyTest.h"

using Backend::Intervention;

// Journeys that begin on the home screen.
class HomeTest : public JourneyTest {
 protected:
  HomeTest() {
    Start();
    PlayAsGuest();
  }
  void PlayAsGuest() {
    Do("click Guest");
    EXPECT_EQ(Place(), Home);
  }
  // Counts the whole tree, one for an object plus all that hang below it. The lambda is held in a
  // std::function so that it can call itself.
  int Objects() {
    const std::function<int(const std::vector<Object*>&)> count = [&](const std::vector<Object*>& objects) {
      int all = 0;
      for (const Object* object : objects) all += 1 + count(object->Children());
      return all;
    };
    return count(program->runtime.System<Scene>().Roots());
  }
  bool IsGuest() { return Server().players.Find(Uid())->IsGuest(); }
};

TEST_F(HomeTest, ALostConnectionIsFoundAgain) {
  const std::string uid = Uid();
  // Whatever was going on when the connection broke, the outcome is the same: a notice, and after
  // Ok the home screen with the same player.
  const auto lose = [&](const char* last) {
    SCOPED_TRACE(last);
    program->journey.Do(last);  // and at once, while the game is still busy with it
    Server().realtime.DropAll();
    Do("wait 1");
    EXPECT_TRUE(Shows("sf_error.error_type.connectionLost"));
    Do("click Ok");
    EXPECT_EQ(Place(), Home);
    EXPECT_EQ(Uid(), uid);
  };
  lose("wait 60");
  lose("click Rules");
  Do("click More");
  lose("click Settings");

  // A request that will never be answered holds nothing up.
  Get<Qel::Suspending::ISuspender>()->Delay(this, false);
  lose("wait 1");
}

TEST_F(HomeTest, AButtonMayBePressedWhileItsScreenGoes) {
  // Tries the press at twenty points of the change of screens, after 0, 2, 4 and so on up to 38
  // frames. Wherever it lands, the way back has to lead home.
  for (int frames = 0; frames < 40; frames += 2) {
    program->journey.Do("click Rules");
    for (int i = 0; i < frames; ++i) program->journey.Frame();
    try {
      program->journey.Do("press ActivateCards");
    } catch (const JourneyError&) {  // it is gone already, or behind the blocker
    }
    // Lets go of the button in any case, since the press may have succeeded.
    Do("release", "click Back");
    ASSERT_EQ(Place(), Home);
  }
}

TEST_F(HomeTest, WhereThePlayerIsNotLetInHeIsToldSo) {
  // The refused login is prepared five times and the others once. An answer held back until
  // released stands for a server that stays silent, and it has to end in the same notice as a
  // refusal.
  const struct {
    const char* command;
    Intervention answer;
    int times;
  } cases[] = {
      {"login", {.error = "full"}, 5},
      {"login", {.delay = Intervention::UntilReleased}, 1},
      {"GameConfig", {.error = "closed"}, 1},
      {"ClientReady", {.delay = Intervention::UntilReleased}, 1},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.command);
    // The parentheses matter: they make a list of that many equal answers, where braces would list
    // the arguments themselves.
    Start(Answers(each.times, {each.command, each.answer}));
    Do("wait 30");
    EXPECT_TRUE(Shows("sf_error.error_type.connectionLost"));
    Do("click Ok");
    EXPECT_EQ(Place(), StartScreen) << "there is no use in trying again by itself";
    // The prepared answers are used up by now, so signing in works again and the next case begins
    // from home.
    PlayAsGuest();
  }
}

TEST_F(HomeTest, AnotherLanguageIsThereAtOnceAndStays) {
  Do("click More", "click Settings", "click Language", "click Deutsch", "click Yes");
  EXPECT_EQ(Place(), Home);
  // The second start has to find the language saved by the first.
  Start();
  EXPECT_EQ(Get<Qel::I18n::IBabel>()->CurrentLocale().QelValue, "de");
  EXPECT_TRUE(Shows("main_menu.lineups"));
}

TEST_F(HomeTest, WhoWantsAnotherNameIsAskedOnce) {
  Do("click More", "click Settings", "click NewName");
  EXPECT_EQ(Place(), "Start, UsernameGenerator");
  using Profile::Views::UsernameOptionMapping;
  const auto options = program->runtime.System<Scene>().FindAll<UsernameOptionMapping>();
  // Four names are on offer. The third is picked by its label, since the names themselves aren't
  // known beforehand.
  ASSERT_EQ(options.size(), 4u);
  const std::string name = options[2]->Label->Text();
  Do("click " + name, "click Confirm");
  EXPECT_EQ(Place(), Home);
  Do("click More", "click Settings");
  EXPECT_TRUE(Shows(Get<Qel::I18n::IBabel>()->Get("settings.change_username.info", "username", name)));
  // After the connection is lost and found the player lands at home and not at the choice of
  // names, so the question doesn't come back.
  Server().realtime.DropAll();
  Do("wait 1", "click OK");
  EXPECT_EQ(Place(), Home);
}

TEST_F(HomeTest, CreditsLeadToPagesAndWebSites) {
  std::vector<std::string> opened;
  // Takes the place of the program launcher and notes the last argument, which is the address to
  // open, so no browser starts during the test.
  program->runtime.System<Desktop>().launch = [&](const auto& command) { opened.push_back(command.back()); };
  Do("click More", "click Credits", "click Velora", "click Tarvisk", "click Contact");
  EXPECT_THAT(opened,
              testing::ElementsAre(testing::EndsWith("/pages/website"), testing::EndsWith("/pages/studio"),
                                   Server().Address() + "/pages/en/contact"));
  // Unlike the three before, the terms open inside the game and Back returns to the credits.
  Do("click Terms");
  EXPECT_TRUE(Shows("signup.terms.show.conditions_of_use"));
  Do("click Back");
  EXPECT_EQ(Place(), "Dashboard, Credits");
}

TEST_F(HomeTest, KeysGoIntoTheMenuBehindMoreAndBackToItsButton) {
  KeyboardFocus& focus = program->runtime.System<KeyboardFocus>();
  Object& more = *Scene::Current().Find("More");
  focus.GoTo(more);
  // Return opens the menu and Tab has to go to an entry inside it, not to a button that lies
  // behind.
  Do("key Return", "key Tab");
  ASSERT_TRUE(focus.Selected());
  EXPECT_TRUE(focus.Selected()->GetInParents<MainMenu::Views::MoreMenuMapping>());
  Do("key Escape");
  EXPECT_EQ(focus.Selected(), &more);
  // After clicks with the mouse Return must not press More, though the keys were last on it.
  Do("click More", "click CloseMore", "key Return");
  EXPECT_FALSE(Sees("CloseMore")) << "who clicks doesn't see what the keys would press";
  Do("click More");
  focus.GoTo(*Scene::Current().Find("Credits"));
  Do("key Return");
  EXPECT_EQ(Place(), "Dashboard, Credits");
  Do("key Escape", "wait 0.5");
  ASSERT_TRUE(focus.Selected());
  // The entry that led to the credits is in a menu that has closed, so the keys go to the button
  // that opens it.
  EXPECT_EQ(focus.Selected()->name, "More");
}

TEST_F(HomeTest, TheMenuBehindMoreFitsTheWindowWithAllOnOffer) {
  Do("click More");
  // Switches on the entries that are hidden for this player too, to get the menu at its longest.
  for (const Button* entry :
       Find<MainMenu::Views::MoreMenuMapping>()->GetObject().GetAllInChildren<Button>(true))
    entry->GetObject().SetActive(true);
  Do("wait 0");
  // Heights count from the top, so a smaller y than the window's height means that the close
  // button can still be reached.
  EXPECT_LT(Journey::CentreOf(*Scene::Current().Find("CloseMore")).y,
            program->runtime.System<Screen>().Height());
}

TEST_F(HomeTest, EveryWayFromHomeLeadsBackOrStaysThere) {
  // A row is clicked from left to right and has to end at home, where the next one begins. The
  // trace names the row by its first step.
  const std::vector<const char*> ways[] = {
      {"Store", "Back"},
      {"Binder", "league", "Back"},
      {"Divisions", "Rules", "Back", "Back"},
      {"Ranking", "Back"},
      {"Rules", "Back"},
      {"UseCode", "Done", "Back", "ActivateCards", "Back"},
      {"Line-ups", "Back"},
      {"ShowMissions", "CloseMissions"},
      {"Weekly challenge", "CloseChallenge"},
      {"More", "Credits", "Back"},
      {"More", "Settings", "Back"},
      {"More", "CloseMore"},
      {"Classic", "Saga", "Back"},
      {"Classic", "PlayClassic", "Back"},
      {"Classic", "TrainClassic", "Back"},
      {"Head-to-head", "PlayHeadToHead", "Back"},
      {"Head-to-head", "TrainHeadToHead", "Back"},
      {"Head-to-head", "CloseHeadToHead"},
      {"Head-to-head", "HeadToHeadRules", "Back", "CloseHeadToHead"},
      {"Connect", "Back"},
  };
  for (const auto& way : ways) {
    SCOPED_TRACE(way[0]);
    for (const char* step : way) Do("click " + std::string(step), "wait 0.2");
    EXPECT_EQ(Place(), Home);
  }
}

TEST_F(HomeTest, APosterThatIsCalledBackWhileItGoesStays) {
  // The server answers the click on Classic with the other world while Escape already takes the
  // poster back. Classic must be there to press afterwards.
  Server().interventions.Next("Worlds.Enter",
                              {.change = [](ValueDictionary& answer) { answer["world"] = "head_to_head"; }});
  Do("click Classic", "key Escape");
  EXPECT_TRUE(Presses("Classic"));
}

TEST_F(HomeTest, AnAreaWithoutOneOfItsButtonsKeepsTheOthers) {
  Object& parent = Find<MainMenu::Views::HomeMapping>()->GetObject();
  auto& area = *Template::Copy(Resources::Current().Load<Template>("MainMenu/Centre"), &parent)
                    .Get<MainMenu::Views::ClassicCenterMapping>();
  // Stands for a layout that lacks one button. The view is added after that, so it meets the gap
  // while it sets itself up, and the line-ups button still has to work.
  area.ActivateCardsButton = nullptr;
  area.AddView<MainMenu::Views::ClassicCenterView>();
  area.LineupsButton->Click();
  Do("wait 1");
  EXPECT_EQ(Place(), "Dashboard, ManageLineups");
}

TEST_F(HomeTest, TheHeaderShowsThePlayerAndHisProgress) {
  EXPECT_TRUE(Shows(Me().Name()));
  // Two different amounts show whether the header follows the chosen world: 1250 appears with a
  // separator as "1,250 XP", and 200 in the other world fills half of the bar.
  Me().Grant({.classicXp = 1250, .headToHeadXp = 200});
  Do("click Classic");
  EXPECT_TRUE(Shows("1,250 XP"));
  Do("click CloseClassic", "click Head-to-head");
  const auto* box = Find<XpProgress::Views::XpProgressBoxMapping>();
  EXPECT_FLOAT_EQ(box->ProgressBar->Value(), 0.5f);
}

TEST_F(HomeTest, TheHeaderLeadsBackUnlessTheScreenHasAWayOfItsOwn) {
  Do("click More", "click Settings");
  int asked = 0;
  Lifetime lifetime;
  // With a handler of its own the screen stays where it is on Back, and the handler is called
  // instead.
  Get<AppHeader::Controllers::IAppHeaderActions>()->OnBack({lifetime, [&] { ++asked; }});
  Do("click Back");
  EXPECT_EQ(Place(), "Dashboard, Settings");
  EXPECT_EQ(asked, 1);
  Get<Qel::Sections::ISwitcher>()->Back();
  // The lifetime is still running here, so it is leaving the screen that has removed the handler:
  // on the second visit Back leads home and the count stays at one.
  Do("wait 1", "click More", "click Settings", "click Back");
  EXPECT_EQ(Place(), Home);
  EXPECT_EQ(asked, 1);
}

TEST_F(HomeTest, TheWayBackLeadsTheKeysToTheHeaderToo) {
  KeyboardFocus& focus = program->runtime.System<KeyboardFocus>();
  focus.GoTo(*Scene::Current().Find("OwnUser"));
  Do("key Return");
  ASSERT_NE(Place(), Home);
  // Tab moves the keys away from where they arrived. The way back still returns them to the button
  // they started from.
  Do("key Tab", "key Escape");
  EXPECT_EQ(Place(), Home);
  EXPECT_EQ(focus.Selected(), Scene::Current().Find("OwnUser"));
}

TEST_F(HomeTest, TheWayBackLeadsTheKeysThroughEachDialogThatTheyHaveLeft) {
  KeyboardFocus& focus = program->runtime.System<KeyboardFocus>();
  focus.GoTo(*Scene::Current().Find("Lineups"));
  Do("key Right");
  EXPECT_EQ(focus.Selected()->name, "Connect") << "the small button on it";
  // Looks the button up at each call instead of keeping a pointer while dialogs open and close.
  const auto mode = [&] {
    return &Find<MainMenu::Views::SelectH2HModeMapping>()->H2HModeButton->GetObject();
  };
  focus.GoTo(*mode());
  Do("key Return", "wait 0.5");
  focus.GoTo(*Scene::Current().Find("HeadToHeadRules"));
  Do("key Return", "key Escape", "wait 0.5");
  // The first Escape closes the rules and returns to the button inside the dialog, the second
  // closes the dialog and returns to the button that opened it.
  EXPECT_EQ(focus.Selected(), Scene::Current().Find("HeadToHeadRules"));
  Do("key Escape", "wait 0.5");
  EXPECT_EQ(focus.Selected(), mode());
}

TEST_F(HomeTest, TheKeysAreBackWhereTheyLeftFromAnotherSceneAndWithoutTheWayBack) {
  program->runtime.System<KeyboardFocus>().GoTo(*Scene::Current().Find("Connect"));
  // Joins place and selection into one text, so that a failure shows both, and says "nothing" if
  // no object is selected.
  const auto focus = [&] {
    const Object* const selected = program->runtime.System<KeyboardFocus>().Selected();
    return Place() + ", " + (selected ? selected->name : "nothing");
  };
  Do("key Return", "wait 0.5");
  EXPECT_NE(Scene::Current().Name(), "Dashboard");
  Do("key Escape", "wait 3");
  EXPECT_EQ(focus(), std::string(Home) + ", Connect");
  // RootAndTo jumps without leaving a way back. Home still has to remember where the keys were
  // when it was last left.
  for (const char* route : {"Credits", "World.Home"}) {
    Get<Qel::Sections::ISwitcher>()->RootAndTo(route);
    Do("wait 1");
  }
  EXPECT_EQ(focus(), std::string(Home) + ", Connect");
}

TEST_F(HomeTest, TheHeaderOffersWhatTheScreenAllows) {
  using namespace AppHeader::Views;
  const auto& header = *Find<AppHeaderMapping>();
  // Names the header's buttons that can be reached right now, in the order in which they hang in
  // the header. A space follows each name, also the last.
  const auto offered = [&] {
    const auto inReach = program->runtime.System<Reach>().Controls();
    std::string names;
    for (const Button* button : header.GetObject().GetAllInChildren<Button>())
      if (std::ranges::count(inReach, &button->GetObject())) names += button->GetObject().name + " ";
    return names;
  };
  EXPECT_EQ(offered(), "GetCoins Friends OwnUser ");
  // The second click finds the shop already open and must not stack another visit: a single Back
  // leads home.
  Do("click GetCoins", "click GetCoins");
  EXPECT_EQ(offered(), "Back GetCoins Friends OwnUser ");
  Do("click Back");
  EXPECT_EQ(Place(), Home);

  // On this screen the other buttons are out of reach, and a click on the tooltip tells the player
  // why.
  Get<Qel::Sections::ISwitcher>()->To("EditEmblem");
  Do("wait 0");
  EXPECT_EQ(offered(), "Back ");
  Do("click Tooltip");
  EXPECT_TRUE(Shows("main_menu.cannot_switch_menu"));
}

TEST_F(HomeTest, ABeginnerIsLedToAnAccountInsteadOfHisFriends) {
  // The setting arrives while the game is running, and the next click on Friends already has to
  // follow it.
  Me().Push("GameConfig", {{"beginners_mode", ValueDictionary{{"enabled", true}}}});
  Do("wait 0", "click Friends");
  EXPECT_EQ(Place(), "Start, QelConnect");
}

TEST_F(HomeTest, WhoLogsOutIsAskedOnceAndForgotten) {
  const std::string uid = Uid();
  Do("click More", "click LogoutAndDelete", "click No");
  EXPECT_EQ(Place(), Home);
  // No leaves the menu open, so the entry is clicked again without going through More.
  Do("click LogoutAndDelete", "click Yes");
  EXPECT_EQ(Place(), StartScreen);
  // A restart doesn't sign the player in by itself, and the next guest is somebody else, so
  // nothing of the old one was kept on the device.
  Start();
  EXPECT_EQ(Place(), StartScreen);
  PlayAsGuest();
  EXPECT_NE(Uid(), uid);
}

TEST_F(HomeTest, VisitsOfAScreenLeaveNothingBehind) {
  ExpectNothingLeftBehind(5, [this] { Do("click More", "click Settings", "click Back"); });
}

TEST_F(HomeTest, ManyRoundsLeaveNothingBehind) {
  // Counts the entries of a folder. Those under /proc/self are the open files and sockets and the
  // threads of this very process. Reading the folder opens a descriptor too, but it does so each
  // time and cancels out in the comparison.
  const auto entries = [](const char* folder) {
    return std::distance(std::filesystem::directory_iterator(folder), {});
  };
  // Logs out first and counts afterwards, so that the counts come from the start screen and can be
  // compared from round to round.
  const auto leave = [&] {
    Do("click More", "click LogoutAndDelete", "click Yes");
    EXPECT_EQ(Place(), StartScreen);
    return std::tuple(Objects(), entries("/proc/self/fd"), entries("/proc/self/task"));
  };
  const auto enter = [&] {
    Server().random.Seed(1);  // the same club each time, since the crest of each new one is kept
    PlayAsGuest();
  };
  leave();  // what is made once stays
  enter();
  // The second departure is the measure, as the first has already paid for what is made once.
  const auto before = leave();
  // The bytes that the allocator has handed out and not got back. Ten rounds may add less than
  // 262144 of them, about 26 KB a round.
  const std::size_t memory = mallinfo2().uordblks;
  for (int round = 0; round < 10; ++round) {
    enter();
    EXPECT_EQ(leave(), before) << "objects, files and sockets, threads";
  }
  // A context that stays behind would take far more. The server remembers a few players.
  EXPECT_LT(mallinfo2().uordblks, memory + 256 * 1024);
}

TEST_F(HomeTest, AGuestLinksAnAccountOrIsTakenInByIt) {
  const std::string mira = Uid();
  Do("click Connect", "click WithSignup");
  EnterAccount("Mira");
  CompleteNewAccount();
  EXPECT_EQ(Place(), Home);
  // Signing up turns the guest into a full account under the same id, so what he has is kept.
  EXPECT_EQ(Uid(), mira);
  EXPECT_FALSE(IsGuest());

  Do("click More", "click AccountSettings");
  EXPECT_TRUE(Sees("Confirm"));
  EXPECT_FALSE(Sees("Cancel")) << "there is nothing to decide";
  Do("key Escape");
  EXPECT_FALSE(Sees("Confirm"));
  // This is the plain logout, which an account can come back from with its credentials.
  Do("click More", "click Logout");
  PlayAsGuest();
  EXPECT_NE(Uid(), mira);
  EXPECT_TRUE(IsGuest());
  const std::string guest = Uid();
  Do("click Connect", "click WithCredentials");
  EnterAccount("Mira");
  // Who declines stays the guest he was. After Yes further down the guest gives way to the
  // account, whose id is the one from the beginning.
  Do("click No", "click Ok", "click Back");
  EXPECT_EQ(Place(), Home);
  EXPECT_EQ(Uid(), guest);
  Do("click Connect", "click WithCredentials");
  EnterAccount("Mira");
  Do("click Yes");
  EXPECT_EQ(Place(), Home);
  EXPECT_EQ(Uid(), mira);
}
