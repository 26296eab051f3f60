/*
 * Draws the filter dialog and turns clicks into changes of the shared State. FilterView asks the
 * game's configuration for the options of each criterion and hands them to one CriterionView per
 * criterion, which copies a prefab into an OptionView for each key. Clicks go down to the State,
 * and Render then runs the other way, from FilterView through the criteria to the options, reading
 * everything anew. Init has to precede Render, since Render uses the state unchecked.
 */
#include "cards/shared/views/cardexplorer/Filter.h"

#include "engine/runtime/Runtime.h"
#include "engine/ui/KeyboardFocus.h"
#include "framework/ui/ViewHelper.h"

namespace Shared::Views::CardExplorer {

// The empty option means "all" and is worded with the key "all", save for two criteria. An order
// has no "all", so it falls back to the default order, and teams have a text of their own because
// GroupLabel would look for a team with that uid.
std::string CardExplorerLocalizer::CriterionOption(Criterion criterion, const std::string& option) const {
  const std::string key = option.empty() ? "all" : option;
  switch (criterion) {
    case Criterion::Order:
      return Words->OrderTypeLabel(option.empty() ? State::DefaultOrder : option);
    case Criterion::Edition:
      return Words->CardEditionLabel(key);
    case Criterion::CardType:
      return Words->SubTypeLabel(key);
    case Criterion::Collection:
      return Words->CardCollectionLabel(key);
    case Criterion::Team:
      return option.empty() ? Words->AllGroupsLabel() : Words->GroupLabel(option);
    case Criterion::CardCategory:
      return Words->CardCategoryLabel(key);
    case Criterion::None:
      break;
  }
  return option;
}

// Sums up a closed criterion in one label: the word for "all" when nothing is chosen, the option's
// own label for one key, and a mere amount for more. Three chosen teams thus give Amount(3)
// instead of three names.
std::string CardExplorerLocalizer::CriterionSelection(Criterion criterion, const State::Keys& options) const {
  if (options.size() > 1) return TypeLocalizer->Amount(static_cast<int>(options.size()));
  return CriterionOption(criterion, options.empty() ? "" : options.front());
}

namespace Filter {

// Runs once for each fresh copy of the prefab, as it also attaches the click handler. The
// mapping's kind decides which picture is loaded; a textual option matches none of the branches
// and keeps `picture` empty.
void OptionView::Init(std::shared_ptr<State> value, Criterion of, std::string option) {
  StateView::Init(std::move(value));
  criterion = of;
  key = std::move(option);
  GetObject().name = key.empty() ? "all" : key;
  if (ui->Label) ui->Label->SetText(Localizer->CriterionOption(criterion, key));
  if (const auto* collection = Get<CollectionOptionMapping>()) {
    collection->BinderCoverImage->SetSprite(collection->BinderCovers->GetFor(key));
    picture = collection->BinderCoverImage;
  } else if (const auto* team = Get<TeamOptionMapping>()) {
    // Without a logo the texture of the prefab stays, but the image still counts as the picture
    // and is dimmed like others.
    if (const auto logo = TeamLogoResolver->Resolve(key)) team->TeamLogoImage->SetTexture(logo);
    picture = team->TeamLogoImage;
  } else if (const auto* category = Get<CardCategoryOptionMapping>()) {
    category->CategoryImage->SetSprite(LogoResolver->Resolve(key));
    picture = category->CategoryImage;
  }
  // A click toggles the key. On the order already in use it changes nothing, because
  // UnsetFilterFor refuses to remove an order.
  OnClick(*ui->SelectButton, [this](State& filters) {
    filters.IsFilterFor(criterion, key) ? filters.UnsetFilterFor(criterion, key)
                                        : filters.SetFilterFor(criterion, key);
  });
}

void OptionView::Render() {
  using enum OptionSelectionState;
  // With no team chosen, every team is AllActive. Once one is chosen, that one is Active and the
  // others become Inactive. The "all" option itself is Active as long as its criterion has no
  // keys.
  const OptionSelectionState shown = state->IsFilterFor(criterion, key)       ? Active
                                     : state->GetFilterFor(criterion).empty() ? AllActive
                                                                              : Inactive;
  const OptionSelectionStateMapping& marks = *ui->SelectionState;
  marks.Inactive->SetActive(shown == Inactive);
  marks.ActiveSingle->SetActive(shown == Active);
  marks.ActiveAll->SetActive(shown == AllActive);
  // Textual options have no alphas and are done once their marks are set.
  const auto* alphas = Get<PictureOptionMapping>();
  if (!alphas) return;
  const float alpha = shown == Active     ? alphas->ActiveAlpha
                      : shown == Inactive ? alphas->InactiveAlpha
                                          : alphas->AllActiveAlpha;
  // Either may be absent: the label is optional in the mapping, and a picture exists only for some
  // kinds. Only the alpha is replaced, so the colour set in the prefab survives.
  for (Graphic* graphic : std::initializer_list<Graphic*>{picture.Get(), ui->Label.Get()}) {
    if (graphic) graphic->SetColor(graphic->GetColor().WithAlpha(alpha));
  }
}

void CriterionView::PostConstruct() {
  StateView::PostConstruct();
  OnClick(*ui->ExpandButton, [this](State& filters) {
    // The state keeps a single expanded criterion, so opening this one closes the one open before.
    // A click on the open one sets None and closes them all.
    filters.SetExpandedCriterion(filters.ExpandedCriterion() == criterion ? Criterion::None : criterion);
  });
}

// May be called again with other keys: the old copies are removed from the holder and the list
// before new ones are made.
void CriterionView::Init(std::shared_ptr<State> value, Criterion shown, const State::Keys& keys) {
  StateView::Init(std::move(value));
  criterion = shown;
  Qel::UI::ViewHelper::EmptyTransform(ui->OptionsHolder->transform);
  options.clear();
  for (const std::string& key : keys) {
    options.emplace_back(Template::Copy(ui->OptionsPrefab, &*ui->OptionsHolder).Add<OptionView>())
        ->Init(state, criterion, key);
  }
  ui->TitleHolder->SetActive(!options.empty());
  // A criterion without options disappears as a whole, which is how OptionsOf leaves out what the
  // configuration lacks.
  GetObject().SetActive(!options.empty());
}

void CriterionView::Render() {
  const bool isExpanded = state->ExpandedCriterion() == criterion;
  ui->ExpandedHolder->SetActive(isExpanded);
  ui->ClosedIndicator->SetActive(!isExpanded);
  ui->SelectionLabel->SetText(Localizer->CriterionSelection(criterion, state->GetFilterFor(criterion)));
  for (const Ref<OptionView>& option : options) option->Render();
}

void FilterView::PostConstruct() {
  StateView::PostConstruct();
  const CriteriaMapping& all = *ui->Criteria;
  const std::pair<Criterion, CriterionMapping&> mappings[] = {
      {Criterion::Order, *all.Order},     {Criterion::CardType, *all.CardType},
      {Criterion::Edition, *all.Edition}, {Criterion::Collection, *all.Collection},
      {Criterion::Team, *all.Team},       {Criterion::CardCategory, *all.CardCategory}};
  for (const auto& [criterion, mapping] : mappings)
    criteria.emplace_back(criterion, mapping.AddView<CriterionView>());
  OnClick(*ui->CloseButton, [](State& filters) { filters.SetFilterOpen(false); });
  OnClick(*ui->ClearButton, [](State& filters) { filters.ClearAllFilters(); });
  // Hidden from the start, because there is no state to draw until Init.
  for (Object* holder : {&*ui->BackdropHolder, &*ui->FilterHolder, &*ui->ClearHolder})
    holder->SetActive(false);
}

void FilterView::Init(std::shared_ptr<State> value) {
  StateView::Init(std::move(value));
  for (const auto& [criterion, view] : criteria) view->Init(state, criterion, OptionsOf(criterion));
}

// Returns the keys in the order in which they are shown; an empty list hides the criterion.
// Edition and Collection exclude each other: a parallel card collection switches the first off and
// the second on.
State::Keys FilterView::OptionsOf(Criterion criterion) const {
  using Order = CardFilter::Config::OrderType;
  const auto& config = GameConfigController->Config();
  // Takes the keys by value, so the configuration's own list stays as it is: {"a", "b"} becomes
  // {"", "a", "b"}.
  const auto withAll = [](State::Keys keys) {
    keys.insert(keys.begin(), "");
    return keys;
  };
  if (criterion == Criterion::Order)
    return {Order::CardNumber, Order::AttackValue, Order::GameControlValue, Order::DefenseValue,
            Order::TotalCardSumValue};
  if (criterion == Criterion::CardType) return withAll(config.relevant_card_sub_types());
  // Teams, like collections and categories below, get no "all" option. Removing the last chosen
  // key brings back all of them.
  if (criterion == Criterion::Team) return config.relevant_team_uids();
  if (criterion == Criterion::Edition && config.HasMultipleCardEditions() &&
      !config.HasParallelCardCollection())
    return withAll(config.relevant_card_editions());
  if (criterion == Criterion::Collection && config.HasParallelCardCollection())
    return config.relevant_card_collections();
  if (criterion == Criterion::CardCategory && config.HasCardCategories())
    return config.relevant_card_categories();
  return {};
}

void FilterView::Render() {
  const bool isOpen = state->WithFilters() && state->IsFilterOpen();
  // Has to be asked before SetActive below, which makes ActiveSelf true. The focus thus moves to
  // the first criterion only when the dialog opens, and not at each later Render while the player
  // is choosing.
  if (isOpen && !ui->FilterHolder->ActiveSelf())  // the panel covers nothing that would lose the focus
    Runtime::Current().System<KeyboardFocus>().Lead(ui->Criteria->Order->ExpandButton->GetObject());
  ui->BackdropHolder->SetActive(isOpen);
  ui->FilterHolder->SetActive(isOpen);
  // A closed dialog isn't kept up to date. That costs nothing, as the Render that opens it draws
  // all criteria from the state.
  if (!isOpen) return;
  ui->ClearHolder->SetActive(!state->IsDefaultFilters());
  for (const auto& [criterion, view] : criteria) view->Render();
}

}  // namespace Filter
}  // namespace Shared::Views::CardExplorer
