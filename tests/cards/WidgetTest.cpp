/*
 * Runs the card widgets, and at the end the asset explorer, through clicks, keys and typed text.
 * Each test builds a widget or opens a screen, sends it input through the journey, and reads back
 * mappings, picks or the pictures on show. Filters are shared between widgets, so what one
 * explorer sets is found by the next picker. Callbacks are tied to the fixture's opener, and some
 * tests reset it to check what a widget does once nobody is listening.
 */
#include "tests/cards/WidgetTest.h"

#include "assets/views/AssetExplorer.h"
#include "base/text/Case.h"
#include "cards/shared/views/CardOverlay.h"
#include "cards/shared/views/SectionPicker.h"
#include "cards/shared/views/cardexplorer/Filter.h"
#include "engine/ui/HitTest.h"
#include "engine/ui/KeyboardFocus.h"
#include "tests/game/Census.h"
#include "tests/game/Ears.h"

using namespace Shared::Views;
using namespace Shared::Services::Overlay;
using testing::ElementsAre;

namespace {

template <class Pictures>
std::vector<int> Ids(const Pictures& pictures) {
  std::vector<int> ids;
  for (const auto* picture : pictures) ids.push_back(picture->Card()->id());
  return ids;
}

}  // namespace

TEST_F(WidgetTest, TheOverlayOfAHeldCardStaysInsideTheScreen) {
  Object& card = Copy("Cards/Card2D");
  auto& view = *card.Add<Card2D::Card2DView>();
  const auto all = Get<Core::Services::ICardRepository>()->All();
  // The panel is wider with combo partners, and a trainer has no goal.
  for (const CardPointer shown :
       {*std::ranges::find_if(all, [](const auto& one) { return one->HasCombo(); }),
        *std::ranges::find_if(all, [](const auto& one) { return one->IsTrainer(); })}) {
    view.UpdateView("", shown, CombosOf(*shown, [](int) { return true; }));
    for (const Vector2 edge : {Vector2{0, 0}, {1, 1}, {0, 1}, {1, 0}}) {
      // Anchor and pivot on the same corner set the card flush into that corner of its parent.
      card.transform.SetAnchors(edge, edge);
      card.transform.SetPivot(edge);
      program->journey.DoAll("wait 0.6\npress " + At(card) + "\nwait 0.1");
      const auto* overlay = Find<CardOverlayMapping>();
      ASSERT_TRUE(overlay);
      EXPECT_EQ(overlay->GoalMatrix->ActiveSelf(), shown->IsPlayer());
      const auto room = overlay->FullSizeContainer->WorldCorners();
      const auto panel = overlay->Overlay->GetObject().Children().at(0)->transform.WorldCorners();
      // Corner 0 is the lower left and corner 2 the upper right, so low and high are the gaps
      // between panel and room, and a negative one means that the panel sticks out. At edge x 0
      // the left gap is tested: in a room 100 wide it has to stay below 2.
      const Vector3 low = panel[0] - room[0], high = room[2] - panel[2];
      EXPECT_GE(std::min({low.x, low.y, high.x, high.y}), -0.01f) << shown->label();
      EXPECT_LT((edge.x == 0 ? low : high).x, (room[2].x - room[0].x) / 50) << "it stays by its card";
      program->journey.DoAll("release\nwait 0.1");
      EXPECT_FALSE(Find<CardOverlayMapping>());
    }
  }
  program->journey.DoAll("wait 0.6\npress " + At(card) + "\nwait 0.1");
  EXPECT_TRUE(Find<CardOverlayMapping>());
  card.Destroy();
  program->journey.Frame();
  EXPECT_FALSE(Find<CardOverlayMapping>()) << "it goes with its card";
}

