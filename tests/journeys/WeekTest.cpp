/*
 * Plays one player's week through the program's own screens and then compares the figures shown
 * there with the ledger. Small helpers wrap clicks, waits and matches, and the test at the end
 * strings them together: guest tour, account, pack, lineup, training, matches, a cup, a friend,
 * and then two jumps of the calendar across a change of division. Click clears popups that opened
 * by themselves before it acts, while Do goes straight to its target. The order matters, since
 * later steps use the account, the cards and the match count that earlier ones left.
 */
#include "backend/catalogue/Cards.h"
#include "backend/commands/Onboarding.h"
#include "backend/commands/standings/Standings.h"
#include "cards/shared/views/CardPicker.h"
#include "collection/binder/views/Album.h"
#include "collection/lineups/Controllers.h"
#include "meta/achievements/AchievementViews.h"
#include "shop/hub/Coins.h"
#include "shop/hub/HubView.h"
#include "social/userinfo/views/OwnProfile.h"
#include "tests/backend/Books.h"
#include "tests/match/PlayedMatchTest.h"

namespace {

// Nothing is given to this player, and nobody decides a match for him. The test only moves the calendar.
class WeekTest : public PlayedMatchTest {
 protected:
  void SetUp() override {
    eventful = true;
    Start();
  }

  // Closes all popups that have opened by themselves.
  void SeeAll() {
    // Each pass handles at most one popup and then looks again, because closing one can uncover
    // another; the first pass that finds nothing returns. any_of stops at the first button that
    // was pressed.
    for (int popups = 0; popups < 30; ++popups) {
      if (Presses("OpenPack")) Do("wait 1", "click Continue");
      // It is still coming, or a click that was meant for something else has opened it.
      else if (Sees("PackOpening"))
        Do("wait 1"), Presses("Continue");
      else if (Find<Achievements::Views::TransientAchievementView>())
        Do("wait 2");
      else if (!std::ranges::any_of(std::array{"CloseAnnouncement", "CloseChallenge", "ConfirmAchievement",
                                               "CloseAchievement", "NotNow", "RefuseChallenge"},
                                    [&](const char* button) { return Presses(button); }))
        return;
    }
    FAIL() << "the popups don't end";
  }
  // Clears the popups before each single target and not just once, as a click may bring up a new
  // one: Click("Binder", "league") runs SeeAll, Binder, SeeAll, league. A popup that is itself the
  // target must go through Do instead.
  template <class... Targets>
  void Click(const Targets&... targets) {
    ((SeeAll(), Do(std::string("click ") + targets)), ...);
  }
  // Takes at most four steps back. Popups and whatever CloseClassic or CloseHeadToHead closes may
  // still be open at home, so they go before the place is checked.
  void GoBackHome() {
    for (int screens = 0; screens < 4 && Place() != Home; ++screens) Click("Back");
    SeeAll();
    if (!Presses("CloseClassic")) Presses("CloseHeadToHead");
    ASSERT_EQ(Place(), Home);
  }
  // In long frames, for what only waits.
  void Await(const std::function<bool()>& holds) {
    for (int frame = 0; !holds(); ++frame) {
      // 1600 frames of 0.25 are 400 seconds of game time. Throwing, unlike a fatal assertion, also
      // leaves the helpers that called this one.
      if (frame == 4 * 400) throw std::runtime_error("waited in vain at " + Place());
      program->journey.Frame(0.25);
    }
  }

  // Handles both ways a match can look: PlayToTheEnd does one that opens on the pitch, while one
  // with hand cards is played here by dragging a card each second, until the result shows or 300
  // turns are over.
  void PlayMatch() {
    Await([&] { return Place() == Pitch || Sees("HandCard"); });
    if (Place() == Pitch) PlayToTheEnd();
    for (int seconds = 0; seconds < 300 && Place() != Result; ++seconds) {
      if (const Object* card = Scene::Current().Find("HandCard")) {
        const float height = static_cast<float>(program->runtime.System<Screen>().Height());
        // All points are worked out before the first step runs, so the drag stays tied to where
        // the card lay, and card isn't read again once it may have gone. At a height of 1080 the
        // offsets are 54 and then 540.
        for (const auto& step : {"press " + PointOf(*card), "move " + PointOf(*card, {0, height / 20}),
                                 "move " + PointOf(*card, {0, height / 2}), std::string("release")})
          Step(step);
      }
      Step("wait 1");
    }
    ++matches;
    ASSERT_EQ(Place(), Result);
  }
  void PlayAndLeave() {
    PlayMatch();
    Do("wait 1");
    Click("Continue");
  }
  void PlayInTheLobby(const char* mode, const char* way) {
    Click(mode, way);
    Do("wait 8", "click Confirm");
    PlayAndLeave();
    GoBackHome();
  }

