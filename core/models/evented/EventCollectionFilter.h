#pragma once

#include <memory>

#include "core/models/filters/ListFilters.h"
#include "framework/models/EventCollection.h"

namespace Core::Models::Evented {

// A live view of a collection: its items, thinned and ordered by filter steps. `Items` is always the same object, so a
// list view can be bound to it. It is filled again, with one signal, whenever the collection or a live step changes.
template <class T>
class EventCollectionFilter {
 public:
  using Collection = Qel::Models::EventCollection<T>;
  using Filter = std::shared_ptr<Filters::IListFilter<T>>;

  EventCollectionFilter(std::shared_ptr<Collection> collection, const List<Filter>& filters)
      : Items(std::make_shared<Collection>()), collection(std::move(collection)) {
    Append(filters);
    source.Register(*this->collection, this, &EventCollectionFilter::Refilter).AddAll();
    Refilter();
  }

  void AddFilters(const List<Filter>& more) {
    Append(more);
    Refilter();
  }
  void ClearFilters() { ResetFilters({}); }
  void ResetFilters(const List<Filter>& replaceFilters) {
    Forget();
    Append(replaceFilters);
    Refilter();
  }
  // Ends the view; nothing reaches it any more, and it must not be used afterwards.
  void Clear() {
    source.Clear();
    Forget();
    collection.reset();
    Items.reset();
  }

  std::shared_ptr<Collection> Items;

 private:
  void Append(const List<Filter>& more) {
    for (const Filter& filter : more) {
      filters.Add(filter);
      if (auto* live = dynamic_cast<Filters::ILiveFilter*>(filter.get()))
        steps.Register(live->ChangeSignal(), [this] { Refilter(); });
    }
    steps.AddAll();
  }
  void Forget() {
    steps.Clear();
    filters.Clear();
  }
  void Refilter() {
    List<std::shared_ptr<T>> items = collection->Items();
    for (const Filter& filter : filters) filter->Filter(items);
    Items->Reset(std::move(items));
  }

  std::shared_ptr<Collection> collection;
  List<Filter> filters;
  Listeners source, steps;
};

}  // namespace Core::Models::Evented
