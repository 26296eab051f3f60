/*
 * Plays through the album of collected cards from home: choosing an album, turning pages, the
 * lightbox, the list of owned cards and burning. Tests grant cards to the player on the test
 * backend, click through the screens and compare page numbers and texts, with the backend's count
 * of copies and coins as a second witness. Interventions change, refuse, delay or cut the answer
 * to a named command, so they have to be queued before the step that sends it. The last test runs
 * the album together with a staged match.
 */
#include "tests/collection/BinderTest.h"

#include "cards/composedcardrenderer/views/CardRenderer.h"
#include "cards/shared/views/Lightbox.h"
#include "collection/binder/views/BinderBox.h"
#include "core/tracking/Signals.h"
#include "engine/ui/KeyboardFocus.h"
#include "tests/collection/BinderItem.h"
#include "tests/game/Census.h"
#include "tests/match/StagedMatchTest.h"

using namespace VirtualBinder::Views;
using Backend::Intervention;
using Backend::Player;
using Dashboard::Views::Shared::Lightbox::LightboxMapping;
using Shared::Views::SectionPicker::SectionPickerView;
using VirtualBinder::Services::BurnCardService;
namespace BinderItem = VirtualBinder::Api::Factories::BinderItem;

namespace {

constexpr const char* InAlbum = "Dashboard, Binder";

}  // namespace

TEST_F(BinderTest, EmptyPlacesAreNamedInThePlayersLanguage) {
  // The language has to be set before the first scene is built, and the hook is dropped once Start
  // has used it.
  beforeFirstScene = [](Runtime& runtime) { runtime.System<Machine>().language = SystemLanguage::German; };
  Start();
  beforeFirstScene = nullptr;
  Do("click Binder", "click league", "click LastPage");
  EXPECT_TRUE(Shows("Derbynacht"));
}

TEST_F(BinderTest, TheChoiceOfAlbumsOpensUntilOneIsChosenAndHomeShowsTheUnopenedOne) {
  const auto offersCover = [&] {
    return Find<BinderBox::BinderBoxMapping>()->BinderCoverHolder->ActiveSelf();
  };
  EXPECT_TRUE(offersCover());
  // The click at 40 700 leaves the choice without an album, so the choice comes up again on the
  // next visit.
  Do("click Binder", "click 40 700", "click Back", "click Binder");
  EXPECT_TRUE(Shows("virtual_binder.selection_title"));
  Do("click league", "click NextPage", "click Back");
  // Legends is still unopened, so home goes on offering a cover; once legends has been opened too,
  // it stops.
  EXPECT_TRUE(offersCover());

  Do("click Binder");
  EXPECT_FALSE(Shows("virtual_binder.selection_title"));
  Do("click NextPage", "click Albums", "click legends");
  EXPECT_EQ(Numbers(), " | L1 – L9");
  EXPECT_FALSE(Album().OpenDirectoryButton->Interactable());
  Do("click Back");
  EXPECT_FALSE(offersCover());
  Do("click Binder");
  EXPECT_EQ(Album().BinderTitleText->Text(), "Legends");

  // A new start still knows that both albums were opened, but not which one was open last, so the
  // choice returns.
  Start();
  EXPECT_FALSE(offersCover());
  Do("click Binder");
  EXPECT_TRUE(Shows("virtual_binder.selection_title"));
}

TEST_F(BinderTest, ASingleCollectionNeedsNoChoice) {
  Start({{"GameConfig", {.change = [](ValueDictionary& config) {
            config["relevant_card_collections"] = std::vector<std::string>{"league"};
          }}}});
  Do("click Binder", "click NextPage");
  EXPECT_EQ(Album().BinderTitleText->Text(), "Binder");
  EXPECT_FALSE(Find<BindersNavigation::BindersNaviEntryView>());
}

