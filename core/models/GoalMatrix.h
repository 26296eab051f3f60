#pragma once

#include <array>
#include <functional>
#include <span>

namespace Core::Models {

// The goal as a grid of cells, row by row from the top: where a card shoots, or which cells it saves.
class GoalMatrix {
 public:
  static constexpr int Width = 6;
  static constexpr int Height = 4;
  static constexpr int MatrixSize = Width * Height;

  GoalMatrix() = default;
  // A cell is set by a number above 0. Throws unless all 24 are there.
  explicit GoalMatrix(std::span<const int> cells);
  explicit GoalMatrix(std::span<const bool> cells);
  GoalMatrix(int x, int y);  // one set cell; none when it lies outside the goal

  const std::array<bool, MatrixSize>& Matrix() const { return matrix; }
  bool At(int index) const { return index >= 0 && index < MatrixSize && matrix[index]; }
  bool At(int x, int y) const { return At(x + Width * y); }
  bool operator==(const GoalMatrix&) const = default;

 private:
  std::array<bool, MatrixSize> matrix{};
};

}  // namespace Core::Models

template <>
struct std::hash<Core::Models::GoalMatrix> {
  std::size_t operator()(const Core::Models::GoalMatrix& matrix) const noexcept;
};
