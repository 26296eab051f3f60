#pragma once

#include <memory>
#include <utility>

#include "base/collections/IComparer.h"
#include "base/collections/List.h"
#include "base/signals/Signal.h"

namespace Core::Models::Filters {

// One step by which a list of models is thinned or put in order, in place.
template <class T>
class IListFilter {
 public:
  virtual ~IListFilter() = default;
  virtual void Filter(List<std::shared_ptr<T>>& list) const = 0;
};

// A filter step that raises a signal when its result may have changed.
class ILiveFilter {
 public:
  virtual ~ILiveFilter() = default;
  virtual Signal<>& ChangeSignal() = 0;
};

template <class T>
class IRemover {
 public:
  virtual ~IRemover() = default;
  virtual bool RemoveIf(const T& item) const = 0;
};

// Drops entries without a model, too. An `OrderFilter` puts them last.
template <class T>
class RemoveFilter : public IListFilter<T> {
 public:
  explicit RemoveFilter(std::shared_ptr<const IRemover<T>> remover) : remover(std::move(remover)) {}
  void Filter(List<std::shared_ptr<T>>& list) const override {
    std::erase_if(list, [this](const auto& item) { return !item || remover->RemoveIf(*item); });
  }

 private:
  std::shared_ptr<const IRemover<T>> remover;
};

template <class T>
class OrderFilter : public IListFilter<T> {
 public:
  explicit OrderFilter(std::shared_ptr<const Qel::Collections::IComparer<T>> comparer)
      : comparer(std::move(comparer)) {}
  void Filter(List<std::shared_ptr<T>>& list) const override {
    list.Sort(
        [this](const auto& x, const auto& y) { return x && y ? comparer->Compare(*x, *y) < 0 : x && !y; });
  }

 private:
  std::shared_ptr<const Qel::Collections::IComparer<T>> comparer;
};

}  // namespace Core::Models::Filters
