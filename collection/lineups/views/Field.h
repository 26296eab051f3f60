/*
 * Shows the line-up being edited as slots that answer to clicks, to hovering and to the Return
 * key, with the cards laid over them. SlotBehaviour says which slot an object stands for, and
 * SlotView adds the icons, the card overlay and SelectSignal. FieldView keeps the slot views, the
 * card views and the slots' content side by side, so a change to one of them usually concerns the
 * others. FieldMediator ties the pitch to the life of the line-up, from LineupReady to
 * LeaveLineup.
 */
#pragma once

#include <map>

#include "collection/lineups/views/EditMediator.h"
#include "engine/mediation/Mapped.h"

// The editor's pitch. A tap on a slot opens the picker, and the cards follow when the line-up has changed.
namespace Lineups::Views::Edit {

// Marks a slot. Its object is named after the slot's number.
class SlotBehaviour : public Component {
 public:
  // The order matters: PositionType uses the number of the enumerator as an index into its
  // letters.
  enum class SlotCardPosition { Attack, Defense, Midfield, Goal, Substitution };
  friend constexpr auto NamesOf(SlotCardPosition) {
    using enum SlotCardPosition;
    return NamedValues<SlotCardPosition>({{"attack", Attack},
                                          {"defense", Defense},
                                          {"midfield", Midfield},
                                          {"goal", Goal},
                                          {"substitution", Substitution}});
  }
  Field<SlotCardPosition> CardPosition{this, "CardPosition", SlotCardPosition::Attack};

  // Throws if the object's name doesn't begin with a number, so the slots in the scene must be
  // named "0", "1" and so on.
  int Index() const { return std::stoi(GetObject().name); }
  // Goal is number 3, and the letter at index 3 of "FDMGS" is G, so the result is "G". Attack
  // gives "F". A new position needs its letter at the same place.
  std::string PositionType() const { return {"FDMGS"[static_cast<int>(*CardPosition)]}; }
};

struct SlotMapping : Qel::Mediation::ViewMapping {
  Field<Shared::Behaviours::ThreeDCardOverlayHolder> OverlayHolder{this, "OverlayHolder"};
  Field<Transform> PlusIconHolder{this, "PlusIconHolder"}, ChangeIconHolder{this, "ChangeIconHolder"};
  Field<Shared::Behaviours::ButtonStates::AnimatedButtonStates3D> AnimatedIcon{this, "AnimatedIcon"};
  Field<Label> PositionLabel{this, "PositionLabel"};  // the position of the missing player
};

class SlotView : public Qel::Mediation::Mapped<SlotMapping>,
                 public IPointerClick,
                 public IPointerEnter,
                 public IPointerExit,
                 public IKeyboard {
 public:
  Signal<> SelectSignal;

  void PostConstruct() override;
  Core::Models::Slot Slot() const;
  // The overlay holder is the one place that keeps the card. The slot has no copy that could
  // differ from what is shown.
  const CardPointer& CurrentCard() const { return ui->OverlayHolder->Card; }
  void SetCard(const CardPointer& card, Shared::Views::Combos combos);  // or none

  void OnPointerClick(const PointerEvent&) override;
  // An empty slot has nothing to change, so hovering over it shows no icon.
  void OnPointerEnter(const PointerEvent&) override { ShowChangeIcon(CurrentCard() != nullptr); }
  void OnPointerExit(const PointerEvent&) override { ShowChangeIcon(false); }
  void OnKey(const KeyEvent& event) override {
    // The event passed on is an empty one, so the click handler can't count on a pointer position
    // or button.
    if (event.key == Key::Return) OnPointerClick({});
  }

 private:
  void ShowChangeIcon(bool isShown) { ui->ChangeIconHolder->GetObject().SetActive(isShown); }
  Injected<Localizers::ILineupLocalizer> Localizer{this};
  Injected<Utils::Sound::ISoundManager> Sound{this};
};

struct CardMapping : Qel::Mediation::ViewMapping {
  Field<Shared::Views::Card3D::Card3DMapping> Card{this, "Card"};
};

class CardView : public Qel::Mediation::Mapped<CardMapping> {
 public:
  void PostConstruct() override;
  void Show(const CardPointer& card, const SlotView& slot);

 private:
  Injected<Core::Services::ICardBoostResolver> CardBoostResolver{this};
  Ref<Shared::Views::Card3D::Card3DView> cardView;
};

struct FieldMapping : Qel::Mediation::ViewMapping {
  Field<Object> SlotHolder{this, "SlotHolder"}, CardHolder{this, "CardHolder"};
  Field<Template> CardPrefab{this, "CardPrefab"};
};

class FieldView : public Qel::Mediation::Mapped<FieldMapping, Qel::Sections::ViewBased::SubSectionView> {
 public:
  // Switches off the holder of the slots only; the holder of the cards stays as it is.
  void Init() override { ui->SlotHolder->SetActive(false); }
  void UpdateEditLineupAndRefreshChoosableCards(const EditLineup& lineup);
  void UpdateEditLineup(const EditLineup& lineup);
  void RemovePicker() { cardPicker.Remove(); }

 private:
  void MakeSlotViews();
  void OnSlotSelect(const SlotView& slot);
  void AssignPick(int slot, const CardPointer& card);

  Injected<EditOrCreateSignals> Signals{this};
  Injected<Core::Services::ICardRepository> CardRepository{this};
  Injected<Localizers::ILineupLocalizer> Localizer{this};
  std::map<int, Ref<SlotView>> slotViews;       // by slot number
  // A multimap, because two views may share one card id. A search by id can find several entries,
  // and erasing by id removes them all.
  std::multimap<int, Ref<CardView>> cardViews;  // by card id
  Models::Slots slots;                          // also has the ids that the catalogue doesn't know
  Collection::Cards chooseableCards;
  Collection::OwnPicker cardPicker;
};

class FieldMediator : public EditMediator<FieldView> {
  void LineupReady() override;
  // The picker goes with the line-up, so that no pick can arrive for one that is no longer edited.
  void LeaveLineup() override { View->RemovePicker(); }
};

}  // namespace Lineups::Views::Edit
