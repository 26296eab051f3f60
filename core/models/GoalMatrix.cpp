/*
 * Fills the grid of a goal from numbers, flags or one coordinate, and hashes it so that equal
 * grids give equal hashes.
 */
#include "core/models/GoalMatrix.h"

#include <bitset>
#include <stdexcept>
#include <string>

namespace Core::Models {

namespace {

void RequireWholeGoal(std::size_t size) {
  if (size == GoalMatrix::MatrixSize) return;
  throw std::invalid_argument("matrix must have a size of " + std::to_string(GoalMatrix::MatrixSize));
}

}  // namespace

GoalMatrix::GoalMatrix(std::span<const int> cells) {
  // Checked before the loop, because a longer span would write past the fixed array.
  RequireWholeGoal(cells.size());
  for (std::size_t i = 0; i < cells.size(); ++i) matrix[i] = cells[i] > 0;
}

GoalMatrix::GoalMatrix(std::span<const bool> cells) {
  RequireWholeGoal(cells.size());
  std::copy(cells.begin(), cells.end(), matrix.begin());
}

GoalMatrix::GoalMatrix(int x, int y) {
  // Cell (2, 1) becomes index 2 + 6 * 1 = 8. Without the check on x, (6, 0) would set the first
  // cell of the second row.
  if (x >= 0 && x < Width && y >= 0 && y < Height) matrix[x + Width * y] = true;
}

}  // namespace Core::Models

std::size_t std::hash<Core::Models::GoalMatrix>::operator()(
    const Core::Models::GoalMatrix& matrix) const noexcept {
  std::bitset<Core::Models::GoalMatrix::MatrixSize> cells;
  for (std::size_t i = 0; i < cells.size(); ++i) cells[i] = matrix.Matrix()[i];
  return std::hash<decltype(cells)>()(cells);
}
