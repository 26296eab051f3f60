/*
 * Shows the add-on cards of the line-up editor and lets the player change them. Each AddonCardView
 * is tied to one type by InitAddonType, and its mediator finds the add-on in the line-up by that
 * type. AddonCardsView creates these views in Init and records their holders, on which the later
 * sorting relies.
 */
#pragma once

#include <map>

#include "collection/lineups/views/EditMediator.h"
#include "engine/mediation/Mapped.h"
#include "engine/render/Icon.h"

// One slot for each type of add-on that the line-up offers, in two rows above the pitch.
namespace Lineups::Views::Edit {

struct AddonCardMapping : Qel::Mediation::ViewMapping {
  Field<Shared::Views::PickableCard::PickableCardMapping> PickableCard{this, "PickableCard"};
  Field<Label> Title{this, "Title"};
  Field<Qel::UI::Tooltip::TooltipArea> Tooltip{this, "Tooltip"};
  Field<Icon> TypeIcon{this, "TypeIcon"};
  Field<Object> HelpsNobody{this, "HelpsNobody"};
};

class AddonCardView
    : public Qel::Mediation::Mapped<AddonCardMapping, Qel::Sections::ViewBased::SubSectionView> {
 public:
  // Empty until InitAddonType runs; the mediator uses it as the key to the line-up's add-on.
  std::string AddonType;
  Signal<> Pick, Info;  // `Info` is never raised here, because a tooltip explains the add-on

  void Init() override;
  void InitAddonType(std::string_view type);
  void UpdateAvailablity(bool isAvailable) { GetObject().SetActive(isAvailable); }
  // Blocks the click but leaves the slot visible, whereas UpdateAvailablity hides the whole
  // object.
  void SetPickable(bool value) { ui->PickableCard->GetObject().Get<Button>()->SetInteractable(value); }
  void UpdateCard(const CardPointer& card, bool helpsNobody) {  // or none
    pickableCardView->SetCard(card);
    ui->HelpsNobody->SetActive(helpsNobody);
  }

 private:
  Injected<Localizers::ILineupLocalizer> Localizer{this};
  // Set by Init, so UpdateCard must come after it.
  Ref<Shared::Views::PickableCard::PickableCardView> pickableCardView;
};

class AddonCardMediator : public EditMediator<AddonCardView> {
  void LineupReady() override { lineupListeners.Register(View->Pick, this, &AddonCardMediator::OpenPicker); }
  void OnEditLineupChange() override;
  // The picker's answer writes to `lineup`, so a picker left open would put its card into the next
  // line-up.
  void LeaveLineup() override { picker.Remove(); }
  void OpenPicker();

  Injected<Core::Services::ICardRepository> CardRepo{this};
  Injected<Localizers::ILineupLocalizer> Localizer{this};
  Collection::OwnPicker picker;
};

struct AddonCardsMapping : Qel::Mediation::ViewMapping {
  Field<Object> LeftAddonsBg{this, "LeftAddonsBg"}, RightAddonsBg{this, "RightAddonsBg"};
  Field<Object> LeftAddonsHolder{this, "LeftAddonsHolder"}, RightAddonsHolder{this, "RightAddonsHolder"};
  // Read for its width, which is divided by the number of slots in the fuller row.
  Field<Transform> MaxWidthPerSide{this, "MaxWidthPerSide"};
  Field<AddonCardMapping> AddonLogo{this, "AddonLogo"}, AddonMascot{this, "AddonMascot"},
      AddonTrainer{this, "AddonTrainer"}, AddonStadium{this, "AddonStadium"},
      AddonTeamLogo{this, "AddonTeamLogo"}, AddonTeamLineup{this, "AddonTeamLineup"},
      AddonTeamMoment{this, "AddonTeamMoment"}, AddonTeamSkin{this, "AddonTeamSkin"};
};

class AddonCardsView
    : public Qel::Mediation::Mapped<AddonCardsMapping, Qel::Sections::ViewBased::SubSectionView> {
 public:
  static constexpr float MaxAddonSlotWidth = 225;

  void Init() override;
  // Spreads the types over two rows; the right one takes the larger half.
  void SortAvailableAddonTypes(const std::vector<std::string_view>& types);

 private:
  // The keys refer to the constants in AddonCardType, which last as long as the program. Filled by
  // Init; sorting a type that is not in here throws.
  std::map<std::string_view, Ref<Object>> holders;  // by type
};

// Settles order and width, while each AddonCardMediator shows or hides its own slot.
class AddonCardsMediator : public EditMediator<AddonCardsView> {
  void OnEditLineupChange() override;
};

}  // namespace Lineups::Views::Edit
