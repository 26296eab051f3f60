/*
 * Names kinds and formats numbers, with `babel` as the source of every text. Names whose key is a
 * fixed prefix and the word itself go through `Name`; those with a fallback or a condition are
 * implemented apart. The other number texts, such as coins and ranks, build on `HumanNumber`, so a
 * change to its pattern shows in them too.
 */
#pragma once

#include "core/localizers/ITypeLocalizer.h"
#include "engine/inject/Injected.h"
#include "framework/i18n/IBabel.h"

namespace Core::Localizers {

class TypeLocalizer : public ITypeLocalizer, public Injectable {
 public:
  std::string PositionType(std::string_view positionType) const override;
  // Unlike `PositionType`, this and the next three don't check whether the text exists; the key
  // goes to `babel` as it is.
  std::string SubType(std::string_view subType) const override { return Name("card_filter.type.", subType); }
  std::string GameType(std::string_view gameType) const override { return Name("type.game.", gameType); }
  std::string CupType(std::string_view cupType) const override { return Name("type.cup.", cupType); }
  std::string CardValueType(std::string_view letter) const override { return Name("type.aod.", letter); }
  std::string Coins(int amount) const override;
  std::string Times(int amount) const override;
  std::string Amount(int amount) const override;
  std::string Percentage(int percentage) const override;
  std::string Rank(int rank) const override;
  // Whole numbers and fractions differ in their pattern. An argument of another type, such as
  // unsigned int, is ambiguous between the four overloads and needs a cast.
  std::string HumanNumber(int number) const override { return babel->Localize(number, "##,0"); }
  std::string HumanNumber(std::int64_t number) const override { return babel->Localize(number, "##,0"); }
  std::string HumanNumber(float number) const override { return babel->Localize(number, "#,#0.00"); }
  std::string HumanNumber(double number) const override { return babel->Localize(number, "#,#0.00"); }
  std::string ComboType(std::string_view comboType) const override;
  std::string Pagination(int currentPage, int totalPages) const override;
  std::string Pagination(int currentPage) const override;
  std::string TransferValue(int value) const override;

 private:
  std::string Name(const char* prefix, std::string_view word) const {
    return babel->Get(prefix + std::string(word));
  }
  Injected<Qel::I18n::IBabel> babel{this};
};

}  // namespace Core::Localizers
