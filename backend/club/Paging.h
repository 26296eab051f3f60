#pragma once

#include <algorithm>
#include <span>
#include <vector>

#include "backend/Call.h"

namespace Backend {

// One page of a list. Pages count from 1, a page beyond the end is the last one, and an empty list has one page.
//
//   const Paging paging = Paging::Asked(call, rows.size());
//   for (const Row& row : paging.Of(rows)) entries.Add(Describe(row));
//   call.Answer({{"entries", entries}, {"page", paging.Description()}});
class Paging {
 public:
  static constexpr int UsualSize = 10, LargestSize = 50;

  Paging(std::size_t rows, int wanted, int size = UsualSize)
      : size(std::clamp(size, 1, LargestSize)),
        count(std::max(1, (static_cast<int>(rows) + this->size - 1) / this->size)),
        current(std::clamp(wanted, 1, count)) {}
  // The page that a request asks for by its keys "page" and "per_page".
  static Paging Asked(const Call& call, std::size_t rows) {
    return {rows, call.Int("page", 1), call.Int("per_page", UsualSize)};
  }

  const int size, count, current;

  int Offset() const { return (current - 1) * size; }                             // the rows before it
  int PageOf(std::size_t row) const { return static_cast<int>(row) / size + 1; }  // rows count from 0
  template <class Row>
  std::span<const Row> Of(const std::vector<Row>& rows) const {
    const std::span<const Row> rest = std::span(rows).subspan(Offset());
    return rest.first(std::min<std::size_t>(size, rest.size()));
  }

  // The numbers of the pages, as messages carry them.
  ValueDictionary Description() const {
    return {{"current", current},
            {"prev", current > 1 ? current - 1 : -1},
            {"next", current < count ? current + 1 : -1},
            {"per_page", size},
            {"num_pages", count}};
  }
};

}  // namespace Backend