TEST_F(WidgetTest, ADialogCardIsClassicUnlessItHasAnEvolutionCardAndOpensOnATap) {
  Object& object = Copy("Cards/DialogCard");
  auto& view = *object.Add<DialogCard::DialogCardView>();
  const auto& ui = *object.Get<DialogCard::DialogCardMapping>();
  // An id of 0 still counts as having an evolution card.
  view.Render(Make<Core::Models::Card>({{"id", 1}, {"evolution_card_id", 0}}));
  EXPECT_TRUE(ui.EvolutionCard->ActiveSelf() && !ui.ClassicCard->ActiveSelf());
  const CardPointer card = Players(1)[0];
  view.Render(card);
  EXPECT_TRUE(!ui.EvolutionCard->ActiveSelf() && ui.ClassicCard->ActiveSelf());
  Do("wait 0", "press " + At(object), "release");
  EXPECT_EQ(InLightbox(), "") << "holding does nothing";
  Do("click " + At(object));
  EXPECT_EQ(InLightbox(), card->label());
}

TEST_F(WidgetTest, TheLightboxPagesAcrossTheGridAndOverEmptyEntries) {
  const Cards cards = Players(11);
  Filler filler = EntriesOf(cards);
  // Entry 3 is empty, so cards[9] sits at entry 10. Empty entries take no cell: the first page
  // still shows cards 0 to 9, and Next has to turn to a second page holding cards[10] alone.
  filler.All.insert(filler.All.begin() + 3, CardExplorer::ICardExplorerItem());
  Explorer& explorer = Explore(filler);
  Do("wait 0");
  Do("click " + At(PicturesIn(explorer).at(9)->GetObject()));
  EXPECT_EQ(InLightbox(), cards[9]->label());
  Do("click Next");
  EXPECT_EQ(InLightbox(), cards[10]->label());
  EXPECT_THAT(Ids(PicturesIn(explorer)), ElementsAre(cards[10]->id()));
  EXPECT_FALSE(Find<LightboxMapping>()->NextButton->GetObject().ActiveSelf());
  Do("click Previous");
  EXPECT_EQ(InLightbox(), cards[9]->label());

  // Filling the explorer anew closes the lightbox opened from it, and so does destroying it below.
  explorer.Init(filler);
  Do("wait 0");
  EXPECT_EQ(InLightbox(), "");
  Do("click " + At(PicturesIn(explorer).at(0)->GetObject()));
  EXPECT_FALSE(Find<LightboxMapping>()->PreviousButton->GetObject().ActiveSelf());
  explorer.GetObject().Destroy();
  Do("wait 0");
  EXPECT_EQ(InLightbox(), "");
}

TEST_F(WidgetTest, SearchFilterAndOrderNarrowTheCardsAndAPickerFindsTheFiltersAgain) {
  const Cards cards = Players(60);
  Explorer& explorer = Explore(EntriesOf(cards));
  Do("wait 0");
  const auto atFirst = Ids(PicturesIn(explorer));
  Do("click Search", "type " + cards[37]->label());
  EXPECT_THAT(Ids(PicturesIn(explorer)), ElementsAre(cards[37]->id()));
  // Finds a name that changes when written in plain letters, beyond mere capitals. The 60 players
  // have to include one, since the iterator is dereferenced next.
  const auto foreign = std::ranges::find_if(
      cards, [](const auto& card) { return ToPlainLetters(card->label()) != ToLowerCase(card->label()); });
  Do("click ClearSearch", "click Search", "type " + ToPlainLetters((*foreign)->label()));
  EXPECT_THAT(Ids(PicturesIn(explorer)), ElementsAre((*foreign)->id()));
  Do("type xx");
  EXPECT_TRUE(Scene::Current().Find("NothingFound"));
  Do("click ClearSearch");
  EXPECT_EQ(Ids(PicturesIn(explorer)), atFirst);

  const std::string club = cards[37]->team_uid();
  Do("click OpenFilter", "click Search", "type " + cards[37]->label(), "click ByOrder");
  Do("click " + Get<Qel::I18n::IBabel>()->Get("card_filter.order.type_A"), "click ByTeam");
  Do("click " + Get<Core::Services::ICardRepository>()->GetTeam(club)->label(), "click CloseFilter");
  EXPECT_TRUE(Scene::Current().Find("ClearFilters")) << "a search can't lock what is filtered";
  // Holds the attack of the card before; exchange returns it and stores the current one. For 90
  // then 88 the checks are 1000 >= 90 and 90 >= 88, so the order must be falling or level.
  int attack = 1000;
  for (const auto* picture : PicturesIn(explorer)) {
    EXPECT_EQ(picture->Card()->team_uid(), club);
    EXPECT_GE(std::exchange(attack, picture->Card()->card_values().Attack),
              picture->Card()->card_values().Attack);
  }
  const int best = Ids(PicturesIn(explorer)).at(0);
  explorer.GetObject().Destroy();

  Picker& picker = OpenPicker(cards);
  Do("wait 0");
  // The picker is a different widget, yet it starts with the filters and order set in the
  // destroyed explorer.
  EXPECT_EQ(Ids(PicturesIn(picker)).at(0), best);
  Do("click ClearFilters");
  EXPECT_EQ(Ids(PicturesIn(picker)).at(0), atFirst[0]);
}

