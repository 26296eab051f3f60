/*
 * Declares mappings, which name the template's parts, and the views that fill them. The views nest
 * as their mappings do: real-match changes wrap values with boosts, which wrap plain values and
 * boosts. SlotBonusView stands apart and takes the card itself instead of its numbers. Pointers
 * passed to the views may be null, which blanks or hides the part concerned.
 */
#pragma once

#include <optional>

#include "core/models/Card.h"
#include "core/models/CardBoost.h"
#include "engine/mediation/Mapped.h"
#include "engine/render/Label.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"

// A card's numbers, and what changes them.
namespace Shared::Views {

// The string beside a field is the name it is bound by, so renaming a part in the template means
// changing it here, too.
struct CardValuesMapping : Qel::Mediation::ViewMapping {
  Field<Label> AttackLabel{this, "AttackLabel"};
  Field<Label> GameControlLabel{this, "GameControlLabel"};
  Field<Label> DefenseLabel{this, "DefenseLabel"};
  // Code that writes the total must test this field first, as Render does.
  Field<Label> TotalLabel{this, "TotalLabel", Optional};
};

class CardValuesView : public Qel::Mediation::Mapped<CardValuesMapping> {
 public:
  // Blanks the labels, so that no placeholder text shows before the first Render.
  void PostConstruct() override;
  // Null empties the labels. A bonus is written with its sign.
  void Render(const Core::Models::CardValues* values, bool isBonus);
};

struct CardBoostMapping : Qel::Mediation::ViewMapping {
  // Switches the whole block, whereas the three holders below switch single rows.
  Field<Object> CardBoostHolder{this, "CardBoostHolder"};
  Field<Object> DefenseBoostHolder{this, "DefenseBoostHolder"};
  Field<Label> DefenseBoostValue{this, "DefenseBoostValue"};
  Field<Object> GameControlBoostHolder{this, "GameControlBoostHolder"};
  Field<Label> GameControlBoostValue{this, "GameControlBoostValue"};
  Field<Object> AttackBoostHolder{this, "AttackBoostHolder"};
  Field<Label> AttackBoostValue{this, "AttackBoostValue"};
};

// What a player's copy of the card has gained.
class CardBoostView : public Qel::Mediation::Mapped<CardBoostMapping> {
 public:
  void PostConstruct() override;
  void UpdateCardBoost(const Core::Models::CardBoost* boost);  // or none

 private:
  // Fills the rows without touching CardBoostHolder, which is left to UpdateCardBoost.
  void Show(const Core::Models::CardValues& boost);
};

struct CardValuesWithBoostsMapping : Qel::Mediation::ViewMapping {
  // A mapping inside a mapping: the parent view calls AddView on it to attach the child view.
  Field<CardValuesMapping> CardValues{this, "CardValues"};
  Field<CardBoostMapping> CardBoosts{this, "CardBoosts"};
};

class CardValuesWithBoostsView : public Qel::Mediation::Mapped<CardValuesWithBoostsMapping> {
 public:
  void PostConstruct() override;
  // Values and boost are independent: either may be null while the other is shown.
  void Set(const Core::Models::CardValues* values, bool isBonus, const Core::Models::CardBoost* boost);

 private:
  // Both are empty until PostConstruct has run, and Set dereferences them unchecked.
  Ref<CardValuesView> valuesView;
  Ref<CardBoostView> boostView;
};

// Gains and losses have separate holders and labels, so the template can style them differently.
// For a given value the view activates one of the two, or neither at 0.
struct CardRealDataMapping : Qel::Mediation::ViewMapping {
  Field<CardValuesWithBoostsMapping> BaseValues{this, "BaseValues"};
  Field<Object> RealDataHolder{this, "RealDataHolder"};
  Field<Object> DefenseAdditionHolder{this, "DefenseAdditionHolder"};
  Field<Label> DefenseAdditionValue{this, "DefenseAdditionValue"};
  Field<Object> DefenseDeductionHolder{this, "DefenseDeductionHolder"};
  Field<Label> DefenseDeductionValue{this, "DefenseDeductionValue"};
  Field<Object> GameControlAdditionHolder{this, "GameControlAdditionHolder"};
  Field<Label> GameControlAdditionValue{this, "GameControlAdditionValue"};
  Field<Object> GameControlDeductionHolder{this, "GameControlDeductionHolder"};
  Field<Label> GameControlDeductionValue{this, "GameControlDeductionValue"};
  Field<Object> AttackAdditionHolder{this, "AttackAdditionHolder"};
  Field<Label> AttackAdditionValue{this, "AttackAdditionValue"};
  Field<Object> AttackDeductionHolder{this, "AttackDeductionHolder"};
  Field<Label> AttackDeductionValue{this, "AttackDeductionValue"};
};

// Values with what real matches have made of them.
class CardRealDataView : public Qel::Mediation::Mapped<CardRealDataMapping> {
 public:
  void PostConstruct() override;
  // Redraws the base values in any case; a null change merely hides RealDataHolder.
  void Set(const Core::Models::CardValues* values, bool isBonus, const Core::Models::CardBoost* boost,
           const Core::Models::CardValues* change);

 private:
  void Show(const Core::Models::CardValues& change);
  Ref<CardValuesWithBoostsView> baseView;
};

struct SlotBonusMapping : Qel::Mediation::ViewMapping {
  Field<Label> BonusText{this, "BonusText"};
  Field<Image> BonusBgImage{this, "BonusBgImage"};
  // One of these three becomes the background, chosen by the slot number: up to 5, 6 to 10, and
  // above 10.
  Field<Sprite> DefenderSprite{this, "DefenderSprite"};
  Field<Sprite> MidfielderSprite{this, "MidfielderSprite"};
  Field<Sprite> ForwardSprite{this, "ForwardSprite"};
};

// What a card gains on its slot of the line-up; hidden when that is nothing.
class SlotBonusView : public Qel::Mediation::Mapped<SlotBonusMapping> {
 public:
  void PostConstruct() override;
  // A missing card, a missing slot and a negative bonus all count as nothing. The view deactivates
  // its own object then, and a later Render with a positive bonus activates it again.
  void Render(const Core::Models::Card* card, std::optional<int> slot);
};

}  // namespace Shared::Views
