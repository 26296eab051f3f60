/*
 * Checks how catalogue JSON turns into cards and teams, and how lists of cards are filtered and
 * ordered. CardCatalogue passes text through TextLoader into a CardRepository, reports which
 * callback ran and gathers the log lines, so that a test can see both what was kept and what was
 * complained about. A broken entry costs only itself, while a broken document fails as a whole.
 * The last test works without the fixture: an EventCollectionFilter has to follow both its source
 * and OnlyAbove, a step that announces its own changes.
 */
#include "core/services/CardRepository.h"

#include <gmock/gmock.h>

#include "base/Log.h"
#include "core/models/CardRenderInfo.h"
#include "core/models/evented/EventCollectionFilter.h"
#include "core/models/filters/cards/CardComparers.h"
#include "core/spare/CardKeepers.h"

using namespace Core::Models;
using namespace Core::Models::Filters;
using namespace Core::Models::Filters::Cards;
using Core::Services::CardRepository;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// Answers at once from memory and ignores the failure callback, so a "failed" in these tests comes
// from how the repository judged the text.
struct TextLoader : Core::Services::Tools::ICardsConfigLoader {
  explicit TextLoader(std::string text) : text(std::move(text)) {}
  void Load(Lifetime&, std::function<void(std::string)> done, std::function<void()>) override { done(text); }
  std::string text;
};

// Loads a catalogue and collects the warnings and errors that it brings.
class CardCatalogue : public testing::Test {
 protected:
  CardCatalogue() {
    // The lambda holds this, so the previous sink is kept and put back in the destructor, before
    // log is destroyed.
    sink = Log::SetSink([this](Log::Level, std::string_view line) { log.emplace_back(line); });
  }
  ~CardCatalogue() override { Log::SetSink(sink); }

  // "done", "failed", or both, if that should ever happen.
  std::string Load(std::string text) {
    std::string outcome;
    TextLoader loader(std::move(text));
    // The callbacks refer to locals, which works because the loader calls back before LoadFrom
    // returns. Appending makes a second call visible, for example as "failedfailed".
    repository.LoadFrom(loader, lifetime, [&] { outcome += "done"; }, [&] { outcome += "failed"; });
    return outcome;
  }
  // Both arrays are written even when empty, because a catalogue without "teams" fails to load.
  std::string LoadCards(const std::string& cards, const std::string& teams = "") {
    return Load("{\"cards\":[" + cards + "],\"teams\":[" + teams + "]}");
  }
  std::vector<int> Ids() {
    std::vector<int> ids;
    for (const auto& card : repository.All()) ids.push_back(card->id());
    return ids;
  }

  Lifetime lifetime;
  CardRepository repository;
  std::vector<std::string> log;
  Log::Sink sink;
};

TEST_F(CardCatalogue, BrokenEntriesAreNamedAndLeftOut) {
  // Each row spoils one field of an otherwise valid card: wrong types, fractions, list lengths
  // that don't fit, and 4294967296, which is 2 to the power of 32 and too large for a 32-bit int.
  const std::vector<std::string> broken{
      R"("sort_id":"x")",
      R"("sort_id":1.5)",
      R"("sort_id":"4294967296")",
      R"("sort_id":4294967296)",
      R"("label":{})",
      R"("pos":"M")",
      R"("dsa":[1,"2"])",
      R"("dsa":[1,2.0])",
      R"("save_matrix":[1,2,3])",
      R"("save_matrix":[1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1])",
      R"("strike_pos":[1])",
      R"("slot_bonus":7)",
      R"("front":{"slice_uid":"a","slice_x_index":0})",
      R"("back":{"slice_uid":"a","slice_x_index":0,"slice_y_index":0.5})",
      R"("combos":[{"id":1,"bonus":[]}])",
      R"("reality":{"dsa":[]})",
      R"("additional_info":{"captain":"yes"})",
  };
  std::string cards = R"({"id":1})";
  int id = 100;
  // The 17 rows get the ids 101 to 117, so each complaint in the log can be traced back to its
  // row.
  for (const auto& fields : broken) cards += ",{\"id\":" + std::to_string(++id) + "," + fields + "}";
  // Of these, only "17", an id given as text, and 2, which merely has an unknown key, are kept.
  // The first three are no objects, and an id of 0 or none at all is refused.
  cards +=
      R"(,7,null,[1],{"id":3,"sort_id":99999999999999999999},{"id":"17"},{"id":0},{"label":"no id"},{"id":2,"unknown":{}})";

  // Broken entries don't fail the load. Of the teams, the numeric and the empty uid are dropped,
  // which leaves "t".
  EXPECT_EQ(LoadCards(cards, R"({"uid":3},{"uid":""},{"uid":"t","label":"T"})"), "done");
  EXPECT_THAT(Ids(), ElementsAre(1, 17, 2));
  EXPECT_EQ(repository.Teams().Count(), 1);
  for (int each = 101; each <= id; ++each)
    EXPECT_THAT(log, testing::Contains(HasSubstr("entry " + std::to_string(each) + " ")))
        << broken[each - 101];
  EXPECT_THAT(log, testing::Contains(HasSubstr("is no object")).Times(3));
  EXPECT_THAT(log, testing::Contains(HasSubstr("can't be read")));
}