  // The open picker's first card that is wanted; 0 when no page has one.
  int Pick(const std::function<bool(int)>& isWanted = [](int) { return true; }) {
    using namespace Shared::Views::CardPicker;
    // The cells are fetched anew for each page. Whether NextPage could be pressed is ignored, so a
    // last page is simply read again until the twenty turns are over.
    for (int page = 0; page < 20; ++page) {
      for (auto* cell : Find<PickCardExplorerMapping>()->ItemsHolder->GetAllInChildren<CardMapping>()) {
        const int id = cell->Card->CardImage->Card()->id();
        if (cell->SilentBackground->ActiveSelf() || !isWanted(id)) continue;
        ClickOn(*cell);
        return id;
      }
      Presses("NextPage");
    }
    Do("click ClosePicker");
    return 0;
  }

  // A sum over no rows is NULL in SQL, which coalesce turns into 0. The card stays 0 for kinds
  // that aren't about a card, such as coins.
  std::int64_t Ledger(const std::string& kind, int card = 0) {
    return Server().database.Number(
        "SELECT coalesce(sum(change), 0) FROM ledger WHERE player = ? AND kind = ? AND card = ?",
        {Uid(), kind, card});
  }
  // Keeps only the digits, so "1,250 XP" gives 1250. A sign is lost too, two numbers in one label
  // run together, and a label without digits makes stoll throw.
  static std::int64_t NumberIn(const Label& label) {
    std::string digits = label.Text();
    std::erase_if(digits, [](char letter) { return !std::isdigit(letter); });
    return std::stoll(digits);
  }

  void TakeTheTour() {
    Do("click Guest");
    Await([&] { return Sees("OpenPack"); });
    // Do and not Click: SeeAll presses OpenPack by itself, and the click meant for it would come
    // too late.
    Do("click OpenPack", "wait 1", "click Continue");
    Click("ContinueTour", "ActivateCards", "Back", "Binder", "league", "Back", "Classic", "TrainClassic",
          "Challenge");
    PlayAndLeave();
    Click("LineupsTitle", "Back", "Profile", "EditEmblem", "Back");
    while (Sees("ContinueTour") && !HasFailure()) Click("ContinueTour");
    ASSERT_TRUE(Backend::IsPastTour(Me()));
  }

  // Returns only cards that weren't among the player's before. Further copies of known ones don't
  // count, so the set can be empty.
  std::set<int> BuyAPack() {
    const auto before = Me().Cards();
    Click("Store");
    const auto& buy = *Scene::Current()
                           .FindAll<Shop::Views::Marketplace::Items::ItemMapping>()
                           .at(3)
                           ->PriceCoins->BuyButton;
    // Scrolls until the button's centre is at least 200 above the lower edge, with 30 turns as the
    // limit.
    for (int turns = 0; turns < 30 && Journey::CentreOf(buy.GetObject()).y < 200; ++turns)
      Do("move 960 600", "wheel -2");
    ClickOn(buy);
    Do("wait 3", "click Continue");
    GoBackHome();
    std::set<int> fresh;
    for (const auto& [card, copies] : Me().Cards())
      if (!before.contains(card)) fresh.insert(card);
    return fresh;
  }

  void LineUpOneOf(const std::set<int>& cards) {
    Click("LineupsTitle", "Edit", "Autocomplete", "Highest card sum, for Head-to-head", "Yes");
    const auto slots = [&] {
      return Get<Lineups::Controllers::IEditOrCreateLineupController>()->EditLineup()->slots();
    };
    const auto isNew = [&](int card) { return cards.contains(card); };
    // If Autocomplete has already chosen a new card, the loop does nothing. Otherwise the filled
    // slots are tried in turn: where the picker has no new card, Pick closes it and the next slot
    // follows. The slots are read afresh each time, as a pick can change them.
    for (int slot = 0; slot < 16 && std::ranges::none_of(slots(), isNew); ++slot) {
      if (slots()[slot] <= 0) continue;
      Click(std::to_string(slot));
      Pick(isNew);
    }
    EXPECT_TRUE(std::ranges::any_of(slots(), isNew));
    Click("Save");
  }

  void PlayACup() {
    Click("Classic", "Cups", "Open cups");
    // The condition does some of the work: it presses Join on each frame until the dashboard is
    // reached.
    Await([&] {
      Presses("Join");
      return Place() == "Dashboard, Cup";
    });
    const int before = matches;
    // Being at the dashboard isn't enough to be out of the cup, the player must also be free.
    // Until then the loop waits for the next pitch.
    const auto isOut = [&] { return Me().IsFree() && Place() == "Dashboard, Cup"; };
    while (Await([&] { return Place() == Pitch || isOut(); }), !isOut() && !HasFailure()) PlayMatch();
    EXPECT_GT(matches, before);
    Do("wait 1");
    GoBackHome();
  }

  void MeetAFriend() {
    Click("Friends", "Requests");
    Click("AcceptRequest");
    while (Presses("AcceptRequest")) continue;
    Click("CloseRequests", "CloseFriends");
    // From here to the match no popups may be cleared, since SeeAll would press CloseChallenge or
    // RefuseChallenge and so turn the friend down.
    Await([&] { return Sees("AcceptChallenge"); });
    Do("wait 1", "click AcceptChallenge", "click BeReady");
    PlayAndLeave();
    GoBackHome();
  }