TEST_F(BinderTest, PagesTurnByButtonsMarksAndDirectory) {
  Do("size 1920 1440", "click Binder", "click league");
  EXPECT_EQ(Numbers(), " | 1 – 9");
  EXPECT_FALSE(Album().PreviousPageButton->Interactable());
  Do("click NextPage");
  EXPECT_EQ(Numbers(), "10 – 18 | 19 – 27");
  Do("click LastPage");
  // Nine slots a page, with page 1 alone on the right: page 64 starts at 63 * 9 + 1 = 568, and
  // page 65 holds the last four of 580.
  EXPECT_EQ(Numbers(), "568 – 576 | 577 – 580");
  EXPECT_FALSE(Album().NextPageButton->Interactable());
  Do("click PreviousPage");
  const std::string lastButOne = Numbers();
  Do("click FirstPage");
  EXPECT_EQ(Numbers(), " | 1 – 9");

  // The outer marks are the first that the buttons would cover.
  const auto& marks = Album().PageIndexNavi->PageIndexButtonHolder->Children();
  ClickOn(*marks[marks.size() - 2]);
  EXPECT_EQ(Numbers(), lastButOne);
  ClickOn(*marks[1]);
  EXPECT_EQ(Numbers(), "10 – 18 | 19 – 27");

  Do("click NextPage");
  program->runtime.System<KeyboardFocus>().GoTo(*marks[1]);
  Do("key PageUp", "wait 1", "key Return");
  EXPECT_EQ(Numbers(), "10 – 18 | 19 – 27") << "the open page's mark keeps the keys from the other marks";

  Do("click Contents", "click CloseSections");
  EXPECT_EQ(Numbers(), "10 – 18 | 19 – 27");
  Do("click Contents", "click AC Veslo");
  EXPECT_TRUE(Shows(Backend::CardsOfClub("veslo").front()->label()));
  EXPECT_FALSE(Find<SectionPickerView>());
}

TEST_F(BinderTest, ASlotNamesItsCardAndShowsOnlyWhatHeHas) {
  const auto legends = CardsOf("legends");
  // The first legend comes three times, twice here and once in the loop, and eight more once each.
  // Nine different cards of 20 make the 45% below; further copies don't count.
  Backend::Goods goods{.cards = {legends[0]->id(), legends[0]->id()}};
  for (int i = 0; i < 9; ++i) goods.cards.push_back(legends[i]->id());
  Me().Grant(goods);
  Do("click Binder", "click legends");
  EXPECT_TRUE(Shows("45%"));
  const Slot& first = *Album().RightBinderItems[0];
  EXPECT_TRUE(Shows("×3"));
  EXPECT_FALSE(Album().RightBinderItems[1]->OwnedHolder->ActiveSelf());
  EXPECT_TRUE(Shows("virtual_binder.complete"));

  Do("click NextPage");
  // The slot objects are reused when the page turns. The right page now starts at L19, which is
  // index 18, and ends with L20, so the third slot is hidden.
  EXPECT_EQ(first.NameText->Text(), legends[18]->label());
  EXPECT_FALSE(first.OwnedHolder->ActiveSelf());
  EXPECT_FALSE(Shows("virtual_binder.complete"));
  EXPECT_FALSE(Album().RightBinderItems[2]->ActiveSelf());
  // No card on this spread is owned, so the pictures of the page before must have been given back.
  EXPECT_EQ(Find<ComposedCardRenderer::Views::CardRenderer>()->PicturesHeld(), 0);
  ClickOn(first.GetObject());
  EXPECT_FALSE(Find<LightboxMapping>());

  Do("click Categories");
  int counted = 0;
  for (const auto* entry :
       program->runtime.System<Scene>().FindAll<CardCategoryOverview::CardCategoryOverviewItemMapping>())
    counted += std::stoi(entry->AmountLabel->Text());
  EXPECT_EQ(counted, 9);
  Do("click CloseOverview", "click MyCards");
  EXPECT_EQ(Place(), "Dashboard, CardExplorer");
  Do("click Search", "type " + legends[0]->label());
  EXPECT_TRUE(Shows("×3"));
  Do("click Back");
  EXPECT_EQ(Numbers(), "L10 – L18 | L19 – L20") << "the album is still open at its page";
}

TEST_F(BinderTest, TheLightboxWalksThroughHisCardsAndTurnsThePages) {
  const auto legends = CardsOf("legends");
  Me().Grant({.cards = {legends[7]->id(), legends[8]->id(), legends[19]->id()}});
  // A card that this client's catalogue lacks has no slot, and the lightbox passes over it.
  Server().interventions.Next("Binder.List", {});
  // The empty intervention lets the first list through, so this one changes the second, which is
  // the one for legends. The parts are read out as copies, so each level is written back.
  Server().interventions.Next("Binder.List", {.change = [](ValueDictionary& album) {
                                auto pages = album.At("pages").As<ValueList>();
                                auto page = pages[0].As<ValueDictionary>();
                                auto items = page.At("items").As<ValueList>();
                                items[8] = BinderItem::Generate(99999);
                                page["items"] = items;
                                pages[0] = page;
                                album["pages"] = pages;
                              }});
  Do("click Binder", "click legends");
  EXPECT_EQ(Numbers(), " | L1 – L8");
  ClickOn(Album().RightBinderItems[7]->GetObject());
  const LightboxMapping& lightbox = *Find<LightboxMapping>();
  EXPECT_FALSE(lightbox.PreviousButton->Interactable());
  EXPECT_FALSE(lightbox.ActionsHolder->ActiveSelf());
  Do("key Right");
  // Index 8 has no slot in this album, so the next owned card after 7 is 19, and the album has to
  // turn to its double page.
  EXPECT_EQ(lightbox.CardLabel->Text(), legends[19]->label());
  EXPECT_TRUE(Album().DoubleBinderPageBg->ActiveSelf());
  EXPECT_FALSE(lightbox.NextButton->Interactable());
  Do("key Left");
  EXPECT_EQ(lightbox.CardLabel->Text(), legends[7]->label());
  EXPECT_TRUE(Album().RightBinderPageBg->ActiveSelf());
}

