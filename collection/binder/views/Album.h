/*
 * Declares the album screen: the mapping names the template's parts, the view draws into them, and
 * the mediator holds the page position and reacts to signals. The view keeps no album data of its
 * own beyond what its slots show; page and index are handed to it at each rendering. The mediator
 * reads pages from the controller's model each time and stores only their count and the current
 * index, which UpdateAlbum has to bring in line whenever the model changes.
 */
#pragma once

#include "cards/shared/views/SectionPicker.h"
#include "collection/binder/BurnCardService.h"
#include "collection/binder/IPlugin.h"
#include "collection/binder/views/CategoryOverview.h"
#include "collection/binder/views/Collections.h"
#include "collection/binder/views/PageNavigation.h"
#include "collection/binder/views/Slot.h"
#include "framework/sections/viewbased/DialogSectionView.h"
#include "framework/sections/viewbased/SectionMediator.h"

// The open album: one page of it, which is a left half, a right half or both.
namespace VirtualBinder::Views {

namespace Percentage {

struct PercentageMapping : ViewMapping {
  Field<Label> PercentageValueText{this, "PercentageValueText"};
};

class PercentageView : public BinderView<PercentageMapping> {
 public:
  // details may be null, as in the rendering before the first album.
  void Render(const Models::UserDetailsInfo* details, const std::string& collection) {
    ui->PercentageValueText->SetText(Localizer->CardPercentageLabel(details, collection));
  }
};

}  // namespace Percentage

struct VirtualBinderMapping : ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<Percentage::PercentageMapping> Percentage{this, "Percentage"};
  Field<Label> BinderTitleText{this, "BinderTitleText"};
  Field<PageNavigation::PageIndexNaviMapping> PageIndexNavi{this, "PageIndexNavi"};
  Field<Button> PreviousPageButton{this, "PreviousPageButton"}, NextPageButton{this, "NextPageButton"};
  Field<Button> OpenDirectoryButton{this, "OpenDirectoryButton"};
  Field<Button> OpenCardCategoryOverview{this, "OpenCardCategoryOverview"};
  Field<Button> ToOwnedCardsButton{this, "ToOwnedCardsButton"};
  // The number of left slots also decides with which item the right half of a double page begins.
  Fields<BinderItemMapping> LeftBinderItems{this, "LeftBinderItems"},
      RightBinderItems{this, "RightBinderItems"};
  Field<Label> LeftPageNumberRange{this, "LeftPageNumberRange"},
      RightPageNumberRange{this, "RightPageNumberRange"};
  // Shown on a half whose slots are all filled.
  Field<Object> LeftComplete{this, "LeftComplete"}, RightComplete{this, "RightComplete"};
  Field<Shared::Views::Cover::BinderCovers> CoverTeasers{this, "CoverTeasers"};
  Field<Image> FrontCoverTeaserImage{this, "FrontCoverTeaserImage"},
      BackCoverTeaserImage{this, "BackCoverTeaserImage"};
  Field<Object> LeftBinderPageBg{this, "LeftBinderPageBg"}, RightBinderPageBg{this, "RightBinderPageBg"};
  Fields<Image> CoverRims{this, "CoverRims"};  // the edges of the cover that show around a page
  Fields<Label> CoverTitles{this, "CoverTitles"};
  Field<Object> DoubleBinderPageBg{this, "DoubleBinderPageBg"};
  Field<BinderSelection::BinderSelectionMapping> BinderSelection{this, "BinderSelection"};
  Field<BindersNavigation::BindersNaviMapping> BindersNavigation{this, "BindersNavigation"};
  Field<CardCategoryOverview::CardCategoryOverviewMapping> CardCategoryOverview{this, "CardCategoryOverview"};
  Field<Object> ScreenshotButtonConfig{this, "ScreenshotButtonConfig"};
};

// Draws whatever it is given and reports clicks as signals; it never changes the page by itself.
// Init has to run before any rendering, because it fills the halves and adds the part views.
class VirtualBinderView
    : public Qel::Sections::ViewBased::DialogSectionView<VirtualBinderMapping, Transition::Fading> {
 public:
  void Init() override;
  void RenderBinderInfo(const Models::UserDetailsInfo* details, const std::string& collection,
                        bool withDirectory);
  // currentPageIndex must not be negative. One at or past the end renders as no page, with both
  // covers showing.
  void RenderPage(const Models::Pages& pages, int currentPageIndex);
  void OpenLightboxOfItem(const Models::Item& item);  // if it is on this page

 private:
  // Bundles what belongs to one side, so that RenderHalf works for left and right alike.
  struct Half {
    std::vector<Ref<BinderItemView>> slots;
    Ref<Label> numbers;
    Ref<Object> complete;
  };
  // first is the index in items for this half's first slot.
  void RenderHalf(Half& half, const Models::Items& items, int first);

  Injected<BinderSignals> Signals{this};
  Injected<Localizers::IVirtualBinderLocalizer> Localizer{this};
  Half left, right;
  Ref<PageNavigation::PageIndexNaviView> pageNavigation;
  Ref<Percentage::PercentageView> percentage;
};

// Keeps currentPageIndex within the album once its page count is known, and routes each page
// change through GoTo.
class VirtualBinderMediator : public Qel::Sections::ViewBased::SectionMediator {
  void Init(const Value& page) override;
  // Nothing is drawn here; the reply comes back through the listener on Info, which calls
  // UpdateAlbum.
  void Activate() override { BinderController->RequestList(); }
  // The picker is an instance of its own and not part of the view, so it is removed explicitly
  // when the section is left.
  void Deactivate() override { CloseDirectory(); }

  // A reference into the model, not a copy. SwitchLightbox depends on that when it compares
  // iterators from separate calls. Don't keep it across an album update.
  const Models::Pages& Pages() const { return BinderController->Info().pages(); }
  // With 10 pages, 12 becomes 9 and -1 becomes 0. With no pages the upper limit is -1, and the
  // outer max still gives 0, so the result is never negative.
  int Nearest(int index) const { return std::max(0, std::min(index, totalPagesCount - 1)); }
  void UpdateAlbum();
  void GoTo(int index);
  // Turns to the nearest existing page. Analytics are told the requested direction, also at both ends of the album.
  std::string_view UpdateCurrentPageIndex(int index);
  void RenderPage();
  void SwitchLightbox(const Models::Item& item);
  void OpenDirectory();
  void OnDirectoryPicked(const std::optional<Shared::Views::SectionPicker::Entry>& entry);
  void CloseDirectory();

  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Controllers::IBinderController> BinderController{this};
  Injected<Services::IPlugin> Plugin{this};
  Injected<Services::BurnCardService> BurnService{this};
  Injected<BinderSignals> Signals{this};
  Injected<VirtualBinderView> View{this};
  int totalPagesCount = 0;  // stays 0 until this visit's album has come
  // Counts from 0. Between Init and the first album it may lie beyond the last page.
  int currentPageIndex = 0;
  // Null while no directory is open.
  Ref<Shared::Views::SectionPicker::SectionPickerView> directory;
};

}  // namespace VirtualBinder::Views
