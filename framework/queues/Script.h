#pragma once

#include "base/collections/List.h"
#include "framework/queues/Base.h"

namespace Qel::Queues {

// Steps one after another, each started by the end of the one before it, within the same call when that
// finishes at once. What is added behind the current step while it plays is played too. A step that throws is
// logged and counts as finished, so that nobody waits for ever.
class Script : public Base {
 public:
  Script() = default;
  explicit Script(List<Step> items) : list(std::move(items)) {}

  void Add(Step item) { list.Add(std::move(item)); }
  void Prepend(Step item) {
    list.Insert(0, std::move(item));
    ++currentIndex;  // the current item has moved
  }
  void Execute() override;

 private:
  void Proceed();
  void Next(int from);

  List<Step> list;
  int currentIndex = -1;
  int turn = 0;               // number of the item that plays; the end of an earlier one is ignored
  bool isReady = false;       // for the next item
  bool isProceeding = false;  // `Proceed` is already on the call stack
};

// Steps all at once; it finishes with the last of them.
class Parallel : public Base {
 public:
  Parallel() = default;
  explicit Parallel(List<Step> items) : list(std::move(items)) {}

  void Add(Step item) { list.Add(std::move(item)); }
  void Prepend(Step item) { list.Insert(0, std::move(item)); }
  void Execute() override;

 private:
  struct Round {
    int left;
    std::vector<bool> isDone;
  };
  List<Step> list;
  std::shared_ptr<Round> countDownLatch;  // of the present play
};

}  // namespace Qel::Queues
