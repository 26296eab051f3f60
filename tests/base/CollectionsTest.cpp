/*
 * Fixes the behaviour of the collections at their edges: what they answer when something is
 * absent, when they throw instead, and in which order they keep their entries. Lookups such as
 * `First`, `Find` and `Get` give null or zero for a missing item, whereas indexing out of range
 * throws. Several tests change a collection while it is being read or walked, where growth could
 * invalidate what is in use.
 */
#include <gmock/gmock.h>

#include "base/collections/Dictionary.h"
#include "base/collections/List.h"
#include "base/collections/NameValueCollection.h"
#include "base/collections/Queue.h"
#include "base/collections/Stack.h"
#include "base/spare/Set.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Item = std::shared_ptr<std::string>;
const Item a = std::make_shared<std::string>("a");
const Item b = std::make_shared<std::string>("b");

TEST(List, AnswersNothingInsteadOfFailing) {
  const List<Item> empty;
  const List<Item> gap{a, nullptr, b};
  EXPECT_EQ(empty.First(), nullptr);
  EXPECT_EQ(empty.Last(), nullptr);
  // The search passes null entries to the condition as well, so the condition has to check before
  // it dereferences.
  EXPECT_EQ(gap.Find([](const Item& item) { return item && *item == "z"; }), nullptr);
  EXPECT_EQ(List<int>().First(), 0);
  // A position counts only if it is in range and its item isn't null. Position 1 fails for the
  // second reason, -1 and 3 for the first.
  EXPECT_TRUE(gap.HasItemAt(2));
  EXPECT_FALSE(gap.HasItemAt(1));
  EXPECT_FALSE(gap.HasItemAt(-1));
  EXPECT_FALSE(gap.HasItemAt(3));
  EXPECT_THAT(gap.AsCompact(), ElementsAre(a, b));
  EXPECT_THROW(gap[3], std::out_of_range);
}

TEST(List, JoinsTexts) {
  const List<Item> gap{a, nullptr, b};
  EXPECT_EQ(gap.Join(), "ab");
  // A null item adds no text but keeps its place, hence two separators in a row.
  EXPECT_EQ(gap.Join("-"), "a--b");
  EXPECT_EQ((List<int>{1, 2, 3}.Join(", ")), "1, 2, 3");
  EXPECT_EQ(List<Item>().Join(", "), "");
}

TEST(List, CutsAddsAndSubtracts) {
  const List<std::string> list{"a", "b", "a"};
  // `Splice` returns a part and leaves the list as it is. A count that is too large is cut to the
  // 2 items left, and a start behind the end gives an empty list; only negative numbers throw.
  EXPECT_THAT(list.Splice(1, 10), ElementsAre("b", "a"));
  EXPECT_THAT(list.Splice(5, 2), IsEmpty());
  EXPECT_THROW(list.Splice(-1, 1), std::out_of_range);
  EXPECT_THROW(list.Splice(0, -1), std::out_of_range);
  // Each subtracted item takes away one occurrence, the first; the second "a" stays.
  EXPECT_THAT(list - List<std::string>{"a"}, ElementsAre("b", "a"));
  EXPECT_THAT(list + list.Splice(0, 1), ElementsAre("a", "b", "a", "a"));
  List<std::string> twice = list;
  // Source and target are the same list, so its length must be fixed before the first item is
  // added.
  twice.AddRange(twice);
  EXPECT_EQ(twice, list + list);
}

TEST(List, WalksWhatItHeldAtTheBeginning) {
  List<int> list{1, 2};
  int sum = 0;
  // The sum is 1 * 1 + 2 * 2 = 5. The two items added on the way are not visited, but they are in
  // the list afterwards.
  list.ForEach([&](int item, int position) {
    list.Add(100);
    sum += item * (position + 1);
  });
  EXPECT_EQ(sum, 5);
  EXPECT_EQ(list.Count(), 4);
}

TEST(List, ShufflesTheSameWayWithTheSameSeed) {
  List<int> one{1, 2, 3, 4, 5, 6, 7, 8};
  List<int> two = one;
  Random first(5), second(5);
  one.Shuffle(first);
  two.Shuffle(second);
  EXPECT_EQ(one, two);
  EXPECT_THAT(one, testing::UnorderedElementsAre(1, 2, 3, 4, 5, 6, 7, 8));
}

TEST(Dictionary, TellsAbsentNullAndEmptyApart) {
  // `ContainsKey` asks for the key alone, `Has` also for a value that isn't null. A zero number
  // counts as a value.
  Dictionary<std::string, Item> items{{"full", a}, {"null", nullptr}};
  EXPECT_TRUE(items.Has("full"));
  EXPECT_FALSE(items.Has("null"));
  EXPECT_TRUE(items.ContainsKey("null"));
  EXPECT_FALSE(items.ContainsKey("absent"));
  EXPECT_EQ(items.Get("absent"), nullptr);
  // `std::as_const` picks the operator that only reads and throws; the other one creates the
  // missing entry.
  EXPECT_THROW(std::as_const(items)["absent"], std::out_of_range);
  EXPECT_THROW(items.Add("null", a), std::invalid_argument);
  EXPECT_TRUE((Dictionary<std::string, int>{{"zero", 0}}.Has("zero")));
}

