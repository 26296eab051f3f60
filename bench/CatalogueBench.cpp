/*
 * Measures the way of 10,000 cards from JSON text to a filtered list: parsing alone, loading into
 * a repository, then filtering and ordering. All three rest on the one text that Text() builds at
 * its first call and keeps. Loaded() hands it to a new repository through a loader that answers at
 * once.
 */
#include <benchmark/benchmark.h>
#include <simdjson.h>

#include "backend/catalogue/Catalogue.h"
#include "base/Json.h"
#include "core/models/filters/cards/CardComparers.h"
#include "core/services/CardRepository.h"
#include "core/spare/CardKeepers.h"

namespace {

constexpr int Count = 10'000;

// The game's catalogue, repeated until it has 10,000 cards.
const std::string& Text() {
  static const std::string text = [] {
    auto catalogue = Backend::Catalogue::Make().As<ValueDictionary>();
    const auto cards = catalogue["cards"].As<ValueList>();
    ValueList all;
    for (int i = 0; i < Count; ++i) {
      // The index wraps round the game's own cards, and the new ids keep the repeats apart: with
      // 300 cards, i = 300 takes the first card again, under id 301.
      auto card = cards[i % cards.Count()].As<ValueDictionary>();
      card["id"] = i + 1;
      card["sort_id"] = i + 1;
      all.Add(std::move(card));
    }
    catalogue["cards"] = std::move(all);
    return Json::Write(catalogue);
  }();
  return text;
}

struct TextLoader : Core::Services::Tools::ICardsConfigLoader {
  void Load(Lifetime&, std::function<void(std::string)> done, std::function<void()>) override {
    // Answers before Load returns, so the loader and the lifetime can be locals of Loaded().
    done(Text());
  }
};

std::unique_ptr<Core::Services::CardRepository> Loaded() {
  auto repository = std::make_unique<Core::Services::CardRepository>();
  Lifetime lifetime;
  TextLoader loader;
  repository->LoadFrom(
      loader, lifetime, [] {}, [] { throw std::runtime_error("The catalogue doesn't load."); });
  return repository;
}

// The text alone, to compare the next one with: that may take 15 times as long.
void ParseCatalogue(benchmark::State& state) {
  const simdjson::padded_string text(Text());
  // One parser for all rounds, so that its buffers are reused and only parsing is measured.
  simdjson::dom::parser parser;
  for (auto _ : state) benchmark::DoNotOptimize(parser.parse(text).error());
}
BENCHMARK(ParseCatalogue)->Unit(benchmark::kMillisecond);

void LoadCatalogue(benchmark::State& state) {
  // Builds the text before the clock runs, or the first round could pay for it.
  Text();
  for (auto _ : state) {
    auto repository = Loaded();
    // Freeing the cards isn't part of loading, so it happens while the clock stands.
    state.PauseTiming();
    repository.reset();
    state.ResumeTiming();
  }
}
BENCHMARK(LoadCatalogue)->Unit(benchmark::kMillisecond);

// Three filters and two orders over all cards.
void FilterAndOrderCards(benchmark::State& state) {
  using namespace Core::Models::Filters;
  using namespace Core::Models::Filters::Cards;
  using Core::Models::Card;
  const auto repository = Loaded();
  // The steps run in this order on one list, so both orders sort the full list before the keepers
  // shorten it.
  const std::vector<std::shared_ptr<IListFilter<Card>>> steps{
      std::make_shared<OrderFilter<Card>>(std::make_shared<AttackValueComparer>()),
      std::make_shared<OrderFilter<Card>>(std::make_shared<TotalCardSumComparer>()),
      std::make_shared<KeepFilter<Card>>(std::make_shared<CollectionKeeper>("league")),
      std::make_shared<KeepFilter<Card>>(std::make_shared<CardTypeKeeper>("base_card")),
      std::make_shared<KeepFilter<Card>>(std::make_shared<PositionKeeper>("M")),
  };
  for (auto _ : state) {
    // Taken anew in each round, since the steps change the list in place and the next round would
    // start with what this one left.
    auto cards = repository->All();
    for (const auto& step : steps) step->Filter(cards);
    benchmark::DoNotOptimize(cards.data());
  }
}
BENCHMARK(FilterAndOrderCards)->Unit(benchmark::kMillisecond);

}  // namespace