TEST_F(CardCatalogue, WhatIsNoCatalogueFailsOnce) {
  // Besides wrong shapes there are two texts that break off in the middle. Their card 1 is
  // complete by then, yet it must not stay in the repository.
  for (const char* text : {"", "[]", "7", "{}", R"({"cards":[]})", R"({"cards":{},"teams":[]})",
                           R"({"cards":[{"id":1},{"id":)", R"({"cards":[{"id":1}],"teams":[)"}) {
    EXPECT_EQ(Load(text), "failed") << text;
    EXPECT_TRUE(repository.Get(1) == nullptr) << text;
  }
}

TEST_F(CardCatalogue, KeysBecomeAttributes) {
  // The types are mixed on purpose: numbers stand where texts are expected and the other way
  // round, and some keys are null or left out.
  LoadCards(R"({"id":42,"number":7,"dsa":[10,5,20,30,65],"strike_pos":[2,1],"pos":["D","M"],"category":null,
                "composed_setup":1007,"front":{"slice_uid":3,"slice_x_index":1,"slice_y_index":2},
                "combos":[{"id":"5","bonus":[1],"type":"affinity"}],"slot_bonus":[0,4],
                "additional_info":{"name":"Teo","height":180,"captain":true}})");
  const auto card = repository.Get(42);
  ASSERT_TRUE(card);
  EXPECT_EQ(card->number(), "7");
  EXPECT_EQ(card->card_values(), CardValues(10, 5, 20, 30, 65));
  EXPECT_EQ(*card->strike_matrix(), GoalMatrix(2, 1));
  EXPECT_EQ(card->save_matrix(), nullptr);
  EXPECT_TRUE(card->HasPosition("M"));
  EXPECT_TRUE(card->IsCategory(""));
  // Not every text takes a number: slice_uid 3 reads as "0" and height 180 as "", whereas number 7
  // above became "7".
  EXPECT_EQ(card->front()->slice_uid(), "0");
  EXPECT_EQ(card->front()->slice_y_index(), 2);
  // The id given as "5" is read as a number, and the bonus [1] is filled up with zeros.
  EXPECT_THAT(card->combos(), ElementsAre(CardCombo{5, CardValues(1, 0, 0, 0, 0), "affinity"}));
  EXPECT_EQ(card->slot_bonus().BonusForSlot(2), 4);
  EXPECT_EQ(card->additional_info()->name(), "Teo");
  EXPECT_EQ(card->additional_info()->height(), "");
  EXPECT_TRUE(card->additional_info()->captain());
  // Without a sort_id the card sorts by its id.
  EXPECT_EQ(card->sort_id(), 42);
  // 1007 comes out as 7, and -1 stands for no card at all.
  EXPECT_EQ(CardRenderInfo(card).ComposedSetup, 7);
  EXPECT_EQ(CardRenderInfo(nullptr).ComposedSetup, -1);
}