TEST_F(WidgetTest, TheKeysFollowIntoTheFilterAndBack) {
  Explore(EntriesOf(Players(20)));
  Do("wait 0");
  KeyboardFocus& focus = Runtime::Current().System<KeyboardFocus>();
  // Return on the focused button has to carry the focus into the filter, and Escape has to leave
  // the keyboard in use instead of dropping the focus.
  focus.GoTo(*Scene::Current().Find("OpenFilter"));
  Do("key Return", "wait 1");
  EXPECT_EQ(focus.Selected()->name, "ByOrder");
  Do("key Escape", "wait 1");
  EXPECT_TRUE(focus.HasKeyboard());
}

TEST_F(WidgetTest, APickerAnswersUntilItIsRemovedOrItsOpenerHasGone) {
  const Cards cards = Players(12);
  Picker& picker = OpenPicker(cards);
  Do("wait 0");
  // Kept as screen coordinates, so it can be clicked again after the picker has gone and on the
  // second picker, which has the same layout.
  const std::string third = "click " + At(PicturesIn(picker).at(2)->GetObject());
  // The picker stays open after each answer. It reports a card, then an empty pick for no card,
  // then an aborted one for closing; Aborted tells the last two apart.
  Do(third, "click NoCard", "click ClosePicker");
  ASSERT_EQ(picks.size(), 3u);
  EXPECT_EQ(picks[0].Card, cards[2]);
  EXPECT_TRUE(picks[1].IsEmpty() && !picks[1].Aborted);
  EXPECT_TRUE(picks[2].Aborted);
  picker.Remove();
  Do(third);
  EXPECT_FALSE(Find<Picker>());

  OpenPicker(cards, false);
  Do("wait 0");
  EXPECT_FALSE(Scene::Current().Find("NoCard"));
  opener.reset();
  Do(third);
  EXPECT_EQ(picks.size(), 3u);
  EXPECT_FALSE(Find<Picker>()) << "nobody else is left to close it";
}

TEST_F(WidgetTest, APickerInANarrowAreaKeepsTwoColumns) {
  Picker& picker = Picker::CreateInstance();
  // Narrowed before Init, so the columns are worked out from the new width; of the five cards two
  // are then on show.
  picker.Get<CardPicker::PickCardExplorerMapping>()->ItemsArea->SetWidth(300);
  picker.Init({Players(5), {}, true, true, ""}, nullptr);
  Do("wait 0");
  EXPECT_EQ(PicturesIn(picker).size(), 2u);
}

