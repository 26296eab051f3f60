/*
 * Pins down the small value types of a card: how lists of numbers fill them, and what lookups
 * outside their range give.
 */
#include "core/models/CardValues.h"

#include <gtest/gtest.h>

#include <vector>

#include "core/models/GoalMatrix.h"
#include "core/models/SlotBonusMatrix.h"

using Core::Models::CardValues;
using Core::Models::GoalMatrix;
using Core::Models::SlotBonusMatrix;

TEST(CardValues, AnArrayOfAnyLengthFillsThemInTheOrderOfTheLetters) {
  EXPECT_EQ(CardValues(std::vector{1, 2, 3}), CardValues(1, 2, 3, 0, 0));
  EXPECT_EQ(CardValues(std::vector{1, 2, 3, 4, 10, 99}), CardValues(1, 2, 3, 4, 10));
  EXPECT_TRUE(CardValues(std::vector<int>()).IsEmpty());

  const CardValues values(1, 2, 3, 4, 10);
  EXPECT_EQ(values.ToString(), "<CardValue D=1 S=2 A=3 G=4 T=10>");
  // Only the exact single capital letter counts; anything else gives 0.
  for (const auto& [letter, value] :
       {std::pair("D", 1), {"S", 2}, {"A", 3}, {"G", 4}, {"T", 10}, {"d", 0}, {"", 0}, {"DS", 0}})
    EXPECT_EQ(values.ForType(letter), value) << letter;
}

TEST(GoalMatrix, HoldsOnlyCellsOfTheGoal) {
  std::vector cells(24, -1);
  // A row has six cells, so index 23 is 3 * 6 + 5, column 5 of row 3. Cells of -1 count as unset.
  cells[23] = 2;
  const GoalMatrix saves(cells);
  EXPECT_EQ(saves, GoalMatrix(5, 3));
  EXPECT_TRUE(saves.At(5, 3));
  EXPECT_FALSE(saves.At(24));
  EXPECT_FALSE(saves.At(-1));

  EXPECT_TRUE(GoalMatrix(2, 1).At(8));
  EXPECT_EQ(GoalMatrix(6, 0), GoalMatrix());  // not the first cell of the next row
  EXPECT_EQ(GoalMatrix(0, -1), GoalMatrix());

  // With 23 cells instead of 24 the matrix is refused.
  cells.pop_back();
  EXPECT_THROW(GoalMatrix{cells}, std::invalid_argument);
}

TEST(SlotBonusMatrix, CountsFieldSlotsFromOne) {
  const SlotBonusMatrix bonus({5, 0, 3});
  // Slots outside the list, including 0 and negative ones, have no bonus.
  for (const auto& [slot, value] : {std::pair(1, 5), {3, 3}, {4, 0}, {0, 0}, {-2, 0}})
    EXPECT_EQ(bonus.BonusForSlot(slot), value) << slot;
  EXPECT_EQ(SlotBonusMatrix::Empty, SlotBonusMatrix(std::vector<int>(15)));
}
