/*
 * Declares the filter dialog, the words for its options and StateView, the base on which the
 * explorer's small parts are built. A StateView gets a shared State through Init, and its buttons
 * change that State through OnClick without touching other views. The dialog is nested: FilterView
 * holds CriterionViews, which hold OptionViews, and each level passes the same State down and
 * calls Render on the level below. The mappings name the prefab's parts, and the kind of an
 * option's mapping decides how it looks.
 */
#pragma once

#include "cards/shared/views/BinderCovers.h"
#include "cards/shared/views/cardexplorer/State.h"
#include "cards/shared/views/cardfilter/Config.h"
#include "core/controllers/RealtimeControllers.h"
#include "core/services/cardcategoryicon/CardCategoryLogoResolver.h"
#include "core/services/teamlogo/TeamLogoResolver.h"
#include "engine/mediation/Mapped.h"
#include "engine/render/Label.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "framework/ui/UIHelper.h"

namespace Shared::Views::CardExplorer {

using Criterion = State::Criterion;

// Gives criteria and options their words, for the dialog and for whatever else has to name a
// choice.
class CardExplorerLocalizer : public Injectable {
 public:
  // The words for a criterion with no choice made: "all", or the default order in the case of
  // Order.
  std::string CriterionDefault(Criterion criterion) const { return CriterionOption(criterion, ""); }
  std::string CriterionOption(Criterion criterion, const std::string& option) const;
  std::string CriterionSelection(Criterion criterion, const State::Keys& options) const;

 private:
  Injected<CardFilter::ICardFilterLocalizer> Words{this};
  Injected<Core::Localizers::ITypeLocalizer> TypeLocalizer{this};
};

// A part of an explorer that shows its state and changes it. Before `Init` its controls do nothing.
template <class Mapping>
class StateView : public Qel::Mediation::Mapped<Mapping> {
 public:
  // Only stores the state and draws nothing, so the caller has to call Render. It isn't virtual: a
  // derived Init hides it and calls it explicitly.
  void Init(std::shared_ptr<State> value) { state = std::move(value); }

 protected:
  // Attaches `change` to a button. The state is looked up at the time of the click, so handlers
  // attached in PostConstruct work with any state that a later Init brings.
  template <class Change>
  void OnClick(Button& button, Change change) {
    UIHelper::DetectClick(button, {this->lifetime, [this, change] {
                                     // The local copy keeps the state alive until `change`
                                     // returns. A change dispatches ChangeSignal, and a listener
                                     // that gives this view another state could otherwise destroy
                                     // the one still running.
                                     if (const std::shared_ptr<State> kept = state) change(*kept);
                                   }});
  }
  // None before Init. OnClick checks for that, but the Render methods don't.
  std::shared_ptr<State> state;
};

// The dialog in which the player orders and filters: an accordion of criteria, each with its options.
namespace Filter {

// AllActive is an option that wasn't chosen itself but passes because its criterion has no choice
// at all.
enum class OptionSelectionState { Inactive, Active, AllActive };

struct OptionSelectionStateMapping : Qel::Mediation::ViewMapping {
  Field<Object> Inactive{this, "Inactive"}, ActiveSingle{this, "ActiveSingle"}, ActiveAll{this, "ActiveAll"};
};

struct OptionMapping : Qel::Mediation::ViewMapping {
  Field<OptionSelectionStateMapping> SelectionState{this, "SelectionState"};
  Field<Button> SelectButton{this, "SelectButton"};
  // Optional, since an option may show only a picture; code that uses it has to check.
  Field<::Label> Label{this, "Label", Optional};
};
struct TextualOptionMapping : OptionMapping {};
struct PictureOptionMapping : OptionMapping {
  // Unless the prefab says otherwise, options look the same whether nothing or something else is
  // chosen (0.7), and only a chosen one is opaque.
  Field<float> InactiveAlpha{this, "InactiveAlpha", 0.7f}, ActiveAlpha{this, "ActiveAlpha", 1},
      AllActiveAlpha{this, "AllActiveAlpha", 0.7f};
};
struct CollectionOptionMapping : PictureOptionMapping {
  Field<Image> BinderCoverImage{this, "BinderCoverImage"};
  Field<Cover::BinderCovers> BinderCovers{this, "BinderCovers"};
};
struct TeamOptionMapping : PictureOptionMapping {
  Field<RawImage> TeamLogoImage{this, "TeamLogoImage"};
};
struct CardCategoryOptionMapping : PictureOptionMapping {
  Field<Image> CategoryImage{this, "CategoryImage"};
};

// An option of any of these kinds; its mapping says which picture it has.
class OptionView : public StateView<OptionMapping> {
 public:
  // `option` is the key to filter by, empty for "all". The view must already have its mapping,
  // whose kind selects the picture.
  void Init(std::shared_ptr<State> value, Criterion of, std::string option);
  void Render();

