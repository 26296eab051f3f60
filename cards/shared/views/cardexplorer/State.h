#pragma once

#include <array>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "base/signals/Signal.h"
#include "core/localizers/CardLocalizer.h"

namespace Shared::Views::CardExplorer {

struct ItemBurnInfo {
  bool Burnable = false;
  int BurnValue = 0;
  std::string UnburnableReason;
};

struct ICardExplorerItem {
  std::shared_ptr<const Core::Models::Card> Card;  // none: an empty cell
  int OwnedAmount = -1;
  std::optional<ItemBurnInfo> BurnInfo;
  bool isSilent = false;  // shown dimmed
};

// What an explorer shows.
struct ICardExplorerFiller {
  std::vector<ICardExplorerItem> All;
  std::string Title;
  std::string SlotTitle;
  std::shared_ptr<const Core::Models::Card> CardInSlot;
  bool WithBackButton = true;
  bool WithFilters = true;
};

// Which of a filler's entries the player sees: searched, filtered, ordered and cut into pages. All states with filters
// share them, so a picker opens as the explorer was left.
class State {
 public:
  enum class Criterion { Order, Edition, CardType, Collection, Team, CardCategory, None };
  static constexpr const char* DefaultOrder = "card_number";
  using Keys = std::vector<std::string>;  // in the order in which the player chose them
  using Entries = std::vector<const ICardExplorerItem*>;

  State(ICardExplorerFiller filler, int perPage, Criterion initialCriterion, bool withFilters,
        std::shared_ptr<Core::Localizers::ICardLocalizer> localizer);

  const ICardExplorerFiller Filler;
  const int PerPage;
  Signal<> ChangeSignal;
  const Entries& Items() const { return items; }
  const ICardExplorerItem* OnPage(int cell) const;  // or none

  // Searches all entries by their translated names in lower case, and therefore resets the filters. Setting a filter
  // later empties the search.
  const std::string& Search() const { return search; }
  void SetSearch(const std::string& text);
  bool IsDefaultSearch() const { return search.empty(); }

  // The empty option stands for "all". There is always exactly one order.
  bool IsFilterFor(Criterion criterion, const std::string& option) const;
  const Keys& GetFilterFor(Criterion criterion) const { return KeysOf(criterion); }
  void SetFilterFor(Criterion criterion, const std::string& option);
  void UnsetFilterFor(Criterion criterion, const std::string& option);
  void ClearAllFilters();
  bool IsDefaultFilters() const { return *filters == DefaultFilters(); }

  int Page() const { return page; }  // from 1
  void SetPage(int value);           // a page that doesn't exist is ignored
  int TotalPages() const { return (static_cast<int>(items.size()) + PerPage - 1) / PerPage; }

  Criterion ExpandedCriterion() const { return expanded; }
  void SetExpandedCriterion(Criterion value) { Change(expanded, value); }
  bool WithFilters() const { return withFilters; }
  bool IsFilterOpen() const { return filterOpen; }
  void SetFilterOpen(bool value) { Change(filterOpen, value); }

 private:
  using Filters = std::array<Keys, static_cast<int>(Criterion::None)>;
  struct SharedFilters;
  static Filters DefaultFilters() { return {Keys{DefaultOrder}}; }
  Keys& KeysOf(Criterion criterion) const { return filters->at(static_cast<int>(criterion)); }
  std::vector<bool> FindNames() const;
  bool Passes(const ICardExplorerItem& entry) const;  // the filters
  void Apply();
  template <class T>
  void Change(T& field, T value) {
    if (std::exchange(field, value) != value) ChangeSignal.Dispatch();
  }

  std::shared_ptr<Core::Localizers::ICardLocalizer> localizer;
  std::shared_ptr<Filters> filters;
  Entries items;
  std::vector<std::string> names;  // of all entries in lower case, from the first search on
  std::string search;
  int page = 1;
  Criterion expanded;
  const bool withFilters;
  bool filterOpen = false;
};

}  // namespace Shared::Views::CardExplorer
