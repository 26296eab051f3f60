/*
 * Turns card numbers into label texts and switches the holders around them on and off. Data runs
 * downwards: CardRealDataView passes values and boost to CardValuesWithBoostsView, which splits
 * them between CardValuesView and CardBoostView. The composite views create their children in
 * PostConstruct, so that has to run before Set.
 */
#include "cards/shared/views/CardValues.h"

namespace Shared::Views {

using Core::Models::CardBoost;
using Core::Models::CardValues;

namespace {

// to_string already writes the minus, so just the plus is added: 3 gives "+3", -2 gives "-2" and 0
// gives "+0".
std::string WithSign(int value) { return (value < 0 ? "" : "+") + std::to_string(value); }

// Empties the label when the holder is hidden, so no earlier number stays in it.
void ShowChange(Object& holder, Label& label, int change, bool isShown) {
  holder.SetActive(isShown);
  label.SetText(isShown ? WithSign(change) : "");
}

}  // namespace

void CardValuesView::PostConstruct() { Render(nullptr, false); }

void CardValuesView::Render(const CardValues* values, bool isBonus) {
  // The pointer to member lets one lambda serve all four numbers. Null is tested before values is
  // dereferenced.
  const auto write = [&](Label& label, int CardValues::* value) {
    label.SetText(!values ? "" : isBonus ? WithSign(values->*value) : std::to_string(values->*value));
  };
  write(*ui->AttackLabel, &CardValues::Attack);
  write(*ui->GameControlLabel, &CardValues::GameControl);
  write(*ui->DefenseLabel, &CardValues::Defense);
  // The label is optional in the mapping, so it may be absent here.
  if (ui->TotalLabel) write(*ui->TotalLabel, &CardValues::TotalSum);
}

void CardBoostView::PostConstruct() { Show({}); }

// Null hides the outer holder and leaves the rows as they were; the next boost rewrites all three.
void CardBoostView::UpdateCardBoost(const CardBoost* boost) {
  ui->CardBoostHolder->SetActive(boost != nullptr);
  if (boost) Show(boost->boost());
}

void CardBoostView::Show(const CardValues& boost) {
  const auto show = [](Object& holder, Label& label, int value) {
    // A zero hides its row, while a loss is shown: 2, 0 and -1 give "+2", nothing and "-1".
    ShowChange(holder, label, value, value != 0);
  };
  show(*ui->DefenseBoostHolder, *ui->DefenseBoostValue, boost.Defense);
  show(*ui->GameControlBoostHolder, *ui->GameControlBoostValue, boost.GameControl);
  show(*ui->AttackBoostHolder, *ui->AttackBoostValue, boost.Attack);
}

void CardValuesWithBoostsView::PostConstruct() {
  valuesView = ui->CardValues->AddView<CardValuesView>();
  boostView = ui->CardBoosts->AddView<CardBoostView>();
}

void CardValuesWithBoostsView::Set(const CardValues* values, bool isBonus, const CardBoost* boost) {
  valuesView->Render(values, isBonus);
  boostView->UpdateCardBoost(boost);
}

void CardRealDataView::PostConstruct() {
  baseView = ui->BaseValues->AddView<CardValuesWithBoostsView>();
  Show({});
}

void CardRealDataView::Set(const CardValues* values, bool isBonus, const CardBoost* boost,
                           const CardValues* change) {
  baseView->Set(values, isBonus, boost);
  // Without a change the numbers below keep their old texts, out of sight under the hidden holder.
  ui->RealDataHolder->SetActive(change != nullptr);
  if (change) Show(*change);
}

void CardRealDataView::Show(const CardValues& change) {
  const auto show = [](int value, Object& additionHolder, Label& addition, Object& deductionHolder,
                       Label& deduction) {
    // At most one of the pair is visible: -3 empties the addition and writes "-3" as the
    // deduction, and 0 hides both.
    ShowChange(additionHolder, addition, value, value > 0);
    ShowChange(deductionHolder, deduction, value, value < 0);
  };
  show(change.Defense, *ui->DefenseAdditionHolder, *ui->DefenseAdditionValue, *ui->DefenseDeductionHolder,
       *ui->DefenseDeductionValue);
  show(change.GameControl, *ui->GameControlAdditionHolder, *ui->GameControlAdditionValue,
       *ui->GameControlDeductionHolder, *ui->GameControlDeductionValue);
  show(change.Attack, *ui->AttackAdditionHolder, *ui->AttackAdditionValue, *ui->AttackDeductionHolder,
       *ui->AttackDeductionValue);
}

void SlotBonusView::PostConstruct() { Render(nullptr, {}); }

void SlotBonusView::Render(const Core::Models::Card* card, std::optional<int> slot) {
  constexpr int LastDefender = 5, LastMidfielder = 10;
  // Without a card or a slot the bonus is 0, so a positive bonus below implies that slot has a
  // value.
  const int bonus = card && slot ? card->slot_bonus().BonusForSlot(*slot) : 0;
  GetObject().SetActive(bonus > 0);
  ui->BonusText->SetText(bonus > 0 ? WithSign(bonus) : "");
  // Tests the highest range first. Slot 7 isn't above 10 but is above 5, so it gets the midfielder
  // sprite; 5 and lower fall through to the defender.
  ui->BonusBgImage->SetSprite(bonus <= 0               ? nullptr
                              : *slot > LastMidfielder ? ui->ForwardSprite.Get()
                              : *slot > LastDefender   ? ui->MidfielderSprite.Get()
                                                       : ui->DefenderSprite.Get());
}

}  // namespace Shared::Views
