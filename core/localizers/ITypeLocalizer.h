#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace Core::Localizers {

// The names of kinds and modes, and numbers as the player reads them.
class ITypeLocalizer {
 public:
  virtual ~ITypeLocalizer() = default;
  virtual std::string PositionType(std::string_view positionType) const = 0;
  virtual std::string SubType(std::string_view subType) const = 0;
  virtual std::string GameType(std::string_view gameType) const = 0;
  virtual std::string CupType(std::string_view cupType) const = 0;
  virtual std::string CardValueType(std::string_view letter) const = 0;
  virtual std::string Coins(int amount) const = 0;
  virtual std::string Times(int amount) const = 0;
  virtual std::string Amount(int amount) const = 0;
  virtual std::string Percentage(int percentage) const = 0;
  virtual std::string Rank(int rank) const = 0;  // "-" for those who have none
  virtual std::string HumanNumber(int number) const = 0;
  virtual std::string HumanNumber(std::int64_t number) const = 0;
  virtual std::string HumanNumber(float number) const = 0;
  virtual std::string HumanNumber(double number) const = 0;
  virtual std::string ComboType(std::string_view comboType) const = 0;
  virtual std::string Pagination(int currentPage, int totalPages) const = 0;  // empty without any page
  virtual std::string Pagination(int currentPage) const = 0;
  virtual std::string TransferValue(int value) const = 0;  // the value is in tenths
};

}  // namespace Core::Localizers