TEST_F(WidgetTest, TheLightboxCallsBackAndOpensAnewWhileItCloses) {
  const Cards cards = Players(2);
  std::string calls;
  LightboxOverlayInfo info;
  info.Card = cards[0];
  info.LightboxActions = {BurnAction{25, {*opener, [&] { calls += "burn "; }}},
                          SwapAction{{*opener, [&] { calls += "swap "; }}}};
  const auto lightbox = Get<ILightboxOverlay>();
  lightbox->Show(info);
  Do("wait 0", "click Burn", "click Swap");
  EXPECT_EQ(calls, "burn swap ");

  lightbox->Hide();
  // Still within the closing, so the second Show has to turn it back into an open lightbox with
  // the new card.
  program->journey.Wait(0.1);
  info.Card = cards[1];
  // The false switches the button off and the text gives the reason, so the click must not add a
  // third entry to calls.
  info.LightboxActions = {BurnAction{25, {*opener, [&] { calls += "burn "; }}, false, "Last copy"}};
  lightbox->Show(info);
  Do("wait 0", "click Burn");
  EXPECT_EQ(InLightbox(), cards[1]->label());
  EXPECT_TRUE(Shows("Last copy"));
  EXPECT_EQ(calls, "burn swap ");
  Do("click CloseLightbox");
  EXPECT_EQ(InLightbox(), "");
}

TEST_F(WidgetTest, TheSectionPickerScrollsToItsLastEntry) {
  std::vector<std::string> answers;
  SectionPicker::Payload payload{
      "Clubs", {}, {*opener, [&](const auto& entry) { answers.push_back(entry ? entry->Uid : "none"); }}};
  for (int i = 0; i < 60; ++i)
    payload.Entries.push_back({std::to_string(i), "Club " + std::to_string(i), ""});
  auto& picker = SectionPicker::SectionPickerView::CreateInstance();
  picker.Init(payload);
  // The picker answers and stays; it is up to Remove to take it away. The click on CloseSections
  // after Remove adds no second none.
  Do("wait 0", "click Club 3", "wheel -100", "click Club 59", "click CloseSections");
  picker.Remove();
  Do("click CloseSections");

  SectionPicker::SectionPickerView::CreateInstance().Init(payload);
  program->journey.DoAll("wait 0.15\nclick 5 5\nwait 0.5");  // the backdrop, during the entrance
  // With its opener gone the picker answers nobody and removes itself on the next choice.
  opener.reset();
  Do("click Club 3");
  EXPECT_THAT(answers, ElementsAre("3", "59", "none"));
  EXPECT_FALSE(Find<SectionPicker::SectionPickerView>());
}

TEST_F(WidgetTest, ASlotThatStartsDisabledKeepsItsPoseAndThenFollowsThePointer) {
  Object& object = Copy("Cards/PickableCard");
  auto& slot = *object.Add<PickableCard::PickableCardView>();
  int clicks = 0;
  slot.ClickSignal.AddListener(*opener, [&] { ++clicks; });
  object.Get<Button>()->SetInteractable(false);
  Do("wait 0");
  // Disabled, the icon stays at scale 1; once enabled, the pointer resting on the slot after the
  // click brings it to 1.05.
  const Transform& plus = *object.Get<PickableCard::PickableCardMapping>()->PlusIconHolder;
  EXPECT_EQ(plus.LocalScale().x, 1);
  object.Get<Button>()->SetInteractable(true);
  Do("wait 0", "click " + At(object));
  EXPECT_EQ(clicks, 1);
  EXPECT_FLOAT_EQ(plus.LocalScale().x, 1.05f);

  // With a card in the slot, press and release count as holding, so the click counter stays at 1.
  slot.SetCard(Players(1)[0]);
  Do("press " + At(object));
  EXPECT_TRUE(Find<CardOverlayMapping>()) << "held, a chosen card shows its details";
  Do("release");
  EXPECT_FALSE(Find<CardOverlayMapping>());
  EXPECT_EQ(clicks, 1);
}

