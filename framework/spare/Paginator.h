/*
 * Cuts a list into pages up front and then only moves an index over them. UpdatePages comes first;
 * each step, even one that stays at either end, dispatches the current page again.
 */
#pragma once

#include <algorithm>

#include "base/collections/List.h"
#include "base/signals/Signal.h"

namespace Qel::Pagination {

template <class T>
struct PageInfo {
  List<T> Items;
  bool HasPrevious = false;
  bool HasNext = false;
};

// Cuts a list into pages and announces the current one after every step.
template <class T>
class Paginator {
 public:
  Signal<PageInfo<T>> PageReadySignal;

  void UpdatePages(const List<T>& elements, int pageSize, int startPageNumber = -1) {
    pages.Clear();
    current = 0;
    // The page size is the step and must be above 0. With 7 elements and size 3 the pages start at
    // 0, 3 and 6, and the last has no next one as 6 + 3 is not below 7.
    for (int start = 0; start < elements.Count(); start += pageSize)
      pages.Add({elements.Splice(start, pageSize), start > 0, start + pageSize < elements.Count()});
    // Page numbers count from 1: asking for 9 of 3 pages gives index 2.
    if (startPageNumber > 0) current = std::min(startPageNumber, pages.Count()) - 1;
    Announce();
  }
  void GoToNextPage() { Go(HasNextPage() ? current + 1 : current); }
  void GoToPreviousPage() { Go(HasPreviousPage() ? current - 1 : current); }
  void GoToFirstPage() { Go(0); }
  void GoToLastPage() { Go(pages.Count() - 1); }

  // Without pages the index may be 0 or -1, so it isn't used then.
  PageInfo<T> CurrentPage() const { return pages.IsEmpty() ? PageInfo<T>() : pages[current]; }
  int CurrentPageNumber() const { return current + 1; }
  int LastPageNumber() const { return pages.Count(); }
  bool HasPreviousPage() const { return current > 0; }
  bool HasNextPage() const { return current < pages.Count() - 1; }

 private:
  void Go(int page) {
    current = page;
    Announce();
  }
  void Announce() { PageReadySignal.Dispatch(CurrentPage()); }

  List<PageInfo<T>> pages;
  int current = -1;
};

}  // namespace Qel::Pagination