  bool WouldRise() {
    const Backend::Season season = Server().Feature<Backend::Seasons>().Running();
    return std::ranges::any_of(TableOf(Server(), *DivisionOf(Me()), season),
                               [&](const auto& row) { return row.player == Me() && row.Rises(); });
  }

  void ExpectFiguresOfTheLedger() {
    SeeAll();
    EXPECT_EQ(UnbalancedHoldings(Server().database), 0);
    EXPECT_EQ(NumberIn(*Find<Shop::Views::MyCoinsBox::MyCoinsBoxMapping>()->Coins), Ledger("coins"));
    int collected = 0, all = 0;
    // A card counts once, however many copies there are, and only if its changes add up to more
    // than 0. The percentage below is cut and not rounded: 7 of 30 gives 700 / 30 = 23.
    for (const Backend::Card* card : Backend::AllCards()) {
      all += card->IsCollection("league");
      collected += card->IsCollection("league") && Ledger("card", card->id()) > 0;
    }
    Click("Binder", "league");
    EXPECT_EQ(NumberIn(*Find<VirtualBinder::Views::Percentage::PercentageMapping>()->PercentageValueText),
              100 * collected / all);
    Click("Profile");
    const auto& details = *Find<UserInfo::Views::OwnProfile::OwnProfileMapping>()->UserDetails;
    // The line break and the space fence the number in, so that 7 isn't found in 17 or 70.
    EXPECT_THAT(Find<UserInfo::Views::CollectionProgressEntryMapping>()->CollectionProgressText->Text(),
                testing::HasSubstr("\n" + std::to_string(collected) + " "));
    EXPECT_EQ(NumberIn(*details.SecondModeStats->CurrentXpText), Ledger("head_to_head"));
    EXPECT_EQ(NumberIn(*details.ClassicStats->CurrentXpDivisionText), Ledger("classic"));
    // The oldest season is the last.
    const auto seasons = Scene::Current().FindAll<UserInfo::Views::OwnProfile::SeasonMapping>();
    // Must hold on the second call too, as no match is played between the two.
    EXPECT_EQ(NumberIn(*seasons.back()->MatchesText), matches);
  }

  // Raised by PlayMatch for every kind of match, because the profile's figure for the season is
  // expected to take in all of them.
  int matches = 0;
};

}  // namespace

TEST_F(WeekTest, FromAnEmptyFolderToTheNextDivision) {
  // A fatal assertion in a helper ends only that helper. The macro ends the test as well, before
  // later clicks go to the wrong screen.
  ASSERT_NO_FATAL_FAILURE(TakeTheTour());
  Click("UseCode");
  Do("wait 2");
  Click("Done");
  ASSERT_NO_FATAL_FAILURE(GoBackHome());

  Click("Connect", "WithSignup");
  EnterAccount("Mira");
  CompleteNewAccount();
  ASSERT_FALSE(Me().IsGuest());

  std::set<int> bought;
  ASSERT_NO_FATAL_FAILURE(bought = BuyAPack());
  ASSERT_NO_FATAL_FAILURE(LineUpOneOf(bought));
  Click("Training", "ChoosePlayer");
  Pick();
  Click("ChooseTraining");
  Pick();
  Click("StartTraining");
  EXPECT_TRUE(Shows("training.in_progress.title"));
  ASSERT_NO_FATAL_FAILURE(GoBackHome());

  ASSERT_NO_FATAL_FAILURE(PlayInTheLobby("Head-to-head", "PlayHeadToHead"));
  Click("Classic", "Saga", "Level1", "StartLevel");
  ASSERT_NO_FATAL_FAILURE(PlayAndLeave());
  ASSERT_NO_FATAL_FAILURE(GoBackHome());
  ASSERT_NO_FATAL_FAILURE(PlayACup());
  ASSERT_NO_FATAL_FAILURE(MeetAFriend());
  EXPECT_GT(Server().database.Number("SELECT sum(change) FROM ledger WHERE key LIKE '%daily/%/%'"), 0);

  const ValueDictionary emblem = Me().Emblem();
  Click("Profile", "EditEmblem", "icon_fox", "SaveEmblem");
  EXPECT_NE(Value(Me().Emblem()).ToString(), Value(emblem).ToString());
  ASSERT_NO_FATAL_FAILURE(GoBackHome());
  Click("Binder", "league", "Screenshot");
  EXPECT_TRUE(Shows("screenshots.saved"));

  SetCalendar("2026-03-15 20:00");
  Start();
  ASSERT_EQ(DivisionOf(Me()), &Backend::Division::Last());
  // Plays on only while the table wouldn't lift the player, with 90 matches as the limit. The
  // level check after the next jump tells whether it was enough.
  for (int more = 0; more < 90 && !WouldRise(); ++more)
    ASSERT_NO_FATAL_FAILURE(PlayInTheLobby("Classic", "PlayClassic"));
  ExpectFiguresOfTheLedger();

  // From Sunday evening to Monday morning: the division has to change with the new week, and the
  // figures must still fit the ledger.
  SetCalendar("2026-03-16 08:00");
  Start();
  EXPECT_EQ(DivisionOf(Me())->level, 3);
  ExpectFiguresOfTheLedger();
}