TEST_F(BinderTest, CardsThatTheCatalogueLacksMakeNoEmptyPagesAmongHisOwn) {
  // Leaves one known card and adds 50 unknown ones. Were those counted, the list would have more
  // than the single page.
  Server().interventions.Next("Binder.OwnedCards", {.change = [](ValueDictionary& owned) {
                                ValueList items{owned.At("items").As<ValueList>()[0]};
                                for (int id = 99900; id < 99950; ++id) items.Add(BinderItem::Generate(id));
                                owned["items"] = items;
                              }});
  Do("click Binder", "click league", "click MyCards");
  EXPECT_TRUE(Shows(Get<Core::Localizers::ITypeLocalizer>()->Pagination(1, 1)));
}

TEST_F(BinderTest, APartnerCountsAsMissingOnlyInItsOwnAlbum) {
  const auto squad = Backend::CardsOfClub(Me().HomeClub() == "norrhamn" ? "ulvmora" : "norrhamn");
  const Backend::Card &keeper = *squad[0], &defender = *squad[2], &risingStar = *squad[13],
                      &forward = *squad[14];
  Me().Grant({.cards = {keeper.id(), defender.id(), risingStar.id(), forward.id()}});
  Do("click Binder", "click league");
  // Shows the owned copy of the card in the lightbox and reads how its partner is described. The
  // card has to be owned, or nothing is sent and the former partner is read.
  const auto partnerOf = [&](const Backend::Card& card) -> std::string {
    for (const auto& item : Get<VirtualBinder::Controllers::IBinderController>()->OwnedBinderItems())
      if (item->card_id() == card.id()) Get<BinderSignals>()->SwitchLightboxItem.Dispatch(item);
    Do("wait 0");
    if (Find<Shared::Views::ComboCardMapping>()->AvailableGo->ActiveSelf()) return "there";
    return Shows("lightbox.combo.missing") ? "missing" : "named";
  };
  EXPECT_EQ(partnerOf(keeper), "there");
  EXPECT_EQ(partnerOf(forward), "missing");
  EXPECT_EQ(partnerOf(risingStar), "named");  // his partner is a legend
}

TEST_F(BinderTest, ACardIsBurnedOnlyAfterAYes) {
  const int id = CardsOf("legends")[0]->id(), coins = Me().Coins();
  Me().Grant({.cards = {id}});
  std::string told;
  // Declared after told, so it ends first and the listeners, which write to that string, are gone
  // before it.
  Lifetime listening;
  Get<Tracking::Signals::EventSignals>()->VirtualBinderBurnEvent.AddListener(listening,
                                                                             [&] { told += "tracked "; });
  Get<BurnCardService>()->CardBurnedSignal.AddListener(listening, [&] { told += "burned "; });
  const auto burn = [&](const char* answer) {
    Get<BurnCardService>()->BurnCard(id, 500);
    Do("wait 0", std::string("click ") + answer);
  };
  Do("click Binder", "click legends");
  ClickOn(Album().RightBinderItems[0]->GetObject());

  // Asks a first time without an answer; burn asks again at once, and a single No has to settle
  // both.
  Get<BurnCardService>()->BurnCard(id, 500);
  burn("No");
  EXPECT_FALSE(Sees("Yes")) << "whoever has pressed twice is asked once";
  EXPECT_EQ(Me().Copies(id), 1);
  EXPECT_TRUE(Find<LightboxMapping>());
  burn("Yes");
  EXPECT_TRUE(Shows("Card sold. You got 500 coins for it."));
  EXPECT_FALSE(Find<LightboxMapping>());
  EXPECT_TRUE(Shows("0%"));
  Do("click Ok");
  // The card has gone by now, so the server refuses; told below shows that neither signal came a
  // second time.
  burn("Yes");
  EXPECT_TRUE(Shows("errors.card_not_burnable"));
  EXPECT_EQ(told, "tracked burned ");
  EXPECT_EQ(Me().Coins(), coins + 500);
}