TEST_F(CardCatalogue, ALaterCardReplacesAnEarlierOneInItsPlace) {
  LoadCards(
      R"({"id":5,"label":"old","team_uid":"t"},{"id":3,"team_uid":"gone"},{"id":5,"label":"new","team_uid":"t"})",
      R"({"uid":"t"})");
  // The new card 5 takes over the first position instead of moving behind 3.
  EXPECT_THAT(Ids(), ElementsAre(5, 3));
  EXPECT_EQ(repository.Get(5)->label(), "new");
  // The team lists the replacement once and no longer holds the old card.
  EXPECT_THAT(repository.GetTeam("t")->Cards, ElementsAre(repository.Get(5)));
  EXPECT_EQ(repository.Get(3)->team_uid(), "gone");
  // The answer matches the request position by position, with repeats kept and null for the
  // unknown 99.
  EXPECT_THAT(repository.GetMultiple({3, 99, 3}), ElementsAre(repository.Get(3), nullptr, repository.Get(3)));
  EXPECT_EQ(repository.GetTeam("gone"), nullptr);
}

TEST_F(CardCatalogue, FiltersThinAndOrder) {
  LoadCards(R"({"id":1,"sort_id":3,"dsa":[0,0,10,0,50],"pos":["G"],"transfer_value":0},
               {"id":2,"sort_id":9,"dsa":[0,0,10,0,60],"pos":["D"]},
               {"id":3,"sort_id":1,"dsa":[0,0,12,0,20],"sub_type":"star_player"})");
  const auto after = [this](const IListFilter<Card>& filter) {
    auto cards = repository.All();
    // The null entry checks that filters cope with gaps; AsCompact drops what is left of it before
    // the ids are read.
    cards.Add(nullptr);
    filter.Filter(cards);
    return cards.AsCompact().ConvertAll([](const auto& card) { return card->id(); });
  };
  // Attack is the third value, so 12 comes first. Cards 1 and 2 tie at 10, and card 2 leads with
  // its higher total and sort_id.
  EXPECT_THAT(after(OrderFilter<Card>(std::make_shared<AttackValueComparer>())), ElementsAre(3, 2, 1));
  // A transfer value of 0 that is given ranks ahead of none, which puts card 1 first.
  EXPECT_THAT(after(OrderFilter<Card>(std::make_shared<TransferValueComparer>())), ElementsAre(1, 3, 2));
  EXPECT_THAT(after(KeepFilter<Card>(std::make_shared<CardTypeKeeper>("star_player"))), ElementsAre(3));
  const auto fits = [](const char* letter) {
    return std::make_shared<SlotKeeper>(std::make_shared<Slot>(0, letter));
  };
  EXPECT_THAT(after(KeepFilter<Card>(fits("G"))), ElementsAre(1));
  // A slot "S" takes all three, even those with position G or D, while "G" takes only the card
  // that has it.
  EXPECT_THAT(after(KeepFilter<Card>(fits("S"))), ElementsAre(1, 2, 3));
}

// A filter step whose result can change.
struct OnlyAbove : IListFilter<Card>, ILiveFilter {
  void Filter(List<std::shared_ptr<Card>>& list) const override {
    std::erase_if(list, [this](const auto& card) { return card->id() <= limit; });
  }
  Signal<>& ChangeSignal() override { return signal; }
  void Raise(int to) {
    // The limit has to be set before the signal, since listeners run Filter again in response.
    limit = to;
    signal.Dispatch();
  }
  int limit = 0;
  Signal<> signal;
};

TEST(EventCollectionFilter, FollowsItsSourceAndItsLiveSteps) {
  const auto card = [](int id) { return Make<Card>(ApiObject{{"id", id}}); };
  auto source = std::make_shared<Qel::Models::EventCollection<Card>>();
  source->AddRange({card(1), card(2)});
  auto live = std::make_shared<OnlyAbove>();
  Evented::EventCollectionFilter<Card> filter(source, {live});
  // Taken once and kept, because the filter refills this same collection rather than replacing it.
  const auto items = filter.Items;
  int changes = 0;
  Lifetime lifetime;
  items->ChangeSignal.AddListener(lifetime, [&] { ++changes; });

  source->Add(card(3));
  EXPECT_EQ(items->Count(), 3);
  live->Raise(2);
  EXPECT_EQ(items->Count(), 1);
  filter.ClearFilters();
  EXPECT_EQ(items->Count(), 3);
  // One change each for the added card, the raised limit and the cleared filters.
  EXPECT_EQ(changes, 3);

  filter.ResetFilters({live});
  filter.Clear();
  // Reset only now, so that changes caused by the two calls above don't count. After Clear neither
  // the source nor the step may get through.
  changes = 0;
  source->Add(card(4));
  live->Raise(0);
  EXPECT_EQ(changes, 0);
}

}  // namespace