TEST_F(WidgetTest, TheFilterOffersWhatTheServerNamesWithWordsAndPictures) {
  const auto& config = Get<Core::Controllers::IGameConfigController>()->Config();
  const std::pair<std::string, std::vector<std::string>> lists[] = {
      {"card_filter.type.", config.relevant_card_sub_types()},
      {"type.edition.", config.relevant_card_editions()},
      {"type.collection.", config.relevant_card_collections()},
      {"type.card_category.", config.relevant_card_categories()}};
  // Taken by value because the entry all is appended to the keys the server names; it needs a text
  // under each prefix too.
  for (auto [prefix, keys] : lists) {
    EXPECT_FALSE(keys.empty()) << prefix;
    keys.push_back("all");
    for (const std::string& key : keys)
      EXPECT_TRUE(Get<Qel::I18n::IBabel>()->Has(prefix + key)) << prefix + key;
  }
  for (const std::string& key : config.relevant_card_categories())
    EXPECT_TRUE(Get<Core::Services::CardCategoryIcon::ICardCategoryLogoResolver>()->Resolve(key)) << key;
  for (const std::string& key : config.relevant_team_uids())
    EXPECT_TRUE(Get<Core::Services::TeamLogo::ITeamLogoResolver>()->Resolve(key)) << key;
}

TEST_F(WidgetTest, AnOptionOfTheFilterIsPressedWhereItIsSeen) {
  Explore(EntriesOf(Players(20)));
  Do("wait 0", "click OpenFilter", "wait 1");
  const Object& option = Find<CardExplorer::Filter::CardCategoryOptionMapping>()->GetObject();
  const Rect area = option.transform.LocalRect();
  const Vector2 corner = WorldToScreen(option.transform.ToWorld({area.Right(), area.Top()}),
                                       option.GetInParents<Canvas>()->WorldCamera());
  // Screen points grow upwards and to the right, so taking off 2 moves the point just inside the
  // corner. The hit may be something nested in the option.
  const Object* hit = program->runtime.System<HitTest>().At(corner - Vector2{2, 2}).object;
  EXPECT_TRUE(hit && hit->IsBelow(option)) << "the next one's rectangle lies above this corner";
}

TEST_F(WidgetTest, APickerForASlotOffersWhatFitsAndLeavesTheSharedFiltersAlone) {
  using Criterion = CardExplorer::Criterion;
  const Cards cards = Players(12);
  // Sets a team filter through a temporary State. It stays in the shared filters, so a picker that
  // used them would not show the fitting cards expected below.
  CardExplorer::State({}, 10, Criterion::None, true, nullptr).SetFilterFor(Criterion::Team, "nobody");
  const Core::Models::Slot slot(3, cards[5]->pos().front());
  CardPicker::Payload payload(slot, cards, {}, {*opener, [this](const Pick& pick) { picks.push_back(pick); }},
                              false, true, "");
  const Cards fitting = cards.FindAll([&](const auto& card) { return card->HasPosition(slot.PositionType); });
  Picker& picker = Picker::CreateInstance();
  // Silent marks the first fitting card, which is then drawn at alpha 0.3.
  picker.Init(payload.Silent(fitting[0].get()), nullptr);
  Do("wait 0");
  const auto pictures = PicturesIn(picker);
  ASSERT_EQ(std::ssize(pictures), fitting.Count());
  EXPECT_FALSE(Find<InputField>() || Scene::Current().Find("OpenFilter"));
  EXPECT_EQ(pictures[0]->Get<Shared::Behaviours::EngineUICardOverlayHolder>()->SlotForBonus, 3);
  EXPECT_FLOAT_EQ(pictures[0]->GetInParents<CardPicker::CardMapping>()->VisualCard->Alpha(), 0.3f);
  Do("click " + At(pictures[0]->GetObject()));
  EXPECT_EQ(picks.at(0).Card, fitting[0]) << "a dimmed card is picked like any other";
  EXPECT_FALSE(CardExplorer::State({}, 10, Criterion::None, true, nullptr).IsDefaultFilters());
}

TEST_F(WidgetTest, ACardIsFoundByTheNameThatThePlayerReads) {
  Cards cards = Players(3);
  // The label and the text behind babel_key differ; the search has to match the translated text.
  cards.Add(
      Make<Core::Models::Card>({{"id", 1}, {"label", "Iron Wall"}, {"babel_key", "card_picker.title"}}));
  Explorer& explorer = Explore(EntriesOf(cards));
  Do("wait 0", "click Search", "type " + Get<Qel::I18n::IBabel>()->Get("card_picker.title"));
  EXPECT_THAT(Ids(PicturesIn(explorer)), ElementsAre(1));
}

