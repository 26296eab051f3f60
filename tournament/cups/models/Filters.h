#pragma once

#include "core/models/filters/ListFilters.h"
#include "tournament/cups/models/RunningCup.h"

namespace Tournament::Models::Filters {

// Open cups first, then the sooner ones. Starts that are nearly the same count as one, so that such cups keep their
// order from message to message.
class CupsOrderComparer : public Qel::Collections::IComparer<Cup> {
 public:
  int Compare(const Cup& x, const Cup& y) const override {
    if (x.open() != y.open()) return x.open() ? -1 : 1;
    if (std::chrono::abs(x.Start() - y.Start()) >= std::chrono::seconds(2))
      return x.Start() < y.Start() ? -1 : 1;
    return x.uid().compare(y.uid());
  }
};

// Sorts by insertion: "nearly the same" isn't transitive, which the library's sorts rely on.
class CupsOrder : public Core::Models::Filters::IListFilter<Cup> {
 public:
  void Filter(List<std::shared_ptr<Cup>>& cups) const override {
    for (int next = 1; next < cups.Count(); ++next)
      for (int i = next; i > 0 && CupsOrderComparer().Compare(*cups[i], *cups[i - 1]) < 0; --i)
        std::swap(cups[i], cups[i - 1]);
  }
};

class UnavailableCupRemover : public Core::Models::Filters::IRemover<Cup> {
 public:
  bool RemoveIf(const Cup& cup) const override { return !cup.IsAvailableOnMobile(); }
};

// The latest round first.
class CupMatchesComparer : public Qel::Collections::IComparer<CupMatchInfo> {
 public:
  int Compare(const CupMatchInfo& x, const CupMatchInfo& y) const override {
    if (x.phase() != y.phase()) return x.phase() > y.phase() ? -1 : 1;
    return x.uid().compare(y.uid());
  }
};

}  // namespace Tournament::Models::Filters
