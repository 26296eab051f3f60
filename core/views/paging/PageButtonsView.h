#pragma once

#include "core/localizers/ITypeLocalizer.h"
#include "core/models/PageNumbers.h"
#include "engine/mediation/Mapped.h"
#include "engine/render/Label.h"
#include "engine/templates/Field.h"
#include "engine/ui/Button.h"

namespace Core::Views::Paging {

// The template "Core/PageButtons" is for the night background, "Core/PaperPageButtons" for panels of paper.
struct PageButtonsMapping : Qel::Mediation::ViewMapping {
  Field<Button> FirstPageButton{this, "FirstPageButton"};
  Field<Button> PreviousPageButton{this, "PreviousPageButton"};
  Field<Button> NextPageButton{this, "NextPageButton"};
  Field<Button> LastPageButton{this, "LastPageButton", Optional};  // shown while it leads somewhere
  Field<Label> CurrentPageText{this, "CurrentPageText", Optional};
  Field<bool> OffersFirst{this, "OffersFirst", true};
  Field<bool> HidesFirst{this, "HidesFirst", false};  // on page 1 `FirstPageButton` is hidden, not greyed
  Field<bool> HidesAlone{this, "HidesAlone", true};   // hides all buttons when there is only one page
};

// Turns the pages of a list that the server pages.
//
//   pages = ui.Pages->AddView<PageButtonsView>();
//   pages->NextPageSignal.AddListener(lifetime, …);
//   pages->Render(page.current(), page.prev(), page.next());
class PageButtonsView : public Qel::Mediation::Mapped<PageButtonsMapping> {
 public:
  Signal<> FirstPageSignal, PreviousPageSignal, NextPageSignal, LastPageSignal;

  void PostConstruct() override;
  // `NoPage` stands for no such page, or for a number that isn't known. Any other number is a page. Without the current
  // number there is a first page only behind a previous one.
  static constexpr int NoPage = Models::PageNumbers::PageNotAvailable;
  void Render(int current, int previous, int next, int total = NoPage);
  void Clear() { Render(NoPage, NoPage, NoPage); }

 private:
  Injected<Localizers::ITypeLocalizer> Localizer{this};
};

}  // namespace Core::Views::Paging