TEST_F(WidgetTest, ButtonsClickThroughTheSoundOfTheRunningScene) {
  const auto ears = Ears::Open();
  Explorer& explorer = Explore(EntriesOf(Players(11)));
  Do("wait 0", "click NextPage", "click NextPage");
  // The second click falls on the last page and stays silent. Heard hands over what came since it
  // was last asked, hence the empty result at the end of this test.
  EXPECT_THAT(ears->Heard(), ElementsAre(Utils::Sound::Effect::Click)) << "there are two pages";

  const Object& card = PicturesIn(explorer).front()->GetObject();
  Do("wait 1", "click " + At(card));
  EXPECT_THAT(ears->Heard(), ElementsAre(Utils::Sound::Effect::Click));
  card.Get<Shared::Behaviours::CardOverlayHolder>()->Reset();
  Do("wait 1", "click " + At(card));
  EXPECT_THAT(ears->Heard(), testing::IsEmpty()) << "there is no card";
}

TEST_F(WidgetTest, FiftyRoundsLeaveNothingBehind) {
  const Cards cards = Players(25);
  Journey& journey = program->journey;
  ExpectNothingLeftBehind(50, [&] {
    Explorer& explorer = Explore(EntriesOf(cards));
    journey.DoAll("wait 0.6\nclick NextPage\nwait 0.6");
    // A separate call, because the position of the tenth picture can only be read once the page
    // has turned. Page two holds cards 10 to 19, so Next from its tenth moves on to cards[20].
    journey.DoAll("click " + At(PicturesIn(explorer).at(9)->GetObject()) +
                  "\nwait 0.6\nclick Next\nwait 0.1");
    EXPECT_EQ(InLightbox(), cards[20]->label());
    explorer.GetObject().Destroy();
    Picker& picker = OpenPicker(cards);
    journey.Wait(0.4);
    picker.Remove();
    journey.Wait(0.5);
  });
}

TEST_F(WidgetTest, AnAdminOpensABundleAndSeesThePreviewOfTheSelectedAsset) {
  using namespace Assets::Views::AssetExplorer;
  // The fixture's screen lies over the sections and would be in the way of the clicks.
  screen->Destroy();
  Get<Qel::Sections::ISwitcher>()->To("Explorer");
  Do("wait 0", "click players");
  const Details::DetailsMapping& details = *Find<Details::DetailsMapping>();
  EXPECT_THAT(details.DescriptionLabel->Text(), testing::StartsWith("<b>Loading:</b>\n"));
  // Two clicks in a row open the bundle, where one just selects it.
  program->journey.DoAll("click players\nclick players");
  Do("wait 0");
  ASSERT_TRUE(Shows("Bundle: players"));
  const auto rows = Scene::Current().FindAll<Browser::ItemMapping>();
  Do("click " + rows.at(1)->Label->Text());
  EXPECT_TRUE(details.PreviewRawImage->GetTexture() || details.PreviewImage->GetSprite());

  const auto signals = Get<AssetExplorerSignals>();
  const auto manifest = Get<Assets::Services::IManifestManager>()->Manifest();
  // With the cache empty the asset has to be loaded again, and the bundle is selected before it
  // arrives. The late picture must not appear in the bundle's preview.
  Get<Assets::Services::IAssetManager>()->ClearCache();
  signals->SelectAsset.Dispatch(manifest->Assets.At(details.NameLabel->Text()));
  signals->SelectBundle.Dispatch(manifest->Bundles.At("players"));
  Do("wait 0");
  EXPECT_FALSE(details.PreviewRawImage->GetTexture() || details.PreviewImage->GetSprite());
  program->journey.DoAll("click ...\nclick ...");
  Do("wait 0");
  EXPECT_TRUE(Shows("Bundles"));
}
