#pragma once

#include "engine/mediation/Mapped.h"
#include "match/views/classic/playfield/Addons.h"

// The two halves of the pitch. Each draws the state of its store and keeps nothing of it.
namespace Match::Views::Classic::Playfield {

struct CardValueTypeMapping : Qel::Mediation::ViewMapping {
  Field<Object> TypeAttack{this, "TypeAttack"};
  Field<Object> TypeGameControl{this, "TypeGameControl"};
  Field<Object> TypeDefense{this, "TypeDefense"};
  // Shown for a combo, because its second card can't be seen from the other half.
  Field<Object> UsedCombo{this, "UsedCombo"};
  Field<Object> UsedModification{this, "UsedModification"};
};

struct FieldMapping : Qel::Mediation::ViewMapping {
  Fields<SlotMapping> Slots{this, "Slots"};
  Fields<Transform> Picks{this, "Picks"};
  Fields<Transform> Drops{this, "Drops", Optional};
  Field<CardValueTypeMapping> CardValueType{this, "CardValueType"};  // the letter of the pick
};

// Lays the cards on their places.
class FieldView : public Qel::Mediation::Mapped<FieldMapping> {
 public:
  void PostConstruct() override;
  virtual void Render(Stores::GameStore& store, Cards::CardViewPool& pool);
  Object* FirstCard() const;  // the foremost on the left, or none

 protected:
  struct Place {
    enum Row { Slots, Picks, Drops };
    Row row;
    int index;
    Ref<Transform> target;
    Ref<Cards::CardView> occupier;

    Stores::CardInfoPtr CardIn(const Stores::GameState& state) const;  // or none
  };
  std::vector<Place> places;

 private:
  void ShowLetter(const Stores::PickInfo& pick);

  Injected<Utils::Sound::ISoundManager> Sound{this};
};

struct ChooseMapping : Qel::Mediation::ViewMapping {
  Field<::Button> Button{this, "Button"};
  Field<Label> ValueLabel{this, "ValueLabel"};
  Field<Object> NotAvailableIndicator{this, "NotAvailableIndicator"};
};

struct PickAoDMapping : Qel::Mediation::ViewMapping {
  Field<Button> Abort{this, "Abort"};
  Field<Addons::AddonsMapping> Addons{this, "Addons"};
  Field<ChooseMapping> ChooseAttack{this, "ChooseAttack"};
  Field<ChooseMapping> ChooseGameControl{this, "ChooseGameControl"};
  Field<ChooseMapping> ChooseDefense{this, "ChooseDefense"};
};

// Beside the picked card: a button for each letter with what the card would be worth, and the add-ons for it.
class PickAoDView : public Qel::Mediation::Mapped<PickAoDMapping> {
 public:
  void PostConstruct() override;
  void Render(Stores::GameStore& store);

 private:
  std::array<std::pair<const char*, ChooseMapping*>, 3> Choices() const;
  void Pick(const char* letter);

  Stores::GameStore* store = nullptr;  // of the last render; the view is hidden before the first
  Ref<Addons::AddonsView> addonsView;
  Ref<Object> highest;  // the button of the highest value in the last render
  Ref<Object> played;   // the picked card, which gets the focus back when it returns to the pitch
  std::ptrdiff_t usedAddons = 0;
};

struct MyFieldMapping : FieldMapping {
  Field<PickCardZoneMapping> PickCardZone{this, "PickCardZone"};
  Field<DropCardZoneMapping> DropCardZone{this, "DropCardZone"};
  Field<PickAoDMapping> PickAoD{this, "PickAoD"};
  Field<PlaceMovingCardHintMapping> PlaceMovingCardHint{this, "PlaceMovingCardHint"};
  Field<HighlightFieldsMapping> HighlightFields{this, "HighlightFields"};
};

// The own half has all that the player can act on.
class MyFieldView : public Qel::Mediation::Mapped<MyFieldMapping, FieldView> {
 public:
  void PostConstruct() override;
  void Render(Stores::GameStore& store, Cards::CardViewPool& pool) override;
  void ResetFieldHighlights() { highlightFieldsView->ResetAllHighlights(); }

 private:
  void LeadToBench(const Stores::GameState& state);

  Stores::GameStore* store = nullptr;  // of the last render
  bool isPickingIn = false;            // then
  std::vector<Ref<PickableSlotView>> pickableSlotViews;
  Ref<PickCardZoneView> pickCardZoneView;
  Ref<DropCardZoneView> dropCardZoneView;
  Ref<PickAoDView> pickAoDView;
  Ref<PlaceMovingCardHintView> placeMovingCardHintView;
  Ref<HighlightFieldsView> highlightFieldsView;
};

}  // namespace Match::Views::Classic::Playfield