 private:
  Injected<CardExplorerLocalizer> Localizer{this};
  Injected<Core::Services::TeamLogo::ITeamLogoResolver> TeamLogoResolver{this};
  Injected<Core::Services::CardCategoryIcon::ICardCategoryLogoResolver> LogoResolver{this};
  Criterion criterion = Criterion::None;
  // Passed to the State as it is, so it has to equal the value that the cards carry, such as a
  // team's uid.
  std::string key;
  Ref<Graphic> picture;  // or none
};

struct CriterionMapping : Qel::Mediation::ViewMapping {
  Field<Object> TitleHolder{this, "TitleHolder"}, ExpandedHolder{this, "ExpandedHolder"};
  Field<Object> ClosedIndicator{this, "ClosedIndicator"};
  Field<Button> ExpandButton{this, "ExpandButton"};
  Field<Label> SelectionLabel{this, "SelectionLabel"};
  Field<Object> OptionsHolder{this, "OptionsHolder"};
  Field<Template> OptionsPrefab{this, "OptionsPrefab"};
};

class CriterionView : public StateView<CriterionMapping> {
 public:
  void PostConstruct() override;
  // Replaces all options; with no keys the whole criterion is hidden.
  void Init(std::shared_ptr<State> value, Criterion shown, const State::Keys& keys);
  void Render();

 private:
  Injected<CardExplorerLocalizer> Localizer{this};
  // None until Init, which comes before any click can have an effect because the state is missing
  // until then too.
  Criterion criterion = Criterion::None;
  // In the order of the keys given to Init.
  std::vector<Ref<OptionView>> options;
};

struct CriteriaMapping : Qel::Mediation::ViewMapping {
  Field<CriterionMapping> Order{this, "Order"}, CardType{this, "CardType"}, Edition{this, "Edition"};
  Field<CriterionMapping> Collection{this, "Collection"}, Team{this, "Team"},
      CardCategory{this, "CardCategory"};
};

struct FilterMapping : Qel::Mediation::ViewMapping {
  Field<Object> BackdropHolder{this, "BackdropHolder"}, FilterHolder{this, "FilterHolder"},
      ClearHolder{this, "ClearHolder"};
  Field<Button> CloseButton{this, "CloseButton"}, ClearButton{this, "ClearButton"};
  Field<CriteriaMapping> Criteria{this, "Criteria"};
};

// Creates its criteria once, in PostConstruct, while Init may run again to refill them with
// options for another state.
class FilterView : public StateView<FilterMapping> {
 public:
  void PostConstruct() override;
  void Init(std::shared_ptr<State> value);  // with the options that the server's configuration has now
  void Render();

 private:
  // The keys on offer for a criterion, where an empty key stands for "all" and an empty list for a
  // criterion that isn't in use.
  State::Keys OptionsOf(Criterion criterion) const;

  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
  // Filled once from the mapping. Init and Render both walk it, so a criterion missing here would
  // never get options.
  std::vector<std::pair<Criterion, Ref<CriterionView>>> criteria;
};

}  // namespace Filter
}  // namespace Shared::Views::CardExplorer