TEST_F(BinderTest, ABurnWhoseAnswerIsLostHasHappenedWholly) {
  const Player me = Me();
  const int id = CardsOf("legends")[0]->id(), coins = me.Coins();
  me.Grant({.cards = {id}});
  // Loses the answer after the command has been carried out: the player sees an error, yet card
  // and coins have changed.
  Server().interventions.Next("Binder.BurnCard", {.cut = true});
  Get<BurnCardService>()->BurnCard(id, 500);
  Do("wait 0", "click Yes");
  EXPECT_TRUE(Shows("sf_error.error_type.connectionLost"));
  Do("click Ok");
  EXPECT_EQ(me.Copies(id), 0);
  EXPECT_EQ(me.Coins(), coins + 500);
}

TEST_F(BinderTest, ARefusalIsShownAndLeavesWhatWasThere) {
  const Intervention refused{.error = "collection_unknown"};
  Do("click Binder", "click league");
  // Refuses twice: once for the switch to legends, which leaves league open, and once for the
  // visit after Back, which then has no pages to show.
  Server().interventions.Next("Binder.List", refused, 2);
  Do("click Albums", "click legends");
  EXPECT_TRUE(Shows("errors.collection_unknown"));
  Do("click Ok", "click NextPage");
  EXPECT_EQ(Numbers(), "10 – 18 | 19 – 27");

  // A visit without an album doesn't page through that of the last one.
  Do("click Back", "click Binder", "click Ok", "click LastPage");
  EXPECT_EQ(Numbers(), " | ");

  Do("click MyCards", "click Back");
  Server().interventions.Next("Binder.OwnedCards", refused);
  Do("click MyCards");
  EXPECT_TRUE(Shows("errors.collection_unknown"));
  // The refused request leaves the list from the earlier visit in place.
  EXPECT_EQ(Get<VirtualBinder::Controllers::IOwnedCardsController>()->Info().items().Count(),
            Me().Cards().size());
  Do("click Ok", "click Back");
  EXPECT_EQ(Place(), InAlbum);
}

TEST_F(BinderTest, InputWaitsForALateAnswer) {
  Do("click Binder", "click league", "click Back");
  for (const auto& [command, step] :
       {std::pair{"Binder.List", "click Binder"}, {"Binder.OwnedCards", "click MyCards"}}) {
    // The answer is held until Release. Three seconds later the click on Back must still fail, as
    // input stays locked while the request is open.
    Server().interventions.Next(command, {.delay = Intervention::UntilReleased});
    program->journey.Do(step);
    program->journey.Wait(3);
    EXPECT_THROW(program->journey.Do("click Back"), JourneyError) << command;
    Server().interventions.Release(command);
    Do("wait 0");
  }
  EXPECT_TRUE(Find<Shared::Views::DialogCard::Classic::ClassicCardView>());
}

TEST_F(BinderTest, VisitsLeaveNothingBehind) {
  GiveEveryCard();
  // One visit goes first, so that what is loaded once and kept isn't counted as left behind.
  Do("click Binder", "click league", "click Back");
  ExpectNothingLeftBehind(10, [&] {
    // The round ends where it began: the first Back leaves the owned cards for the album, the
    // second the album for home.
    for (const char* step : {"Binder", "NextPage", "Card", "CloseLightbox", "Contents", "AC Veslo",
                             "Categories", "CloseOverview", "MyCards", "Back", "Back"}) {
      program->journey.Do(std::string("click ") + step);
      program->journey.Wait(0.9);
    }
  });
  EXPECT_EQ(Place(), Home);
  EXPECT_EQ(Find<ComposedCardRenderer::Views::CardRenderer>()->PicturesHeld(), 0);
}

using BinderAndMatchTest = StagedMatchTest;

TEST_F(BinderAndMatchTest, AMatchTakesTheDirectoryAway) {
  Do("click Binder", "click league", "click Contents");
  EXPECT_TRUE(Find<SectionPickerView>());
  // The match starts while the directory is open, so it has to go without any click on
  // CloseSections.
  Stage();
  EXPECT_FALSE(Find<SectionPickerView>());
}
