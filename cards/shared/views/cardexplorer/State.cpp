/*
 * Works out which entries of a filler are visible and in what order. The setters for search and
 * filters all end in Apply, which rebuilds the list from the whole filler and returns to page 1,
 * and then dispatch ChangeSignal so that views redraw. Paging only moves a window over the
 * finished list. States with filters hold the same Filters object through the runtime, while
 * others keep a private one.
 */
#include "cards/shared/views/cardexplorer/State.h"

#include <algorithm>

#include "base/text/Case.h"
#include "cards/shared/views/cardfilter/Config.h"
#include "engine/runtime/Runtime.h"

namespace Shared::Views::CardExplorer {

using Core::Models::Card;

namespace {

// Order is absent because it sorts and excludes nothing. A new criterion needs a line here, or
// Passes ignores it.
constexpr std::pair<State::Criterion, const std::string& (Card::*)() const> MatchedFields[] = {
    {State::Criterion::CardType, &Card::sub_type},
    {State::Criterion::Edition, &Card::edition},
    {State::Criterion::Collection, &Card::collection},
    {State::Criterion::Team, &Card::team_uid},
    {State::Criterion::CardCategory, &Card::category}};

bool Holds(const State::Keys& keys, const std::string& key) {
  return std::ranges::find(keys, key) != keys.end();
}

}  // namespace

// One for the Runtime, and empty until the first state with filters has run Apply.
struct State::SharedFilters {
  explicit SharedFilters(Runtime&) {}
  std::shared_ptr<Filters> filters;
};

State::State(ICardExplorerFiller filler, int perPage, Criterion initialCriterion, bool withFilters,
             std::shared_ptr<Core::Localizers::ICardLocalizer> localizer)
    : Filler(std::move(filler)),
      PerPage(perPage),
      localizer(std::move(localizer)),
      expanded(initialCriterion),
      withFilters(withFilters) {
  if (withFilters) filters = Runtime::Current().System<SharedFilters>().filters;
  // Reached by the first state with filters and by each state without them.
  if (!filters) filters = std::make_shared<Filters>(DefaultFilters());
  Apply();
}

// Cells count from 0 and pages from 1: with ten per page, cell 2 on page 3 is index 10 * 2 + 2 =
// 22. Cells beyond the last item give null.
const ICardExplorerItem* State::OnPage(int cell) const {
  const auto index = static_cast<std::size_t>(PerPage * (page - 1) + cell);
  return index < items.size() ? items[index] : nullptr;
}

void State::SetSearch(const std::string& text) {
  std::string lower = ToLowerCase(text);
  if (lower == search) return;
  search = std::move(lower);
  // Must precede Apply, which empties the search when it finds filters that aren't the default.
  if (!search.empty()) *filters = DefaultFilters();
  Apply();
  ChangeSignal.Dispatch();
}

bool State::IsFilterFor(Criterion criterion, const std::string& option) const {
  return option.empty() ? KeysOf(criterion).empty() : Holds(KeysOf(criterion), option);
}

void State::SetFilterFor(Criterion criterion, const std::string& option) {
  Keys& keys = KeysOf(criterion);
  if (criterion == Criterion::Order) {
    // Replaces the key where other criteria add one, which keeps exactly one order.
    keys = {option.empty() ? DefaultOrder : option};
  } else if (option.empty()) {
    keys.clear();
  } else if (!Holds(keys, option)) {
    keys.push_back(option);
  }
  Apply();
  ChangeSignal.Dispatch();
}

void State::UnsetFilterFor(Criterion criterion, const std::string& option) {
  // Apply reads the first order key unchecked, so the last one must not go.
  if (criterion == Criterion::Order) return;
  std::erase(KeysOf(criterion), option);
  Apply();
  ChangeSignal.Dispatch();
}

void State::ClearAllFilters() {
  *filters = DefaultFilters();
  Apply();
  ChangeSignal.Dispatch();
}

// With no items there are 0 pages, so every value is refused and the page stays 1.
void State::SetPage(int value) {
  if (value >= 1 && value <= TotalPages()) Change(page, value);
}

// Where no name is written like that, his keyboard may lack a letter: "ostolt" means Østolt.
std::vector<bool> State::FindNames() const {
  // Parallel to `names`, and so to Filler.All: found[i] belongs to entry i.
  std::vector<bool> found;
  for (const std::string& name : names) found.push_back(name.find(search) != name.npos);
  if (std::ranges::count(found, true) > 0) return found;
  const std::string plain = ToPlainLetters(search);
  for (std::size_t name = 0; name < names.size(); ++name)
    found[name] = ToPlainLetters(names[name]).find(plain) != std::string::npos;
  return found;
}

// A card needs a match in every criterion that has keys, but any one key of it will do. An empty
// cell passes only while no such criterion has keys.
bool State::Passes(const ICardExplorerItem& entry) const {
  const Card* const card = entry.Card.get();
  return std::ranges::all_of(MatchedFields, [&](const auto& matched) {
    const Keys& keys = KeysOf(matched.first);
    return keys.empty() || (card && Holds(keys, (card->*matched.second)()));
  });
}

void State::Apply() {
  page = 1;
  items.clear();
  if (!IsDefaultFilters()) search.clear();  // while both are set, the player could undo neither
  // Built once and kept: Filler is const, so the names can't go out of step with the entries.
  if (!search.empty() && names.empty()) {
    for (const ICardExplorerItem& item : Filler.All)
      names.push_back(ToLowerCase(localizer->Label(item.Card.get())));
  }
  const std::vector<bool> found = search.empty() ? std::vector(Filler.All.size(), true) : FindNames();
  for (std::size_t entry = 0; entry < Filler.All.size(); ++entry) {
    if (found[entry] && Passes(Filler.All[entry])) items.push_back(&Filler.All[entry]);
  }
  const CardFilter::Comparer& order = *CardFilter::Config::SortByMap().At(KeysOf(Criterion::Order).front());
  // Empty cells go last and count as equal to each other, as the sort requires. Being stable, it
  // leaves cards of equal value in the filler's order.
  std::ranges::stable_sort(items, [&order](const ICardExplorerItem* one, const ICardExplorerItem* other) {
    return one->Card && (!other->Card || order.Compare(*one->Card, *other->Card) < 0);
  });
  if (withFilters) Runtime::Current().System<SharedFilters>().filters = filters;
}

}  // namespace Shared::Views::CardExplorer