// Few and many entries are found in different ways.
TEST(Dictionary, KeepsOrderThroughGrowthAndRemoval) {
  for (int count : {16, 17, 1000}) {
    Dictionary<int, int> squares;
    for (int i = 0; i < count; ++i) squares[i * 7] = i * i;
    for (int i = 0; i < count; i += 2) EXPECT_TRUE(squares.Remove(i * 7));
    EXPECT_FALSE(squares.Remove(0));
    // The key 0 was removed above, so it comes back as a new entry at the end and not in its old
    // place.
    squares[0] = -1;
    List<int> expected;
    for (int i = 1; i < count; i += 2) expected.Add(i * 7);
    expected.Add(0);
    EXPECT_EQ(squares.Keys(), expected);
    for (int i = 1; i < count; i += 2) EXPECT_EQ(squares.Get(i * 7), i * i);
  }
}

TEST(Dictionary, FindsTextsOfAllLengths) {
  Dictionary<std::string, int> lengths;
  std::string key;
  // The key grows after each round, so the value is the length of its key, starting with the empty
  // text. After the second loop the key has 40 characters, one more than the longest stored.
  for (int i = 0; i < 40; ++i, key += static_cast<char>('a' + i % 3)) lengths[key] = i;
  key.clear();
  for (int i = 0; i < 40; ++i, key += static_cast<char>('a' + i % 3)) EXPECT_EQ(lengths.Get(key), i);
  EXPECT_FALSE(lengths.Has(key));
}

TEST(Dictionary, CopiesFromItselfIntoNewEntries) {
  Dictionary<std::string, std::string> texts{{"long", "a text that needs memory of its own"}};
  for (int i = 0; i < 40; ++i) {
    // The right side is evaluated first. Creating the entry on the left may then make the table
    // grow before the text is copied, and the source must survive that.
    texts["copy " + std::to_string(i)] = texts["long"];
    texts["another " + std::to_string(i)] = texts.Get("long");
  }
  for (auto& [key, text] : texts) {
    EXPECT_EQ(text, texts["long"]) << key;
    texts["added while walking"] = text;
  }
  // The original, 40 pairs of copies and the one entry added during the walk: 1 + 80 + 1.
  EXPECT_EQ(texts.Count(), 82);
}

TEST(Dictionary, RefusesChangesDuringAWalk) {
  Dictionary<std::string, int> counts{{"a", 1}, {"b", 2}};
  // Unlike the list's `ForEach`, and unlike the range loop in the test above, this walk throws as
  // soon as its callback removes an entry.
  EXPECT_THROW(counts.ForEach([&](const std::string&, int) { counts.Remove("a"); }), InvalidOperationError);
}

TEST(NameValueCollection, JoinsTheValuesOfNamesThatDifferInCase) {
  NameValueCollection values;
  // Upper and lower case are matched beyond ASCII too, so all three spellings are one name. `Add`
  // joins values with a comma, `Set` replaces them.
  values.Add("Träger", "1");
  values.Add("TRÄGER", "2");
  values.Add("other", "");
  EXPECT_EQ(values.Count(), 2);
  EXPECT_EQ(values.Get("träger"), "1,2");
  values.Set("träger", "3");
  EXPECT_EQ(values.Get("Träger"), "3");
  EXPECT_TRUE(values.Has("other"));
}

TEST(Set, KeepsUniqueItemsInOrder) {
  const Set<std::string> one{"a", "b", "c"};
  // The left set decides the order, and new items follow at the end. Duplicates between two sets
  // merge, but a duplicate within an initial list throws.
  EXPECT_THAT(one + (Set<std::string>{"d", "b"}), ElementsAre("a", "b", "c", "d"));
  EXPECT_THAT(one - (Set<std::string>{"b"}), ElementsAre("a", "c"));
  EXPECT_THAT(one.IntersectWith({"c", "a"}), ElementsAre("a", "c"));
  EXPECT_THROW((Set<int>{1, 2, 1}), std::invalid_argument);
}

TEST(QueueAndStack, AnswerInTheirOrderAndThenNothing) {
  Queue<int> queue{1, 2};
  queue.Add(3);
  EXPECT_EQ(queue.Last(), 3);
  EXPECT_EQ(queue.Dequeue(), 1);
  EXPECT_EQ(queue.First(), 2);
  queue.Clear();
  EXPECT_EQ(queue.Dequeue(), 0);

  Stack<int> stack{1, 2, 2};  // the first is the top
  stack.Add(4);
  // Removes one occurrence only: 4, 1, 2, 2 becomes 4, 1, 2.
  EXPECT_TRUE(stack.Remove(2));
  EXPECT_THAT(List<int>(stack.begin(), stack.end()), ElementsAre(4, 1, 2));
  EXPECT_EQ(stack.Pop(), 4);
  EXPECT_EQ(stack.Peek(), 1);
  stack.Clear();
  EXPECT_EQ(stack.Pop(), 0);
}

}  // namespace
