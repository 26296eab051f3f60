/*
 * Shows a filler's cards page by page, with a search field, a filter dialog and page buttons
 * around them. FrameView holds the State and the parts around the cards, and leaves drawing the
 * cards to the RenderPage of a derived view, here CardExplorerView with its ItemViews. The small
 * parts are StateViews: they get the shared State through Init, change it when clicked and draw
 * from it in Render. Cells and explorer talk about the lightbox through the injected
 * CardExplorerSignals, so that a cell needs no pointer to the explorer.
 */
#pragma once

#include <unordered_set>

#include "cards/shared/views/FlatCards.h"
#include "cards/shared/views/cardexplorer/Filter.h"
#include "engine/mediation/Mapped.h"
#include "engine/ui/InputField.h"

// Pages of cards that can be searched, filtered and ordered. A screen embeds it and fills it:
//
//   <Use path="CardExplorer/CardExplorer" field="Explorer"/>
//   ui->Explorer->AddView<CardExplorerView>()->Init({.All = entries, .Title = title});
namespace Shared::Views::CardExplorer {

struct CardExplorerSignals {
  Signal<> Close;
  Signal<const ICardExplorerItem*> LightboxSwitch;  // asks the explorer to show that entry in the lightbox
};

struct SearchMapping : Qel::Mediation::ViewMapping {
  Field<InputField> Input{this, "Input"};
  Field<Button> ClearButton{this, "ClearButton"};
  Field<Object> InputHolder{this, "InputHolder"}, ClearHolder{this, "ClearHolder"};
};

class SearchView : public StateView<SearchMapping> {
 public:
  void PostConstruct() override;
  void Render();
};

struct FilterToggleMapping : Qel::Mediation::ViewMapping {
  Field<Button> OpenButton{this, "OpenButton"}, ClearButton{this, "ClearButton"};
  Field<Object> OpenHolder{this, "OpenHolder"}, ClearHolder{this, "ClearHolder"};
};

class FilterToggleView : public StateView<FilterToggleMapping> {
 public:
  void PostConstruct() override;
  void Render();
};

struct PaginationMapping : Qel::Mediation::ViewMapping {
  Field<::Label> Label{this, "Label"};
  Field<Button> FirstPageButton{this, "FirstPageButton"}, PrevPageButton{this, "PrevPageButton"};
  Field<Button> NextPageButton{this, "NextPageButton"}, LastPageButton{this, "LastPageButton"};
};

class PaginationView : public StateView<PaginationMapping> {
 public:
  void PostConstruct() override;
  // Reads the state without a check, so Init must have come first. With nothing found it passes
  // page 1 of 0, because the page number starts at 1 while TotalPages rounds up from no items.
  void Render() { Show(state->Page(), state->TotalPages()); }

 private:
  // Must cope with `pages` being 0 while `page` is 1.
  void Show(int page, int pages);
  Injected<Core::Localizers::ITypeLocalizer> TypeLocalizer{this};
};

// What the explorer and the picker have around their cards.
struct FrameMapping : Qel::Mediation::ViewMapping {
  Field<Label> TitleLabel{this, "TitleLabel"};
  Field<Button> CloseButton{this, "CloseButton"};
  Field<Object> CloseButtonHolder{this, "CloseButtonHolder"};
  Field<SearchMapping> Search{this, "Search"};
  Field<FilterToggleMapping> FilterToggle{this, "FilterToggle"};
  Field<PaginationMapping> Pagination{this, "Pagination"};
  Field<CardExplorer::Filter::FilterMapping> Filter{this, "Filter"};
  Field<Transform> Shelf{this, "Shelf"};
  Field<Object> NothingFound{this, "NothingFound"};
};

class FrameView : public Qel::Mediation::Mapped<FrameMapping> {
 public:
  void PostConstruct() override;

 protected:
  void Begin(ICardExplorerFiller filler, int perPage, bool withFilters);  // with a new state
  void Render();
  // Draws the cards of the current page. It is pure virtual because the frame knows nothing about
  // the cells that a derived view uses.
  virtual void RenderPage() = 0;

  Injected<CardExplorerSignals> Signals{this};
  // None until Begin. Its entries are handed out as raw pointers, so replacing it ends the life of
  // those entries once no other view keeps the old state.
  std::shared_ptr<State> state;

 private:
  void MakeRoom();

  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
  Injected<Core::Localizers::ICardLocalizer> Localizer{this};
  Ref<SearchView> searchView;
  Ref<FilterToggleView> filterToggleView;
  Ref<PaginationView> paginationView;
  Ref<Filter::FilterView> filterView;
  Vector2 shelfPlace{0, 1};  // the width that the filter takes, and the shelf's scale
};

struct ItemMapping : Qel::Mediation::ViewMapping {
  Field<DialogCard::Classic::ClassicCardMapping> ClassicCard{this, "ClassicCard"};
  Field<Object> OwnedHolder{this, "OwnedHolder"};
  Field<Label> OwnedAmountText{this, "OwnedAmountText"};
};

class ItemView : public Qel::Mediation::Mapped<ItemMapping> {
 public:
  // Borrowed, not owned: entries from State::OnPage lie in that state's Filler and live only as
  // long as it does.
  const ICardExplorerItem* Item = nullptr;  // the entry that it shows

  void PostConstruct() override;
  // The lightbox pages to `previous` and `next`, where they are given.
  void Render(const ICardExplorerItem* item, Combos combos = {}, const ICardExplorerItem* previous = nullptr,
              const ICardExplorerItem* next = nullptr);
  void OpenLightbox() { ui->ClassicCard->CardOverlay->Open(); }
  void CloseLightbox();

 private:
  Injected<CardExplorerSignals> Signals{this};
  Injected<Core::Localizers::ITypeLocalizer> TypeLocalizer{this};
  Ref<DialogCard::Classic::ClassicCardView> cardView;
};

struct ItemsMapping : Qel::Mediation::ViewMapping {
  Field<Object> ItemsHolder{this, "ItemsHolder"};
  Field<Template> ItemsPrefab{this, "ItemsPrefab"};
};

// Extends the frame's mapping, so one `ui` gives CardExplorerView both the surroundings and the
// cells.
struct CardExplorerMapping : FrameMapping {
  Field<ItemsMapping> Items{this, "Items"};
};

class CardExplorerView : public Qel::Mediation::Mapped<CardExplorerMapping, FrameView> {
 public:
  // With ten cells a page, 23 entries make (23 + 10 - 1) / 10 = 3 pages, the last with three
  // cards.
  static constexpr int PerPage = 10;

  void PostConstruct() override;
  void Init(ICardExplorerFiller filler);
  void OnDestroy() override;

 private:
  void RenderPage() override;
  void OnLightboxSwitch(const ICardExplorerItem* item);
  void CloseLightbox();

  std::vector<Ref<ItemView>> cells;
  std::unordered_set<int> cardIds;  // of all entries
};

}  // namespace Shared::Views::CardExplorer
